using System.Collections.Concurrent;
using System.Reflection;

namespace Bistro.Engine;

/// <summary>Finds the methods of a class that are marked with [Hears]. Each class is searched only once.</summary>
internal static class HeardEvents
{
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly ConcurrentDictionary<Type, (MethodInfo Method, HearsAttribute Hears)[]> ByType = new();

    /// <summary>Creates the listeners for the [Hears] methods of a component or asset. The caller must enable them.</summary>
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

    /// <summary>Finds out ahead which events a class hears. Otherwise this takes time when its first object is created.</summary>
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
