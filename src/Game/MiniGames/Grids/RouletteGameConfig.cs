using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The state of a game with a grid of prizes. With every claim the player gets one of them, which the server chooses.</summary>
public abstract class RouletteGameConfig : ConfigWithMissions
{
    /// <summary>Whether all missions of the arcade are done.</summary>
    public bool IsCompleted;

    public bool IsClaimSuccess;

    /// <summary>The index of the cell that the player won with his last accepted claim.</summary>
    public int PickedItemIndex;

    /// <summary>The cells of the grid, row by row from the top.</summary>
    public List<Item> Items { get; } = [];

    public bool HasCellLeft => Items.Exists(static item => item.IsAvailable);

    /// <summary>Ends the game if its time is up, even if the server says that it is available.</summary>
    public void EndIfTimeIsUp()
    {
        if (CountdownData.RemainingTimeCountdown <= 0) (CountdownData.RemainingTimeCountdown, IsAvailable) = (0, false);
    }

    /// <summary>Adds a cell with these rewards to the grid. The text "place" names the cell in the id of its rewards.</summary>
    public void AddItem(bool isAvailable, string place, List<RewardDataObject> rewards)
    {
        string? id = rewards is [.., var last] ? $"{place}_{rewards.Count - 1}_{last.Name}_{last.Value}" : null;
        Items.Add(new(new RewardData(id, 0, rewards)) { IsAvailable = isAvailable });
    }

    public sealed record Item(RewardData Reward)
    {
        /// <summary>Whether the prize in this cell of the grid can still be won.</summary>
        public bool IsAvailable { get; set; }
    }
}

/// <summary>The state of the arcade.</summary>
public sealed class ArcadeConfig : RouletteGameConfig
{
    public const string Token = "arcade_token";

    public int RowCount, ColumnCount, SelectedRow;
    public string? SelectedRewardName;
    public bool IsMissionsCompleted;

    public override bool GetAvailability() => IsAvailable && !IsLastMissionCompleted();

    public override long GetCountdownBuffer() => 0;
}

/// <summary>
/// The party game or the reward hunt. CountdownData ends with the event, and CountdownDataNextClaim at the next free claim.
/// </summary>
public sealed class PartyGameConfig : RouletteGameConfig
{
    public int GameType;
    public bool CanClaim;

    /// <summary>How the player claims the next prize, and how he claimed the last one, as values of ClaimTypes.</summary>
    public int ClaimType, PreviousClaimType;

    /// <summary>The product that the player buys to claim the next prize, if that costs money.</summary>
    public PlayerProduct PlayerProduct { get; set; } = null!;

    /// <summary>A copy of PlayerProduct as it was before the server's last reply. Analytics reports its price.</summary>
    public PlayerProduct? PreviousPlayerProduct { get; private set; }

    /// <summary>How many of the game's prizes the player has claimed.</summary>
    public int GetCurrentIndex() => Items.Count(static item => !item.IsAvailable);

    public string? GetPreviousPrice() =>
        PreviousClaimType == ClaimTypes.Purchase ? PreviousPlayerProduct?.StoreProduct?.LocalizedPriceString : null;

    public void ChooseProduct(string? id)
    {
        PreviousPlayerProduct = Clone(PlayerProduct);
        PlayerProduct.Choose(id);
    }
}
