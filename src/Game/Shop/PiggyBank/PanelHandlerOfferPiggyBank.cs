/*
 * Sells the energy in the piggy bank. CreatePanel builds the scene, and Fill writes the state of
 * PiggyBankConfig into it once the price is ready. The buy button runs a purchase through three
 * callbacks, which share isPiggyAnimationPlaying with HidePanel, so that the popup can't close
 * halfway. An accepted purchase breaks the piggy, raises PiggyBankBreakAnimationEnd, on which
 * PiggyBankFeature checks the pending rewards, and then closes the popup.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Shows what the piggy bank contains, and breaks it once the server has accepted the purchase.</summary>
public sealed class PanelHandlerOfferPiggyBank : PanelHandler
{
    /// <summary>
    /// With centred positions, the prize (260 wide) at -110 spans -240 to 20 and the booster (200
    /// wide) at 130 spans 30 to 230, so both fit on the tray of 520 without touching.
    /// </summary>
    private const float InfoSeconds = 3, InfoMoveSeconds = 0.3f, PrizePositionWithBooster = -110;

    public LocalizationManager LocalizationManager = null!;
    public PiggyBankConfig PiggyBankConfig = null!;
    public DesignConfigPiggyBank DesignConfigPiggyBankDefault = null!;
    public BoosterConfig BoosterConfigPiggyBank = null!;
    public AudioClip PiggyBreakSFX = null!;
    public GameEvent PiggyBankBreakAnimationEnd = null!;

    private readonly PiggyFigure piggy = new() { Position = new(0, -320), Size = new(350) };
    private readonly PriceTag prize = new() { Name = "PiggyAmount", Icon = "Energy", FontSize = 76, Size = new(260, 110) };
    private readonly UIRewardBackground booster = new()
    {
        Position = new(130, -4), Size = new(200, 110), CellSize = new(92), CellSpacing = new(8),
    };
    private readonly ProgressBar fill = new() { Position = new(0, 54), Size = new(440, 44) };
    private readonly PriceButton buyButton = new() { Position = new(0, 170), Size = new(380, 116) };
    private readonly TimeLeft timer = new(type: TimerType.Hms) { Anchor = Place.Bottom };
    private readonly Text textInfo = new() { Position = new(0, -6), Size = new(480, 170), FontSize = 30, Style = ShopParts.OnPaper };
    private readonly Panel infoPanel = new()
    {
        Name = "PiggyInfo", Position = new(0, -40), Size = new(540, 220), Radius = 30, IsActive = false,
    };
    private readonly Particles energyBurst = new()
    {
        Sources = ["Energy"], Position = new(0, -320), Burst = 36, Duration = 0, PictureSize = new(50, 90), Speed = new(500, 1300),
        Gravity = new(0, 1200), Lifetime = 0.8f, Spin = new(-360, 360), IsActive = false,
    };
    private OfferFrame frame = null!;
    /// <summary>
    /// True from the start of a purchase, not just during the animation, until the purchase fails
    /// or the piggy has burst.
    /// </summary>
    private bool isPiggyAnimationPlaying;

    protected override byte BackgroundImageMaxAlphaValue => Dark;

    private bool HasSomething => PiggyBankConfig is { IsAvailable: true, FillAmount: > 0, CountdownData.RemainingTimeCountdown: > 0 };

    /// <summary>
    /// The intro flag is set when the piggy has first reached the icon, and cleared by
    /// PiggyBankConfig when the bank is empty. Until then the queue leaves this popup out.
    /// </summary>
    public override bool CheckQueueAvailability() =>
        HasSomething && Game.Preferences.GetProtected(PiggyBankConfig.IntroShownKey, false);

    public override void ShowPanel() => ShowWhenReady(wait => wait.ForPrices(PiggyBankConfig.PlayerStoreProduct), Fill);

    public override void HidePanel()
    {
        // A refused call isn't repeated later, so the end of the animation has to call this again.
        if (!isPiggyAnimationPlaying) base.HidePanel();
    }

    /// <summary>Closes the popup when the week of the piggy bank has ended, as there is nothing left to sell.</summary>
    [Hears("ResponseConfigPiggyBank")]
    public void CloseWhenOver()
    {
        // When the countdown ends, PiggyBankFeature has the config requested anew, and the reply
        // leads here.
        if (CurrentPanelStatus == PanelStatus.Visible && !HasSomething) HidePanel();
    }

    [Hears("ResponseConfigBoosters")]
    public void ShowBoosterPrize()
    {
        booster.IsActive = BoosterConfigPiggyBank.IsAvailable;
        prize.Position = new(booster.IsActive ? PrizePositionWithBooster : 0, -4);
        if (booster.IsActive) OfferFrame.Fill(booster, BoosterConfigPiggyBank.RewardData!);
    }

    public void InfoButtonClicked()
    {
        // The panel stays active while it shrinks, so a tap in that time is ignored too. Left
        // alone, it is open after 0.3 s, starts to close at 3 s and is gone at 3.3 s.
        if (infoPanel.IsActive) return;
        (infoPanel.IsActive, infoPanel.Scale) = (true, default);
        infoPanel.ScaleTo(1, InfoMoveSeconds).Ease(Ease.OutBack);
        infoPanel.NewSequence().Call(InfoSeconds, CloseInfoPanelIfVisible);
    }

    public void CloseInfoPanelIfVisible()
    {
        // The timed call also comes when a tap has already closed the panel.
        if (!infoPanel.IsActive) return;
        infoPanel.KillTweens();
        infoPanel.ScaleTo(0, InfoMoveSeconds).Ease(Ease.InBack).OnComplete(() => infoPanel.IsActive = false);
    }

    protected override SceneObject CreatePanel()
    {
        (buyButton.MayStart, buyButton.Started, buyButton.Ended) =
            (() => HasSomething && !isPiggyAnimationPlaying, () => isPiggyAnimationPlaying = true, PiggyBankPurchased);
        var tray = OfferFrame.Tray(new(0, -62), new(520, 140), prize);
        tray.Children.Add(booster);
        infoPanel.Children.Add(textInfo, new FlatButton { RelativeSize = Vector2.One, Clicked = CloseInfoPanelIfVisible });
        var infoButton = new PushButton
        {
            Name = "InfoButton", Icon = "Info", Color = ButtonColor.Blue, Position = new(-240, -210), Size = new(66, 72),
            Clicked = InfoButtonClicked,
        };
        frame = new("PiggyBank", 550, HidePanel)
        {
            Content = { Children = { tray, fill, piggy, buyButton, timer, infoButton, infoPanel, energyBurst } },
        };
        return frame;
    }

    /// <summary>
    /// With 30 of 120 the bar gets 0.25 and the text "30/120". The cast to float prevents an
    /// integer division, which would give 0 until the bank is full, and Math.Max prevents a
    /// division by a size of 0.
    /// </summary>
    private void Fill()
    {
        var config = PiggyBankConfig;
        frame.Show(DesignConfigPiggyBankDefault.GetCurrentDesignConfig().Look, LocalizationManager.PopupGenericOfferTitle("piggy_bank"));
        (prize.Amount, timer.Countdown) = ($"{config.FillAmount}", config.CountdownData);
        textInfo.Value = LocalizationManager.PopupOfferBody("piggy_bank");
        (fill.Value, fill.Text) = ((float)config.FillAmount / Math.Max(1, config.PiggySize), $"{config.FillAmount}/{config.PiggySize}");
        // The popup may have been hidden while the info panel was open or moving, so leftover
        // tweens are stopped before it is switched off.
        infoPanel.KillTweens();
        energyBurst.IsActive = infoPanel.IsActive = false;
        buyButton.ShowPrice(config.PlayerStoreProduct);
        piggy.Show(config, DesignConfigPiggyBankDefault);
        ShowBoosterPrize();
    }

    private void PiggyBankPurchased(bool isValidated)
    {
        // A failed purchase ends here too: false lets the player close the popup or try again.
        isPiggyAnimationPlaying = isValidated;
        if (!isValidated) return;
        piggy.Break();
        NewSequence()
            .Call(2.2, () =>
            {
                energyBurst.IsActive = true;
                AudioSourceHolder.PlaySFX(PiggyBreakSFX);
            })
            .Call(2.7, () =>
            {
                // Must come before HidePanel, which does nothing while the flag is set.
                isPiggyAnimationPlaying = false;
                PiggyBankBreakAnimationEnd.Raise();
                HidePanel();
            });
    }
}
