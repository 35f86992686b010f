using System.Text.Json.Serialization;
using Bistro.GameServer.Calendar;
using Bistro.Wire;

namespace Bistro.GameServer.LiveOps;

/// <summary>
/// A game of missions that runs for the player. Its missions aren't saved: MissionDeals works them out from what stands here.
/// </summary>
public sealed class JoinedGame
{
    public required ScheduledEvent Run { get; set; }
    public required AchievementGames Progress { get; set; }

    /// <summary>The actions beyond the everyday ones that the player could do when he joined.</summary>
    public List<PlayerAction> Extras { get; set; } = [];

    /// <summary>How many of its days were left when he joined. A game that was joined before this was counted sets no bounds.</summary>
    public int DaysLeft { get; set; } = 28;

    /// <summary>The reward name of what "tokens for tokens" pays.</summary>
    public string Token { get; set; } = "energy";

    /// <summary>From 0; the last on which the player was seen.</summary>
    public int Day { get; set; }
    public List<long> Claimed { get; set; } = [];
    public List<ClaimedPassMilestone> ClaimedMilestones { get; set; } = [];
    public Dictionary<long, int> BoughtOffers { get; set; } = [];

    /// <summary>By column what was paid for it, and on which level.</summary>
    public Dictionary<int, Payment> Bought { get; set; } = [];

    [JsonIgnore]
    public int GameType => Progress.GameType;

    public void Count(PlayerAction action, long amount)
    {
        if (Progress.RunsOf((int)action) is { } runs) runs.Add((int)amount);
        else Progress.Counts[(int)action] += amount;
    }

    /// <summary>The daily game and the pass have new missions every day, which start from nothing.</summary>
    [JsonIgnore]
    public bool HasNewMissionsEveryDay => GameType is AchievementGameTypes.Daily or AchievementGameTypes.GoldenPass;

    public void BeginDay(int day)
    {
        Day = day;
        if (HasNewMissionsEveryDay)
        {
            Array.Clear(Progress.Counts);
            Progress.TournamentRanks = Progress.EagleGameFinalSteps = Progress.ShellGameFinalSteps = null;
        }
        Progress.LoginCount++;
    }

    public bool IsCompleted(AchievementDto mission) => mission.VarY == 0
        ? Progress.Counts[mission.Type] >= mission.VarX
        : Progress.RunsOf(mission.Type)?.Count(run => EnumVariablesAchievements.IsQualifyingRun(mission.Type, run, mission.VarX))
            >= mission.VarY;

    /// <summary>Whether the mission's time has come, and it is paid for.</summary>
    public bool IsOpen(AchievementDto mission, List<AchievementDto> all) => GameType switch
    {
        AchievementGameTypes.Daily => mission.Day == Day + 1
            && (all.FindLast(other => other.Day == mission.Day && other.Id < mission.Id) is not { } before || IsCompleted(before)),
        AchievementGameTypes.GoldenPass =>
            all.FindAll(other => other.Column == mission.Column && !Claimed.Contains(other.Id)) is [_, ..] left
            && left[Day % left.Count].Id == mission.Id,
        AchievementGameTypes.Multipack => HasBought(mission.Column ?? 0),
        _ => Progress.IsPaid && mission.Day <= Day + 1,
    };

    public bool HasBought(int column) => Progress.PurchasedColumns?.Contains(column) ?? false;
}

public sealed record Payment(double Price, int Level);
