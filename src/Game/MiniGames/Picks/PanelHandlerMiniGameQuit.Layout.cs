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
    private static readonly Vector2 FrameSize = new(560, 900), ButtonSize = new(420, 92);

    private readonly Picture miniGameQuitBackground = Scenery(), miniGameFailedBackground = Scenery();
    private readonly Text quitInfo = Info(), failInfo = Info();
    private readonly UIRewardBackground jackpotReward = Prizes(), totalRewards = Prizes();
    private readonly PushButton payButton = new() { Name = "PayOffer", Color = ButtonColor.Green, Size = ButtonSize };
    private readonly PushButton leaveButton = new()
    {
        Name = "ConfirmLeave", Color = ButtonColor.Red, Position = new(0, 350), Size = ButtonSize,
    };
    private readonly WatchAdButton videoButton = new()
    {
        Placement = AdPlacements.ShellGameBomb, Position = new(0, 350), Size = ButtonSize,
    };
    private readonly SceneObject panelContentFail = new() { Name = "FailOffer" };
    private readonly PopupFrame panelContentQuit = new() { Name = "QuitQuestion", Size = FrameSize, IsTouchable = true };

    protected override byte BackgroundImageMaxAlphaValue => 210;

    protected override SceneObject CreatePanel()
    {
        (payButton.Clicked, leaveButton.Clicked) = (OnButtonClickedPay, OnButtonClickQuitWithRewards);
        videoButton.Words = LocalizationManager.PopupShellGameGoOn();
        videoButton.Started = () => isButtonsInteractable = false;
        videoButton.Missed = () => Invoke(() => isButtonsInteractable = true, 1);
        panelContentFail.Children.Add(
            new PopupFrame
            {
                Title = LocalizationManager.MiniGameFailTitle(), Size = FrameSize,
                Children = { miniGameFailedBackground, failInfo, totalRewards, payButton, videoButton },
            },
            new PushButton
            {
                Name = "GiveUp", Text = LocalizationManager.MiniGameGiveUp(), Color = ButtonColor.Red, Position = new(0, 515),
                Size = new(280, 72), Clicked = OnButtonClickGiveUpOnFailedPopup,
            });
        (panelContentQuit.Title, panelContentQuit.Closed) = (LocalizationManager.MiniGameQuitTitle(), HidePanel);
        panelContentQuit.Children.Add(miniGameQuitBackground, quitInfo, jackpotReward, leaveButton, new PushButton
        {
            Name = "PlayOn", Text = LocalizationManager.PopupShellGameGoOn(), Color = ButtonColor.Green, Position = new(0, 240),
            Size = ButtonSize, Clicked = HidePanel,
        });
        panelContentQuit.Children.Add(new Text
        {
            Value = LocalizationManager.MiniGameJackpot(), Position = new(0, 162), Size = new(400, 44), FontSize = 32,
            Style = ButtonColor.Gold.TextStyle,
        });
        return new SceneObject { Position = new(0, 30), Size = FrameSize, Children = { panelContentFail, panelContentQuit } };
    }

    private static Picture Scenery() => new() { Position = new(0, -275), Size = new(480, 260) };

    private static Text Info() =>
        new() { Position = new(0, -90), Size = new(480, 90), FontSize = 28, Style = TextStyle.Plain(PaletteColors.Night, isBold: true) };

    private static UIRewardBackground Prizes() => new() { Position = new(0, 65), Size = new(480, 200), CellSpacing = new(30, 10) };

    private static void Show(UIRewardBackground grid, RewardData bundle, float cellSize)
    {
        grid.SetCellSize(cellSize);
        grid.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        grid.SetRewards(bundle);
    }

    private void Fill()
    {
        var design = (isShellGame ? DesignConfigShellGameQuit : DesignConfigEagleGameQuit).GetCurrentDesignConfig();
        (miniGameQuitBackground.Source, miniGameFailedBackground.Source) = (design.QuitBackground, design.FailedBackground);
        miniGameQuitBackground.ShownLayers = miniGameFailedBackground.ShownLayers = design.ShownLayers;
        quitInfo.Value = isFailOffer ? LocalizationManager.MiniGameGiveUpInfo() : LocalizationManager.MiniGameQuitInfo();
        leaveButton.Text = isFailOffer ? LocalizationManager.MiniGameGiveUp() : LocalizationManager.MiniGameLeave();
        ShowJackpot(isShellGame ? Bundles.Of("ShellGameGrandPrize", ShellGameData.Jackpot) : EagleGameConfig.Jackpot);
        panelContentQuit.KillTweens();
        (panelContentFail.IsActive, panelContentQuit.IsActive, panelContentQuit.Scale) = (isFailOffer, !isFailOffer, Vector2.One);
        if (isFailOffer) FillOffer();
    }

    private void ShowJackpot(RewardData jackpot)
    {
        bool isLarge = jackpot.ContainedRewards.Count < 4;
        jackpotReward.CellSpacing = new(isLarge ? 30 : 20, 10);
        Show(jackpotReward, jackpot, cellSize: isLarge ? 110 : 90);
    }

    private void FillOffer()
    {
        panelContentFail.Alpha = 1;
        failInfo.Value = LocalizationManager.MiniGameFailInfo();
        var collected = isShellGame ? RewardDataShellGameTotalReward.Value : EagleGameConfig.CollectedReward;
        Show(totalRewards, collected, collected.ContainedRewards.Count switch { <= 3 => 120, <= 6 => 90, <= 8 => 60, _ => 40 });
        payButton.Text = $"<size=45><sprite name=\"{(IsPriceInDiamonds ? "Rewards_diamond" : "Coin_04")}\"></size>{Price.ToKMB()}";
        videoButton.Placement = isShellGame ? AdPlacements.ShellGameBomb : AdPlacements.EagleGameSnake;
        videoButton.IsActive = IsVideoOffered;
        payButton.Position = new Vector2(0, videoButton.IsActive ? 240 : 300);
    }

    private void ShowQuestion()
    {
        if (panelContentQuit.IsActive) return;
        (panelContentQuit.IsActive, panelContentQuit.Scale) = (true, Vector2.Zero);
        panelContentFail.FadeTo(0, MoveInAnimationDuration).OnComplete(() => panelContentFail.IsActive = false);
        panelContentQuit.ScaleTo(1, MoveInAnimationDuration).Ease(Ease.OutBack);
    }

    private void HideQuestion()
    {
        if (!panelContentQuit.IsActive) return;
        panelContentFail.KillTweens();
        panelContentFail.IsActive = true;
        panelContentFail.FadeTo(1, MoveOutAnimationDuration);
        panelContentQuit.ScaleTo(0, MoveOutAnimationDuration).Ease(Ease.InBack).OnComplete(() => panelContentQuit.IsActive = false);
    }
}
