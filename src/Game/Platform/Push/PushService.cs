using System.Security.Cryptography;
using Bistro.Engine;

namespace Bistro.Game.Platform;

public sealed record NotificationChannel(string Id, string Name, string Description, string Group, bool IsImportant = true);

/// <summary>A notification that the game asks its own device to show later.</summary>
public sealed record LocalNotification(int Id, string Channel, string Title, string Text, DateTimeOffset FireTime);

/// <summary>Stands in for push messages and the device's notifications. On a desktop, they are files that AddressInbox reads.</summary>
public sealed class PushService : StandIn
{
    private const string MemoryFile = "push.json";

    private Device? device;

    /// <summary>Called with each push message, and each tap on a notification. While this is null, they wait.</summary>
    public Action<GameAddress>? MessageReceived { get; set; }

    /// <summary>Whether the game may send notifications. Null until the player has answered.</summary>
    public bool? IsPermitted
    {
        get => ThisDevice.IsPermitted;
        set => Change(known => known.IsPermitted = value);
    }

    private Device ThisDevice => device ??= Recall<Device>(MemoryFile);

    /// <summary>Asks the player whether the game may send notifications. Like a phone, this asks only once.</summary>
    public void RequestPermission(Action<bool> answered)
    {
        if (IsPermitted != null) return;
        Later(() => ServiceSheet.Show(Game, new PermissionSheet(isAllowed =>
        {
            IsPermitted = isAllowed;
            answered(isAllowed);
        })));
    }

    public void GetToken(Action<string> received) => Later(() =>
    {
        if (Fails(ServiceFault.PushToken)) return;
        if (ThisDevice.Token == null) Change(known => known.Token = RandomNumberGenerator.GetHexString(64, lowercase: true));
        received(ThisDevice.Token!);
    });

    public void RegisterChannels((string Id, string Name) group, NotificationChannel[] channels)
    {
        if (ThisDevice.Channels.SequenceEqual(channels)) return;
        Change(known => (known.Groups[group.Id], known.Channels) = (group.Name, channels));
    }

    /// <summary>Only writes the notification to the log, as a desktop game can't show anything after it has ended.</summary>
    public void Schedule(LocalNotification notification) => Log.Write($"Scheduled: {notification}", "Push");

    private void Change(Action<Device> change)
    {
        change(ThisDevice);
        Remember(MemoryFile, ThisDevice);
    }

    private sealed class Device
    {
        public bool? IsPermitted { get; set; }
        public string? Token { get; set; }
        public Dictionary<string, string> Groups { get; set; } = [];
        public NotificationChannel[] Channels { get; set; } = [];
    }
}
