using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Remembers where an object is on the screen, such as the coin counter, so that won things can fly there.</summary>
public sealed class GameObjectLocator : Asset
{
    private SceneObject? heldBefore;

    public SceneObject? ObjectHeld { get; set; }

    /// <summary>Replaces the object, for a screen that covers the usual counter and has a counter of its own.</summary>
    public void TakeOver(SceneObject place)
    {
        if (ObjectHeld != place) heldBefore = ObjectHeld;
        ObjectHeld = place;
    }

    /// <summary>Restores the object from before TakeOver, unless somebody else has taken over since.</summary>
    public void GiveBack(SceneObject place)
    {
        if (ObjectHeld == place) ObjectHeld = heldBefore;
    }
}
