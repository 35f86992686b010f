using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>
/// Fetches all that the server sets for this player and hands each section to the feature it belongs to, in the order of InitStep.
/// </summary>
public sealed class WebConfigManager : HttpClientBase
{
    private const string InitApiPath = "init";
    private const int InitApiVersion = 5;

    public GameEvent ResponseInitialConfig = null!;

    protected override void Start() => RequestInitialConfig();

    public void RequestInitialConfig() => SendGetRequest(InitApiPath, InitApiVersion, isSequential: true,
        reply => TakeEssential<InitV5Dto>(reply, ResponseHandlerInitialConfig));

    private void ResponseHandlerInitialConfig(InitV5Dto init)
    {
        Features.Of(Game).Read(init);
        ResponseInitialConfig.Raise();
    }
}
