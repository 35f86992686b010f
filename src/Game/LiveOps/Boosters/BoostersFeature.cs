using Bistro.Engine;
using Bistro.Game.Connection;

namespace Bistro.Game.LiveOps;

public sealed class BoostersFeature : Feature
{
    public BoosterConfigs BoosterConfigs = null!;
    public GameEvent BoosterCountdownEnded = null!;

    protected override void Declare()
    {
        InMainScene<WebBoosterManager>();
        OnInit(InitStep.Boosters, init => BoosterConfigs.CheckAndParseBoosterConfig(init.Player.Boosters));
        foreach (var config in BoosterConfigs.All) config.CountdownData.CountdownEndEvents.Add(BoosterCountdownEnded);
    }
}
