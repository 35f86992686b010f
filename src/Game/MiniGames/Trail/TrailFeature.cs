/*
 * Registers the trail game with the rest of the program. Declare ties the manager to two init
 * steps, names the events that open, confirm and close the scene, and adds the entry popup, the
 * reward flight, the icon and the seasonal looks. The two listeners open the matching offer when a
 * trail item runs out.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed class TrailFeature : Feature
{
    public TrailConfig TrailConfig = null!;
    public DesignConfigTrail DesignConfigTrail = null!;
    public Transitions Transitions = null!;
    public RewardFlights RewardFlights = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Offer_OutOfTrailItem = null!, ID_Offer_OutOfTempleTrailItem = null!;

    [Hears("OutOfTrailItem")]
    public void OfferTrailItems() => PopupOpener.Open(ID_Offer_OutOfTrailItem);

    [Hears("OutOfTempleTrailItem")]
    public void OfferTempleTrailItems() => PopupOpener.Open(ID_Offer_OutOfTempleTrailItem);

    protected override void Declare()
    {
        InMainScene<WebTrailManager>();
        OnInit<WebTrailManager>(InitStep.TrailPlayer, static (manager, init) => manager.ParsePlayer(init.Player.Trail));
        OnInit<WebTrailManager>(InitStep.TrailConfig, static (manager, init) => manager.ParseConfig(init.Config.Trail));
        // The scene counts as ready after two events, the server's reply and the one that
        // TrailController raises when the last background is done. These strings must match the
        // event names used there.
        MiniGame<TrailController>(TransitionType.GoingFromCoreToTrailGameScreen)
            .StartsOn("OnButtonClickedTrailTransition")
            .ConfirmedBy("ResponseTrailGet", "TrailSceneInitializationCompleted")
            .ReturnsOn("OnButtonClickedCloseTrail")
            .WithSeasonalLabel(DesignConfigTrail.GetCurrentSeasonLabel);
        Popup<PanelHandlerTrailGameEntry>("ID_Popup_TrailGameEntry", "viziv_uriz_game_entry").Config = TrailConfig;
        RewardFlights.AddForState("trail_item", "GameStateTrailGame", "TrailConsoleItemTarget");
        DeclareIcon();
        DeclareLooks();
    }

    private void DeclareIcon()
    {
        // The same icon object goes into the design config and the local variable, so the second
        // skin is added for both.
        var icon = DesignConfigTrail.DesignConfigFloatingIconTrail = IconOf("PR_1");
        icon.AvailableSkins["2"] = IconOf("PR_2");
        Icon("ID_Popup_TrailGameEntry", TrailConfig, icon);

        // NotificationVariable is a lambda, so the icon reads the item count when it asks for it,
        // not the count at declaration.
        DesignConfigFloatingIcon IconOf(string skin) => new()
        {
            SpriteBackground = RewardPictures.Of("trail_item", skin), AlignmentType = Alignment.TopRight, HasTimer = true,
            NotificationVariable = () => TrailConfig.TrailItems.Value, GameObjectLocator = "TrailItemTarget",
        };
    }

    private void DeclareLooks()
    {
        // Each season has two entries under one key, a board design here and a curtain in
        // TrailConfig.Transitions. A new season needs the same key in both.
        var designs = DesignConfigTrail.SeasonalDesignConfigs;
        designs[TrailConfig.TempleTrail] = new()
        {
            LevelDesignConfigTrailBase = new("temple", "Bamboo", "Gate", "Fern", "Lantern", "Pond", "Idol"),
        };
        designs["Winter"] = new()
        {
            LevelDesignConfigTrailBase = new("winter", "Fir", "Tent", "Snowman", "Sacks", "Rocks", "Signpost"),
        };

        TrailConfig.Transitions[TrailConfig.TempleTrail] =
            CurtainLook.Trail with { Cloth = new(0xFF1FB8A6), Emblem = "bundles/Transition_VizivUriz/EmblemRavovAroz.svg" };
        TrailConfig.Transitions["Winter"] = CurtainLook.Trail with { Cloth = new(0xFF7DBEFF) };
        // Passed as a method, so the season's curtain can be chosen when it is needed instead of
        // now.
        Transitions.Looks[TransitionCurtainType.CurtainTrailGame] = TrailConfig.GetSeasonalTransition;
    }
}
