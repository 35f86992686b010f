using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class ArcadeAnalytics() : MiniGameAnalytics("vivediDodovu")
{
    public ArcadeConfig ArcadeConfig = null!;
    public IntVariable PlayerArcadeToken = null!;

    private int MissionIndex => ArcadeConfig.CurrentMissionIndex;
    private int MissionCount => ArcadeConfig.Missions.Count;

    private (string, EventValue) MissionProgress =>
        ("progress", (float)ArcadeConfig.CurrentPoint / ArcadeConfig.CurrentPointGoal);

    public void ArcadeStarted() => Guard(() =>
    {
        Remember(MissionIndex, MissionCount);
        SendStarted(MissionIndex, MissionCount, MissionProgress, PlayerArcadeToken.Value);
    });

    public void ArcadeStep(float progressAmount)
    {
        Remember(MissionIndex, MissionCount);
        SendStep(() =>
        [
            GameName, Level, Session, ("mission_limit", MissionCount), ("mission_index", MissionIndex), ("progress", progressAmount),
            ("token", PlayerArcadeToken.Value), .. Pending(ArcadeConfig.CurrentRewardData),
        ]);
    }

    public void ArcadeEnd() => Guard(() =>
    {
        Remember(MissionIndex, MissionCount);
        int reached = MissionIndex + (ArcadeConfig.IsLastMissionCompleted() ? 1 : 0);
        SendEnd(reached, MissionCount, MissionProgress, PlayerArcadeToken.Value);
    });
}

/// <summary>Reports the claims in the party game and the reward hunt, and nothing else about them.</summary>
public sealed class PartyGameAnalytics() : MiniGameAnalytics("tamberlyParty")
{
    public void PartyGameStep(PartyGameConfig config, string gameType)
    {
        Remember(config.GetCurrentIndex(), config.Items.Count);
        Send("tamberly_party_step", () =>
        [
            GameName, ("gameType", gameType), Level, ("tamberly_party_id", config.ConfigId), ("type", config.PreviousClaimType),
            ("result_index", config.PickedItemIndex), ("price", config.GetPreviousPrice()),
        ]);
    }
}
