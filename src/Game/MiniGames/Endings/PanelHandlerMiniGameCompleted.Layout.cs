/*
 * Builds the popup's scene and arranges it for one of two looks: rewards over an open gift box, or
 * a treasure on a pedestal. CreatePanel assembles the parts and connects the button. ShowPanel
 * then calls Show with the ending's data, which switches parts on or off, moves the banner and
 * text, and ends with Celebrate for the entrance. The button stays disabled until the panel has
 * opened.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed partial class PanelHandlerMiniGameCompleted
{
    /// <summary>
    /// The banner and the confetti share the first position of each pair. With rewards, -420 and
    /// -290 keep the middle free for them at -60; without, -290 and 250 put the trophy in between.
    /// </summary>
    private static readonly Vector2 CongratsTextPositionWithReward = new(0, -420), GameTextPositionWithReward = new(0, -290);
    private static readonly Vector2 CongratsTextPositionWithoutReward = new(0, -290), GameTextPositionWithoutReward = new(0, 250);

    public AudioClip WinPopupSFX = null!;

    private readonly LightRays light = new() { Alpha = 0.6f };
    private readonly Picture banner = new() { Source = "RewardBanner", Size = new(620, 175) };
    /// <summary>
    /// Has no picture of its own here: ShowPanel sets the source and layers for each game.
    /// </summary>
    private readonly Picture treasure = new() { Name = "Treasure", Position = new(0, -70), Size = new(270) };
    private readonly Particles confetti = Confetti.New();
    private readonly SceneObject trophy = new()
    {
        Children = { new Picture { Source = "endings/Pedestal", Position = new(0, 110), Size = new(320, 160) } },
    };

    private UIRewardBackground UIRewardBackground { get; } = new()
    {
        Name = "FinalRewards", Position = new(0, -60), Size = new(600, 320), ColumnCount = 4, CellSpacing = new(30), HaloSkin = "Yellow",
    };
    private Skeleton GiftBoxSkeletonGraphic { get; } = new("RewardGiftBox") { Name = "GiftBox", Position = new(0, 240), Size = new(320) };
    private Title TextCongrats { get; } = new() { Position = new(0, -20), Size = new(450, 76), FontSize = 54, Arch = 20 };
    private Text TextMiniGame { get; } =
        new() { Name = "CompletedGame", Size = new(560, 110), FontSize = 40, Style = PanelColor.Night.TextStyle };
    private Text TextTapTo { get; } = new()
    {
        Position = new(0, 520), Size = new(560, 60), FontSize = 40, MaxLines = 1, Style = PanelColor.Night.TextStyle,
        Components = { new SpaceTap() },
    };
    /// <summary>
    /// Covers the whole panel, so a tap anywhere counts as the button.
    /// </summary>
    private Button BackButton { get; } = new()
    {
        Name = "LeaveCompletedGame", RelativeSize = Vector2.One, Components = { new BackTap() },
    };

    protected override byte BackgroundImageMaxAlphaValue => Darkest;
    protected override bool ScaleAnimation => false;
    protected override bool FadeAnimation => true;

    protected override SceneObject CreatePanel()
    {
        BackButton.Clicked = OnButtonClickBack;
        // The status is checked because the panel may no longer be visible when this runs. The
        // button must then stay off.
        PanelPostOpenEvent = () => SetButton(CurrentPanelStatus == PanelStatus.Visible);
        banner.Children.Add(TextCongrats);
        trophy.Children.Add(treasure);
        return new SceneObject
        {
            RelativeSize = Vector2.One,
            Children = { light, trophy, GiftBoxSkeletonGraphic, UIRewardBackground, banner, TextMiniGame, confetti, TextTapTo, BackButton },
        };
    }

    private void Show(RewardData rewards, Ending ending)
    {
        bool showsRewards = ending.ShowsRewards;
        UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: false);
        // Four columns of 110 with three gaps of 30 take 530 of the 600 available, while cells of
        // 140 would need 650. Up to three rewards fit at 140.
        UIRewardBackground.SetCellSize(rewards.ContainedRewards.Count < 4 ? 140 : 110);
        UIRewardBackground.SetRewards(rewards);
        (GiftBoxSkeletonGraphic.Skin, GiftBoxSkeletonGraphic.Animation) = (RewardLook.GiftBox(ending.GiftBox).Skin, "Open_Loop");
        UIRewardBackground.IsActive = showsRewards;
        GiftBoxSkeletonGraphic.IsActive = showsRewards;
        // The trophy takes the place of the rewards and gift box, so exactly one of the two looks
        // is active.
        trophy.IsActive = !showsRewards;
        TextTapTo.Value = showsRewards ? LocalizationManager.PopupGeneralTapToCollect() : LocalizationManager.PopupGeneralTapToContinue();
        banner.Position = confetti.Position = showsRewards ? CongratsTextPositionWithReward : CongratsTextPositionWithoutReward;
        TextMiniGame.Position = showsRewards ? GameTextPositionWithReward : GameTextPositionWithoutReward;
        Celebrate(withConfetti: !ending.IsTimeUp);
    }

    private void Celebrate(bool withConfetti)
    {
        // Scaling from zero on each call replays the entrance when the popup is shown again. Parts
        // that Show has switched off are scaled too, which needs no extra case.
        foreach (var part in (SceneObject[])[banner, trophy, UIRewardBackground, GiftBoxSkeletonGraphic, TextMiniGame])
        {
            part.Scale = Vector2.Zero;
            part.ScaleTo(1, 0.45f).Ease(Ease.OutBack);
        }
        confetti.IsActive = withConfetti;
        // Leaving here also skips the winning sound, so an ending by time has neither confetti nor
        // fanfare.
        if (!withConfetti) return;
        confetti.Restart();
        AudioSourceHolder.PlaySFX(WinPopupSFX);
    }
}
