using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Claims the free pack, and offers it again on the next day.</summary>
public sealed class WebFreePackManager : HttpClientBase
{
    private const string ClaimApiPath = "daily-free-offer/claim";
    private const int ClaimApiVersion = 1;

    /// <summary>Reads the keys of the reply in upper and lower case, as servers write them differently.</summary>
    private static readonly JsonSerializerOptions AnyCase = new(WireJson.Options) { PropertyNameCaseInsensitive = true };

    public FreePackConfig FreePackConfig = null!;
    public ShopConfigReader ShopConfigReader = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public GameEvent ResponseFreePackClaim = null!, FreePackChanged = null!;

    [Hears("OnButtonClickedFreePack")]
    public void SendRequestFreePackClaim() => SendPostRequest(ClaimApiPath, ClaimApiVersion, null, isSequential: true, answer =>
    {
        try { ResponseCallbackFreePackClaim(JsonSerializer.Deserialize<FreePackClaimResponse>(answer.Text, AnyCase)); }
        finally { FreePackChanged.Raise(); }
    });

    [Hears("FreePackCountdownEnded")]
    public void ObserveNewDay()
    {
        FreePackConfig.IsClaimable = true;
        FreePackChanged.Raise();
    }

    /// <summary>
    /// Takes the reply to a claim. A refusal also says when the next pack comes; without that, the button would stay and do nothing.
    /// </summary>
    private void ResponseCallbackFreePackClaim(FreePackClaimResponse? reply)
    {
        FreePackConfig.IsClaimSuccess = reply is { IsSuccess: true };
        var rewards = FreePackConfig.Rewards;
        if (reply?.DailyFreeOffer != null) ShopConfigReader.ParseFreePackConfig(reply.DailyFreeOffer);
        if (!FreePackConfig.IsClaimSuccess) FreePackConfig.Rewards = rewards;
        PlayerStateHandler.Apply(reply?.State);
        ResponseFreePackClaim.Raise();
    }
}
