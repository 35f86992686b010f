using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// Writes what the server says of the timed-claim event into the config of the game that runs: the party grid or the reward hunt.
/// </summary>
public sealed class TamberlyPartyConfigReader : Asset
{
    public TamberlyPartyConfig TamberlyPartyConfig = null!, RewardHuntConfig = null!;

    private TamberlyPartyConfig? currentTamberlyPartyConfig;

    /// <summary>The one that the last reply was about.</summary>
    public TamberlyPartyConfig Current => currentTamberlyPartyConfig ?? TamberlyPartyConfig;

    /// <summary>The first reply.</summary>
    public void CheckAndParseTamberlyPartyConfig(PlayerTamberlyPartyDataConfig? data, TamberlyPartyDto? player)
    {
        if (ParseEvent(data, player, "arcadeItem") is not { } config) return;
        (config.GameType, config.PreviousClaimType) = (player!.Type, player.Variant);
    }

    public void ParseConfigReply(PlayerTamberlyPartyConfig reply) => ParseEvent(reply.Data, reply.Player, "tamberlyPartyItem");

    /// <summary>The short form in the reply of a purchase, which leaves the cells alone.</summary>
    public void ParseTamberlyPartyConfig(TamberlyPartyDto player)
    {
        if (SelectOrEndBoth(player) is not { } config) return;
        config.ConfigId = player.EventId;
        ParseNextClaim(config, player);
        config.ChooseProduct(player.ProductIdGeneric);
    }

    /// <summary>
    /// A claim that was granted. One that names a cell which the grid doesn't have can't be shown, and counts as refused.
    /// </summary>
    public void ParseClaim(int pickedItemIndex, TamberlyPartyDto? player)
    {
        var config = currentTamberlyPartyConfig = ConfigOf(player) ?? Current;
        config.IsClaimSuccess = player != null && pickedItemIndex >= 0 && pickedItemIndex < config.Items.Count;
        if (!config.IsClaimSuccess) return;
        config.PickedItemIndex = pickedItemIndex;
        if (player!.ProductIdGeneric != null) config.ChooseProduct(player.ProductIdGeneric);
        config.IsAvailable = player.IsAvailable;
        ParseNextClaim(config, player);
        foreach (var (item, isAvailable) in config.Items.Zip(player.ItemsAvailable ?? [])) item.IsAvailable = isAvailable;
        config.IsAvailable &= config.HasCellLeft;
    }

    private static void ParseNextClaim(TamberlyPartyConfig config, TamberlyPartyDto player)
    {
        (config.CanClaim, config.PreviousClaimType, config.ClaimType) = (player.CanClaim, config.ClaimType, player.Variant);
        config.SetEndTime(player.EventEndsAt);
        config.EndIfTimeIsUp();
        config.CountdownDataNextClaim.SetEndTime(player.NextClaimAt);
    }

    private TamberlyPartyConfig? ParseEvent(PlayerTamberlyPartyDataConfig? data, TamberlyPartyDto? player, string bundleName)
    {
        if (SelectOrEndBoth(data == null ? null : player) is not { } config) return null;
        TamberlyPartyConfig.IsAvailable = RewardHuntConfig.IsAvailable = false;
        (config.IsAvailable, config.ConfigId) = (true, player!.EventId ?? config.ConfigId);
        ParseNextClaim(config, player);
        if (player.ProductIdGeneric != null) config.ChooseProduct(player.ProductIdGeneric);
        config.FloatingIconOrder = data!.FloatingIconOrder;
        config.Items.Clear();
        foreach (var (index, isAvailable) in (player.ItemsAvailable ?? []).Index())
        {
            var rewards = Bundles.Of(null, data.Items?.ElementAtOrDefault(index)?.Rewards ?? []).ContainedRewards;
            config.AddItem(isAvailable, $"{bundleName}_{index}", rewards);
        }
        config.IsAvailable &= config.HasCellLeft;
        return config;
    }

    private TamberlyPartyConfig? SelectOrEndBoth(TamberlyPartyDto? player)
    {
        if (player is { IsAvailable: true } && ConfigOf(player) is { } config) return currentTamberlyPartyConfig = config;
        TamberlyPartyConfig.IsAvailable = RewardHuntConfig.IsAvailable = false;
        return null;
    }

    private TamberlyPartyConfig? ConfigOf(TamberlyPartyDto? player) => player?.Type switch
    {
        TamberlyPartyDto.PartyType => TamberlyPartyConfig,
        TamberlyPartyDto.RewardHuntType => RewardHuntConfig,
        _ => null,
    };
}
