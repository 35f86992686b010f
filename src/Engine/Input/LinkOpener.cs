using System.Numerics;

namespace Bistro.Engine;

/// <summary>Lies over a text, as its child, and opens the link that the player taps in it.</summary>
public sealed class LinkOpener : Button
{
    public LinkOpener() => RelativeSize = Vector2.One;

    protected override void OnClick()
    {
        if (Parent is Text text && text.LinkAt(Game.Input.Pointer.Position) is { } address) Game.OpenAddress(address);
    }
}
