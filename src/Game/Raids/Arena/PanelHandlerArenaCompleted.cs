using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Raids;

/// <summary>The popup with the player's final rank in an arena season, and the prize for it.</summary>
public sealed class PanelHandlerArenaCompleted : PanelHandlerRankCompleted
{
    public IntVariable PlayerLastArenaResult = null!;
    public ArenaConfig ArenaConfig = null!;
    public DesignConfigArena DesignConfigArena = null!;

    protected override byte BackgroundImageMaxAlphaValue => Dark;
    protected override string EndedText => LocalizationManager.ArenaSeasonOver();

    public override void ShowPanel() => ShowWhenReady(wait =>
    {
        wait.For(Banner, DesignConfigArena.BackgroundCompleted);
        wait.For(AvatarFrame, DesignConfigArena.AvatarFrameCompleted);
    }, () => ShowRank(PlayerLastArenaResult.Value, ArenaConfig.ArenaEndRewards.LastOrDefault()?.MaxRank ?? 0));

    protected override SceneObject CreatePanel()
    {
        (Banner.Position, Banner.Size) = (new(0, -410), new(560, 308));
        (TextTitle.Value, TextTitle.Position) = (LocalizationManager.MapMetaArenaTitle(), new(0, -190));
        return base.CreatePanel();
    }
}
