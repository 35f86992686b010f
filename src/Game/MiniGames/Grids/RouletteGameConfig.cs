using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>A grid of prizes, of which the server picks one at a time.</summary>
public abstract class RouletteGameConfig : ConfigWithMissions
{
    /// <summary>The server's word that every mission of the arcade is done.</summary>
    public bool IsCompleted;

    public bool IsClaimSuccess;

    /// <summary>The cell that the last granted claim won.</summary>
    public int PickedItemIndex;

    /// <summary>Row by row.</summary>
    public List<Item> Items { get; } = [];

    public bool HasCellLeft => Items.Exists(static item => item.IsAvailable);

    /// <summary>A game whose time is up is over, whatever the server has said.</summary>
    public void EndIfTimeIsUp()
    {
        if (CountdownData.RemainingTimeCountdown <= 0) (CountdownData.RemainingTimeCountdown, IsAvailable) = (0, false);
    }

    /// <summary>The bundle is named after its place and its last reward, so that a view knows when it shows the same again.</summary>
    public void AddItem(bool isAvailable, string place, List<RewardDataObject> rewards)
    {
        string? id = rewards is [.., var last] ? $"{place}_{rewards.Count - 1}_{last.Name}_{last.Value}" : null;
        Items.Add(new(new RewardData(id, 0, rewards)) { IsAvailable = isAvailable });
    }

    public sealed record Item(RewardData Reward)
    {
        /// <summary>False once it has been claimed.</summary>
        public bool IsAvailable { get; set; }
    }
}

/// <summary>The arcade.</summary>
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
/// The party grid, or the reward hunt. CountdownData runs to the event's end, CountdownDataNextClaim to the next free claim.
/// </summary>
public sealed class PartyGameConfig : RouletteGameConfig
{
    public int GameType;
    public bool CanClaim;

    /// <summary>Each is one of ClaimTypes.</summary>
    public int ClaimType, PreviousClaimType;

    /// <summary>What the next claim is bought as. The feature hands it in.</summary>
    public PlayerProduct PlayerProduct { get; set; } = null!;

    /// <summary>A copy from before the last reply.</summary>
    public PlayerProduct? PreviousPlayerProduct { get; private set; }

    /// <summary>The number of claims made.</summary>
    public int GetCurrentIndex() => Items.Count(static item => !item.IsAvailable);

    public string? GetPreviousPrice() =>
        PreviousClaimType == ClaimTypes.Purchase ? PreviousPlayerProduct?.StoreProduct?.LocalizedPriceString : null;

    public void ChooseProduct(string? id)
    {
        PreviousPlayerProduct = Clone(PlayerProduct);
        PlayerProduct.Choose(id);
    }
}
