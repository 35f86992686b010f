using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>Writes the player's state, which comes with nearly every reply, into the variables that all screens read.</summary>
public sealed class PlayerStateHandler : Asset
{
    private const long SlowestAnswer = 60_000;

    public PlayerWallet PlayerWallet = null!;
    public LongVariable ServerTime = null!, ContestLeadEndsAt = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public IntVariable PlayerLevelActualWhenOnArena = null!;
    public KitchenConfig KitchenConfig = null!;
    public ArenaStateHandler ArenaStateHandler = null!;
    public GameEvent RequestPlayerState = null!, RequestGrandChefArenaPlayerOldResult = null!;
    public IntListVariable BetMultiplierAvailableList = null!;
    public IntVariable PlayerLeaderboardRankTournament = null!;
    public IntVariable FriendRequestCount = null!, CardGiftCount = null!;
    public StringVariable CurrentTeamId = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public ChestRewards PendingChestRewards = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateSabotage = null!;
    public GameEvent UpdateEnergyBarSilent = null!, ResponsePlayerState = null!;
    public GameEvent ResponsePlayerStateAfterPushNotificationReceived = null!;
    public InGameNotification InGameNotification = null!;

    private long newestState;
    private bool hasAskedAgain;
    private bool isFirstPlayerState = true;

    /// <summary>Whether states of the server are ignored. They are during the main tutorial, of which the server knows nothing.</summary>
    public bool IgnoresStates { get; set; }

    /// <summary>
    /// Takes over the player's state from the server. With keepRestaurantIsLevelCompletedStatus, KitchenConfig doesn't say yet that the
    /// restaurant is completed.
    /// </summary>
    public void Apply(StateDto? state, bool keepRestaurantIsLevelCompletedStatus = false, bool isReturnFromBackground = false)
    {
        if (state == null || IgnoresStates) return;
        // Each piece of news comes only once, so it is read even from an outdated state.
        InGameNotification.AddNews(state.UnreadNews ?? []);
        bool hasNews = state.UnreadNews is { Count: > 0 } && !isFirstPlayerState;
        if (IsOvertaken(state))
        {
            if (hasNews) ResponsePlayerStateAfterPushNotificationReceived.Raise();
            return;
        }
        if (state.ServerTime != 0) ServerTime.Value = newestState = state.ServerTime;
        if (isFirstPlayerState) ServerTime.PreviousValue = ServerTime.Value;
        CountdownDataPlayerEnergy.SetEndTime(state.NextEnergyRefill);
        if (state.Wallet != null) PlayerWallet.Set(state.Wallet, isFirstPlayerState);
        if (state.Restaurant != null) SetRestaurant(state.Restaurant, keepRestaurantIsLevelCompletedStatus);
        AskForWhatIsMissing();
        PlayerMetaData.UpdatePlayerStarLevelSpecific();
        ArenaStateHandler.Reset();
        ArenaStateHandler.ParseArenaConfig(state.Arena);
        if (state.TournamentRank is { } rank) PlayerLeaderboardRankTournament.Value = rank;
        ContestLeadEndsAt.Value = state.ContestLeadEndsAt ?? 0;
        if (state.FriendRequests is { } requests) FriendRequestCount.Value = requests;
        if (state.CardGifts is { } gifts) CardGiftCount.Value = gifts;
        if (state.TeamId is { } team) CurrentTeamId.Value = team;
        if (state.BetMultiplier?.AvailableBetMultipliers is { Count: > 0 } bets) BetMultiplierAvailableList.SetValue(bets);
        if (state.PendingRewards != null) SetPendingRewards(state.PendingRewards);
        PendingChestRewards.Set(state.PendingChests);
        isFirstPlayerState = false;
        if (isReturnFromBackground) UpdateEnergyBarSilent.Raise();
        if (hasNews) ResponsePlayerStateAfterPushNotificationReceived.Raise();
        // During an attack, the coins are shown when they have been won.
        else if (CurrentGameState.Value != GameStateSabotage) ResponsePlayerState.Raise();
    }

    internal static void Write(GetPlayerRestaurantV2Dto restaurant, MetaData target)
    {
        target.SetLevel(restaurant.Level);
        if (restaurant.Structures is not { } structures) return;
        int[] codes = [structures.Building, structures.Farm, structures.Vehicle, structures.Statue];
        for (int i = 0; i < codes.Length; i++) target.SetLevelAtIndex(i, MetaData.CodeFromState(codes[i]));
    }

    /// <summary>Requests the player's state once more if the wallet or the level is missing, but only once in a row.</summary>
    private void AskForWhatIsMissing()
    {
        bool lacksSomething = !PlayerWallet.IsComplete || PlayerLevelActualWhenOnArena.Value == 0;
        if (lacksSomething && !hasAskedAgain) RequestPlayerState.Raise();
        hasAskedAgain = lacksSomething;
    }

    /// <summary>
    /// Whether a newer state of the player has arrived already. If it is much newer, it doesn't count, as the server's clock was changed.
    /// </summary>
    public bool IsOvertaken(StateDto state) => newestState - state.ServerTime is > 0 and < SlowestAnswer;

    private void SetRestaurant(GetPlayerRestaurantV2Dto restaurant, bool keepCompletedStatus)
    {
        Write(restaurant, PlayerMetaData);
        PlayerLevelActualWhenOnArena.Value = restaurant.Level;
        if (keepCompletedStatus) return;
        KitchenConfig.IsLevelCompleted = restaurant.IsRestaurantCompleted;
        KitchenConfig.IsLastLevel = restaurant.IsLastRestaurant;
    }

    private void SetPendingRewards(List<GetPendingRewardDto> rewards)
    {
        PlayerPendingRewards.List.Clear();
        foreach (var reward in rewards)
            PlayerPendingRewards.List.Add(new RewardData(reward.Id, reward.RewardTrigger, reward.Value ?? []));
        if (rewards.Exists(reward => reward.RewardTrigger == (int)Trigger.ArenaEndReward))
            RequestGrandChefArenaPlayerOldResult.Raise();
    }
}
