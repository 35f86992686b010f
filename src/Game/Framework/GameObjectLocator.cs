using Bistro.Engine;

namespace Bistro.Game.Framework;

/// Tells one part of a screen where another keeps something: what is won flies there.
public sealed class GameObjectLocator : Asset
{
    private SceneObject? heldBefore;

    public SceneObject? ObjectHeld { get; set; }

    /// For a screen that covers the usual place and has one of its own.
    public void TakeOver(SceneObject place)
    {
        if (ObjectHeld != place) heldBefore = ObjectHeld;
        ObjectHeld = place;
    }

    /// Does nothing if somebody else has taken the place since.
    public void GiveBack(SceneObject place)
    {
        if (ObjectHeld == place) ObjectHeld = heldBefore;
    }
}
