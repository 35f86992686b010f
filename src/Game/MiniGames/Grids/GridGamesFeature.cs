using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// Three games with a grid of prizes: the party game and the reward hunt, in which the player claims a prize now and then, and the arcade.
/// </summary>
public sealed class GridGamesFeature : Feature
{
    public PartyGameConfig PartyGameConfig = null!, RewardHuntConfig = null!;
    public ArcadeConfig ArcadeConfig = null!;
    public PartyGameConfigReader PartyGameConfigReader = null!;
    public DesignConfigHolderV2 DesignConfigHolderV2RouletteGame = null!;
    public DesignConfigRouletteGame DesignConfigPartyGame = null!, DesignConfigArcade = null!;
    public DesignConfigRewardHunt DesignConfigRewardHunt = null!;
    public IapResponseData IapResponseData = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public VisiblePanels VisiblePanels = null!;
    public IntVariable PlayerArcadeToken = null!;
    public GameEvent RequestConfigPartyGame = null!, RequestConfigArcade = null!, UpdateFloatingIconNotifications = null!;

    private bool isLateClaimOwed;

    /// <summary>Updates the badge on the icon, because the next claim may be free now.</summary>
    [Hears("ResponseConfigPartyGame")]
    public void ObserveConfig() => UpdateFloatingIconNotifications.Raise();

    /// <summary>Remembers that a purchase in the party game was confirmed late, when its popup may be closed already.</summary>
    [Hears("IAPValidationSucceeded")]
    public void ObserveValidation() =>
        isLateClaimOwed |= PurchaseDetails is { IsLate: true, PlayerProduct.StoreProductLabel: StoreProductLabel.MiniGamePartyGame };

    /// <summary>
    /// Shows the prize of a late purchase when the claim was answered and the player has closed the message about his purchase.
    /// </summary>
    [Hears("ResponsePartyGameClaim"), Hears("OnClosedPurchaseResultInfo")]
    public void ShowPrizeOfLateClaim()
    {
        Trigger[] prizes = [Trigger.PurchasedClaim, Trigger.PartyGame, Trigger.RewardHunt];
        Trigger[] triggers = [.. prizes.Where(PendingRewardsStateMachine.PlayerPendingRewards.Has)];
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
        InMainScene<WebPartyGameManager>();
        OnInit(InitStep.PartyGame,
            init => PartyGameConfigReader.CheckAndParsePartyGameConfig(init.Config.PartyGame, init.Player.PartyGame));
        IapResponseData.ParsePartyGame = PartyGameConfigReader.ParsePartyGameConfig;

        var party = Popup<PanelHandlerRouletteGame>(MiniGameIds.PartyGame, MiniGameIds.PartyGame).With(PartyGameConfig);
        DesignConfigHolderV2RouletteGame.DesignConfigs[party.ID] = DesignConfigPartyGame.AsParty();
        DesignConfigPartyGame.AddWinter(new DesignConfigRouletteGame().AsParty());
        TimedClaims(MiniGameIds.PartyGame, PartyGameConfig, PartyGameDto.PartyPlacement, "Reel_Food");

        Popup<PanelHandlerRewardHunt>(MiniGameIds.RewardHunt, MiniGameIds.RewardHunt).With(RewardHuntConfig, DesignConfigRewardHunt);
        DesignConfigRewardHunt.SeasonalDesignConfigs["Winter"] = new() { BackgroundLayers = "base winter" };
        TimedClaims(MiniGameIds.RewardHunt, RewardHuntConfig, PartyGameDto.RewardHuntPlacement, "grids/IconRewardHunt");
    }

    private void TimedClaims(string id, PartyGameConfig config, string placement, string icon)
    {
        config.PlayerProduct = Product(placement, StoreProductLabel.MiniGamePartyGame);
        config.PlayerProduct.ShowsSuccessItself = true;
        config.CountdownData.CountdownEndEvents.Add(RequestConfigPartyGame);
        config.CountdownDataNextClaim.CountdownEndEvents.Add(RequestConfigPartyGame);
        Icon(id, config, IconDesign(icon, () => config.CanClaim ? 1 : 0)).Raises = nameof(RequestConfigPartyGame);
    }

    private void DeclareArcade()
    {
        InMainScene<WebArcadeManager>();
        OnInit<WebArcadeManager>(InitStep.Arcade,
            (manager, init) => manager.CheckAndParseArcadeConfig(init.Config.Arcade, init.Player.Arcade));
        ArcadeConfig.CountdownData.CountdownEndEvents.Add(RequestConfigArcade);

        var arcade = Popup<PanelHandlerRouletteGame>(MiniGameIds.Arcade, MiniGameIds.Arcade).With(ArcadeConfig);
        DesignConfigHolderV2RouletteGame.DesignConfigs[arcade.ID] = DesignConfigArcade.AsArcade();
        DesignConfigArcade.AddWinter(new DesignConfigRouletteGame().AsArcade());
        var icon = IconDesign("grids/IconArcade", () => PlayerArcadeToken.Value) with { GameObjectLocator = "ArcadeTokenTarget" };
        Icon(MiniGameIds.Arcade, ArcadeConfig, icon).Raises = nameof(RequestConfigArcade);
    }

    private static DesignConfigFloatingIcon IconDesign(string picture, Func<int> count) =>
        new() { SpriteBackground = picture, AlignmentType = Alignment.TopRight, HasTimer = true, NotificationVariable = count };
}
