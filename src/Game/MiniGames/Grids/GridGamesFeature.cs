using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.MiniGames;

/// <summary>
/// Three games on one grid of prizes: the party and the reward hunt, which are claimed from time to time, and the arcade.
/// </summary>
public sealed class GridGamesFeature : Feature
{
    public TamberlyPartyConfig TamberlyPartyConfig = null!, RewardHuntConfig = null!;
    public VivediDodovuConfig VivediDodovuConfig = null!;
    public TamberlyPartyConfigReader TamberlyPartyConfigReader = null!;
    public DesignConfigHolderV2 DesignConfigHolderV2RouletteGame = null!;
    public DesignConfigRouletteGame DesignConfigTamberlyParty = null!, DesignConfigVivediDodovu = null!;
    public DesignConfigRewardHunt DesignConfigRewardHunt = null!;
    public IapResponseData IapResponseData = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public VisiblePanels VisiblePanels = null!;
    public IntVariable PlayerArcadeToken = null!;
    public GameEvent RequestConfigTamberlyParty = null!, RequestConfigVivediDodovu = null!;

    private bool isLateClaimOwed;

    /// <summary>A purchase that is validated late is claimed without the game's popup.</summary>
    [Hears("IAPValidationSucceeded")]
    public void ObserveValidation() =>
        isLateClaimOwed |= PurchaseDetails is { IsLate: true, PlayerProduct.StoreProductLabel: StoreProductLabel.MiniGameTamberlyParty };

    /// <summary>
    /// Its prize comes when the claim is answered and the player has read that the purchase went through, in whichever order.
    /// </summary>
    [Hears("ResponseTamberlyPartyClaim"), Hears("OnClosedPurchaseResultInfo")]
    public void ShowPrizeOfLateClaim()
    {
        Trigger[] triggers =
            [.. new[] { Trigger.TamberlyParty, Trigger.RewardHunt }.Where(PendingRewardsStateMachine.PlayerPendingRewards.Has)];
        if (!isLateClaimOwed || triggers.Length == 0 || VisiblePanels.Top is PanelHandlerPurchaseResultInfo) return;
        isLateClaimOwed = false;
        if (VisiblePanels.Top is not PanelHandlerGridGame) PendingRewardsStateMachine.Display(triggers);
    }

    protected override void Declare()
    {
        DeclarePartyAndHunt();
        DeclareArcade();
    }

    private void DeclarePartyAndHunt()
    {
        InMainScene<WebTamberlyPartyManager>();
        OnInit(InitStep.TamberlyParty,
            init => TamberlyPartyConfigReader.CheckAndParseTamberlyPartyConfig(init.Config.TamberlyParty, init.Player.TamberlyParty));
        IapResponseData.ParseTamberlyParty = TamberlyPartyConfigReader.ParseTamberlyPartyConfig;

        var party = Popup<PanelHandlerRouletteGame>(MiniGameIds.TamberlyParty, MiniGameIds.TamberlyParty).With(TamberlyPartyConfig);
        DesignConfigHolderV2RouletteGame.DesignConfigs[party.ID] = DesignConfigTamberlyParty.AsParty();
        DesignConfigTamberlyParty.AddWinter(new DesignConfigRouletteGame().AsParty());
        TimedClaims(MiniGameIds.TamberlyParty, TamberlyPartyConfig, TamberlyPartyDto.PartyPlacement, "Reel_Food");

        Popup<PanelHandlerRewardHunt>(MiniGameIds.RewardHunt, MiniGameIds.RewardHunt).With(RewardHuntConfig, DesignConfigRewardHunt);
        DesignConfigRewardHunt.SeasonalDesignConfigs["Winter"] = new() { BackgroundLayers = "base winter" };
        TimedClaims(MiniGameIds.RewardHunt, RewardHuntConfig, TamberlyPartyDto.RewardHuntPlacement, "grids/IconRewardHunt");
    }

    private void TimedClaims(string id, TamberlyPartyConfig config, string placement, string icon)
    {
        config.PlayerProduct = Product(placement, StoreProductLabel.MiniGameTamberlyParty);
        config.PlayerProduct.ShowsSuccessItself = true;
        config.CountdownData.CountdownEndEvents.Add(RequestConfigTamberlyParty);
        config.CountdownDataNextClaim.CountdownEndEvents.Add(RequestConfigTamberlyParty);
        Icon(id, config, IconDesign(icon, () => config.CanClaim ? 1 : 0)).Raises = nameof(RequestConfigTamberlyParty);
    }

    private void DeclareArcade()
    {
        InMainScene<WebVivediDodovuManager>();
        OnInit<WebVivediDodovuManager>(InitStep.Arcade,
            (manager, init) => manager.CheckAndParseVivediDodovuConfig(init.Config.Arcade, init.Player.Arcade));
        VivediDodovuConfig.CountdownData.CountdownEndEvents.Add(RequestConfigVivediDodovu);

        var arcade = Popup<PanelHandlerRouletteGame>(MiniGameIds.VivediDodovu, MiniGameIds.VivediDodovu).With(VivediDodovuConfig);
        DesignConfigHolderV2RouletteGame.DesignConfigs[arcade.ID] = DesignConfigVivediDodovu.AsArcade();
        DesignConfigVivediDodovu.AddWinter(new DesignConfigRouletteGame().AsArcade());
        var icon = IconDesign("grids/IconArcade", () => PlayerArcadeToken.Value) with { GameObjectLocator = "ArcadeTokenTarget" };
        Icon(MiniGameIds.VivediDodovu, VivediDodovuConfig, icon).Raises = nameof(RequestConfigVivediDodovu);
    }

    private static DesignConfigFloatingIcon IconDesign(string picture, Func<int> count) =>
        new() { SpriteBackground = picture, AlignmentType = Alignment.TopRight, HasTimer = true, NotificationVariable = count };
}
