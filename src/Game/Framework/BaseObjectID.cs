using System.Runtime.CompilerServices;
using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// Names who holds a lock, which keeps the player from acting. Every component has an ID of its own: pass "this". Holders with the same ID
/// share their locks, and an empty ID takes no lock.
/// </summary>
public readonly record struct BaseObjectID(string ID)
{
    private static readonly ConditionalWeakTable<Component, string> ComponentIDs = [];
    private static int componentCount;

    public static implicit operator BaseObjectID(Component component) => new(ComponentIDs.GetValue(component, NewID));

    private static string NewID(Component component) => $"{component.GetType().Name} {Interlocked.Increment(ref componentCount)}";
}
