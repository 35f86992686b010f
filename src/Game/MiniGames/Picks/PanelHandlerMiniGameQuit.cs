using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>Asks whether the player wants to leave the shell game or the eagle game. After a bomb or a snake, it offers to go on.</summary>
public sealed partial class PanelHandlerMiniGameQuit : PanelHandler
{
    /// <summary>How many seconds pass before the popup appears: after a bomb in the shell game, and when the player leaves.</summary>
    private const float ShellOfferDelay = 2, QuitDelay = 0.2f;

    public LocalizationManager LocalizationManager = null!;
    public StringVariable ID_Popup_MiniGameQuit = null!, ID_Popup_ShellGameFailOffer = null!, ID_Popup_EagleGameFailOffer = null!;
    public StringVariable ID_Popup_OutOfShellGame = null!, ID_Popup_OutOfEagleGame = null!;
    public StringVariable ID_Popup_ShellGamePack = null!, ID_Popup_EagleGamePack = null!;
    public PopupOpener PopupOpener = null!;
    public StateVariableHolder CurrentGameState = null!;
    public ShellGameData ShellGameData = null!;
    public EagleGameConfig EagleGameConfig = null!;
    public RewardDataVariable RewardDataShellGameTotalReward = null!;
    public LongVariable ShellGameOfferAmount = null!, PlayerCoin = null!, RequiredCurrencyForRevive = null!;
    public IntVariable PlayerDiamond = null!;
    public BoolVariable ShellGameIsBomb = null!, ShellGameCanPassBombWithAd = null!, ShouldSkipEagleAd = null!;
    public DesignConfigMiniGameQuit DesignConfigShellGameQuit = null!, DesignConfigEagleGameQuit = null!;
    public GameEvent RequestShellGamePayOffer = null!, RequestShellGameQuitWithRewards = null!, RequestShellGameGiveUp = null!;
    public GameEvent RequestEagleGamePayOffer = null!, RequestEagleGameQuit = null!;

    private bool isShellGame, isFailOffer, isButtonsInteractable = true;

    private long Price => isShellGame ? ShellGameOfferAmount.Value : EagleGameConfig.CurrentStepResult.Offer;
    private bool IsPriceInDiamonds => !isShellGame && EagleGameConfig.CurrentOfferType == EagleGameConfig.OfferType.Diamond;
    private long Missing => Math.Max(0, Price - (IsPriceInDiamonds ? PlayerDiamond.Value : PlayerCoin.Value));

    /// <summary>Whether the player can watch an ad to go on: only after his first bomb or snake, up to the second bonus step.</summary>
    private bool IsVideoOffered => isShellGame
        ? ShellGameCanPassBombWithAd.Value && ShellGameData.IsAdAvailable && ShellGameData.CurrentBombCount < 2
            && ShellGameData.BonusSteps is [_, var bonus, ..] && ShellGameData.CurrentStepIndex < bonus
        : EagleGameConfig.CurrentStepResult.IsAdAvailable && EagleGameConfig.IsAdAvailable && !ShouldSkipEagleAd.Value
            && EagleGameConfig is { CurrentSnakeCount: < 2, BonusSteps: [_, var safe, ..] }
            && EagleGameConfig.CurrentStepData.Index <= safe;

    /// <summary>How many seconds pass before the popup appears. During that time, the player already can't tap the game.</summary>
    protected override float MoveInDelay => !isFailOffer ? QuitDelay : isShellGame ? ShellOfferDelay : 0;

    public override void ShowPanel()
    {
        isFailOffer = PopupTypeID == ID_Popup_ShellGameFailOffer || PopupTypeID == ID_Popup_EagleGameFailOffer;
        if (!isFailOffer && PopupTypeID != ID_Popup_MiniGameQuit) return;
        isButtonsInteractable = true;
        isShellGame = CurrentGameState.IsCurrentStateShellGame();
        Fill();
        base.ShowPanel();
    }

    /// <summary>
    /// Closes the popup. After a bomb or a snake, only the question whether to give up closes, and the offer to go on stays.
    /// </summary>
    public override void HidePanel()
    {
        if (!isButtonsInteractable) return;
        if (isFailOffer) HideQuestion();
        else base.HidePanel();
    }

    public void OnButtonClickedPay()
    {
        if (!isButtonsInteractable) return;
        if (Missing == 0) Request(isShellGame ? RequestShellGamePayOffer : RequestEagleGamePayOffer);
        else OfferPack(isShellGame ? ID_Popup_OutOfShellGame : ID_Popup_OutOfEagleGame);
    }

    /// <summary>Offers to buy coins or diamonds when the player taps the counter that shows how many he has.</summary>
    [Hears("OnButtonClickedFailOfferCounter")]
    public void OnButtonClickedCounter()
    {
        if (isFailOffer && isButtonsInteractable && VisiblePanels.Top == this)
            OfferPack(isShellGame ? ID_Popup_ShellGamePack : ID_Popup_EagleGamePack);
    }

    public void OnButtonClickQuitWithRewards() =>
        Request(!isShellGame ? RequestEagleGameQuit : isFailOffer ? RequestShellGameGiveUp : RequestShellGameQuitWithRewards);

    public void OnButtonClickGiveUpOnFailedPopup()
    {
        if (isButtonsInteractable) ShowQuestion();
    }

    [Hears("ResponseShellGamePayOffer"), Hears("ResponseShellRewardAdsOffer")]
    public void ResponseShellGameOffer() => Answered(isSettled: !ShellGameIsBomb.Value);

    [Hears("ResponseEagleGamePayOffer"), Hears("ResponseEagleGameAdWatchPayOffer")]
    public void ResponseEagleGameOffer() => Answered(EagleGameConfig.CurrentStepResult.IsOfferPaid);

    /// <summary>Makes the pay button green if the player can pay the price, else grey. He may have just bought coins.</summary>
    [Hears("RewardBatchEnded")]
    public void ShowWhetherPriceCanBePaid() => payButton.Color = Missing == 0 ? ButtonColor.Green : ButtonColor.Grey;

    [Hears("ResponseShellGameQuitWithRewards"), Hears("ResponseShellGameGiveUp"), Hears("ResponseEagleGameQuit")]
    public void ResponseQuit() => Answered(isSettled: true);

    protected override void Update() => videoButton.IsOffered = isButtonsInteractable || panelContentQuit.IsActive;

    private void OfferPack(StringVariable popup)
    {
        RequiredCurrencyForRevive.Value = Missing;
        PopupOpener.Open(popup);
    }

    private void Request(GameEvent request)
    {
        if (!isButtonsInteractable) return;
        isButtonsInteractable = false;
        request.Raise();
    }

    private void Answered(bool isSettled)
    {
        if (isSettled) base.HidePanel();
        else isButtonsInteractable = true;
    }
}

/// <summary>The pictures at the top of the popup that asks whether the player wants to leave a mini-game.</summary>
public sealed class DesignConfigMiniGameQuit : SeasonalDesignConfig<DesignConfigMiniGameQuit>
{
    public string QuitBackground { get; set; } = "";
    public string FailedBackground { get; set; } = "";

    /// <summary>The names of the layers that are shown of the popup's pictures in this season, separated by spaces.</summary>
    public string ShownLayers { get; set; } = "base";

    public void SetPictures(string quit, string failed)
    {
        (QuitBackground, FailedBackground) = (quit, failed);
        SeasonalDesignConfigs["Winter"] = new() { QuitBackground = quit, FailedBackground = failed, ShownLayers = "base winter" };
    }
}
