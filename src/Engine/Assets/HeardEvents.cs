using System.Collections.Concurrent;
using System.Reflection;

namespace Bistro.Engine;

/// <summary>The methods of a class that are marked with [Hears], read once.</summary>
internal static class HeardEvents
{
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly ConcurrentDictionary<Type, (MethodInfo Method, HearsAttribute Hears)[]> ByType = new();

    /// <summary>The listeners of that component or asset, not yet enabled.</summary>
    public static GameEventListener[] Of(object target, AssetStore assets)
    {
        var heard = ByType.GetOrAdd(target.GetType(), Read);
        var listeners = heard.Length == 0 ? [] : new GameEventListener[heard.Length];
        for (int i = 0; i < heard.Length; i++)
        {
            var (method, hears) = heard[i];
            var gameEvent = assets.Get<GameEvent>(hears.EventName);
            listeners[i] = new GameEventListener(gameEvent, method.CreateDelegate<Action>(target)) { HearsAlways = hears.Always };
        }
        return listeners;
    }

    /// <summary>Learns which events that class hears, which else happens with its first object.</summary>
    public static void ReadClass(Type type) => ByType.GetOrAdd(type, Read);

    private static (MethodInfo, HearsAttribute)[] Read(Type type) =>
    [
        .. type.GetMethods(Members).Concat(PrivateMethodsOfBases(type))
            .SelectMany(method => method.GetCustomAttributes<HearsAttribute>(true).Select(hears => (method, hears))),
    ];

    private static IEnumerable<MethodInfo> PrivateMethodsOfBases(Type type) => type.BaseType is { } parent
        ? parent.GetMethods(Members | BindingFlags.DeclaredOnly).Where(method => method.IsPrivate).Concat(PrivateMethodsOfBases(parent))
        : [];
}
