using System.Numerics;

namespace Bistro.Engine;

/// <summary>Places its children one below the other.</summary>
public class Column : Stack
{
    protected override Vector2 Way => Vector2.UnitY;
}

/// <summary>Places its children side by side.</summary>
public class Row : Stack
{
    protected override Vector2 Way => Vector2.UnitX;
}

/// <summary>Places its children in a line, one after the other.</summary>
public abstract class Stack : Container
{
    protected abstract Vector2 Way { get; }

    protected override void Arrange()
    {
        var across = Vector2.One - Way;
        float length = 0;
        int count = 0;
        foreach (var child in Children)
        {
            if (!child.IsActive) continue;
            length += Vector2.Dot(child.Size, Way);
            count++;
        }
        length += Spacing * Math.Max(0, count - 1);
        if (FitsChildren) Size = OwnSize * across + (length + 2 * Vector2.Dot(Padding, Way)) * Way;

        var room = Size - 2 * Padding;
        var place = Padding + Align * (room - length * Way) * Way;
        foreach (var child in Children)
        {
            if (!child.IsActive) continue;
            Put(child, place + Align * (room - child.Size) * across);
            place += (Vector2.Dot(child.Size, Way) + Spacing) * Way;
        }
    }
}
