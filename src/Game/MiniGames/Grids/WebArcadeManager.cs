using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Sends the requests of the arcade, and writes the server's answers into the config and the bag.</summary>
public sealed class WebArcadeManager : HttpClientBase
{
    public PlayerStateHandler PlayerStateHandler = null!;
    public ArcadeConfig ArcadeConfig = null!;
    public IntVariable PlayerArcadeToken = null!;
    public GameEvent ResponseConfigArcade = null!, ResponseArcadeClaim = null!, ArcadeTokenAchievementTrack = null!;

    /// <summary>What the player has won since he opened the arcade.</summary>
    public RewardDataVariable RewardDataArcade = null!;

    private ArcadeConfig Config => ArcadeConfig;
    private List<RewardDataObject> Bag => RewardDataArcade.Value.ContainedRewards;

    /// <summary>Reads the state of the arcade from the server's first reply.</summary>
    public void CheckAndParseArcadeConfig(ArcadeConfigDto? arcade, ArcadePlayerDto? player)
    {
        Config.IsAvailable = arcade is { IsActive: true } && player != null;
        if (!Config.IsAvailable) return;
        (Config.ConfigId, Config.FloatingIconOrder) = (arcade!.EventId, arcade.FloatingIconOrder ?? 0);
        Config.SetEndTime(arcade.EventEndsAt ?? 0);
        Bag.Clear();
        ParseRows(player!.Rows ?? []);
        ParseMissions(arcade.Missions ?? [], player.CurrentMissionIndex, player.CurrentMissionPoints);
    }

    [Hears("RequestConfigArcade")]
    public void RequestArcadeConfig() => SendGetRequest("arcade", 1, isSequential: true,
        ThenRaise<ArcadeConfigExternal>(ArcadeConfigResponseHandler, ResponseConfigArcade));

    /// <summary>Plays the arcade once, for a token. If the reply is broken, the play counts as refused.</summary>
    [Hears("RequestArcadeClaim")]
    public void RequestArcadeClaim()
    {
        Config.IsClaimSuccess = false;
        SendGetRequest("arcade/claim", 1, isSequential: true,
            ThenRaise<ArcadeClaimResult>(ArcadeClaimResponseHandler, ResponseArcadeClaim));
    }

    private void ArcadeConfigResponseHandler(ArcadeConfigExternal reply)
    {
        (Config.IsAvailable, Config.IsMissionsCompleted, Config.ConfigId) = (reply.IsActive, reply.IsCompleted, reply.EventId);
        if (reply.EventEndsAt is { } end) Config.SetEndTime(end);
        Config.FloatingIconOrder = reply.FloatingIconOrder ?? Config.FloatingIconOrder;
        Config.EndIfTimeIsUp();
        if (!Config.IsAvailable || Config.IsMissionsCompleted) return;
        Bag.Clear();
        ParseArcadeConfig(reply);
        ParseMissions(reply.Missions ?? [], reply.CurrentMissionIndex, reply.CurrentMissionPoints);
    }

    /// <summary>Reads the result of an arcade play. If the server refused the play, the player gets his token back.</summary>
    private void ArcadeClaimResponseHandler(ArcadeClaimResult reply)
    {
        if (reply is { IsSuccess: true, Config: { } arcade }) TakeWin(reply, arcade);
        PlayerStateHandler.Apply(reply.State);
        if (reply.IsSuccess) ArcadeTokenAchievementTrack.Raise();
    }

    private void TakeWin(ArcadeClaimResult reply, ArcadeConfigExternal arcade)
    {
        (Config.SelectedRow, Config.PickedItemIndex) =
            (reply.PickedRowIndex, reply.PickedRowIndex * Config.ColumnCount + reply.PickedItemIndex);
        foreach (var reward in reply.ArcadeReward?.Rewards ?? [])
        {
            if (reward.Name != ArcadeConfig.Token) Bag.Add(reward);
            Config.SelectedRewardName = reward.Name;
        }
        bool wasCompleted = Config.IsCompleted;
        ParseArcadeConfig(arcade);
        (Config.CurrentPoint, Config.CurrentMissionIndex) = (arcade.CurrentMissionPoints, arcade.CurrentMissionIndex);
        // After the last mission the index stays the same.
        if (Config.PreviousMissionIndex < Config.CurrentMissionIndex || Config.IsCompleted != wasCompleted)
            Bag.AddRange(Config.GetRewardData(Config.PreviousMissionIndex, 0).ContainedRewards.Take(1));
        Config.IsClaimSuccess = Config.PickedItemIndex >= 0 && Config.PickedItemIndex < Config.Items.Count;
    }

    private void ParseArcadeConfig(ArcadeConfigExternal arcade)
    {
        (Config.IsCompleted, PlayerArcadeToken.Value) = (arcade.IsCompleted, arcade.Tokens);
        ParseRows(arcade.Rows ?? []);
    }

    private void ParseRows(List<ArcadeRowExternal> rows)
    {
        Config.EndIfTimeIsUp();
        Config.Items.Clear();
        (Config.RowCount, Config.ColumnCount) = (rows.Count, rows.FirstOrDefault()?.Items?.Count ?? 0);
        foreach (var (rowIndex, row) in rows.Index())
            foreach (var (column, item) in (row.Items ?? []).Index())
                Config.AddItem(row.IsAvailable, $"arcadeItem_{rowIndex}_{column}", item.Rewards ?? []);
    }

    private void ParseMissions(List<ArcadeMissionDto> missions, int missionIndex, int points)
    {
        Config.HasMission = missions.Count > 0;
        if (!Config.HasMission) return;
        (Config.CurrentPoint, Config.CurrentMissionIndex) = (points, missionIndex);
        Config.Missions.Clear();
        Config.Missions.AddRange(missions.Select(mission => new Mission { Milestones = [.. (mission.Milestones ?? []).Select(Read)] }));

        static Milestone Read(ArcadeMilestoneDto milestone) => new()
        {
            PointGoal = milestone.PointGoal, Rewards = new(null, 0, milestone.Rewards),
            TieredRewards = new(null, 0, milestone.TieredRewards),
        };
    }
}
