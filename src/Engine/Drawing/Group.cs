namespace Bistro.Engine;

/// <summary>Fades as one picture: while it is half visible, what lies on top still covers what lies below.</summary>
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
