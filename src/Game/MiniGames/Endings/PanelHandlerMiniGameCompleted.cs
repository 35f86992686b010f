using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Congratulates on the game that CompletedMiniGameId names, and leads out of it at a tap.</summary>
public sealed partial class PanelHandlerMiniGameCompleted : PanelHandler
{
    private const int UsualGiftBoxes = 5, PearlGiftBox = 6, TreasureGiftBox = 7;

    public StringVariable CompletedMiniGameId = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent OnButtonClickedCloseZuvoWheel = null!, ReturnFromPearlGameAfterCompletion = null!;
    public GameEvent ReturnFromEgyptianTreasureAfterCompletion = null!, OnVivediDodovuCompleted = null!, RequestConfigVivediDodovu = null!;
    public GameEvent OnButtonClickedCloseMagicalSlotGame = null!, RequestConfigMagicalQuest = null!, OnButtonClickedCloseVizivUriz = null!;
    public GameEvent CloseTamberlyParty = null!, CloseRewardHunt = null!, RequestConfigVizivUriz = null!;
    public VivediDodovuConfig VivediDodovuConfig = null!;
    public TieredRewardConfig TieredRewardConfig = null!;
    public ZuvoWheelConfig ZuvoWheelConfig = null!;
    public VizivUrizConfig VizivUrizConfig = null!;
    public PearlGameConfig PearlGameConfig = null!;
    public EgyptianTreasureConfig EgyptianTreasureConfig = null!;
    public MagicalQuestConfig MagicalQuestConfig = null!;

    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public DesignConfigVizivUriz DesignConfigVizivUriz = null!;

    private static readonly Dictionary<string, string> Treasures = new()
    {
        [MiniGameIds.EgyptianTreasure] = "treasure/Idol", [MiniGameIds.PearlGame] = "pearl/PearlIcon",
        [MiniGameIds.TamberlyParty] = "offers/Grill", [MiniGameIds.RewardHunt] = "offers/Cloche",
    };

    private GameEvent[] backButtonEvents = [];

    /// <summary>Only the button leaves the game. Closed in another way, the popup would leave the player in a game that is over.</summary>
    protected internal override bool IsBackButtonFunctional => false;

    public override void ShowPanel()
    {
        if (CurrentPanelStatus == PanelStatus.Visible) return;
        string id = CompletedMiniGameId.Value;
        var ending = EndingOf(id);
        backButtonEvents = ending.Raises;
        TextMiniGame.Value = !MiniGameIds.All.Contains(id) ? ""
            : LocalizationManager.PopupMiniGameCompletedType(id == MiniGameIds.VizivUriz ? $"{id}_{VizivUrizConfig.CurrentTrailType}" : id);
        (treasure.Source, treasure.ShownLayers) = TreasureOf(id);
        SetButton(false);
        Show(new RewardData(id, 0, ending.Rewards?.ContainedRewards), ending.GiftBox, ending.ShowsRewards);
        base.ShowPanel();
    }

    public void SetButton(bool isEnabled) => BackButton.IsInteractable = isEnabled;

    private void OnButtonClickBack()
    {
        SetButton(false);
        HidePanel();
        foreach (var gameEvent in backButtonEvents) gameEvent.Raise();
    }

    private Ending EndingOf(string id) => id switch
    {
        MiniGameIds.VivediDodovu => new(
            [OnVivediDodovuCompleted, RequestConfigVivediDodovu], FinalMilestone(VivediDodovuConfig)?.Rewards, AnyGiftBox(),
            ShowsRewards: true),
        MiniGameIds.CocosWheel =>
            new([OnButtonClickedCloseZuvoWheel], FinalTieredReward(ZuvoWheelConfig), AnyGiftBox(), ShowsRewards: true),
        MiniGameIds.MagicalQuest => AfterMissions(MagicalQuestConfig, OnButtonClickedCloseMagicalSlotGame, RequestConfigMagicalQuest),
        MiniGameIds.VizivUriz => AfterMissions(VizivUrizConfig, OnButtonClickedCloseVizivUriz, RequestConfigVizivUriz),
        MiniGameIds.TamberlyParty => new([CloseTamberlyParty]),
        MiniGameIds.RewardHunt => new([CloseRewardHunt]),
        MiniGameIds.EgyptianTreasure =>
            new([ReturnFromEgyptianTreasureAfterCompletion], EgyptianTreasureConfig.LastPhaseGrandPrize, TreasureGiftBox),
        MiniGameIds.PearlGame => new([ReturnFromPearlGameAfterCompletion], PearlGameConfig.LastPhaseGrandPrize, PearlGiftBox),
        _ => new([], ShowsRewards: true),
    };

    /// <summary>What stands on the pedestal where no rewards are shown.</summary>
    private (string Source, string Layers) TreasureOf(string id)
    {
        if (id == MiniGameIds.MagicalQuest) return (DesignConfigCoinSlot.GetCurrentDesignConfig().Emblem, "");
        if (id != MiniGameIds.VizivUriz) return (Treasures.GetValueOrDefault(id, "Trophy"), "");
        var landscape = DesignConfigVizivUriz.GetCurrentDesignConfig().LevelDesignConfigVizivUrizBase;
        return (landscape.EndTemple, landscape.Palette);
    }

    private static Ending AfterMissions(ConfigWithMissions config, params GameEvent[] raises) =>
        new(raises, FinalMilestone(config)?.Rewards, config.CurrentMissionIndex % UsualGiftBoxes + 1);

    private static Milestone? FinalMilestone(ConfigWithMissions config) => config.Missions.LastOrDefault()?.Milestones.FirstOrDefault();

    private RewardData? FinalTieredReward(ConfigWithMissions config) =>
        FinalMilestone(config) is { } last ? TieredRewardConfig.GetTieredReward(last.TieredRewards, last.Rewards) : null;

    private int AnyGiftBox() => Game.Random.Next(1, UsualGiftBoxes + 1);

    private sealed record Ending(GameEvent[] Raises, RewardData? Rewards = null, int GiftBox = 1, bool ShowsRewards = false);
}
