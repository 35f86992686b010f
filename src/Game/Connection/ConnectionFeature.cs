using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>Reads the server's time and the player's state, which all other features need.</summary>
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
        // These values hold until the server sends others.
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
        // Several sections contain the end of the day, but only this one is always there.
        DayCountdown.SetEndTime(init.Player.Ads.EndOfDay);
    }

    private void ReadRemoteConfig(InitV5Dto init)
    {
        if (init.Config.RemoteConfig != null) RemoteConfigReader.CheckAndParseRemoteConfig(init.Config.RemoteConfig);
    }
}
