using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// Writes what the server sends into the config of the game that is running, the party game or the reward hunt. Both use the same messages.
/// </summary>
public sealed class PartyGameConfigReader : Asset
{
    public PartyGameConfig PartyGameConfig = null!, RewardHuntConfig = null!;

    private PartyGameConfig? currentPartyGameConfig;

    /// <summary>The config of the party game or the reward hunt, whichever the server's last reply was about.</summary>
    public PartyGameConfig Current => currentPartyGameConfig ?? PartyGameConfig;

    /// <summary>Reads the party game or the reward hunt from the server's first reply.</summary>
    public void CheckAndParsePartyGameConfig(PlayerPartyGameDataConfig? data, PartyGameDto? player)
    {
        if (ParseEvent(data, player, "arcadeItem") is not { } config) return;
        (config.GameType, config.PreviousClaimType) = (player!.Type, player.Variant);
    }

    public void ParseConfigReply(PlayerPartyGameConfig reply) => ParseEvent(reply.Data, reply.Player, "tamberlyPartyItem");

    /// <summary>Reads the state of the game that comes with a purchase. It doesn't contain the prizes, so these stay as they are.</summary>
    public void ParsePartyGameConfig(PartyGameDto player)
    {
        if (SelectOrEndBoth(player) is not { } config) return;
        config.ConfigId = player.EventId;
        ParseNextClaim(config, player);
        config.ChooseProduct(player.ProductIdGeneric);
    }

    /// <summary>Reads the result of a claim. If it names a cell that doesn't exist, the claim counts as refused.</summary>
    public void ParseClaim(int pickedItemIndex, PartyGameDto? player)
    {
        var config = currentPartyGameConfig = ConfigOf(player) ?? Current;
        config.IsClaimSuccess = player != null && pickedItemIndex >= 0 && pickedItemIndex < config.Items.Count;
        if (!config.IsClaimSuccess) return;
        config.PickedItemIndex = pickedItemIndex;
        if (player!.ProductIdGeneric != null) config.ChooseProduct(player.ProductIdGeneric);
        config.IsAvailable = player.IsAvailable;
        ParseNextClaim(config, player);
        foreach (var (item, isAvailable) in config.Items.Zip(player.ItemsAvailable ?? [])) item.IsAvailable = isAvailable;
        config.IsAvailable &= config.HasCellLeft;
    }

    private static void ParseNextClaim(PartyGameConfig config, PartyGameDto player)
    {
        (config.CanClaim, config.PreviousClaimType, config.ClaimType) = (player.CanClaim, config.ClaimType, player.Variant);
        config.SetEndTime(player.EventEndsAt);
        config.EndIfTimeIsUp();
        config.CountdownDataNextClaim.SetEndTime(player.NextClaimAt);
    }

    private PartyGameConfig? ParseEvent(PlayerPartyGameDataConfig? data, PartyGameDto? player, string bundleName)
    {
        if (SelectOrEndBoth(data == null ? null : player) is not { } config) return null;
        PartyGameConfig.IsAvailable = RewardHuntConfig.IsAvailable = false;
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

    private PartyGameConfig? SelectOrEndBoth(PartyGameDto? player)
    {
        if (player is { IsAvailable: true } && ConfigOf(player) is { } config) return currentPartyGameConfig = config;
        PartyGameConfig.IsAvailable = RewardHuntConfig.IsAvailable = false;
        return null;
    }

    private PartyGameConfig? ConfigOf(PartyGameDto? player) => player?.Type switch
    {
        PartyGameDto.PartyType => PartyGameConfig,
        PartyGameDto.RewardHuntType => RewardHuntConfig,
        _ => null,
    };
}
