using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Sends the requests of the party game and the reward hunt. After a broken reply, a claim counts as refused.</summary>
public sealed class WebPartyGameManager : HttpClientBase
{
    public PartyGameConfigReader PartyGameConfigReader = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public AdConfigReader AdConfigReader = null!;
    public AdInfoVariable AdInfoInternal = null!;
    public GameEvent ResponseConfigPartyGame = null!, ResponsePartyGameClaim = null!, RequestConfigShopPrices = null!;

    private PartyGameConfig Current => PartyGameConfigReader.Current;

    [Hears("RequestConfigPartyGame")]
    public void RequestPartyGameConfig() => SendGetRequest("tamberly-party/get", 1, isSequential: true,
        ThenRaise<PlayerPartyGameConfig>(PartyGameConfigResponseHandler, ResponseConfigPartyGame));

    [Hears("RequestPartyGameClaim")]
    public void RequestPartyGameClaim()
    {
        Current.IsClaimSuccess = false;
        SendGetRequest("tamberly-party/claim", 1, isSequential: true,
            ThenRaise<PlayerPartyGameClaimResult>(PartyGameClaimResponseHandler, ResponsePartyGameClaim));
    }

    [Hears("RequestAdPartyGame")]
    public void RequestAdPartyGame()
    {
        Current.IsClaimSuccess = false;
        SendPostRequest(AdInfoInternal.Claim(AdPlacements.PartyGame, LockUntilReply<PartyGameAdWatchResponse>(
            LockTypes.Ad, ResponseCollectRewardedAdPartyGame, ResponsePartyGameClaim)));
    }

    private void PartyGameConfigResponseHandler(PlayerPartyGameConfig reply)
    {
        PartyGameConfigReader.ParseConfigReply(reply);
        if (Current is { IsAvailable: true, PlayerProduct.StoreProduct: null }) RequestConfigShopPrices.Raise();
    }

    private void PartyGameClaimResponseHandler(PlayerPartyGameClaimResult reply)
    {
        if (reply.IsSuccess) PartyGameConfigReader.ParseClaim(reply.PickedItemIndex, reply.Config);
        PlayerStateHandler.Apply(reply.State);
    }

    private void ResponseCollectRewardedAdPartyGame(PartyGameAdWatchResponse reply)
    {
        if (!reply.IsCallbackSuccess) return;
        PartyGameConfigReader.ParseClaim(reply.PickedItemIndex, reply.Config);
        AdConfigReader.CheckAndParseAdConfig(reply.AdConfig);
        PlayerStateHandler.Apply(reply.State);
    }
}
