using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>Asks the server for the coin slot's event and for its spins.</summary>
public sealed class WebCoinSlotManager : HttpClientBase
{
    public PlayerStateHandler PlayerStateHandler = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public CoinSlotFeature CoinSlotFeature = null!;
    public CoinSlotConfig CoinSlotConfig = null!;
    public PendingRewards CoinSlotSagaRewards = null!;
    public StringVariable CurrentDesignConfigCoinSlot = null!;
    public LongListVariable CoinSlotAvailableBetValueList = null!;
    public IntVariable CoinSlotWheelOutcomeIndex = null!;
    public LongVariable PlayerCoin = null!;
    public GameEvent ResponseConfigCoinSlot = null!, ResponseSpinCoinSlot = null!;
    public GameEvent CoinSlotMissionAchievementTrack = null!, CoinSlotCompletionAchievementTrack = null!;

    [Asset("CoinSlotBetValue")]
    public LongVariable BetCoinAmount = null!;

    [Asset("SpinOutcomeCoinAmount")]
    public LongVariable SpinCoinAmount = null!;

    [Asset("CoinSlotReels")]
    public IntArrayVariable SlotResults = null!;

    [Asset(nameof(CoinSlotResults))]
    public CoinSlotResults SpinResultHolder = null!;

    /// <summary>The number of the spin that waits for an answer. It also changes when the reels stop without an answer.</summary>
    private int awaitedSpin;

    [Hears("OnSceneLoadingCompletedForTransition"), Hears("SceneTransitionReturnFromSide")]
    public void ObserveOnLoadingSceneCompleted()
    {
        if (TransitionStateMachine.IsTransitionCoinSlot) RequestConfigCoinSlot();
    }

    [Hears("RequestConfigCoinSlot")]
    public void RequestConfigCoinSlot() => SendGetRequest("coin-slot/get", 1, isSequential: true,
        ThenRaise<CoinSlotConfigResponse>(ResponseHandlerConfigCoinSlot, ResponseConfigCoinSlot));

    [Hears("RequestSpinCoinSlot")]
    public void RequestSpinCoinSlot()
    {
        var (spin, request) = (++awaitedSpin, new RequestCoinSlotSpin(BetCoinAmount.Value));
        SendPostRequest("coin-slot/spin", 1, WireJson.Write(request), isSequential: true, reply =>
        {
            if (spin == awaitedSpin) ResponseHandlerSpinCoinSlot(Read(reply), request);
            else PlayerStateHandler.Apply(Read(reply).State);
        });
    }

    [Hears("CoinSlotSpinTimedOut")]
    public void ForgetSpin() => awaitedSpin++;

    public void ParseCoinSlotConfig(CoinSlotConfigResponse? response)
    {
        if (response == null) return;
        var config = CoinSlotConfig;
        config.IsActive = config.IsAvailable = response.IsActive;
        if (!response.IsActive) return;
        if (response.EventEndsAt is { } end and not 0)
        {
            // The server doesn't name the event, but no two events end at the same time.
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
                Rewards = new($"CoinSlotMission_{index}", (int)Trigger.CoinSlotMission, mission.Rewards),
            },
        ],
    };

    private void ResponseHandlerConfigCoinSlot(CoinSlotConfigResponse response)
    {
        ParseCoinSlotConfig(response);
        PlayerStateHandler.Apply(response.State);
    }

    private void ResponseHandlerSpinCoinSlot(SpinCoinSlotResponse response, RequestCoinSlotSpin request)
    {
        if (CanBeShown(response)) TakeSpin(response);
        else
        {
            SetNoRewardResultDueToNoResponseReceivedOrNoSuccess();
            // The top bar has already taken the bet, so it is given back. Only the server knows why the spin failed and what the player
            // owns.
            PlayerCoin.ApplyChange(request.Bet);
            RequestConfigCoinSlot();
        }

        ResponseSpinCoinSlot.Raise();
    }

    private void TakeSpin(SpinCoinSlotResponse response)
    {
        SlotResults.SetValue(response.Reels!);
        SpinResultHolder.Value = SpinResultHolder.SpinResults[response.Code];
        (CoinSlotWheelOutcomeIndex.Value, SpinCoinAmount.Value) = (response.BonusOutcomeIndex ?? 0, response.Coin);
        ParseProgress(response);
        // The contests count every rise of the player's coins as a gain, so the coins must first be set back to the amount before the bet.
        PlayerCoin.ApplyChange(response.State?.Wallet == null ? response.Coin : BetCoinAmount.Value);
        PlayerStateHandler.Apply(response.State);
        if (CoinSlotConfig.CurrentMissionIndex > CoinSlotConfig.PreviousMissionIndex) CoinSlotMissionAchievementTrack.Raise();
        if (CoinSlotConfig.IsMissionsCompleted) CoinSlotCompletionAchievementTrack.Raise();
    }

    private void SetNoRewardResultDueToNoResponseReceivedOrNoSuccess()
    {
        (SpinResultHolder.Value, SpinCoinAmount.Value) = (SpinResultHolder.CoinSlotNoReward, 0);
        SlotResults.SetValue([1, 0, 2]);
    }

    private void ParseProgress(CoinSlotProgress progress)
    {
        var config = CoinSlotConfig;
        if (progress.Bets is { Count: > 0 } bets) CoinSlotAvailableBetValueList.SetValue(bets);
        (config.IsMissionsCompleted, config.CurrentMissionIndex) = (progress.IsMissionsCompleted, progress.CurrentMissionIndex);
        config.CurrentPoint = progress.CurrentMissionPoints;
        ParseMission(progress.Mission);
        PatchEndMission();
        config.CurrentMissionAchievedAmount = config.CurrentPoint;
    }

    private void ParseMission(CoinSlotMissionDto? mission)
    {
        if (mission == null) return;
        var config = CoinSlotConfig;
        config.CurrentMission = ToMission(mission, config.CurrentMissionIndex);
        (config.CurrentMissionType, config.CurrentMissionTargetAmount) = ((CoinSlotConfig.MissionType)mission.Type, mission.PointGoal);
    }

    private void ParseAllMissions(List<CoinSlotMissionDto>? missions)
    {
        if (missions == null) return;
        CoinSlotConfig.Missions.Clear();
        CoinSlotConfig.Missions.AddRange(missions.Take(CoinSlotRules.Missions).Select(ToMission));
        CoinSlotSagaRewards.Set(CoinSlotConfig.Missions.Select(static mission => mission.Milestones[0].Rewards));
    }

    private void PatchEndMission()
    {
        if (CoinSlotConfig.CurrentMissionIndex < CoinSlotRules.Missions) return;
        (CoinSlotConfig.IsMissionsCompleted, CoinSlotConfig.CurrentPoint) = (true, CoinSlotConfig.LastPointGoal);
    }
}
