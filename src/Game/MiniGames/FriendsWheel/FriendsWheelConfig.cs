using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The friends' wheel. IsAvailable says that the player has the feature, and the countdown runs to the next game.</summary>
public sealed class FriendsWheelConfig : Config
{
    public bool IsClaimable, HasEnoughFriends;

    /// <summary>The friends hit in this game, and so the multipliers filled.</summary>
    public int CurrentSpin;
    public int CurrentMultiplier;

    /// <summary>The pot.</summary>
    public long CurrentCoin;

    /// <summary>How many cells had a friend at the start.</summary>
    public int CurrentLimit;

    /// <summary>Whether the last spin was granted, and where it stopped.</summary>
    public bool IsSpinSuccess;
    public int SelectedCellIndex;

    public List<Cell> Cells = [];
    public List<int> Multipliers = [];

    /// <summary>The prize for a full bar.</summary>
    public RewardData MultiplierRewardData = new();

    public enum CellType { Empty, Friend }

    public bool IsFriendSelected => Cells.ElementAtOrDefault(SelectedCellIndex)?.Type == CellType.Friend;
    public bool IsBarFull => CurrentSpin == Multipliers.Count;

    public sealed record FriendData(string Id, string Name, string Image);

    public sealed record Cell(CellType Type, FriendData? FriendData);
}

/// <summary>The garden in which the friends' wheel stands.</summary>
public sealed class DesignConfigFriendsWheel : SeasonalDesignConfig<DesignConfigFriendsWheel>
{
    public string Background { get; } = "friendswheel/FriendsGarden";
    public string BackgroundLayers { get; init; } = "summer";
    public string Circle { get; } = "friendswheel/FriendsCircle";
    public string MultiplierBar { get; } = "friendswheel/FriendsBar";
    public string MultiplierSlice { get; } = "friendswheel/FriendsSlice";

    /// <summary>A skeleton with the animations Idle, Coin and Break.</summary>
    public string Piggy { get; } = "FriendsPiggy";
}
