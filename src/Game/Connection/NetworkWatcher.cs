using System.Net.NetworkInformation;
using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>
/// Raises an event when the network comes or goes, and closes dead connections. Does nothing if the server is on this machine.
/// </summary>
public sealed class NetworkWatcher : Component
{
    public ServerConnection ServerConnection = null!;
    public GameEvent InternetStatusChanged = null!;

    private NetworkAvailabilityChangedEventHandler? listener;

    protected override void Start()
    {
        if (ServerConnection.IsServerLocal) return;
        listener = (_, _) => Game.Post(InternetStatusChanged.Raise);
        NetworkChange.NetworkAvailabilityChanged += listener;
        NetworkChange.NetworkAddressChanged += EndDeadLines;
    }

    protected override void OnDestroy()
    {
        if (listener != null) NetworkChange.NetworkAvailabilityChanged -= listener;
        NetworkChange.NetworkAddressChanged -= EndDeadLines;
    }

    private static void EndDeadLines(object? sender, EventArgs change) => OpenLines.EndDead();
}
