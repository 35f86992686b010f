using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class VivediDodovuAnalytics() : MiniGameAnalytics("vivediDodovu")
{
    public VivediDodovuConfig VivediDodovuConfig = null!;
    public IntVariable PlayerArcadeToken = null!;

    private int MissionIndex => VivediDodovuConfig.CurrentMissionIndex;
    private int MissionCount => VivediDodovuConfig.Missions.Count;

    private (string, EventValue) MissionProgress =>
        ("progress", (float)VivediDodovuConfig.CurrentPoint / VivediDodovuConfig.CurrentPointGoal);

    public void VivediDodovuStarted() => Guard(() =>
    {
        Remember(MissionIndex, MissionCount);
        SendStarted(MissionIndex, MissionCount, MissionProgress, PlayerArcadeToken.Value);
    });

    public void VivediDodovuStep(float progressAmount)
    {
        Remember(MissionIndex, MissionCount);
        SendStep(() =>
        [
            GameName, Level, Session, ("mission_limit", MissionCount), ("mission_index", MissionIndex), ("progress", progressAmount),
            ("token", PlayerArcadeToken.Value), .. Pending(VivediDodovuConfig.CurrentRewardData),
        ]);
    }

    public void VivediDodovuEnd() => Guard(() =>
    {
        Remember(MissionIndex, MissionCount);
        int reached = MissionIndex + (VivediDodovuConfig.IsLastMissionCompleted() ? 1 : 0);
        SendEnd(reached, MissionCount, MissionProgress, PlayerArcadeToken.Value);
    });
}

/// <summary>The party grid and the reward hunt report nothing but their claims.</summary>
public sealed class TamberlyPartyAnalytics() : MiniGameAnalytics("tamberlyParty")
{
    public void TamberlyPartyStep(TamberlyPartyConfig config, string gameType)
    {
        Remember(config.GetCurrentIndex(), config.Items.Count);
        Send("tamberly_party_step", () =>
        [
            GameName, ("gameType", gameType), Level, ("tamberly_party_id", config.ConfigId), ("type", config.PreviousClaimType),
            ("result_index", config.PickedItemIndex), ("price", config.GetPreviousPrice()),
        ]);
    }
}
