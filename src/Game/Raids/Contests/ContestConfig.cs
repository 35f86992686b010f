using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>A contest of one player against another.</summary>
public sealed class ContestConfig : ConfigWithMissions
{
    public const int CoinRace = 1, ArenaOfPower = 2;

    /// <summary>A match that the server still calls open when it is due is asked for again so many milliseconds later.</summary>
    private const long LateEnd = 3000, Minute = 60_000;

    public LongVariable ServerTime = null!;

    [Own]
    public CountdownData CountdownDataMissionEnd = null!, CountdownDataOpponentWinsMissionEnd = null!;

    public int GameType;
    public long CountdownDataEndAt;

    /// <summary>Of the current match.</summary>
    public PlayerContestStatus Status;
    public int MissionIndex;
    public long Points, MissionStartedAt;

    /// <summary>The match's time begins with the next spin.</summary>
    public bool AwaitsSpin;

    /// <summary>The points for a coin won anywhere, in a heist and in a sabotage.</summary>
    public (long Coin, long Heist, long Sabotage) GamePoints;

    /// <summary>The player's points have reached the goal, and the result hasn't been shown yet.</summary>
    public bool HasCompletion;

    /// <summary>The trigger under which the server keeps the contest's rewards.</summary>
    public int RewardTrigger;

    public OpponentDto? Opponent { get; private set; }

    /// <summary>One for each match. The last one's rewards are the grand prize.</summary>
    public List<Mission> ContestMissions { get; } = [];

    public Mission CurrentMatch => ContestMissions[MissionIndex];

    private string WaitingKey => $"PvP{GameType}_StatusWaiting";

    public long CurrentPointGoalContest() => CurrentMatch.PointGoal;

    public string GetMissionText() => CurrentPointGoalContest().ToKMB();

    public bool IsOnLastMission() => ContestMissions.Count == MissionIndex + 1;

    public bool IsOnLastMissionAndCompletedChallenge() => IsOnLastMission() && IsCurrentRoundFinishedWinner();

    public bool IsCurrentRoundFinishedWinner() => Status == PlayerContestStatus.FinishedWinner;

    public bool IsCurrentRoundEnded() => Status is PlayerContestStatus.FinishedWinner or PlayerContestStatus.FinishedLoser or PlayerContestStatus.Draw;

    /// <summary>True when there is no result that the player hasn't seen.</summary>
    public bool GetWaitingStatus() => Game.Preferences.Get(WaitingKey, 0) == 1;

    public void SetWaitingStatus(bool isWaiting) => Game.Preferences.Set(WaitingKey, isWaiting ? 1 : 0);

    /// <summary>The match's first spin sets it by its bet.</summary>
    public void SetPointGoal(long goal) => ContestMissions[MissionIndex] = CurrentMatch with { PointGoal = goal };

    /// <summary>A record without the mission that it names is of a contest that doesn't run.</summary>
    public void SetConfigValues(GetContestResponse game)
    {
        var mission = game.Missions?.ElementAtOrDefault(game.MissionIndex);
        IsAvailable = mission != null;
        if (mission == null) return;
        (ConfigId, Status, MissionIndex, Points) = (game.LiveEventId, game.Status, game.MissionIndex, game.Points);
        GamePoints = game.GamePoints is { } weights ? (weights.Coin, weights.Heist, weights.Sabotage) : default;
        Opponent = game.Opponent ?? Opponent;
        (CountdownDataEndAt, MissionStartedAt, AwaitsSpin) = (game.EndAt, game.MissionStartedAt ?? 0, game.AwaitsSpin);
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
