using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// What is on the screen: a node of the scene's tree with place, size, tint and active flag. Its kinds draw themselves.
/// Units are those of the canvas, y grows downwards. Position leads from the anchor point in the parent to the pivot of this object.
/// </summary>
public partial class SceneObject
{
    private GameHost? game;
    private bool isActive = true;
    private Vector2 position, size, relativeSize, scale = Vector2.One, anchor = Place.Center, pivot = Place.Center;
    private float rotation;
    private SKMatrix localMatrix;
    private Vector2 matrixParentSize;
    private bool isMatrixValid;

    public SceneObject()
    {
        Children = new ObjectList(this);
        Components = new ComponentList(this);
    }

    public string Name { get; set; } = "";
    public ObjectList Children { get; }
    public ComponentList Components { get; }
    public SceneObject? Parent { get; private set; }
    public bool IsDestroyed { get; private set; }

    public GameHost Game => game ?? throw new InvalidOperationException($"{Name} isn't in a scene yet");

    public Vector2 Position { get => position; set => Set(ref position, value); }
    public Vector2 Scale { get => scale; set => Set(ref scale, value); }

    /// <summary>Degrees, clockwise.</summary>
    public float Rotation { get => rotation; set { rotation = value; isMatrixValid = false; } }

    /// <summary>Where in the parent this object hangs: (0, 0) top left, (1, 1) bottom right. See Place.</summary>
    public Vector2 Anchor { get => anchor; set => Set(ref anchor, value); }

    /// <summary>The point of this object that is placed, and around which it turns and grows.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>The size in canvas units, after the share of the parent's size that RelativeSize asks for.</summary>
    public Vector2 Size
    {
        get => relativeSize == default ? size : size + relativeSize * (Parent?.Size ?? GameHost.CanvasSize);
        set
        {
            if (size == value) return;
            Set(ref size, value);
            Resize();
        }
    }

    /// <summary>Share of the parent's size that is added to Size: (1, 1) fills the parent.</summary>
    public Vector2 RelativeSize
    {
        get => relativeSize;
        set
        {
            Set(ref relativeSize, value);
            Resize();
        }
    }

    /// <summary>Once it is, the components below it have their layout and their shared assets.</summary>
    public bool IsInScene => game != null;

    /// <summary>Size without the share of the parent's.</summary>
    internal Vector2 OwnSize => size;

    /// <summary>Set by a scrolled list on rows that needn't be drawn.</summary>
    internal bool IsOutOfSight { get; set; }

    /// <summary>
    /// What a Scroll moves, or what slides in as a whole: it goes by whole pixels. So nothing in it blurs or shivers, and its parts are
    /// copied, not drawn anew.
    /// </summary>
    public bool IsScrolled { get; set; }

    /// <summary>The row of a scrolled list has one: it moves more often than it changes.</summary>
    internal Imprint? Imprint { get; set; }

    /// <summary>
    /// For what is made of many pictures and mostly stands still, while much moves behind it: it is then drawn as a single one.
    /// </summary>
    public bool IsOnePicture
    {
        set
        {
            if (value == (Imprint != null)) return;
            Imprint?.Dispose();
            Imprint = value ? new() : null;
        }
    }

    /// <summary>Its drawing failed once. What lies below it is still shown.</summary>
    internal bool IsUndrawable { get; set; }

    /// <summary>Opacity of this object and all below it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Multiplies the colours of this object and all below it.</summary>
    public SKColor Tint { get; set; } = SKColors.White;

    /// <summary>
    /// Lifts this object and all below it over everything of a lower layer, in whatever scene, and out of the masks above it.
    /// It still moves, fades and goes with its parent. Within one layer the order of scenes and children holds.
    /// </summary>
    public int Layer { get; set; }

    /// <summary>
    /// Says that nothing shows through this object's box: while the box covers the screen, what lies behind is neither drawn nor touched.
    /// For pages and whole scenes. It includes StaysInBox.
    /// </summary>
    public bool IsOpaque { get; set; }

    /// <summary>
    /// Says that all below this object lies within its box: while the box is off the screen, none of it is drawn or touched.
    /// </summary>
    public bool StaysInBox { get; set; }

    /// <summary>True for masks: what lies outside isn't drawn and can't be touched.</summary>
    public virtual bool ClipsChildren => false;

    /// <summary>A touchable object takes the pointer and hides what lies below from it.</summary>
    public bool IsTouchable { get; set; }

    /// <summary>It then takes the pointer only where it, or something below it, is at least half opaque.</summary>
    public bool IsClearToTouch { get; set; }

    public bool IsActive
    {
        get => isActive;
        set
        {
            if (isActive == value) return;
            isActive = value;
            Parent?.OnChildrenChanged();
            if (game != null) Refresh();
        }
    }

    /// <summary>True while this object and all above it are active, in a loaded scene.</summary>
    public bool IsLive { get; private set; }

    public T? Get<T>() where T : class
    {
        foreach (var component in Components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The first object with that name below this one.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var child in Children)
        {
            var found = child.Name == name ? child : child.Find(name);
            if (found != null) return found;
        }
        return null;
    }

    /// <summary>All components of that type on this object and below it, inactive ones included.</summary>
    public IEnumerable<T> GetAll<T>() where T : class
    {
        foreach (var component in Components)
            if (component is T found) yield return found;
        foreach (var child in Children)
            foreach (var found in child.GetAll<T>()) yield return found;
    }

    public bool IsBelow(SceneObject other)
    {
        for (var above = Parent; above != null; above = above.Parent)
            if (above == other) return true;
        return false;
    }

    /// <summary>Takes the object out of its scene for good. References to it stay, and IsDestroyed says so.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        Leave();
        Parent?.Children.Drop(this);
        Parent = null;
    }

    /// <summary>Draws this object last among its siblings, on top of them.</summary>
    public void BringToFront() => Parent?.Children.Move(this, Parent.Children.Count - 1);

    /// <summary>Place of the pivot on the canvas.</summary>
    public Vector2 CanvasPosition
    {
        get => ToCanvas(Size * pivot);
        set => Position += Parent == null ? value - CanvasPosition : Parent.ToLocal(value) - Parent.ToLocal(CanvasPosition);
    }

    /// <summary>From a point in this object (its top left corner is 0, 0) to the canvas.</summary>
    public Vector2 ToCanvas(Vector2 localPoint)
    {
        var point = CanvasMatrix.MapPoint(localPoint.X, localPoint.Y);
        return new Vector2(point.X, point.Y);
    }

    public Vector2 ToLocal(Vector2 canvasPoint)
    {
        if (!CanvasMatrix.TryInvert(out var inverse)) return new Vector2(float.NaN);
        var point = inverse.MapPoint(canvasPoint.X, canvasPoint.Y);
        return new Vector2(point.X, point.Y);
    }

    public virtual bool Contains(Vector2 canvasPoint)
    {
        var point = ToLocal(canvasPoint);
        var extent = Size;
        return point.X >= 0 && point.Y >= 0 && point.X < extent.X && point.Y < extent.Y;
    }

    /// <summary>Whether this object itself is at least half opaque at that point. What can't tell answers for its whole box.</summary>
    protected internal virtual bool IsPaintedAt(Vector2 canvasPoint) => false;

    /// <summary>From this object's own coordinates to the canvas.</summary>
    public SKMatrix CanvasMatrix => Parent == null ? LocalMatrix : SKMatrix.Concat(Parent.CanvasMatrix, LocalMatrix);

    /// <summary>From this object's own coordinates to its parent's.</summary>
    internal SKMatrix LocalMatrix
    {
        get
        {
            var parentSize = Parent?.Size ?? GameHost.CanvasSize;
            if (isMatrixValid && matrixParentSize == parentSize) return localMatrix;
            var origin = parentSize * anchor + position;
            var middle = Size * pivot;
            var (sin, cos) = MathF.SinCos(rotation * MathF.PI / 180);
            localMatrix = new SKMatrix(
                cos * scale.X, -sin * scale.Y, origin.X - cos * scale.X * middle.X + sin * scale.Y * middle.Y,
                sin * scale.X, cos * scale.Y, origin.Y - sin * scale.X * middle.X - cos * scale.Y * middle.Y,
                0, 0, 1);
            matrixParentSize = parentSize;
            isMatrixValid = true;
            return localMatrix;
        }
    }

    /// <summary>Makes all images for what this object and those below it show now, also where something still covers them.</summary>
    public void DrawAhead() => Game.Scenes.DrawAhead(this);

    /// <summary>
    /// Whether all is there that this object and those below it show now. Asking brings what is missing on its way: who lets
    /// something appear asks in each frame, and waits until it is complete.
    /// </summary>
    public bool IsDrawn() => !Game.Pictures.LoadsInBackground || Game.Scenes.IsDrawn(this);

    /// <summary>Draws this object alone, in its own coordinates: (0, 0) to Size.</summary>
    protected internal virtual void Draw(Painter painter)
    {
    }

    /// <summary>Called after everything below this object is drawn.</summary>
    protected internal virtual void DrawOver(Painter painter)
    {
    }

    /// <summary>Size changed, by itself or with the parent's.</summary>
    protected virtual void OnResized()
    {
    }

    /// <summary>The object left its scene for good: the place to free what the garbage collector can't judge, such as images.</summary>
    protected virtual void OnDestroyed()
    {
    }

    /// <summary>A child came, went, was switched on or off, or changed its size.</summary>
    protected virtual void OnChildrenChanged()
    {
    }

    /// <summary>The pointer went down on this object. From here on it gets the moves and the release, wherever they happen.</summary>
    protected internal virtual void OnPointerDown(Pointer pointer)
    {
    }

    protected internal virtual void OnPointerMove(Pointer pointer)
    {
    }

    protected internal virtual void OnPointerUp(Pointer pointer)
    {
    }

    /// <summary>Somebody else took the pointer (a list that starts to scroll), or this object went away under it.</summary>
    protected internal virtual void OnPointerCancel(Pointer pointer)
    {
    }

    /// <summary>The pointer moves while an object below this one holds it. True takes it over: a list that starts to scroll.</summary>
    protected internal virtual bool WantsDrag(Pointer pointer) => false;

    /// <summary>The wheel turned over this object, down or to the right when "steps" is above 0. True when it was used up.</summary>
    protected internal virtual bool OnWheel(float steps, bool isSideways) => false;

    internal void Attach(SceneObject parent)
    {
        Parent = parent;
        isMatrixValid = IsOutOfSight = false;
        if (relativeSize != default) Resize();
        if (parent.game != null && game == null) parent.game.Lifecycle.Bring(this);
        else if (game != null) Refresh();
    }

    internal void EnterGame(GameHost host)
    {
        game = host;
        host.Lifecycle.Bring(this);
    }

    internal void Enter()
    {
        game ??= Parent!.game;
        // What a layout adds meanwhile has entered by itself.
        for (int i = 0, count = Components.Count; i < count; i++) Components[i].Enter();
        Children.Visit(static child =>
        {
            if (child.game == null) child.Enter();
        });
    }

    /// <summary>The same, a component or a child with all below it at a time.</summary>
    internal IEnumerable<Action> EnterInSteps(GameHost host)
    {
        game = host;
        for (int i = 0, count = Components.Count; i < count; i++) yield return Components[i].Enter;
        foreach (var child in Children.ToArray())
        {
            yield return () =>
            {
                if (child.Parent == this && child.game == null) child.Enter();
            };
        }
    }

    internal void Refresh()
    {
        if (IsDestroyed) return;
        IsLive = isActive && (Parent?.IsLive ?? true) && game != null;
        for (int i = 0; i < Components.Count; i++) Components[i].Refresh();
        Children.Visit(static child => child.Refresh());
        if (!IsLive) Imprint?.Dispose();
        if (!IsLive && game != null && Components.Count > 0) game.Routines.StopInactive(this);
    }

    private void Leave()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        Children.Visit(static child => child.Leave());
        if (game != null)
            for (int i = Components.Count - 1; i >= 0; i--) Components[i].Leave();
        IsLive = false;
        Imprint?.Dispose();
        OnDestroyed();
    }

    private void Resize()
    {
        OnResized();
        OnChildrenChanged();
        foreach (var child in Children)
            if (child.relativeSize != default) child.Resize();
        Parent?.OnChildrenChanged();
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        field = value;
        isMatrixValid = false;
    }

    public override string ToString() => Name == "" ? GetType().Name : Name;
}
