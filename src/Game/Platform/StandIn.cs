using System.Text;
using System.Text.Json;
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>
/// The base of everything that replaces an outside service on this computer. Like a real service, it never answers within the call, and can
/// be made to fail. What it remembers is in a file of its own, which stays after a logout.
/// </summary>
public abstract class StandIn : Asset
{
    public ServiceFaults ServiceFaults = null!;

    private Timekeeper? timekeeper;

    public static string FolderIn(string dataFolder) => Path.Combine(dataFolder, "services");

    /// <summary>Calls "answer" in the next frame, or after some seconds. If the game restarts before, the answer doesn't come.</summary>
    protected void Later(Action answer, float seconds = 0)
    {
        if (seconds <= 0)
        {
            Game.Post(answer);
            return;
        }
        Keeper().Invoke(answer, seconds);
    }

    protected void Run(IEnumerator<Wait> routine) => Keeper().StartRoutine(routine);

    protected bool Fails(ServiceFault fault) => ServiceFaults.Switched.Contains(fault);

    /// <summary>Reads what the service has remembered. A missing or damaged file gives a fresh start.</summary>
    protected T Recall<T>(string file) where T : new()
    {
        try
        {
            return Game.Files.Read(PathOf(file)) is { } memory ? WireJson.Read<T>(Encoding.UTF8.GetString(memory)) : new T();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Error(exception, "Services");
            return new T();
        }
    }

    protected void Remember<T>(string file, T memory) =>
        Game.Files.Write(PathOf(file), JsonSerializer.SerializeToUtf8Bytes(memory, WireJson.OfGame));

    private Timekeeper Keeper()
    {
        if (timekeeper == null) Game.Scenes.Persistent.Children.Add(timekeeper = new Timekeeper());
        return timekeeper;
    }

    private string PathOf(string file) => Path.Combine(FolderIn(Game.Options.DataFolder), file);

    private sealed class Timekeeper : Component;
}

public enum ServiceFault
{
    AnalyticsStart,
    AdLoad,
    AdShow,
    SocialStart,
    SocialLogin,
    PlatformLogin,
    InviteLink,
    ConversionData,
    PushToken,
    SupportLogin,
}

/// <summary>The stand-ins that fail on purpose. Tests and developers set them.</summary>
[Lasting]
public sealed class ServiceFaults : Asset
{
    public HashSet<ServiceFault> Switched { get; } = [];
}
