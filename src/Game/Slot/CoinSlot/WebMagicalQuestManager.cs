using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.Slot;

/// <summary>Asks the server for the coin slot's event and for its spins.</summary>
public sealed class WebMagicalQuestManager : HttpClientBase
{
    public PlayerStateHandler PlayerStateHandler = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public CoinSlotFeature CoinSlotFeature = null!;
    public MagicalQuestConfig MagicalQuestConfig = null!;
    public PendingRewards MagicalQuestSagaRewards = null!;
    public StringVariable CurrentDesignConfigCoinSlot = null!;
    public LongListVariable MagicalQuestAvailableBetValueList = null!;
    public IntVariable MagicalQuestWheelOutcomeIndex = null!;
    public LongVariable PlayerCoin = null!;
    public GameEvent ResponseConfigMagicalQuest = null!, ResponseSpinMagicalQuest = null!;
    public GameEvent CoinSlotMissionAchievementTrack = null!, CoinSlotCompletionAchievementTrack = null!;

    [Asset("MagicalQuestBetValue")]
    public LongVariable BetCoinAmount = null!;

    [Asset("SpinOutcomeCoinAmount")]
    public LongVariable SpinCoinAmount = null!;

    [Asset("CoinSlotReels")]
    public IntArrayVariable SlotResults = null!;

    [Asset(nameof(CoinSlotResults))]
    public CoinSlotResults SpinResultHolder = null!;

    /// <summary>Changes with every spin, and when the reels stop waiting: an answer counts only for the spin that asked.</summary>
    private int awaitedSpin;

    [Hears("OnSceneLoadingCompletedForTransition"), Hears("SceneTransitionReturnFromSide")]
    public void ObserveOnLoadingSceneCompleted()
    {
        if (TransitionStateMachine.IsTransitionCoinSlot) RequestConfigMagicalSlot();
    }

    [Hears("RequestConfigMagicalQuest")]
    public void RequestConfigMagicalSlot() => SendGetRequest("coin-slot/get", 1, isSequential: true,
        ThenRaise<CoinSlotConfigResponse>(ResponseHandlerConfigMagicalSlot, ResponseConfigMagicalQuest));

    [Hears("RequestSpinMagicalQuest")]
    public void RequestSpinMagicalSlot()
    {
        var (spin, request) = (++awaitedSpin, new RequestCoinSlotSpin(BetCoinAmount.Value));
        SendPostRequest("coin-slot/spin", 1, WireJson.Write(request), isSequential: true, reply =>
        {
            if (spin == awaitedSpin) ResponseHandlerSpinMagicalSlot(Read(reply), request);
            else PlayerStateHandler.Apply(Read(reply).State);
        });
    }

    [Hears("CoinSlotSpinTimedOut")]
    public void ForgetSpin() => awaitedSpin++;

    public void ParseMagicalSlotConfig(CoinSlotConfigResponse? response)
    {
        if (response == null) return;
        var config = MagicalQuestConfig;
        config.IsActive = config.IsAvailable = response.IsActive;
        if (!response.IsActive) return;
        if (response.EventEndsAt is { } end and not 0)
        {
            // The server names no event, but no two end at the same time.
            (config.EndsAt, config.ConfigId) = (end, $"MagicalQuest_{end}");
            config.SetEndTime(end);
            config.IsAvailable = config.CountdownData.RemainingTimeCountdown > 0;
        }

        (config.FloatingIconOrder, config.WheelValues) = (response.FloatingIconOrder, response.BonusOutcomes ?? []);
        CurrentDesignConfigCoinSlot.Value = CoinSlotThemes.NameOf(response.GameType);
        CoinSlotFeature.BaseFloatingIconDesignConfig.CurrentSkin = CurrentDesignConfigCoinSlot.Value;
        ParseAllMissions(response.AllMissions);
        ParseProgress(response);
    }

    private static SpinCoinSlotResponse Read(ServerReply reply)
    {
        try { return reply.Read<SpinCoinSlotResponse>(); }
        catch (JsonException) { return new(); }
    }

    private static bool CanBeShown(SpinCoinSlotResponse spin) =>
        spin is { IsSuccess: true, Code: >= 0 and <= CoinSlotRules.NoReward, Reels.Length: CoinSlotRules.Reels }
        && Array.TrueForAll(spin.Reels, static symbol => symbol is >= 0 and < CoinSlotRules.Symbols) && !(spin.BonusOutcomeIndex < 0);

    private static Mission ToMission(CoinSlotMissionDto mission, int index) => new()
    {
        Milestones =
        [
            new()
            {
                Type = mission.Type, PointGoal = mission.PointGoal,
                Rewards = new($"MagicalQuestMission_{index}", (int)Trigger.MagicalSlotMission, mission.Rewards),
            },
        ],
    };

    private void ResponseHandlerConfigMagicalSlot(CoinSlotConfigResponse response)
    {
        ParseMagicalSlotConfig(response);
        PlayerStateHandler.Apply(response.State);
    }

    private void ResponseHandlerSpinMagicalSlot(SpinCoinSlotResponse response, RequestCoinSlotSpin request)
    {
        if (CanBeShown(response)) TakeSpin(response);
        else
        {
            SetNoRewardResultDueToNoResponseReceivedOrNoSuccess();
            // The top bar has taken the bet already. Why the spin failed, and what the player owns, only the server knows.
            PlayerCoin.ApplyChange(request.Bet);
            RequestConfigMagicalSlot();
        }

        ResponseSpinMagicalQuest.Raise();
    }

    private void TakeSpin(SpinCoinSlotResponse response)
    {
        SlotResults.SetValue(response.Reels!);
        SpinResultHolder.Value = SpinResultHolder.SpinResults[response.Code];
        (MagicalQuestWheelOutcomeIndex.Value, SpinCoinAmount.Value) = (response.BonusOutcomeIndex ?? 0, response.Coin);
        ParseProgress(response);
        // Contests take the wallet's change for a gain, so it has to start from where it was before the bet.
        PlayerCoin.ApplyChange(response.State?.Wallet == null ? response.Coin : BetCoinAmount.Value);
        PlayerStateHandler.Apply(response.State);
        if (MagicalQuestConfig.CurrentMissionIndex > MagicalQuestConfig.PreviousMissionIndex) CoinSlotMissionAchievementTrack.Raise();
        if (MagicalQuestConfig.IsMissionsCompleted) CoinSlotCompletionAchievementTrack.Raise();
    }

    private void SetNoRewardResultDueToNoResponseReceivedOrNoSuccess()
    {
        (SpinResultHolder.Value, SpinCoinAmount.Value) = (SpinResultHolder.MagicalSlotNoReward, 0);
        SlotResults.SetValue([1, 0, 2]);
    }

    private void ParseProgress(CoinSlotProgress progress)
    {
        var config = MagicalQuestConfig;
        if (progress.Bets is { Count: > 0 } bets) MagicalQuestAvailableBetValueList.SetValue(bets);
        (config.IsMissionsCompleted, config.CurrentMissionIndex) = (progress.IsMissionsCompleted, progress.CurrentMissionIndex);
        config.CurrentPoint = progress.CurrentMissionPoints;
        ParseMission(progress.Mission);
        PatchEndMission();
        config.CurrentMissionAchievedAmount = config.CurrentPoint;
    }

    private void ParseMission(CoinSlotMissionDto? mission)
    {
        if (mission == null) return;
        var config = MagicalQuestConfig;
        config.CurrentMission = ToMission(mission, config.CurrentMissionIndex);
        (config.CurrentMissionType, config.CurrentMissionTargetAmount) = ((MagicalQuestConfig.MissionType)mission.Type, mission.PointGoal);
    }

    private void ParseAllMissions(List<CoinSlotMissionDto>? missions)
    {
        if (missions == null) return;
        MagicalQuestConfig.Missions.Clear();
        MagicalQuestConfig.Missions.AddRange(missions.Take(CoinSlotRules.Missions).Select(ToMission));
        MagicalQuestSagaRewards.Set(MagicalQuestConfig.Missions.Select(static mission => mission.Milestones[0].Rewards));
    }

    private void PatchEndMission()
    {
        if (MagicalQuestConfig.CurrentMissionIndex < CoinSlotRules.Missions) return;
        (MagicalQuestConfig.IsMissionsCompleted, MagicalQuestConfig.CurrentPoint) = (true, MagicalQuestConfig.LastPointGoal);
    }
}
