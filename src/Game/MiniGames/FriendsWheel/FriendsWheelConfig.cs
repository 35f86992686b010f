using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The friends wheel. IsAvailable is true if the player has this feature. The countdown ends when he can play again.</summary>
public sealed class FriendsWheelConfig : Config
{
    public bool IsClaimable, HasEnoughFriends;

    /// <summary>How often the wheel has stopped at a friend in this game. Each time, the next multiplier is reached.</summary>
    public int CurrentSpin;
    public int CurrentMultiplier;

    /// <summary>The coins in the piggy bank of the friends wheel, which the player gets at the end of the game.</summary>
    public long CurrentCoin;

    /// <summary>How many cells of the wheel had a friend on them when the game began.</summary>
    public int CurrentLimit;

    /// <summary>Whether the server accepted the last spin. Only then SelectedCellIndex is the cell where the wheel stopped.</summary>
    public bool IsSpinSuccess;
    public int SelectedCellIndex;

    public List<Cell> Cells = [];
    public List<int> Multipliers = [];

    /// <summary>The extra prize for reaching the last multiplier, by stopping at a friend often enough.</summary>
    public RewardData MultiplierRewardData = new();

    public enum CellType { Empty, Friend }

    public bool IsFriendSelected => Cells.ElementAtOrDefault(SelectedCellIndex)?.Type == CellType.Friend;
    public bool IsBarFull => CurrentSpin == Multipliers.Count;

    public sealed record FriendData(string Id, string Name, string Image);

    public sealed record Cell(CellType Type, FriendData? FriendData);
}

/// <summary>The pictures of the garden with the friends wheel.</summary>
public sealed class DesignConfigFriendsWheel : SeasonalDesignConfig<DesignConfigFriendsWheel>
{
    public string Background { get; } = "friendswheel/FriendsGarden";
    public string BackgroundLayers { get; init; } = "summer";
    public string Circle { get; } = "friendswheel/FriendsCircle";
    public string MultiplierBar { get; } = "friendswheel/FriendsBar";
    public string MultiplierSlice { get; } = "friendswheel/FriendsSlice";

    /// <summary>The name of the skeleton for the piggy bank. It needs the animations Idle, Coin and Break.</summary>
    public string Piggy { get; } = "FriendsPiggy";
}
