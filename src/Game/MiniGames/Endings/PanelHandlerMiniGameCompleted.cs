/*
 * Decides how the end of each mini-game is presented and which events take the player out of it.
 * ShowPanel reads CompletedMiniGameId, so that must be set first, and EndingOf turns it into an
 * Ending with events, rewards, gift box and time-up flag. ShowPanel fills in the texts and the
 * treasure from it and passes it to Show. The events wait in backButtonEvents until
 * OnButtonClickBack hides the popup and raises them.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// Congratulates the player on completing the mini-game in CompletedMiniGameId, or says that its time is up. The button leaves that game.
/// </summary>
public sealed partial class PanelHandlerMiniGameCompleted : PanelHandler
{
    /// <summary>
    /// Boxes 1 to 5 are shared by several games, while 6 and 7 belong to the pearl game and the
    /// treasure tomb.
    /// </summary>
    private const int UsualGiftBoxes = 5, PearlGiftBox = 6, TreasureGiftBox = 7;

    public StringVariable CompletedMiniGameId = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent OnButtonClickedCloseTokenWheel = null!, ReturnFromPearlGameAfterCompletion = null!;
    public GameEvent ReturnFromTreasureTombAfterCompletion = null!, OnArcadeCompleted = null!, RequestConfigArcade = null!;
    public GameEvent OnButtonClickedCloseCoinSlotGame = null!, RequestConfigCoinSlot = null!, OnButtonClickedCloseTrail = null!;
    public GameEvent ClosePartyGame = null!, CloseRewardHunt = null!, RequestConfigTrail = null!;
    public ArcadeConfig ArcadeConfig = null!;
    public PartyGameConfig PartyGameConfig = null!, RewardHuntConfig = null!;
    public TieredRewardConfig TieredRewardConfig = null!;
    public TokenWheelConfig TokenWheelConfig = null!;
    public TrailConfig TrailConfig = null!;
    public PearlGameConfig PearlGameConfig = null!;
    public TreasureTombConfig TreasureTombConfig = null!;
    public CoinSlotConfig CoinSlotConfig = null!;

    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public DesignConfigTrail DesignConfigTrail = null!;

    /// <summary>
    /// Covers the games with a fixed picture. TreasureOf takes those of the coin slot and trail
    /// from their design configs, and falls back to "Trophy" for other ids.
    /// </summary>
    private static readonly Dictionary<string, string> Treasures = new()
    {
        [MiniGameIds.TreasureTomb] = "treasure/Idol", [MiniGameIds.PearlGame] = "pearl/PearlIcon",
        [MiniGameIds.PartyGame] = "offers/Grill", [MiniGameIds.RewardHunt] = "offers/Cloche",
    };

    /// <summary>
    /// Kept from ShowPanel until the click, so the button leaves the game that was shown even if
    /// CompletedMiniGameId changes meanwhile.
    /// </summary>
    private GameEvent[] backButtonEvents = [];

    /// <summary>Always false: the back key can't close this popup, because only its button also leaves the completed game.</summary>
    protected internal override bool IsBackButtonFunctional => false;

    public override void ShowPanel()
    {
        // A second call while the popup is visible must not restart its entrance or replace its
        // events.
        if (CurrentPanelStatus == PanelStatus.Visible) return;
        string id = CompletedMiniGameId.Value;
        var ending = EndingOf(id);
        backButtonEvents = ending.Raises;
        (TextCongrats.Value, TextMiniGame.Value) = ending.IsTimeUp
            ? (LocalizationManager.PopupGeneralTimesUp(), LocalizationManager.PopupRouletteGameTitle(id))
            : (LocalizationManager.PopupMiniGameCompletedCongrats(), Praise(id));
        (treasure.Source, treasure.ShownLayers) = TreasureOf(id);
        // Stays off until PanelPostOpenEvent, so a tap during the opening can't leave the game
        // early.
        SetButton(false);
        Show(new RewardData(id, 0, ending.Rewards?.ContainedRewards), ending);
        base.ShowPanel();
    }

    public void SetButton(bool isEnabled) => BackButton.IsInteractable = isEnabled;

    private void OnButtonClickBack()
    {
        // Disabled first, so that a second tap can't raise the events twice.
        SetButton(false);
        HidePanel();
        foreach (var gameEvent in backButtonEvents) gameEvent.Raise();
    }

    /// <summary>
    /// An unknown id gives an empty text. The trail's id gets its current trail type appended after
    /// an underscore, so each trail has its own text.
    /// </summary>
    private string Praise(string id) => !MiniGameIds.All.Contains(id) ? ""
        : LocalizationManager.PopupMiniGameCompletedType(id == MiniGameIds.Trail ? $"{id}_{TrailConfig.CurrentTrailType}" : id);

    /// <summary>
    /// Only the arcade, the token wheel and unknown ids use the look with rewards; the others show
    /// their treasure, even where the ending carries rewards. An unknown id raises no events, so
    /// its button just hides the popup.
    /// </summary>
    private Ending EndingOf(string id) => id switch
    {
        MiniGameIds.Arcade => new(
            [OnArcadeCompleted, RequestConfigArcade], FinalMilestone(ArcadeConfig)?.Rewards, AnyGiftBox(),
            ShowsRewards: true),
        MiniGameIds.TokenWheel =>
            new([OnButtonClickedCloseTokenWheel], FinalTieredReward(TokenWheelConfig), AnyGiftBox(), ShowsRewards: true),
        MiniGameIds.CoinSlot => AfterMissions(CoinSlotConfig, OnButtonClickedCloseCoinSlotGame, RequestConfigCoinSlot),
        MiniGameIds.Trail => AfterMissions(TrailConfig, OnButtonClickedCloseTrail, RequestConfigTrail),
        MiniGameIds.PartyGame => new([ClosePartyGame]) { IsTimeUp = PartyGameConfig.HasCellLeft },
        MiniGameIds.RewardHunt => new([CloseRewardHunt]) { IsTimeUp = RewardHuntConfig.HasCellLeft },
        MiniGameIds.TreasureTomb =>
            new([ReturnFromTreasureTombAfterCompletion], TreasureTombConfig.LastPhaseGrandPrize, TreasureGiftBox),
        MiniGameIds.PearlGame => new([ReturnFromPearlGameAfterCompletion], PearlGameConfig.LastPhaseGrandPrize, PearlGiftBox),
        _ => new([], ShowsRewards: true),
    };

    /// <summary>Returns the picture that this mini-game shows on the popup's pedestal, if the popup shows no rewards.</summary>
    private (string Source, string Layers) TreasureOf(string id)
    {
        if (id == MiniGameIds.CoinSlot) return (DesignConfigCoinSlot.GetCurrentDesignConfig().Emblem, "");
        if (id != MiniGameIds.Trail) return (Treasures.GetValueOrDefault(id, "Trophy"), "");
        var landscape = DesignConfigTrail.GetCurrentDesignConfig().LevelDesignConfigTrailBase;
        return (landscape.EndTemple, landscape.Palette);
    }

    /// <summary>
    /// The gift box follows the mission index and starts over after five: index 0 gives box 1, 4
    /// gives 5, and 5 gives 1 again.
    /// </summary>
    private static Ending AfterMissions(ConfigWithMissions config, params GameEvent[] raises) =>
        new(raises, FinalMilestone(config)?.Rewards, config.CurrentMissionIndex % UsualGiftBoxes + 1);

    /// <summary>
    /// Takes the first milestone of the last mission, or null if there is no mission or it has no
    /// milestone.
    /// </summary>
    private static Milestone? FinalMilestone(ConfigWithMissions config) => config.Missions.LastOrDefault()?.Milestones.FirstOrDefault();

    /// <summary>
    /// Lets TieredRewardConfig choose from the milestone's tiered and plain rewards. Without a
    /// final milestone there is no reward.
    /// </summary>
    private RewardData? FinalTieredReward(ConfigWithMissions config) =>
        FinalMilestone(config) is { } last ? TieredRewardConfig.GetTieredReward(last.TieredRewards, last.Rewards) : null;

    /// <summary>
    /// Next leaves out its upper bound, so the added one makes box 5 possible.
    /// </summary>
    private int AnyGiftBox() => Game.Random.Next(1, UsualGiftBoxes + 1);

    /// <summary>
    /// The defaults describe the plainest ending: no rewards, box 1 and the treasure look. IsTimeUp
    /// changes the texts and turns off the confetti.
    /// </summary>
    private sealed record Ending(GameEvent[] Raises, RewardData? Rewards = null, int GiftBox = 1, bool ShowsRewards = false)
    {
        public bool IsTimeUp { get; init; }
    }
}
