using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The state of one kind of contest, in which the player wins matches against single opponents.</summary>
public sealed class ContestConfig : ConfigWithMissions
{
    public const int CoinRace = 1, ArenaOfPower = 2;

    /// <summary>How many milliseconds later a match is requested again if the server still calls it open after its end.</summary>
    private const long LateEnd = 3000, Minute = 60_000;

    public LongVariable ServerTime = null!, ContestLeadEndsAt = null!;
    public IntVariable BetMultiplier = null!;

    [Own]
    public CountdownData CountdownDataMissionEnd = null!, CountdownDataOpponentWinsMissionEnd = null!;

    public int GameType;
    public long CountdownDataEndAt;

    /// <summary>The state of the contest's current match.</summary>
    public PlayerContestStatus Status;
    public int MissionIndex;
    public long Points, MissionStartedAt;

    /// <summary>Whether the contest's match begins only with the player's next spin. Until then, no coins count.</summary>
    public bool AwaitsSpin;

    /// <summary>The points that the contest gives for each coin won, for a heist and for a sabotage.</summary>
    public (long Coin, long Heist, long Sabotage) GamePoints;

    /// <summary>Whether the player's points have reached the contest's goal while the result hasn't been shown yet.</summary>
    public bool HasCompletion;

    /// <summary>The number (a Trigger) under which the server keeps the contest's rewards until the player collects them.</summary>
    public int RewardTrigger;

    public OpponentDto? Opponent { get; private set; }

    /// <summary>The matches of the contest in their order. The rewards of the last one are the grand prize.</summary>
    public List<Mission> ContestMissions { get; } = [];

    public Mission CurrentMatch => ContestMissions[MissionIndex];

    /// <summary>The goals that the contest's next match can get, by the bet of its first spin.</summary>
    private Dictionary<int, long> goalsByBet = [];

    /// <summary>The player's place in the contest's match, 1 or 2. It is 0 while none runs.</summary>
    public int Rank => Status != PlayerContestStatus.Playing || ContestLeadEndsAt.Value == 0 ? 0
        : ServerTime.Value < ContestLeadEndsAt.Value ? 1 : 2;

    private string WaitingKey => $"PvP{GameType}_StatusWaiting";

    /// <summary>The goal of the contest's current match. Until the match begins, it is the one that the chosen bet would bring.</summary>
    public long CurrentPointGoalContest() => goalsByBet.GetValueOrDefault(BetMultiplier.Value, CurrentMatch.PointGoal);

    public string GetMissionText() => CurrentPointGoalContest().ToKMB();

    public bool IsOnLastMission() => ContestMissions.Count == MissionIndex + 1;

    public bool IsOnLastMissionAndCompletedChallenge() => IsOnLastMission() && IsCurrentRoundFinishedWinner();

    public bool IsCurrentRoundFinishedWinner() => Status == PlayerContestStatus.FinishedWinner;

    public bool IsCurrentRoundEnded() => Status is PlayerContestStatus.FinishedWinner or PlayerContestStatus.FinishedLoser or PlayerContestStatus.Draw;

    /// <summary>Whether the contest's last match has ended and the player doesn't know its result yet.</summary>
    public bool HasUnseenResult => IsCurrentRoundEnded() && !GetWaitingStatus();

    /// <summary>Whether the player has already seen the result of the contest's last match.</summary>
    public bool GetWaitingStatus() => Game.Preferences.Get(WaitingKey, 0) == 1;

    public void SetWaitingStatus(bool isWaiting) => Game.Preferences.Set(WaitingKey, isWaiting ? 1 : 0);

    /// <summary>Sets the goal of the contest's current match, which has begun. It depends on the highest bet of the match.</summary>
    public void SetPointGoal(long goal)
    {
        ContestMissions[MissionIndex] = CurrentMatch with { PointGoal = goal };
        AwaitsSpin = false;
        goalsByBet.Clear();
    }

    /// <summary>Ends the countdown of the rival, as he has reached the goal earlier. The game then asks for the match's result.</summary>
    public void EndLostMatch()
    {
        if (Status == PlayerContestStatus.Playing) CountdownDataOpponentWinsMissionEnd.EndTime = ServerTime.Value;
    }

    /// <summary>Takes over the server's record. If it lacks the mission that it names, the contest isn't available.</summary>
    public void SetConfigValues(GetContestResponse game)
    {
        var mission = game.Missions?.ElementAtOrDefault(game.MissionIndex);
        IsAvailable = mission != null;
        if (mission == null) return;
        ConfigId = game.LiveEventId;
        Status = game.Status;
        MissionIndex = game.MissionIndex;
        Points = game.Points;
        GamePoints = game.GamePoints is { } weights ? (weights.Coin, weights.Heist, weights.Sabotage) : default;
        Opponent = game.Opponent ?? Opponent;
        CountdownDataEndAt = game.EndAt;
        MissionStartedAt = game.MissionStartedAt ?? 0;
        AwaitsSpin = game.AwaitsSpin;
        goalsByBet = game.GoalsByBet ?? [];
        ContestMissions.Clear();
        ContestMissions.AddRange(game.Missions!.Select(match =>
            new Mission(match.Id, match.PointGoal, match.TimeLimitMinutes, new($"ContestPrize{match.Id}", null, match.Rewards ?? []))));
        CountdownData.SetEndTime(game.EndAt);
        CountdownDataMissionEnd.SetEndTime(DueAfter(mission.TimeLimitMinutes));
        CountdownDataOpponentWinsMissionEnd.SetEndTime(DueAfter(Opponent?.CompletionTimeMinutes ?? mission.TimeLimitMinutes));
        if (Status == PlayerContestStatus.Playing) SetWaitingStatus(false);

        long DueAfter(double minutes)
        {
            long due = MissionStartedAt + (long)(minutes * Minute);
            return Status != PlayerContestStatus.Playing ? 0 : due - ServerTime.Value < 1000 ? ServerTime.Value + LateEnd : due;
        }
    }

    public sealed record Mission(long Id, long PointGoal, int TimeLimitInMinutes, RewardData Rewards);
}
