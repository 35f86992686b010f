/*
 * Asks the server for the trail game's state, a reset or a spin when the matching event is heard,
 * and copies the answers into TrailConfig and the shared variables. Config and reset replies go
 * straight to ParseConfig, while a spin reply goes to TakeSpin, which stores the outcome and then
 * hands the new state to ParseConfig. ParsePlayer takes the player's own part of the state. The
 * order inside TakeSpin matters, because its milestone steps are worked out from the state before
 * the move.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Sends the requests of the trail game, and writes the answers into TrailConfig and the variables of the last spin.</summary>
public sealed class WebTrailManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public TrailConfig TrailConfig = null!;
    public DesignConfigTrail DesignConfigTrail = null!;
    public TrailAnalytics TrailAnalytics = null!;
    public IntListVariable TrailBetMultiplierAvailableList = null!;
    public IntVariable TrailBetMultiplier = null!, TrailOutcomeIndex = null!, TrailOutcomeValue = null!;
    public IntVariable TrailBonusIndex = null!, TrailBonusValue = null!, TrailLandingType = null!;
    public GameEvent ResponseTrailGet = null!, ResponseTrailSpin = null!, TrailItemAchievementTrack = null!;

    private TrailConfig Config => TrailConfig;

    /// <summary>Asks the server for the state of the trail game when the player enters or leaves this mini-game.</summary>
    [Hears("OnSceneLoadingCompletedForTransition"), Hears("SceneTransitionReturnFromSide")]
    public void ObserveOnLoadingSceneCompleted()
    {
        // Both events can come from other transitions too, so the request is sent only if the
        // current one concerns the trail.
        if (TransitionStateMachine.IsTransitionTrail) GetTrailData();
    }

    [Hears("RequestConfigTrail")]
    public void GetTrailData() => RequestConfig("trail");

    [Hears("RequestTrailReset")]
    public void RequestTrailReset() => RequestConfig("trail/reset");

    [Hears("RequestTrailSpin")]
    public void RequestTrailSpin()
    {
        // Cleared before the request goes out, so a failed or refused spin leaves it false.
        // TakeSpin sets it again only after the whole reply is stored.
        Config.IsSpinSuccess = false;
        string body = WireJson.Write(new TrailSpinRequestBody(TrailBetMultiplier.Value));
        SendPostRequest("trail/spin", ApiVersion, body, isSequential: true,
            LockUntilReply<TrailSpinResponse>(LockTypes.WebRequest, TakeSpin, ResponseTrailSpin));
    }

    /// <summary>
    /// Null leaves the state as it is. Otherwise the milestone index goes back to 0, and the bets
    /// are stored both in the config and in the variable.
    /// </summary>
    public void ParsePlayer(PlayerTrailConfig? player)
    {
        if (player == null) return;
        Config.IsCompleted = player.IsCompleted;
        Config.TrailItems.Value = player.TrailItems;
        Config.CurrentTrailStep = player.CurrentTrailStep;
        (Config.CurrentMissionIndex, Config.CurrentMilestoneIndex) = (player.CurrentMissionIndex, 0);
        TrailBetMultiplierAvailableList.SetValue(Config.Bets = player.Bets);
    }

    public void ParseConfig(TrailConfigExternal? trail)
    {
        if (trail == null) return;
        // Both flags need both conditions: a trail that is available but not active gives false
        // for each. Such a trail is still parsed, because the return below looks only at
        // trail.IsAvailable.
        Config.IsActive = Config.IsAvailable = trail is { IsAvailable: true, IsActive: true };
        if (!trail.IsAvailable) return;

        // Has to follow the assignment of IsAvailable above, since it can set that flag back to
        // false for an event that has ended.
        ParseEvent(trail);
        ParseWheel(trail);
        Config.TrailItems.Value = trail.TrailItems;
        Config.CurrentTrailStep = trail.CurrentTrailStep;
        Config.TrailLength = trail.TrailLength;

        // A new trail may have begun since the player completed the last one.
        if (trail.CurrentTrailStep < trail.TrailLength) Config.IsCompleted = false;
        (Config.PatternLength, Config.CoinAmount, Config.EnergyAmount) =
            (trail.PatternLength, trail.CoinValue ?? 0, trail.EnergyValue ?? 0);
        (Config.CoinPatterns, Config.EnergyPatterns) = (trail.CoinPatterns, trail.EnergyPatterns);
        Config.DoubleMovePatterns = trail.DoubleMovePatterns;
        (Config.CurrentMissionIndex, Config.CurrentPoint) = (trail.CurrentMissionIndex, trail.CurrentMissionPoints);
        ParseMissions(trail.Missions);
    }

    /// <summary>
    /// A reset is answered with a full config, so it shares the reply handling of the plain
    /// request.
    /// </summary>
    private void RequestConfig(string path) => SendGetRequest(path, ApiVersion, isSequential: true,
        LockUntilReply<TrailConfigExternal>(LockTypes.WebRequest, ParseConfig, ResponseTrailGet));

    private void TakeSpin(TrailSpinResponse reply)
    {
        // Without success or without a config nothing is written, and IsSpinSuccess stays false
        // from the request.
        if (reply is not { IsSuccess: true, Config: not null }) return;
        (TrailOutcomeIndex.Value, TrailOutcomeValue.Value) = (reply.OutcomeIndex, reply.OutcomeValue);
        (TrailLandingType.Value, TrailBonusIndex.Value) = (reply.StepType, reply.BonusHit?.Index ?? -1);
        // Written only on a hit. A TrailBonusIndex of -1 means that TrailBonusValue still belongs
        // to an earlier spin.
        if (reply.BonusHit is { } bonus) TrailBonusValue.Value = bonus.Value;

        // The config still has the step where the move begins.
        int passed = Config.Missions.Count(mission => mission.Milestones[0].PointGoal <= Config.CurrentTrailStep);
        // Rewards are matched with the goals not yet reached. With first goals 10, 25 and 45 and
        // the move starting at step 12, passed is 1, so two rewards take the goals at indexes 1
        // and 2. ParseConfig would overwrite the step and the missions, so this comes before it.
        Config.MilestoneRewardSteps = [.. Enumerable.Range(passed, reply.MilestoneRewards.Count).Select(Config.GoalOf)];
        // An entry without a pending reward becomes an empty bundle, which keeps this list as long
        // as MilestoneRewardSteps.
        Config.MilestoneRewards = reply.MilestoneRewards.ConvertAll(entry => entry.PendingReward ?? MilestoneBundle(null, []));
        // Only the number of entries is taken from the reply; each becomes a bundle without items.
        if (reply.StepRewards != null) Config.StepRewards = reply.StepRewards.ConvertAll(_ => MilestoneBundle(null, []));

        ParseConfig(reply.Config);
        PlayerStateHandler.Apply(reply.State);
        Config.IsSpinSuccess = true;
        TrailItemAchievementTrack.Raise();
        TrailAnalytics.TrailStep();
    }

    private void ParseEvent(TrailConfigExternal trail)
    {
        Config.ConfigId = Config.EventId = trail.EventId ?? "";
        (Config.EventStartsAt, Config.EventEndsAt) = (trail.EventStartsAt ?? 0, trail.EventEndsAt ?? 0);
        Config.SetEndTime(Config.EventEndsAt);
        // Takes back the availability that ParseConfig has just set, but leaves IsActive alone.
        if (Config.HasEnded) Config.IsAvailable = false;
        (Config.FloatingIconOrder, Config.CurrentTrailType) = (trail.FloatingIconOrder ?? 0, trail.CurrentTrailType);
        DesignConfigTrail.DesignConfigFloatingIconTrail.CurrentSkin = $"{trail.CurrentTrailType}";
    }

    private void ParseWheel(TrailConfigExternal trail)
    {
        Config.WheelValues = trail.WheelValues;
        // The added 0 gives an empty wheel a maximum of 0, where Max alone would throw. Values 5,
        // 20, 10 give 20, at index 1 below.
        Config.MaxWheelValue = trail.WheelValues.Append(0).Max();
        // IndexOf returns -1 if the 0 came from the addition above, and Math.Max turns that into
        // index 0.
        Config.MaxWheelValueIndex = Math.Max(0, trail.WheelValues.IndexOf(Config.MaxWheelValue));
        // The unchecked cast keeps a value outside the int range from raising an overflow
        // exception. A missing list becomes an empty one.
        Config.Bonuses = trail.Bonuses?.ConvertAll(bonus => new TrailConfig.BonusData(bonus.Index, unchecked((int)bonus.Value))) ?? [];
        TrailBetMultiplierAvailableList.SetValue(Config.Bets = trail.Bets);
    }

    private void ParseMissions(List<TrailMissionExternal> missions)
    {
        // Goals arrive as distances from the milestone before and are stored as totals from the
        // start of the trail. The sum runs on across missions: 10, 15, 20 become 10, 25, 45. It
        // depends on the missions being read once and in order, as AddRange does.
        long goal = 0;
        Config.Missions.Clear();
        Config.Missions.AddRange(missions.Select((mission, i) => new Mission
        {
            Milestones =
            [
                .. mission.Milestones.Select((milestone, j) => new Milestone
                {
                    PointGoal = goal += milestone.PointGoal,
                    Rewards = MilestoneBundle($"TrailGameStepReward_{i:0000}_{j:0000}", milestone.Rewards),
                }),
            ],
        }));
    }

    /// <summary>
    /// TakeSpin passes a null id and no items to get an empty bundle; ParseMissions passes an id
    /// built from both positions, such as TrailGameStepReward_0002_0000.
    /// </summary>
    private static RewardData MilestoneBundle(string? id, List<RewardDataObject> items) =>
        new(id, (int)Trigger.TrailGameMilestoneReward, items);
}
