using System.Numerics;

namespace Bistro.Engine;

/// <summary>Opens the link that the player taps in a text. This object is a child of the text and covers it.</summary>
public sealed class LinkOpener : Button
{
    public LinkOpener() => RelativeSize = Vector2.One;

    protected override void OnClick()
    {
        if (Parent is Text text && text.LinkAt(Game.Input.Pointer.Position) is { } address) Game.OpenAddress(address);
    }
}
