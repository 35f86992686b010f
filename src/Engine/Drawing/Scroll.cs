using System.Numerics;

namespace Bistro.Engine;

/// <summary>A window onto content that is larger. The content follows the finger, glides on, and springs back at its ends.</summary>
public class Scroll : Mask
{
    /// <summary>How far a finger must move before it drags the content. The hand that presses a button isn't quite still.</summary>
    public const float DragDistance = 24;

    /// <summary>How far a notch of the wheel moves the content, in units.</summary>
    public const float WheelStep = 110;

    private const float PageSeconds = 0.5f, PageDistance = 30;

    /// <summary>The lowest speed of a glide, in units a second. Slower content would creep on by single pixels, so it stops.</summary>
    private const float SlowestGlide = 60;

    /// <summary>The highest speed, in units a second, at which a player can aim at a row. A press on a faster list only stops it.</summary>
    private const float FastestToAimAt = 200;

    /// <summary>The shares of speed, overshoot and wheel distance that are left after a second.</summary>
    private const float GlideLeft = 0.08f, OvershootLeft = 1e-6f, WheelLeft = 1e-6f;

    private float velocity, wheelDistance, lastOffset;
    private Tween? timedMove;

    public Scroll()
    {
        IsTouchable = true;
        Content = new Column { FitsChildren = true, RelativeSize = Vector2.UnitX };
        Components.Add(new Motion(this));
    }

    /// <summary>What the window shows and moves. By default this is a column as wide as the window, to which rows can be added.</summary>
    public SceneObject Content
    {
        get;
        set
        {
            field?.Destroy();
            field = value;
            (value.Anchor, value.Pivot, value.IsScrolled) = (Place.TopLeft, Place.TopLeft, true);
            Children.Add(value);
        }
    }

    public bool IsHorizontal { get; set; }
    public bool IsEnabled { get; set; } = true;
    public bool IsDragging { get; private set; }

    /// <summary>Whether content that is shorter than the window stands at the window's end, as the first messages of a chat do.</summary>
    public bool IsAnchoredAtEnd { get; set; }

    /// <summary>The length of a page, or 0. With pages, a drag or the wheel turns one page, and the content rests on whole pages.</summary>
    public float PageLength { get; set; }

    public int Page { get; private set; }

    /// <summary>Whether the content moves: from the start of a drag until the content has come to rest.</summary>
    public bool IsMoving =>
        IsDragging || velocity != 0 || wheelDistance != 0 || timedMove is { IsEnded: false } || Offset < MinOffset || Offset > MaxOffset;

    /// <summary>Called when a finger comes down on the scrolled content, also on a button in it. A drag may follow.</summary>
    public Action? Touched { get; set; }

    /// <summary>Called when a finger begins to move the scrolled content.</summary>
    public Action? DragStarted { get; set; }

    /// <summary>Called when the finger that dragged the content lets go. The content may glide on.</summary>
    public Action? DragEnded { get; set; }

    /// <summary>Called once in every frame in which the content has moved, whatever moved it.</summary>
    public Action? Moved { get; set; }

    /// <summary>Called in every frame, once the content stands where it will be drawn.</summary>
    public Action? Updated { get; set; }

    public Action? PageChanged { get; set; }

    /// <summary>How far the content is moved, in units: 0 shows its beginning, MaxOffset its end.</summary>
    public float Offset
    {
        get => -Vector2.Dot(Content.Position, Way);
        set => Content.Position = -value * Way;
    }

    public float MaxOffset => Math.Max(MinOffset, Overhang);

    private float MinOffset => IsAnchoredAtEnd ? Math.Min(0, Overhang) : 0;
    private float Overhang => Vector2.Dot(Content.Size - Size, Way);
    private Vector2 Way => IsHorizontal ? Vector2.UnitX : Vector2.UnitY;

    /// <summary>Ends all movement of the scrolled content.</summary>
    public void Stop()
    {
        velocity = wheelDistance = 0;
        timedMove?.Kill();
    }

    /// <summary>Lets the content glide as if it had been thrown. The speed is in units a second, towards the content's end.</summary>
    public void Fling(float speed) => velocity = speed;

    /// <summary>Moves the content to this offset, or as near to it as the content allows. A finger ends the move.</summary>
    public Tween ScrollTo(float offset, float seconds)
    {
        Stop();
        var (from, to) = (Offset, Math.Clamp(offset, MinOffset, MaxOffset));
        if (seconds <= 0) Offset = to;
        return timedMove = this.Animate(seconds, t => Offset = float.Lerp(from, to, t)).Ease(Ease.OutCubic);
    }

    public void ShowPage(int page, float seconds = PageSeconds)
    {
        int before = Page;
        Page = Math.Clamp(page, 0, (int)MathF.Ceiling(MaxOffset / PageLength - 0.01f));
        ScrollTo(Page * PageLength, seconds);
        if (Page != before) PageChanged?.Invoke();
    }

    /// <summary>
    /// Must be called when all rows have moved by this distance within the content. On the screen they stay, and a drag or glide goes on.
    /// </summary>
    public void Compensate(float distance)
    {
        Offset += distance;
        lastOffset += distance;
    }

    protected internal override void Draw(Painter painter)
    {
        base.Draw(painter);
        var (top, length) = (Offset, Vector2.Dot(Size, Way));
        foreach (var row in Content.Children)
        {
            row.Imprint ??= new();
            float start = Vector2.Dot(row.Position - row.Pivot * row.Size, Way), size = Vector2.Dot(row.Size, Way);
            row.IsOutOfSight = row.Anchor == Place.TopLeft && (start + 2 * size < top || start - size > top + length);
            // Otherwise a list that was read to its end would keep an image of every row.
            if (row.IsOutOfSight) row.Imprint.Dispose();
        }
    }

    protected internal override bool WantsDrag(Pointer pointer)
    {
        if (!IsEnabled || pointer.Owner is Scroll { IsDragging: true }) return false;
        var way = Vector2.Abs(pointer.Position - pointer.Start);
        float along = Vector2.Dot(way, Way);
        return along > DragDistance && along > Vector2.Dot(way, Vector2.One - Way);
    }

    protected internal override void OnPointerDown(Pointer pointer) => Hold();

    protected internal override void OnPointerMove(Pointer pointer)
    {
        if (!IsEnabled) return;
        if (!IsDragging)
        {
            if (pointer.Owner != this || !WantsDrag(pointer)) return;
            IsDragging = true;
            Stop();
            DragStarted?.Invoke();
        }
        float moved = Vector2.Dot(ToLocal(pointer.Position) - ToLocal(pointer.Previous), Way);
        bool isBeyondEnd = Offset < MinOffset || Offset > MaxOffset;
        Offset -= isBeyondEnd ? moved / 2 : moved;
    }

    protected internal override void OnPointerUp(Pointer pointer) => EndDrag();

    protected internal override void OnPointerCancel(Pointer pointer) => EndDrag();

    protected internal override bool OnWheel(float steps, bool isSideways)
    {
        if (!IsEnabled || MaxOffset <= 0 || isSideways != IsHorizontal) return false;
        if (PageLength > 0)
        {
            if (!IsMoving && Game.Input.NewStroke != 0) ShowPage(Page + Game.Input.NewStroke);
            return true;
        }
        timedMove?.Kill();
        velocity = 0;
        wheelDistance = Math.Clamp(wheelDistance + steps * WheelStep, MinOffset - Offset, MaxOffset - Offset);
        return true;
    }

    /// <summary>Called when the content has moved, before it springs back at its end. This is the last moment to make it longer.</summary>
    protected virtual void OnMoved()
    {
    }

    /// <summary>Stops a glide when a finger comes down. Content with pages glides on, so that it doesn't rest between two pages.</summary>
    private void Hold()
    {
        if (PageLength <= 0) Stop();
    }

    private void EndDrag()
    {
        if (!IsDragging) return;
        IsDragging = false;
        float dragged = Offset - Page * PageLength;
        if (PageLength > 0 && IsLive) ShowPage(Page + (Math.Abs(dragged) > PageDistance ? Math.Sign(dragged) : 0));
        DragEnded?.Invoke();
    }

    private void Move(float seconds)
    {
        if (seconds <= 0) return;
        if (IsDragging) velocity = velocity * 0.6f + (Offset - lastOffset) / seconds * 0.4f;
        else Glide(seconds);
        if (Offset != lastOffset) OnMoved();
        if (!IsDragging) SpringBack(seconds);
        TakesPresses = Math.Abs(velocity) > FastestToAimAt;
        if (Offset == lastOffset) return;
        lastOffset = Offset;
        Moved?.Invoke();
    }

    private void Glide(float seconds)
    {
        if (Game.Input.Pointer is { IsDown: true, Owner: { } owner } && owner.IsBelow(this)) Hold();
        if (velocity == 0 && wheelDistance == 0) return;
        float wheelRest = wheelDistance * MathF.Pow(WheelLeft, seconds);
        Offset += velocity * seconds + wheelDistance - wheelRest;
        velocity *= MathF.Pow(GlideLeft, seconds);
        wheelDistance = Math.Abs(wheelRest) < 0.5f ? 0 : wheelRest;
        if (Math.Abs(velocity) < SlowestGlide) velocity = 0;
    }

    private void SpringBack(float seconds)
    {
        float end = Math.Clamp(Offset, MinOffset, MaxOffset);
        if (Offset == end) return;
        float left = MathF.Pow(OvershootLeft, seconds), overshoot = (Offset - end) * left;
        velocity *= left;
        Offset = Math.Abs(overshoot) < 0.3f ? end : end + overshoot;
    }

    private sealed class Motion(Scroll scroll) : Component
    {
        protected override void LateUpdate()
        {
            if (Game.Input.Pointer is { WentDown: true, Owner: { } owner } && (owner == scroll || owner.IsBelow(scroll)))
                scroll.Touched?.Invoke();
            scroll.Move(Game.Time.RealDelta);
            scroll.Updated?.Invoke();
        }
    }
}
