using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Tells one part of a screen where another keeps something: what is won flies there.</summary>
public sealed class GameObjectLocator : Asset
{
    private SceneObject? heldBefore;

    public SceneObject? ObjectHeld { get; set; }

    /// <summary>For a screen that covers the usual place and has one of its own.</summary>
    public void TakeOver(SceneObject place)
    {
        if (ObjectHeld != place) heldBefore = ObjectHeld;
        ObjectHeld = place;
    }

    /// <summary>Does nothing if somebody else has taken the place since.</summary>
    public void GiveBack(SceneObject place)
    {
        if (ObjectHeld == place) ObjectHeld = heldBefore;
    }
}
