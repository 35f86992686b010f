using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>
/// Asks the server again which ads it offers, when a new day has begun or something has happened that may bring an offer.
/// </summary>
public sealed class WebAdManager : HttpClientBase
{
    private const string AdConfigApiPath = "ad/config";
    private const int AdConfigApiVersion = 2;

    public AdConfigReader AdConfigReader = null!;

    [Hears("RequestAdConfig")]
    public void RequestAdConfig() => SendGetRequest(AdConfigApiPath, AdConfigApiVersion, isSequential: true,
        reply => AdConfigReader.CheckAndParseAdConfig(reply.Read<AdConfigV2Dto>()));
}
