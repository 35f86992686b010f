using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// Writes the player's state, which comes with nearly every reply, into the variables that all screens read.
public sealed class PlayerStateHandler : Asset
{
    private const long SlowestAnswer = 60_000;

    public PlayerWallet PlayerWallet = null!;
    public LongVariable ServerTime = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public IntVariable PlayerLevelActualWhenOnArena = null!;
    public KitchenConfig KitchenConfig = null!;
    public EnumVariableHolder CurrentArenaStatus = null!;
    public EnumVariable ArenaStatusUnknown = null!;
    public IntListVariable BetMultiplierAvailableList = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateSabotage = null!;
    public GameEvent UpdateEnergyBarSilent = null!, ResponsePlayerState = null!;

    private long newestState;
    private bool isFirstPlayerState = true;

    /// A level-up keeps the completed restaurant on the screen a little longer.
    public void Apply(StateDto? state, bool keepRestaurantIsLevelCompletedStatus = false, bool isReturnFromBackground = false)
    {
        if (state == null || IsOvertaken(state)) return;
        newestState = state.ServerTime;
        if (state.ServerTime != 0) ServerTime.Value = state.ServerTime;
        CountdownDataPlayerEnergy.SetEndTime(state.NextEnergyRefill);
        if (state.Wallet != null) PlayerWallet.Set(state.Wallet, isFirstPlayerState);
        if (state.Restaurant != null) SetRestaurant(state.Restaurant, keepRestaurantIsLevelCompletedStatus);
        PlayerMetaData.UpdatePlayerStarLevelSpecific();
        CurrentArenaStatus.Value = ArenaStatusUnknown;
        if (state.BetMultiplier != null) BetMultiplierAvailableList.SetValue(state.BetMultiplier.AvailableBetMultipliers);
        if (state.PendingRewards != null) SetPendingRewards(state.PendingRewards);
        isFirstPlayerState = false;
        if (isReturnFromBackground) UpdateEnergyBarSilent.Raise();
        // An attack shows its coins by itself, when they have been won.
        if (CurrentGameState.Value != GameStateSabotage) ResponsePlayerState.Raise();
    }

    /// A slow answer tells what the player owned before the ones that came since. Larger steps back are the server's clock being set.
    private bool IsOvertaken(StateDto state) => newestState - state.ServerTime is > 0 and < SlowestAnswer;

    private void SetRestaurant(GetPlayerRestaurantV2Dto restaurant, bool keepCompletedStatus)
    {
        PlayerMetaData.SetLevel(restaurant.Level);
        PlayerLevelActualWhenOnArena.Value = restaurant.Level;
        if (restaurant.Structures is { } structures)
        {
            int[] codes = [structures.Building, structures.Farm, structures.Vehicle, structures.Statue];
            for (int i = 0; i < codes.Length; i++) PlayerMetaData.SetLevelAtIndex(i, MetaData.CodeFromState(codes[i]));
        }
        if (keepCompletedStatus) return;
        KitchenConfig.IsLevelCompleted = restaurant.IsRestaurantCompleted;
        KitchenConfig.IsLastLevel = restaurant.IsLastRestaurant;
    }

    private void SetPendingRewards(List<GetPendingRewardDto> rewards)
    {
        PlayerPendingRewards.List.Clear();
        foreach (var reward in rewards)
            PlayerPendingRewards.List.Add(new RewardData(reward.Id, reward.RewardTrigger, reward.Value));
    }
}
