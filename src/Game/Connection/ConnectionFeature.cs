using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>The first reply and the player's state, on which all other features stand.</summary>
public sealed class ConnectionFeature : Feature
{
    public LongVariable ServerTime = null!;
    public RemoteConfigReader RemoteConfigReader = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public CountdownData DayCountdown = null!;
    public GameEvent DayEnded = null!;

    protected override void Declare()
    {
        // They hold until the server says otherwise.
        RemoteConfigReader.SetSwitches(new RemoteConfig());
        InEveryScene<NetworkWatcher>();
        InMainScene<WebStateManager>();
        InMainScene<WebConfigManager>();
        InMainScene<WebUtilsManager>();
        OnInit(InitStep.ServerTime, ReadServerTime);
        OnInit(InitStep.RemoteConfig, ReadRemoteConfig);
        OnInit(InitStep.Energy, init => PlayerEnergyConfig.Set(init.Player.Energy));
        OnInit(InitStep.Shield, init => PlayerShieldConfig.Set(init.Player.Shield));
        OnInit(InitStep.State, init => PlayerStateHandler.Apply(init.State));
        DayCountdown.CountdownEndEvents.Add(DayEnded);
    }

    private void ReadServerTime(InitV5Dto init)
    {
        if (init.State.ServerTime != 0) ServerTime.Value = init.State.ServerTime;
        // Of all sections that name the day's end, only this one is always there.
        DayCountdown.SetEndTime(init.Player.Ads.EndOfDay);
    }

    private void ReadRemoteConfig(InitV5Dto init)
    {
        if (init.Config.RemoteConfig != null) RemoteConfigReader.CheckAndParseRemoteConfig(init.Config.RemoteConfig);
    }
}
