/*
 * Connects the treasure tomb to the rest of the game. Declare registers the web manager, reward
 * popup, icon, scene and key flights, and has the init data passed to TreasureTombConfig. The two
 * handlers open popups at events that TreasureTombController raises. The design class at the end
 * gives the scene and the popups their pictures and colours.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed class TreasureTombFeature : Feature
{
    public TreasureTombConfig TreasureTombConfig = null!;
    public IntVariable PlayerEgyptKey = null!;
    public GameEvent PhaseGameCountdownEnded = null!;
    public RewardFlights RewardFlights = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupTreasureTomb = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;

    [Hears("ShowTreasureTombInfoPopup")]
    public void ShowInfo() => IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowTreasureTombInfo();

    /// <summary>
    /// The controller raises this event after the idol has moved out of its chest, and the popup's
    /// own events later lead back to the scene.
    /// </summary>
    [Hears("OpenTreasureTombRewardPopup")]
    public void ShowReward() => IDToInstantiatorDictionary.Get<PanelHandlerTreasureTombReward>().ShowPanel();

    protected override void Declare()
    {
        InMainScene<WebTreasureTombManager>();
        OnInit(InitStep.PearlGame, ParseTreasureTombConfig);
        TreasureTombConfig.CountdownData.CountdownEndEvents.Add(PhaseGameCountdownEnded);
        Popup<PanelHandlerTreasureTombReward>("ID_Popup_TreasureTombReward", "egyptian_treasure_reward");
        // The key count is read through a function, so the icon can ask for the present value at
        // any time.
        Icon(MiniGameIds.TreasureTomb, TreasureTombConfig, new()
        {
            SpriteBackground = "treasure/Idol", AlignmentType = Alignment.TopRight, HasTimer = true,
            NotificationVariable = () => PlayerEgyptKey.Value, GameObjectLocator = "EgyptKeyTarget",
        }).Raises = "OnButtonClickedTreasureTomb";
        MiniGame<TreasureTombController>(TransitionType.GoingFromCoreToTreasureTombScreen)
            .ReturnsOn("OnButtonClickedCloseTreasureTomb", "ReturnFromTreasureTombAfterCompletion");
        // The names must match the game state and the locator, which TreasureTombController fills
        // with the icon of its key counter.
        RewardFlights.AddForState("egypt_key", "GameStateTreasureTomb", "TargetEgyptKey");
        var info = DesignConfigGenericInfoPopupTreasureTomb;
        info.Icons = [RewardPictures.Of("egypt_key"), RewardPictures.Of("collectible_001"), "treasure/Idol"];
        (info.BackgroundColor, info.TimerPosition) = (DesignConfigTreasureTomb.Sandstone, new(0, 430));
    }

    private void ParseTreasureTombConfig(InitV5Dto init)
    {
        // Both halves are needed, as the relics come from the config and the progress from the
        // player. With either one null, the earlier state stays.
        if (init is { Config.PearlGame: { } config, Player.PearlGame: { } player }) TreasureTombConfig.Parse(config, player);
    }
}

public sealed class DesignConfigTreasureTomb : DesignConfigPhaseGame
{
    /// <summary>
    /// Shared by the plates and the info popup's background, so a change here recolours both.
    /// </summary>
    public static readonly SurfaceColor Sandstone = new(new(0xFFD9914A), new(0xFF9A5220), new(0xFF54260A));

    public string Halo { get; } = "treasure/IdolHalo";
    /// <summary>
    /// Tied to Goal, so the idol in the reward popup cannot differ from the design's goal picture.
    /// </summary>
    public string Idol => Goal;

    public override string GameBackground => "treasure/Tomb";
    public override string ProgressBarBackground => "treasure/TombBar";
    public override string Goal => "treasure/Idol";
    public override string Token => RewardPictures.Of("egypt_key");
    public override SurfaceColor PlateColor => Sandstone;
}
