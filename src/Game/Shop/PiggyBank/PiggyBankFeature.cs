using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>The piggy bank: losing spins fill it with energy, and the player pays to break it.</summary>
public sealed class PiggyBankFeature : Feature
{
    public PiggyBankConfig PiggyBankConfig = null!;
    public DesignConfigPiggyBank DesignConfigPiggyBankDefault = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public GameEvent RequestPiggyBankConfig = null!;

    [Hears("PiggyBankBreakAnimationEnd")]
    public void ShowWhatWasInside() => PendingRewardsController.CheckPendingRewardsPiggyBank();

    protected override void Declare()
    {
        Product(PiggyBankConfig.Placement, StoreProductLabel.OfferPiggyBank).ShowsSuccessItself = true;
        SkipAfterPurchase(Popup<PanelHandlerOfferPiggyBank>("ID_Popup_PiggyBank", "piggy_bank").With(PiggyBankConfig));
        InMainScene<WebPiggyBankManager>();
        OnInit(InitStep.PiggyBank, init =>
        {
            // A player without the section has no piggy bank.
            PiggyBankConfig.IsAvailable = false;
            PiggyBankConfig.ParsePlayerPiggyBankConfig(init.Player.PiggyBank);
        });
        OnPage(GamePage.Slot, static () => new PiggyBankIcon());
        OnPage(GamePage.Slot, static () => new PiggyBankAnimationController());
        PiggyBankConfig.CountdownData.CountdownEndEvents.Add(RequestPiggyBankConfig);
        DesignConfigPiggyBankDefault.SeasonalDesignConfigs["Winter"] = new() { Look = DesignConfigPiggyBankDefault.Look.InWinter };
    }
}

public sealed class DesignConfigPiggyBank : SeasonalDesignConfig<DesignConfigPiggyBank>
{
    /// <summary>The look of the piggy bank's popup. It has no main picture, as the piggy itself stands there.</summary>
    public OfferLook Look = new(ButtonColor.Purple, "") { HasHeaps = false };
}
