using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// A grid of prizes, of which the server picks one at a time.
public abstract class RouletteGameConfig : ConfigWithMissions
{
    /// The server's word that every mission of the arcade is done.
    public bool IsCompleted;

    public bool IsClaimSuccess;

    /// The cell that the last granted claim won.
    public int PickedItemIndex;

    /// Row by row.
    public List<Item> Items { get; } = [];

    public bool HasCellLeft => Items.Exists(static item => item.IsAvailable);

    /// A game whose time is up is over, whatever the server has said.
    public void EndIfTimeIsUp()
    {
        if (CountdownData.RemainingTimeCountdown <= 0) (CountdownData.RemainingTimeCountdown, IsAvailable) = (0, false);
    }

    /// The bundle is named after its place and its last reward, so that a view knows when it shows the same again.
    public void AddItem(bool isAvailable, string place, List<RewardDataObject> rewards)
    {
        string? id = rewards is [.., var last] ? $"{place}_{rewards.Count - 1}_{last.Name}_{last.Value}" : null;
        Items.Add(new(new RewardData(id, 0, rewards)) { IsAvailable = isAvailable });
    }

    public sealed record Item(RewardData Reward)
    {
        /// False once it has been claimed.
        public bool IsAvailable { get; set; }
    }
}

/// The arcade.
public sealed class VivediDodovuConfig : RouletteGameConfig
{
    public const string Token = "arcade_token";

    public int RowCount, ColumnCount, SelectedRow;
    public string? SelectedRewardName;
    public bool IsMissionsCompleted;

    public override bool GetAvailability() => IsAvailable && !IsLastMissionCompleted();

    public override long GetCountdownBuffer() => 0;

    public new bool IsLastMissionCompleted() => Missions.Count == 0 || base.IsLastMissionCompleted();
}

/// The party grid, or the reward hunt. CountdownData runs to the event's end, CountdownDataNextClaim to the next free claim.
public sealed class TamberlyPartyConfig : RouletteGameConfig
{
    public int GameType;
    public bool CanClaim;

    /// Each is one of ClaimTypes.
    public int ClaimType, PreviousClaimType;

    /// What the next claim is bought as. The feature hands it in.
    public PlayerProduct PlayerProduct { get; set; } = null!;

    /// A copy from before the last reply.
    public PlayerProduct? PreviousPlayerProduct { get; private set; }

    /// The number of claims made.
    public int GetCurrentIndex() => Items.Count(static item => !item.IsAvailable);

    public string? GetPreviousPrice() =>
        PreviousClaimType == ClaimTypes.Purchase ? PreviousPlayerProduct?.StoreProduct?.LocalizedPriceString : null;

    public void ChooseProduct(string? id)
    {
        PreviousPlayerProduct = Clone(PlayerProduct);
        PlayerProduct.Choose(id);
    }
}
