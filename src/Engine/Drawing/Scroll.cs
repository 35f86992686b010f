using System.Numerics;

namespace Bistro.Engine;

/// A window onto content that is larger than it. It follows the finger, glides on, and springs back at its ends.
public class Scroll : Mask
{
    private const float DragDistance = 12, WheelStep = 110;

    /// Shares of speed, overshoot and wheel distance that are left after a second.
    private const float GlideLeft = 0.08f, OvershootLeft = 1e-6f, WheelLeft = 1e-6f;

    private float velocity, wheelDistance, lastOffset;

    public Scroll()
    {
        IsTouchable = true;
        Content = new Column { FitsChildren = true, RelativeSize = Vector2.UnitX };
        Components.Add(new Motion(this));
    }

    /// What is moved. By default a column as wide as the window: put the rows there.
    public SceneObject Content
    {
        get;
        set
        {
            field?.Destroy();
            field = value;
            (value.Anchor, value.Pivot) = (Place.TopLeft, Place.TopLeft);
            Children.Add(value);
        }
    }

    public bool IsHorizontal { get; set; }
    public bool IsEnabled { get; set; } = true;
    public bool IsDragging { get; private set; }

    /// A finger began to move the content.
    public Action? DragStarted { get; set; }

    /// How far the content is moved: 0 shows its beginning, MaxOffset its end.
    public float Offset
    {
        get => -Vector2.Dot(Content.Position, Way);
        set => Content.Position = -value * Way;
    }

    public float MaxOffset => Math.Max(0, Vector2.Dot(Content.Size - Size, Way));

    private Vector2 Way => IsHorizontal ? Vector2.UnitX : Vector2.UnitY;

    /// Ends all movement.
    public void Stop() => velocity = wheelDistance = 0;

    protected internal override void Draw(Painter painter)
    {
        base.Draw(painter);
        var (top, length) = (Offset, Vector2.Dot(Size, Way));
        foreach (var row in Content.Children)
        {
            float start = Vector2.Dot(row.Position - row.Pivot * row.Size, Way), size = Vector2.Dot(row.Size, Way);
            row.IsOutOfSight = row.Anchor == Place.TopLeft && (start + 2 * size < top || start - size > top + length);
        }
    }

    protected internal override bool WantsDrag(Pointer pointer)
    {
        if (!IsEnabled || pointer.Owner is Scroll { IsDragging: true }) return false;
        var way = Vector2.Abs(pointer.Position - pointer.Start);
        float along = Vector2.Dot(way, Way);
        return along > DragDistance && along > Vector2.Dot(way, Vector2.One - Way);
    }

    protected internal override void OnPointerDown(Pointer pointer) => Stop();

    protected internal override void OnPointerMove(Pointer pointer)
    {
        if (!IsEnabled) return;
        if (!IsDragging)
        {
            if (pointer.Owner != this || !WantsDrag(pointer)) return;
            IsDragging = true;
            DragStarted?.Invoke();
        }
        float moved = Vector2.Dot(ToLocal(pointer.Position) - ToLocal(pointer.Previous), Way);
        bool isBeyondEnd = Offset < 0 || Offset > MaxOffset;
        Offset -= isBeyondEnd ? moved / 2 : moved;
    }

    protected internal override void OnPointerUp(Pointer pointer) => IsDragging = false;

    protected internal override void OnPointerCancel(Pointer pointer) => IsDragging = false;

    protected internal override bool OnWheel(Vector2 amount)
    {
        if (!IsEnabled || MaxOffset <= 0) return false;
        velocity = 0;
        wheelDistance = Math.Clamp(wheelDistance - amount.Y * WheelStep, -Offset, MaxOffset - Offset);
        return true;
    }

    private void Move(float seconds)
    {
        if (seconds <= 0) return;
        if (IsDragging)
        {
            velocity = velocity * 0.6f + (Offset - lastOffset) / seconds * 0.4f;
            lastOffset = Offset;
            return;
        }
        if (Game.Input.Pointer is { IsDown: true, Owner: { } owner } && owner.IsBelow(this)) Stop();

        float offset = Offset, wheelRest = wheelDistance * MathF.Pow(WheelLeft, seconds);
        offset += velocity * seconds + wheelDistance - wheelRest;
        velocity *= MathF.Pow(GlideLeft, seconds);
        wheelDistance = Math.Abs(wheelRest) < 0.5f ? 0 : wheelRest;

        float end = Math.Clamp(offset, 0, MaxOffset);
        if (offset != end)
        {
            velocity *= MathF.Pow(OvershootLeft, seconds);
            offset = end + (offset - end) * MathF.Pow(OvershootLeft, seconds);
            if (Math.Abs(offset - end) < 0.3f) offset = end;
        }
        if (Math.Abs(velocity) < 5) velocity = 0;
        if (offset != Offset) Offset = offset;
        lastOffset = offset;
    }

    private sealed class Motion(Scroll scroll) : Component
    {
        protected override void LateUpdate() => scroll.Move(Game.Time.RealDelta);
    }
}
