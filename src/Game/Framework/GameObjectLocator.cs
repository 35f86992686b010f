using Bistro.Engine;

namespace Bistro.Game.Framework;

/// Tells one part of a screen where another keeps something: what is won flies there.
public sealed class GameObjectLocator : Asset
{
    public SceneObject? ObjectHeld { get; set; }
}
