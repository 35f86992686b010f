using System.Runtime.CompilerServices;
using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// The identity under which somebody holds locks. Every component has one of its own: pass "this".
/// Those who share an ID share their locks; nobody locks under an empty one.
/// </summary>
public readonly record struct BaseObjectID(string ID)
{
    private static readonly ConditionalWeakTable<Component, string> ComponentIDs = [];
    private static int componentCount;

    public static implicit operator BaseObjectID(Component component) => new(ComponentIDs.GetValue(component, NewID));

    private static string NewID(Component component) => $"{component.GetType().Name} {Interlocked.Increment(ref componentCount)}";
}
