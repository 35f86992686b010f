using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed class TrailFeature : Feature
{
    public VizivUrizConfig VizivUrizConfig = null!;
    public DesignConfigVizivUriz DesignConfigVizivUriz = null!;
    public Transitions Transitions = null!;
    public RewardFlights RewardFlights = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Offer_OutOfTrailItem = null!, ID_Offer_OutOfRavovArozItem = null!;

    [Hears("OutOfTrailItem")]
    public void OfferTrailItems() => PopupOpener.Open(ID_Offer_OutOfTrailItem);

    [Hears("OutOfRavovArozItem")]
    public void OfferRavovArozItems() => PopupOpener.Open(ID_Offer_OutOfRavovArozItem);

    protected override void Declare()
    {
        InMainScene<WebVizivUrizManager>();
        OnInit<WebVizivUrizManager>(InitStep.TrailPlayer, static (manager, init) => manager.ParsePlayer(init.Player.Trail));
        OnInit<WebVizivUrizManager>(InitStep.TrailConfig, static (manager, init) => manager.ParseConfig(init.Config.Trail));
        MiniGame<VizivUrizController>(TransitionType.GoingFromCoreToVizivUrizGameScreen)
            .StartsOn("OnButtonClickedVizivUrizTransition")
            .ConfirmedBy("ResponseVizivUrizGet", "VizivUrizSceneInitializationCompleted")
            .ReturnsOn("OnButtonClickedCloseVizivUriz")
            .WithSeasonalLabel(DesignConfigVizivUriz.GetCurrentSeasonLabel);
        Popup<PanelHandlerVizivUrizGameEntry>("ID_Popup_VizivUrizGameEntry", "viziv_uriz_game_entry").Config = VizivUrizConfig;
        RewardFlights.AddForState("trail_item", "GameStateVizivUrizGame", "TrailConsoleItemTarget");
        DeclareIcon();
        DeclareLooks();
    }

    private void DeclareIcon()
    {
        var icon = DesignConfigVizivUriz.DesignConfigFloatingIconVizivUriz = IconOf("PR_1");
        icon.AvailableSkins["2"] = IconOf("PR_2");
        Icon("ID_Popup_VizivUrizGameEntry", VizivUrizConfig, icon);

        DesignConfigFloatingIcon IconOf(string skin) => new()
        {
            SpriteBackground = RewardPictures.Of("trail_item", skin), AlignmentType = Alignment.TopRight, HasTimer = true,
            NotificationVariable = () => VizivUrizConfig.TrailItems.Value, GameObjectLocator = "TrailItemTarget",
        };
    }

    private void DeclareLooks()
    {
        var designs = DesignConfigVizivUriz.SeasonalDesignConfigs;
        designs[VizivUrizConfig.RavovAroz] = new()
        {
            LevelDesignConfigVizivUrizBase = new("temple", "Bamboo", "Gate", "Fern", "Lantern", "Pond", "Idol"),
        };
        designs["Winter"] = new()
        {
            LevelDesignConfigVizivUrizBase = new("winter", "Fir", "Tent", "Snowman", "Sacks", "Rocks", "Signpost"),
        };

        VizivUrizConfig.Transitions[VizivUrizConfig.RavovAroz] =
            CurtainLook.Trail with { Cloth = new(0xFF1FB8A6), Emblem = "bundles/Transition_VizivUriz/EmblemRavovAroz.svg" };
        VizivUrizConfig.Transitions["Winter"] = CurtainLook.Trail with { Cloth = new(0xFF7DBEFF) };
        Transitions.Looks[TransitionCurtainType.CurtainVizivUrizGame] = VizivUrizConfig.GetSeasonalTransition;
    }
}
