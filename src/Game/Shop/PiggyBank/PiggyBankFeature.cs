using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// The piggy bank: losing spins fill it, money breaks it.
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
        OnInit(InitStep.PiggyBank, init => PiggyBankConfig.ParsePlayerPiggyBankConfig(init.Player.PiggyBank));
        OnPage(GamePage.Slot, static () => new PiggyBankIcon());
        OnPage(GamePage.Slot, static () => new PiggyBankAnimationController());
        PiggyBankConfig.CountdownData.CountdownEndEvents.Add(RequestPiggyBankConfig);
        DesignConfigPiggyBankDefault.SeasonalDesignConfigs["Winter"] = new() { Look = DesignConfigPiggyBankDefault.Look.InWinter };
    }
}

public sealed class DesignConfigPiggyBank : SeasonalDesignConfig<DesignConfigPiggyBank>
{
    /// The piggy itself takes the hero's place.
    public OfferLook Look = new(ButtonColor.Purple, "") { HasHeaps = false };
}

public sealed class WebPiggyBankManager : HttpClientBase
{
    public PiggyBankConfig PiggyBankConfig = null!;
    public GameEvent RequestConfigShopPrices = null!;

    /// The catalogue comes first: a new piggy finds its price there.
    [Hears("RequestPiggyBankConfig"), Hears("DayEnded"), Hears("StartLevelUpPendingRewardsQueue")]
    public void RequestPiggyBankConfig()
    {
        RequestConfigShopPrices.Raise();
        SendGetRequest("piggy-bank/get", 1, isSequential: true, ResponseHandlerPiggyBankConfig);
    }

    private void ResponseHandlerPiggyBankConfig(ServerReply reply) =>
        PiggyBankConfig.ParsePlayerPiggyBankConfig(reply.Read<PiggyBankDto>());
}

/// The piggy as it stands in the icon, the popup and its first flight.
public sealed class PiggyFigure : Skeleton
{
    private readonly Animator animator = new()
    {
        Controller = new()
        {
            new("Fill1") { On = "Fill1" }, new("Fill2") { On = "Fill2" }, new("Fill3") { On = "Fill3" },
            new("Bump") { On = "Bump", Next = "Fill3" }, new("Break") { On = "Break" },
        },
    };

    public PiggyFigure() : base("Piggy") => Components.Add(animator);

    public void Show(PiggyBankConfig piggy, DesignConfigPiggyBank design, bool bumpsWhenFull = false)
    {
        Skin = design.GetSeasonalSkinName();
        animator.Rebind();
        animator.SetTrigger(bumpsWhenFull && piggy.IsPiggyFull ? "Bump" : $"Fill{piggy.ConsiderFillRate}");
    }

    public void Break() => animator.SetTrigger("Break");
}
