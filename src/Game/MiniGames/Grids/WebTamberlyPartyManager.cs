/*
 * Sends the party grid's requests: one for its configuration, one for a plain claim and one for a
 * claim paid for by watching an ad. Each goes out when the event named on its method is heard. The
 * replies are written into TamberlyPartyConfigReader and PlayerStateHandler, so listeners read the
 * outcome from there and not from the event. Both kinds of claim answer through
 * ResponseTamberlyPartyClaim.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Talks to the server about the party grid and the reward hunt. A claim whose reply can't be read counts as refused.</summary>
public sealed class WebTamberlyPartyManager : HttpClientBase
{
    public TamberlyPartyConfigReader TamberlyPartyConfigReader = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public AdConfigReader AdConfigReader = null!;
    public AdInfoVariable AdInfoInternal = null!;
    public GameEvent ResponseConfigTamberlyParty = null!, ResponseTamberlyPartyClaim = null!, RequestConfigShopPrices = null!;

    private TamberlyPartyConfig Current => TamberlyPartyConfigReader.Current;

    [Hears("RequestConfigTamberlyParty")]
    public void RequestTamberlyPartyConfig() => SendGetRequest("tamberly-party/get", 1, isSequential: true,
        ThenRaise<PlayerTamberlyPartyConfig>(TamberlyPartyConfigResponseHandler, ResponseConfigTamberlyParty));

    [Hears("RequestTamberlyPartyClaim")]
    public void RequestTamberlyPartyClaim()
    {
        // Cleared before sending, so that the success of an earlier claim isn't still there while
        // this one is under way.
        Current.IsClaimSuccess = false;
        SendGetRequest("tamberly-party/claim", 1, isSequential: true,
            ThenRaise<PlayerTamberlyPartyClaimResult>(TamberlyPartyClaimResponseHandler, ResponseTamberlyPartyClaim));
    }

    [Hears("RequestAdTamberlyParty")]
    public void RequestAdTamberlyParty()
    {
        Current.IsClaimSuccess = false;
        SendPostRequest(AdInfoInternal.Claim(AdPlacements.TamberlyParty, LockUntilReply<TamberlyPartyAdWatchResponse>(
            LockTypes.Ad, ResponseCollectRewardedAdTamberlyParty, ResponseTamberlyPartyClaim)));
    }

    private void TamberlyPartyConfigResponseHandler(PlayerTamberlyPartyConfig reply)
    {
        TamberlyPartyConfigReader.ParseConfigReply(reply);
        // The pattern also fails when PlayerProduct is null, so prices are requested only for a
        // product that exists but has no StoreProduct yet.
        if (Current is { IsAvailable: true, PlayerProduct.StoreProduct: null }) RequestConfigShopPrices.Raise();
    }

    private void TamberlyPartyClaimResponseHandler(PlayerTamberlyPartyClaimResult reply)
    {
        // A refused claim leaves the grid as it was, but the player state in the reply is applied
        // either way.
        if (reply.IsSuccess) TamberlyPartyConfigReader.ParseClaim(reply.PickedItemIndex, reply.Config);
        PlayerStateHandler.Apply(reply.State);
    }

    private void ResponseCollectRewardedAdTamberlyParty(TamberlyPartyAdWatchResponse reply)
    {
        // Unlike a refused plain claim, a failed ad callback changes nothing, not even the player
        // state.
        if (!reply.IsCallbackSuccess) return;
        TamberlyPartyConfigReader.ParseClaim(reply.PickedItemIndex, reply.Config);
        AdConfigReader.CheckAndParseAdConfig(reply.AdConfig);
        PlayerStateHandler.Apply(reply.State);
    }
}
