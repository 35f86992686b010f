/*
 * Plugs the treasure game into the rest of the game. Declare registers its web manager, popup,
 * icon, scene and key flights, and hooks the parser to the init data, so the config is filled only
 * when that data comes. Two event handlers open the info and reward popups. The design class at
 * the end supplies the pictures and colours, and its sandstone also colours the info popup.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed class EgyptianTreasureFeature : Feature
{
    public EgyptianTreasureConfig EgyptianTreasureConfig = null!;
    public IntVariable PlayerEgyptKey = null!;
    public GameEvent PhaseGameCountdownEnded = null!;
    public RewardFlights RewardFlights = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupEgyptianTreasure = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;

    [Hears("ShowEgyptianTreasureInfoPopup")]
    public void ShowInfo() => IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowEgyptianTreasureInfo();

    [Hears("OpenEgytianTreasureRewardPopup")]
    public void ShowReward() => IDToInstantiatorDictionary.Get<PanelHandlerEgyptianTreasureReward>().ShowPanel();

    protected override void Declare()
    {
        InMainScene<WebEgyptianTreasureManager>();
        OnInit(InitStep.PearlGame, ParseEgyptianTreasureConfig);
        EgyptianTreasureConfig.CountdownData.CountdownEndEvents.Add(PhaseGameCountdownEnded);
        Popup<PanelHandlerEgyptianTreasureReward>("ID_Popup_EgyptianTreasureReward", "egyptian_treasure_reward");
        // NotificationVariable is a function, so each call reads the current number of keys and
        // not the number at registration.
        Icon(MiniGameIds.EgyptianTreasure, EgyptianTreasureConfig, new()
        {
            SpriteBackground = "treasure/Idol", AlignmentType = Alignment.TopRight, HasTimer = true,
            NotificationVariable = () => PlayerEgyptKey.Value, GameObjectLocator = "EgyptKeyTarget",
        }).Raises = "OnButtonClickedEgyptianTreasure";
        // Two events are named for the way back: the close button and the return after completion.
        MiniGame<EgyptianTreasureController>(TransitionType.GoingFromCoreToEgyptianTreasureScreen)
            .ReturnsOn("OnButtonClickedCloseEgyptianTreasure", "ReturnFromEgyptianTreasureAfterCompletion");
        RewardFlights.AddForState("egypt_key", "GameStateEgyptianTreasure", "TargetEgyptKey");
        var info = DesignConfigGenericInfoPopupEgyptianTreasure;
        info.Icons = [RewardPictures.Of("egypt_key"), RewardPictures.Of("collectible_001"), "treasure/Idol"];
        (info.BackgroundColor, info.TimerPosition) = (DesignConfigEgyptianTreasure.Sandstone, new(0, 430));
    }

    private void ParseEgyptianTreasureConfig(InitV5Dto init)
    {
        // Needs both the config and the player's part. If either is null, nothing is parsed and
        // the config keeps its state.
        if (init is { Config.PearlGame: { } config, Player.PearlGame: { } player }) EgyptianTreasureConfig.Parse(config, player);
    }
}

public sealed class DesignConfigEgyptianTreasure : DesignConfigPhaseGame
{
    public static readonly SurfaceColor Sandstone = new(new(0xFFD9914A), new(0xFF9A5220), new(0xFF54260A));

    public string Halo { get; } = "treasure/IdolHalo";
    /// <summary>
    /// Follows Goal, so the reward popup shows the same picture that the design gives as the goal.
    /// </summary>
    public string Idol => Goal;

    public override string GameBackground => "treasure/Tomb";
    public override string ProgressBarBackground => "treasure/TombBar";
    public override string Goal => "treasure/Idol";
    public override string Token => RewardPictures.Of("egypt_key");
    public override SurfaceColor PlateColor => Sandstone;
}
