using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Shop;

/// <summary>
/// Sells one turn of a wheel that multiplies the last purchase. The server has drawn the slice and the goods before it turns.
/// </summary>
public sealed partial class PanelHandlerLuckySpin : PanelHandler
{
    private const int SliceCount = 12;
    private const float SpinStartsAt = 1, BlinkSeconds = 0.2f, CollectDelay = 0.25f;

    private static readonly WheelSpin Spin = new(StartSeconds: 1, FastSeconds: 1, StopSeconds: 3)
    {
        StartTurns = 2, FastTurns = 3, StopTurns = 2,
    };

    public LocalizationManager LocalizationManager = null!;
    public LuckySpinConfig LuckySpinConfig = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public GameEvent OnClosedLuckySpinPurchase = null!;
    public AudioClip WheelSfx = null!, WheelWin = null!;

    private bool isWheelSpinning, isFromPurchase;

    public override void ShowPanel()
    {
        if (LuckySpinConfig.PlayerProduct is not { } offer) return;
        // To close it before buying drops the offer, and so does a price that never comes.
        PanelPostCloseQueueAction = () => LuckySpinConfig.IsAvailable = false;
        ShowWhenReady(wait => wait.ForPrices(offer), () => SetPanel(offer));
    }

    public override void HidePanel()
    {
        if (!isWheelSpinning) base.HidePanel();
    }

    [Hears("ResponseLuckySpinPurchase")]
    public void PlaySpinAnimation()
    {
        if (isWheelSpinning || !IsVisible) return;
        (isWheelSpinning, closeButton.IsActive, advertisement.IsActive, spinButton.IsOffered) = (true, false, false, false);
        spinButton.ShowFree(HidePanel, LocalizationManager.DailySpinSpin());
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

    private void SetPanel(PlayerProduct offer)
    {
        (isFromPurchase, spinButton.IsOffered, multiplier.Value) = (false, true, "x?");
        closeButton.IsActive = advertisement.IsActive = true;
        wheel.ShowSlice(0);
        for (int i = 0; i < SliceCount; i++)
            rewardTexts[i].Value = i < LuckySpinConfig.WheelValues.Count ? $"x{LuckySpinConfig.WheelValues[i]}" : "";
        goods.SetRewards(offer.Rewards);
        spinButton.ShowPrice(offer);
        chef.Show(ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId);
    }

    private void ShowWin()
    {
        wheel.SetLights(false);
        multiplier.Value = $"x{LuckySpinConfig.Multiplier}";
        multiplier.Bump(0.6f, 0.4f);
        confetti.Play();
        chef.Animator!.SetTrigger("Happy");
        AudioSourceHolder.PlaySFX(WheelWin);
    }

    private void OfferCollecting()
    {
        (isWheelSpinning, isFromPurchase, spinButton.IsOffered) = (false, true, true);
        spinButton.ShowFree(HidePanel, LocalizationManager.PopupRewardCalendarCollect());
    }
}
