using System.Text.Json.Serialization;
using Bistro.GameServer.Calendar;
using Bistro.Wire;

namespace Bistro.GameServer.LiveOps;

/// <summary>A mission game that the player has joined. Its missions aren't saved: MissionDeals works them out from these values.</summary>
public sealed class JoinedGame
{
    public required ScheduledEvent Run { get; set; }
    public required AchievementGames Progress { get; set; }

    /// <summary>What the player must do for the special missions. It is chosen when he joins, from what he can do then.</summary>
    public List<PlayerAction> Extras { get; set; } = [];

    /// <summary>How many days of the game were left when the player joined. Older saves don't have this, so all days count.</summary>
    public int DaysLeft { get; set; } = 28;

    /// <summary>The name of the tokens that missions pay in the mission game "tokens for tokens", or "energy".</summary>
    public string Token { get; set; } = "energy";

    /// <summary>The last day of the game on which the player was seen, from 0.</summary>
    public int Day { get; set; }
    public List<long> Claimed { get; set; } = [];
    public List<ClaimedPassMilestone> ClaimedMilestones { get; set; } = [];
    public Dictionary<long, int> BoughtOffers { get; set; } = [];

    /// <summary>What the player paid for missions that are sold in columns. The key is the column's number.</summary>
    public Dictionary<int, Payment> Bought { get; set; } = [];

    [JsonIgnore]
    public int GameType => Progress.GameType;

    public void Count(PlayerAction action, long amount)
    {
        if (Progress.RunsOf((int)action) is { } runs) runs.Add((int)amount);
        else Progress.Counts[(int)action] += amount;
    }

    /// <summary>Whether the mission game has new missions every day, which are counted from 0.</summary>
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

    /// <summary>Whether the player can work on the mission now: it is due, and he has bought it if necessary.</summary>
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
