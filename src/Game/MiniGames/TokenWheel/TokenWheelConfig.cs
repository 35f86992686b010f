using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed record WheelStage(int Level, List<WheelItem> Items);

/// <summary>A slice of the wheel. A jackpot slice without a reward has the reward of the jackpot.</summary>
public sealed record WheelItem(int Index, bool IsGrandPrize, bool IsJackpot, List<RewardDataObject> Reward)
{
    public bool IsClaimed { get; set; }
}

public sealed record JackpotLadder(List<JackpotStep> JackpotLevels);

public sealed record JackpotStep(int PointGoal, RewardDataObject Reward);

/// <summary>The state of the token wheel. It also contains the level, the mission and the jackpot from before the last spin.</summary>
public sealed class TokenWheelConfig : ConfigWithMissions
{
    /// <summary>The levels of the wheel after and before the last spin, counted from 1.</summary>
    public int CurrentLevel, PreviousLevel;
    public bool IsEventActive, HasJackpot;
    public int PreviousJackpotIndex, PreviousJackpotLevelIndex, JackpotPoints;

    /// <summary>The result of the last spin: whether it was accepted, whether it won the jackpot, and whether the level rose.</summary>
    public bool IsClaimSuccess, IsClaimJackpot, IsLevelUp;
    public int ItemIndexToBeClaimed;
    public string? ClaimedReward;
    public long ClaimedRewardAmount, SpinLevel;

    /// <summary>How full the progress bar of the current mission is, from 0 to 1.</summary>
    public double ProgressBarValue;

    public List<WheelStage> Levels { get; } = [];
    public List<JackpotLadder> Jackpots { get; } = [];

    /// <summary>Whether each slice of the wheel has already been won on the current level, by the index of the slice.</summary>
    public List<bool> ClaimedIndexes { get; } = [];

    /// <summary>What the player has won since he opened the game, for the bag on the screen.</summary>
    public RewardData CurrentRewards { get; } = new();

    public int JackpotIndex { get; set => (PreviousJackpotIndex, field) = (field, value); }
    public int JackpotLevelIndex { get; set => (PreviousJackpotLevelIndex, field) = (field, value); }

    public JackpotStep CurrentJackpotLevel => Jackpots[JackpotIndex].JackpotLevels[JackpotLevelIndex];

    public bool AreAllMissionsDone => LastMissionIndex < CurrentMissionIndex || Missions.Count == 0;

    public bool HasSpinCompletedMission => PreviousMissionIndex < CurrentMissionIndex;

    public bool GetLevelUpCondition() => IsLevelUp;

    public bool GetWheelLevel() => PreviousLevel < CurrentLevel;

    public override long GetCountdownBuffer() => 0;

    public void CheckAndParseTokenWheelConfig(TokenWheelData? config, TokenWheelPlayer? player)
    {
        IsAvailable = IsEventActive = config is { IsEventActive: true } && player is { IsFeatureAvailable: true };
        if (IsAvailable) ParseTokenWheelConfig(config!, player!);
    }

    public void ParseTokenWheelConfig(TokenWheelData config, TokenWheelPlayer player)
    {
        ParsePlayer(player);
        (PreviousLevel, PreviousPoint) = (CurrentLevel, CurrentPoint);
        (ConfigId, FloatingIconOrder) = (config.EventId ?? ConfigId, config.FloatingIconOrder);
        if (config.EndTime is { } endTime and not 0)
        {
            SetEndTime(endTime);
            RefreshAvailability();
        }
        Levels.Clear();
        Levels.AddRange((config.Levels ?? []).Select(level => new WheelStage(level.Level, [.. (level.Rewards ?? []).Select(ItemOf)])));
        ParseJackpots(config, player);
        ParseMissions(config);

        static WheelItem ItemOf(TokenWheelReward slice, int index) => new(index, slice.IsGrandPrize, slice.IsJackpot, slice.Rewards ?? []);
    }

    /// <summary>Reads the player's state on the token wheel. The old level is kept in PreviousLevel.</summary>
    public void ParsePlayer(TokenWheelPlayer player)
    {
        (PreviousLevel, CurrentLevel) = (CurrentLevel, player.WheelLevel);
        (CurrentMissionIndex, CurrentPoint) = (player.MissionIndex ?? 0, player.MissionPoints ?? 0);
        ClaimedIndexes.Clear();
        ClaimedIndexes.AddRange(player.ClaimedRewards ?? []);
        CurrentMission = Missions.ElementAtOrDefault(CurrentMissionIndex) ?? CurrentMission;
    }

    public void ParseJackpotPosition(TokenWheelPlayer player) => (JackpotIndex, JackpotLevelIndex, JackpotPoints) =
        HasJackpot ? (player.JackpotIndex, player.JackpotLevelIndex, player.JackpotPoints) : (0, 0, 0);

    /// <summary>Makes the token wheel unavailable if its event has ended.</summary>
    public void RefreshAvailability()
    {
        if (CountdownData is { EndTime: not 0, RemainingTimeCountdown: 0 }) IsAvailable = false;
    }

    private void ParseJackpots(TokenWheelData config, TokenWheelPlayer player)
    {
        Jackpots.Clear();
        foreach (var jackpot in config.Jackpots ?? [])
            Jackpots.Add(new([.. (jackpot.Levels ?? []).Select(level => new JackpotStep(level.PointGoal, level.Reward))]));
        HasJackpot = Jackpots.Count > 0;
        ParseJackpotPosition(player);
    }

    private void ParseMissions(TokenWheelData config)
    {
        HasMission = config.Missions != null;
        (LastMissionIndex, CurrentMission) = (0, null);
        Missions.Clear();
        if (config.Missions == null) return;
        foreach (var mission in config.Missions)
        {
            var milestone = new Milestone
            {
                PointGoal = mission.PointGoal,
                Rewards = new(null, 0, mission.Rewards ?? []), TieredRewards = new(null, 0, mission.TieredRewards ?? []),
            };
            Missions.Add(new() { Milestones = { milestone } });
        }
        (LastMissionIndex, PreviousMissionIndex) = (Missions.Count - 1, CurrentMissionIndex);
        CurrentMission = Missions.ElementAtOrDefault(CurrentMissionIndex) ?? CurrentMission;
    }
}
