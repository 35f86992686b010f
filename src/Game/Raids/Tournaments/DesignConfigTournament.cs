using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>How one type of tournament places and draws its title and pictures. A warp of 0 means a straight title.</summary>
public sealed class DesignConfigTournament : DesignConfig
{
    public int TournamentType;
    public TextStyle TitleFontMaterial = Title.Golden;

    public Vector2 GeneralTitleAnchoredPosition = new(0, -64), GeneralTitleRectSize = new(584, 100);
    public float GeneralTitleWarpAmount;

    public Vector2 CompletedTitleAnchoredPosition = new(0, -180), CompletedTitleRectSize = new(600, 90);
    public Vector2 EndFrameIllustrationAnchoredPosition = new(0, -370), EndFrameIllustrationRectSize = new(600, 260);
    public Vector2 TextInfoAnchoredPosition = new(0, 70), TextInfoRectSize = new(600, 60);
    public float CompletedTitleWarpAmount = 16;

    public Vector2 MilestoneTitlePosition = new(0, -20), MilestoneTitleRectSize = new(450, 76);
    public Vector2 MilestoneBannerAnchoredPosition = new(0, -440), MilestoneBannerRectSize = new(620, 175);
    public float MilestoneTitleWarpAmount = 20;

    /// <summary>Finds the design for a type of tournament. A type without a design of its own has that of type 0.</summary>
    public static DesignConfigTournament Of(DesignConfigHolder holder, int type) =>
        holder.Get<DesignConfigTournament>($"{type}") ?? holder.Get<DesignConfigTournament>("0")!;

    public void SetGeneralTitle(Text title) => Set(title, GeneralTitleAnchoredPosition, GeneralTitleRectSize, GeneralTitleWarpAmount);

    public void SetCompletedTitle(Text title) =>
        Set(title, CompletedTitleAnchoredPosition, CompletedTitleRectSize, CompletedTitleWarpAmount);

    public void SetTextInfo(Text text) => Set(text, TextInfoAnchoredPosition, TextInfoRectSize, warp: 0);

    public void SetMilestoneTitle(Text title) => Set(title, MilestoneTitlePosition, MilestoneTitleRectSize, MilestoneTitleWarpAmount);

    private void Set(Text text, Vector2 position, Vector2 size, float warp) =>
        (text.Position, text.Size, text.Arch, text.Style) = (position, size, warp, TitleFontMaterial);
}
