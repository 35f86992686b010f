namespace Bistro.Engine;

/// <summary>Fades all its children as one picture: even half transparent, a child in front still covers the children behind it.</summary>
public class Group : SceneObject
{
    private Painter.OuterColor? outer;

    protected internal override void Draw(Painter painter) =>
        outer = painter.Alpha < 1 ? painter.BeginGroup() : null;

    protected internal override void DrawOver(Painter painter)
    {
        if (outer != null) painter.EndGroup(outer.Value);
    }
}
