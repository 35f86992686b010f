/*
 * Builds and fills a popup with two contents on one panel: the offer to go on after a failure, and
 * the question whether to leave. CreatePanel builds both and connects the buttons. Fill then
 * chooses the texts, prizes and active content from isShellGame and isFailOffer, so ShowPanel sets
 * these two first. From the offer, ShowQuestion and HideQuestion switch between the contents. They
 * share isButtonsInteractable with the click handlers and keep it false until the animation is
 * over.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed partial class PanelHandlerMiniGameQuit
{
    /// <summary>
    /// Top is the upper edge of both frames, so only their lower edges differ. The panel is twice
    /// as high, 880, and reaches from -440 to 440 around its centre.
    /// </summary>
    private const float Width = 570, Top = -440;
    private static readonly Vector2 ButtonSize = new(420, 92);

    private readonly Picture miniGameQuitBackground = Scenery(), miniGameFailedBackground = Scenery();
    private readonly Text quitInfo = Info(), failInfo = Info();
    private readonly UIRewardBackground jackpotReward = Prizes(), totalRewards = Prizes();
    private readonly PushButton payButton = new() { Name = "PayOffer", Costs = true, Position = new(0, 25), Size = ButtonSize };
    private readonly PushButton leaveButton = new()
    {
        Name = "ConfirmLeave", Color = ButtonColor.Red, Icon = "Logout", Position = new(0, 312), Size = ButtonSize,
    };
    private readonly WatchAdButton videoButton = new()
    {
        Placement = AdPlacements.ShellGameBomb, Position = new(0, 402), Size = ButtonSize,
    };
    private readonly PushButton giveUpButton = new() { Name = "GiveUp", Color = ButtonColor.Red, Size = new(280, 72) };
    private readonly PopupFrame failFrame = new(), quitFrame = new() { IsTouchable = true };
    private readonly SceneObject panelContentFail = new() { Name = "FailOffer" }, panelContentQuit = new() { Name = "QuitQuestion" };

    protected override byte BackgroundImageMaxAlphaValue => Dark;

    protected override SceneObject CreatePanel()
    {
        (payButton.Clicked, leaveButton.Clicked) = (OnButtonClickedPay, OnButtonClickQuitWithRewards);
        videoButton.Words = LocalizationManager.PopupShellGameGoOn();
        videoButton.MayStart = () => isButtonsInteractable;
        // An ad locks the other buttons just as a request does. If it is missed, the lock is
        // lifted after a delay of 1; otherwise Answered lifts it or closes the popup when the
        // response arrives.
        videoButton.Started = () => isButtonsInteractable = false;
        videoButton.Missed = () => Invoke(() => isButtonsInteractable = true, 1);
        (giveUpButton.Text, giveUpButton.Clicked) = (LocalizationManager.MiniGameGiveUp(), OnButtonClickGiveUpOnFailedPopup);
        failFrame.Title = LocalizationManager.MiniGameFailTitle();
        (quitFrame.Title, quitFrame.Closed) = (LocalizationManager.MiniGameQuitTitle(), HidePanel);
        // Buttons that cost something aren't where the cards and cups were a moment ago.
        panelContentFail.Children.Add(
            failFrame, miniGameFailedBackground, failInfo, payButton, Tray(213, 250, LocalizationManager.PearlGameYouWon(), totalRewards),
            videoButton, giveUpButton);
        // The question has the same buttons in both games, so its height is set here once. The
        // height of the offer depends on the video button and is set in FillOffer.
        SetHeight(quitFrame, bottom: 422);
        panelContentQuit.Children.Add(
            quitFrame, miniGameQuitBackground, quitInfo, Tray(48, 206, LocalizationManager.MiniGameJackpot(), jackpotReward),
            new PushButton
            {
                Name = "PlayOn", Text = LocalizationManager.PopupShellGameGoOn(), Color = ButtonColor.Green, Position = new(0, 208),
                Size = ButtonSize, Clicked = HidePanel,
            },
            leaveButton);
        return new SceneObject { Position = new(0, 30), Size = new(Width, -2 * Top), Children = { panelContentFail, panelContentQuit } };
    }

    /// <summary>
    /// The upper edge stays at Top while the height and the centre follow the lower edge: a bottom
    /// of 475 gives a height of 915 and a centre at 17.5.
    /// </summary>
    private static void SetHeight(PopupFrame frame, float bottom) =>
        (frame.Size, frame.Position) = (new(Width, bottom - Top), new(0, (Top + bottom) / 2));

    private static Picture Scenery() => new() { Position = new(0, -284), Size = new(498, 270) };

    private static Text Info() =>
        new() { Position = new(0, -100), Size = new(500, 84), FontSize = 32, Style = TextStyle.Plain(PaletteColors.Night, isBold: true) };

    private static UIRewardBackground Prizes() => new() { Position = new(0, 20), Size = new(480, 200) };

    /// <summary>Creates a dark plate for the prizes that the player would lose, with a title.</summary>
    private static Panel Tray(float y, float height, string words, UIRewardBackground prizes) => new()
    {
        Color = PanelColor.Night, Position = new(0, y), Size = new(508, height), Radius = 28, EdgeDepth = 6, HasShadow = false,
        Children =
        {
            new Picture { Source = "Shine", Size = new(247), Alpha = 0.8f }, prizes,
            new Title { Value = words, Position = new(0, 31 - height / 2), Size = new(460, 50), FontSize = 36 },
        },
    };

    private static void Show(UIRewardBackground grid, RewardData bundle, float cellSize)
    {
        grid.SetCellSize(cellSize);
        grid.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        grid.SetRewards(bundle);
    }

    /// <summary>
    /// Brings both contents up to date before the popup is shown, and undoes what the animations of
    /// an earlier showing have left behind.
    /// </summary>
    private void Fill()
    {
        var design = (isShellGame ? DesignConfigShellGameQuit : DesignConfigEagleGameQuit).GetCurrentDesignConfig();
        (miniGameQuitBackground.Source, miniGameFailedBackground.Source) = (design.QuitBackground, design.FailedBackground);
        miniGameQuitBackground.ShownLayers = miniGameFailedBackground.ShownLayers = design.ShownLayers;
        int steps = isShellGame ? ShellGameData.CurrentStepIndex : EagleGameConfig.CurrentStepData.Index;
        // In a fail offer, this question is reached only through the give-up button, so its texts
        // speak of giving up instead of leaving after some steps.
        quitInfo.Value = isFailOffer ? LocalizationManager.MiniGameGiveUpInfo() : LocalizationManager.MiniGameQuitInfoAfter(steps);
        leaveButton.Text = isFailOffer ? LocalizationManager.MiniGameGiveUp() : LocalizationManager.MiniGameLeaveAfter(steps);
        ShowJackpot(isShellGame ? Bundles.Of("ShellGameGrandPrize", ShellGameData.Jackpot) : EagleGameConfig.Jackpot);
        // A leftover animation could still change the scale or switch a content off when it
        // completes, so it is stopped before the new state is set.
        panelContentQuit.KillTweens();
        panelContentFail.IsActive = isFailOffer;
        panelContentQuit.IsActive = !isFailOffer;
        // HideQuestion shrinks the question to 0, so without this it would be active but invisible
        // the next time.
        panelContentQuit.Scale = Vector2.One;
        if (isFailOffer) FillOffer();
    }

    private void ShowJackpot(RewardData jackpot)
    {
        // Up to three prizes get large cells. In one row, three take 3 * 110 + 2 * 30 = 390 and
        // four take 4 * 90 + 3 * 20 = 420, both within the grid's width of 480.
        bool isLarge = jackpot.ContainedRewards.Count < 4;
        jackpotReward.CellSpacing = new(isLarge ? 30 : 20, 10);
        Show(jackpotReward, jackpot, cellSize: isLarge ? 110 : 90);
    }

    private void FillOffer()
    {
        // ShowQuestion fades the offer to 0, so a new offer has to be made visible again.
        panelContentFail.Alpha = 1;
        failInfo.Value = LocalizationManager.MiniGameFailInfo();
        // More prizes get smaller cells, which keeps up to 12 of them in at most two rows: 5
        // prizes use cells of 90 in 3 columns, and 10 use cells of 40 in 6 columns.
        var collected = isShellGame ? RewardDataShellGameTotalReward.Value : EagleGameConfig.CollectedReward;
        (float cellSize, totalRewards.ColumnCount) =
            collected.ContainedRewards.Count switch { <= 3 => (120, 3), 4 => (90, 4), <= 6 => (90, 3), <= 8 => (60, 4), _ => (40, 6) };
        Show(totalRewards, collected, cellSize);
        payButton.Text = $"{LocalizationManager.PopupShellGameGoOn()}  <size=45><sprite name=\"{(IsPriceInDiamonds ? "Rewards_diamond" : "Coin_04")}\"></size>{Price.ToKMB()}";
        ShowWhetherPriceCanBePaid();
        // One button serves both games, so its placement is set again for each offer.
        videoButton.Placement = isShellGame ? AdPlacements.ShellGameBomb : AdPlacements.EagleGameSnake;
        videoButton.IsActive = IsVideoOffered;
        // Without the video button the frame ends 105 higher. The give-up button moves by the same
        // amount, so its centre stays 65 below the frame.
        SetHeight(failFrame, bottom: videoButton.IsActive ? 475 : 370);
        giveUpButton.Position = new(0, videoButton.IsActive ? 540 : 435);
    }

    private void ShowQuestion()
    {
        if (panelContentQuit.IsActive) return;
        // While the question grows or shrinks, a second tap could hit any of its buttons.
        isButtonsInteractable = false;
        (panelContentQuit.IsActive, panelContentQuit.Scale) = (true, Vector2.Zero);
        panelContentFail.FadeTo(0, MoveInAnimationDuration);
        panelContentQuit.ScaleTo(1, MoveInAnimationDuration).Ease(Ease.OutBack)
            .OnComplete(() => (panelContentFail.IsActive, isButtonsInteractable) = (false, true));
    }

    private void HideQuestion()
    {
        // When the question isn't open there is nothing to close, so HidePanel has no effect on
        // the offer itself. Otherwise the offer must be active again before it fades in, because
        // ShowQuestion switched it off.
        if (!panelContentQuit.IsActive) return;
        (panelContentFail.IsActive, isButtonsInteractable) = (true, false);
        panelContentFail.FadeTo(1, MoveOutAnimationDuration);
        panelContentQuit.ScaleTo(0, MoveOutAnimationDuration).Ease(Ease.InBack)
            .OnComplete(() => (panelContentQuit.IsActive, isButtonsInteractable) = (false, true));
    }
}
