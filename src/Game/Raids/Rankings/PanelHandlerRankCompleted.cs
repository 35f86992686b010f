using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// Base of the popups that hand over the prize for a final rank: the player's face with the ribbon of his place, and what he has won.
public abstract class PanelHandlerRankCompleted : PanelHandlerRewardCompletion
{
    private const float SlideLength = 1200;

    public LocalizationManager LocalizationManager = null!;
    public StringVariable Image = null!;
    public AudioClip WinPopupSFX = null!;

    private readonly Avatar face = new() { Size = new(170, 178) };
    private readonly Picture ribbon = new() { Source = "RankRibbon", Position = new(0, 100), Size = new(330, 110) };
    private readonly Text rankText = new()
    {
        Name = "Rank", Position = new(0, 92), Size = new(180, 60), FontSize = 48, Style = PanelColor.Night.TextStyle,
    };
    private readonly Title winnerText = new() { Position = new(0, 70), Size = new(600, 60), FontSize = 44 };
    private readonly Text midInfo = new()
    {
        Position = new(0, 140), Size = new(560, 76), FontSize = 28, Style = PanelColor.Night.TextStyle,
    };
    private readonly UIRewardBackground rewards = new() { Position = new(0, 280), Size = new(600, 180), HaloSkin = "Yellow" };
    private readonly SceneObject avatar = new() { Position = new(0, -130) };

    protected Picture Banner { get; } = new() { Position = new(0, -370), Size = new(600, 260) };
    protected Title TitleText { get; } = new() { Position = new(0, -180), Size = new(600, 90), Arch = 16 };

    protected override bool ScaleAnimation => false;
    protected override bool FadeAnimation => true;

    public override void SetRewardData(RewardData rewardData)
    {
        int count = rewardData.ContainedRewards.Count;
        rewards.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        (rewards.CellSize, rewards.CellSpacing) = (new(count < 6 ? 100 : 65), new(count < 5 ? 30 : 20, 15));
        rewards.SetRewards(rewardData);
    }

    /// Rank 0 is no place at all.
    protected void ShowRank(int rank, int lastWinningRank)
    {
        bool isTop = rank is >= 1 and <= 10, hasWon = isTop || rank > 0 && rank <= lastWinningRank;
        face.Show(Image.Value);
        rankText.Value = rank > 0 ? $"{rank}" : "";
        ribbon.ShownLayers = rank == 1 ? "firstRibbon" : isTop ? "topRibbon" : "restRibbon";
        winnerText.Value = isTop ? LocalizationManager.PopupTournamentGeneralTop10Winner()
            : hasWon ? LocalizationManager.PopupTournamentGeneralWinner() : LocalizationManager.PopupTournamentGeneralEnded();
        midInfo.Value =
            hasWon ? LocalizationManager.PopupTournamentGeneralWinInfo() : LocalizationManager.PopupTournamentGeneralStillWinInfo();
        SlideIn(Banner, SlideLength);
        SlideIn(avatar, -SlideLength);
        SlideIn(rewards, SlideLength);
        AudioSourceHolder.PlaySFX(WinPopupSFX);
    }

    protected override SceneObject CreatePanel()
    {
        Banner.Children.Add(TitleText);
        avatar.Children.Add(face, ribbon, rankText);
        var collect = new PushButton
        {
            Name = "CollectPrize", Text = LocalizationManager.PopupClaimButton(), Position = new(0, 470), Size = new(340, 108),
            Clicked = () => Claim(),
        };
        return new SceneObject { RelativeSize = Vector2.One, Children = { Banner, avatar, winnerText, midInfo, rewards, collect } };
    }

    private static void SlideIn(SceneObject part, float from)
    {
        part.Position = part.Position with { X = from };
        part.MoveTo(part.Position with { X = 0 }, 0.5f).Ease(Ease.OutBack);
    }
}
