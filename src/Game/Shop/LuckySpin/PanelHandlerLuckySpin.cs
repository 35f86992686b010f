using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// Sells one turn of a wheel that multiplies the last purchase. The server has chosen the slice and the goods before the wheel turns.
/// </summary>
public sealed partial class PanelHandlerLuckySpin : PanelHandler
{
    private const int SliceCount = 12;
    private const float SpinStartsAt = 1, BlinkSeconds = 0.2f, CollectDelay = 0.25f, SumDelay = 0.4f, StepSeconds = 0.1f;

    private static readonly WheelSpin Spin = new(StartSeconds: 1, FastSeconds: 1, StopSeconds: 3)
    {
        StartTurns = 2, FastTurns = 3, StopTurns = 2,
    };

    public LocalizationManager LocalizationManager = null!;
    public LuckySpinConfig LuckySpinConfig = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public IapResponseData IapResponseData = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public GameEvent OnClosedLuckySpinPurchase = null!;
    public AudioClip WheelSfx = null!, WheelWin = null!, RewardPop = null!;

    private bool isWheelSpinning, isFromPurchase;

    public override void ShowPanel()
    {
        if (LuckySpinConfig.PlayerProduct is not { } offer) return;
        // Closing the popup before buying drops the offer, and so does a price that never comes.
        PanelPostCloseQueueAction = () => LuckySpinConfig.IsAvailable = false;
        ShowWhenReady(wait => wait.ForPrices(offer), () =>
        {
            SetPanel(offer.Rewards);
            PanelPostOpenEvent = null;
            closeButton.IsActive = true;
            advertisement.IsActive = true;
            spinButton.IsOffered = true;
            spinButton.ShowPrice(offer);
        });
    }

    /// <summary>Opens the Lucky Spin for a turn that the player has already paid, and turns the wheel at once.</summary>
    public void ShowPaidSpin()
    {
        int times = LuckySpinConfig.Multiplier;
        var won = IapResponseData.Value.Product?.Rewards ?? [];
        SetPanel(new(null, 0, won.ConvertAll(item => new RewardDataObject(item.Name!, item.Value / times))));
        AwaitSpin();
        PanelPostOpenEvent = PlaySpinAnimation;
        base.ShowPanel();
    }

    public override void HidePanel()
    {
        if (!isWheelSpinning) base.HidePanel();
    }

    public void PlaySpinAnimation()
    {
        if (isWheelSpinning || !IsVisible) return;
        isWheelSpinning = true;
        AwaitSpin();
        var show = NewSequence();
        for (int blink = 0; blink < 5; blink++)
        {
            bool areOn = blink % 2 == 0;
            show.Call(blink * BlinkSeconds, () => wheel.SetLights(areOn));
        }
        show.Call(SpinStartsAt, () => AudioSourceHolder.PlaySFX(WheelSfx))
            .Insert(SpinStartsAt, wheel.SpinTo(LuckySpinConfig.RewardIndex, Spin))
            .AppendCall(ShowWin)
            .Call(show.Duration + CollectDelay, OfferCollecting);
    }

    protected override void OnPanelPostClose()
    {
        if (isFromPurchase) OnClosedLuckySpinPurchase.Raise();
    }

    private void SetPanel(RewardData multiplied)
    {
        (isFromPurchase, multiplier.Value) = (false, "x?");
        wheel.ShowSlice(0);
        for (int i = 0; i < SliceCount; i++)
            rewardTexts[i].Value = i < LuckySpinConfig.WheelValues.Count ? $"x{LuckySpinConfig.WheelValues[i]}" : "";
        goods.SetRewards(multiplied);
        chef.Show(ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId);
    }

    private void AwaitSpin()
    {
        closeButton.IsActive = advertisement.IsActive = spinButton.IsOffered = false;
        spinButton.ShowFree(HidePanel, LocalizationManager.DailySpinSpin());
    }

    /// <summary>Closes the Lucky Spin if the order waits for its money. The wheel turns when the money has come.</summary>
    private void LeaveIfPutOff(bool isBought)
    {
        if (!isBought && PurchaseDetails.IsPutOff) HidePanel();
    }

    private void ShowWin()
    {
        wheel.SetLights(false);
        multiplier.Value = $"x{LuckySpinConfig.Multiplier}";
        multiplier.Bump(0.6f, 0.4f);
        chef.Animator!.SetTrigger("Happy");
        AudioSourceHolder.PlaySFX(WheelWin);
        if (IapResponseData.Value.Product?.Rewards is [var won]) AddUp(won);
    }

    /// <summary>Counts what the player has won, in as many steps as the multiplier says. The player can collect it meanwhile.</summary>
    private void AddUp(RewardDataObject won)
    {
        int steps = LuckySpinConfig.Multiplier;
        var counting = NewSequence();
        for (int i = 1; i <= steps; i++)
        {
            int step = i;
            counting.Call(SumDelay + step * StepSeconds, () =>
            {
                if (CurrentPanelStatus != PanelStatus.Visible) return;
                goods.Items.ForEach(static item => item.RewardText.IsActive = false);
                multiplier.Value = (won.Value * step / steps).ToKMB();
                multiplier.Bump();
                AudioSourceHolder.PlaySFX(RewardPop, pitch: MathF.Pow(2, step / 12f));
                if (step == steps) celebration.Play(new(null, 0, [won]));
            });
        }
    }

    private void OfferCollecting()
    {
        isWheelSpinning = false;
        isFromPurchase = true;
        spinButton.IsOffered = true;
        spinButton.ShowFree(HidePanel, LocalizationManager.PopupRewardCalendarCollect());
    }
}
