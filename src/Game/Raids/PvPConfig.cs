using Bistro.Game.Framework;

namespace Bistro.Game.Raids;

public enum PlayerPvPStatus { Waiting = 1, Playing = 2, FinishedWinner = 3, FinishedLoser = 4, Draw = 5 }

/// A contest of one player against another.
public sealed class PvPConfig : ConfigWithMissions
{
    /// 1 the coin race, 2 the arena of power.
    public int GameType;

    /// Of the current match.
    public PlayerPvPStatus Status;
    public int MissionIndex;
    public long Points;

    /// The points for a coin won anywhere, in a heist and in a sabotage.
    public (long Coin, long Heist, long Sabotage) GamePoints;

    /// The player's points have reached the goal, and the result hasn't been shown yet.
    public bool HasCompletion;

    /// The trigger under which the server keeps the contest's rewards.
    public int RewardTrigger;

    private string WaitingKey => $"PvP{GameType}_StatusWaiting";

    public long CurrentPointGoalPvP() => Missions[MissionIndex].PointGoal;

    public bool IsOnLastMission() => Missions.Count == MissionIndex + 1;

    public bool IsCurrentRoundEnded() => Status is PlayerPvPStatus.FinishedWinner or PlayerPvPStatus.FinishedLoser or PlayerPvPStatus.Draw;

    /// True when there is no result that the player hasn't seen.
    public bool GetWaitingStatus() => Game.Preferences.Get(WaitingKey, 0) == 1;

    public void SetWaitingStatus(bool isWaiting) => Game.Preferences.Set(WaitingKey, isWaiting ? 1 : 0);
}
