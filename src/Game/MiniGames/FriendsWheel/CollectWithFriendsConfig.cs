using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// The friends' wheel. IsAvailable says that the player has the feature, and the countdown runs to the next game.
public sealed class CollectWithFriendsConfig : Config
{
    public bool IsClaimable, HasEnoughFriends;

    /// The friends hit in this game, and so the multipliers filled.
    public int CurrentSpin;
    public int CurrentMultiplier;

    /// The pot.
    public long CurrentCoin;

    /// How many cells had a friend at the start.
    public int CurrentLimit;

    /// Whether the last spin was granted, and where it stopped.
    public bool IsSpinSuccess;
    public int SelectedCellIndex;

    public List<Cell> Cells = [];
    public List<int> Multipliers = [];

    /// The prize for a full bar.
    public RewardData MultiplierRewardData = new();

    public enum CellType { Empty, Friend }

    public bool IsFriendSelected => Cells.ElementAtOrDefault(SelectedCellIndex)?.Type == CellType.Friend;
    public bool IsBarFull => CurrentSpin == Multipliers.Count;

    public sealed record FriendData(string Id, string Name, string Image);

    public sealed record Cell(CellType Type, FriendData? FriendData);
}

/// The garden in which the friends' wheel stands.
public sealed class DesignConfigCollectWithFriends : SeasonalDesignConfig<DesignConfigCollectWithFriends>
{
    public string Background { get; } = "friendswheel/FriendsGarden";
    public string BackgroundLayers { get; init; } = "summer";
    public string Circle { get; } = "friendswheel/FriendsCircle";
    public string MultiplierBar { get; } = "friendswheel/FriendsBar";
    public string MultiplierSlice { get; } = "friendswheel/FriendsSlice";

    /// A skeleton with the animations Idle, Coin and Break.
    public string Piggy { get; } = "FriendsPiggy";
}
