using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// An object on the screen, with place, size, colour and children. Derived classes draw themselves. All lengths are in canvas units, and y
/// grows downwards. Position leads from the anchor point in the parent to the pivot of this object.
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

    /// <summary>How far the object is turned, in degrees, clockwise.</summary>
    public float Rotation { get => rotation; set { rotation = value; isMatrixValid = false; } }

    /// <summary>The point of the parent from which Position counts: (0, 0) is its top left, (1, 1) its bottom right. See Place.</summary>
    public Vector2 Anchor { get => anchor; set => Set(ref anchor, value); }

    /// <summary>The point of this object that Position places. The object turns and grows around it.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>The object's size in canvas units. Reading it includes the share of the parent's size that RelativeSize adds.</summary>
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

    /// <summary>The share of the parent's size that is added to Size. With (1, 1), the object fills its parent.</summary>
    public Vector2 RelativeSize
    {
        get => relativeSize;
        set
        {
            Set(ref relativeSize, value);
            Resize();
        }
    }

    /// <summary>Whether the object has entered a scene. Its components then have their layout and their assets.</summary>
    public bool IsInScene => game != null;

    /// <summary>The object's size without the share of its parent's size.</summary>
    internal Vector2 OwnSize => size;

    /// <summary>Whether this row of a scrolled list needn't be drawn, because the list doesn't show it now.</summary>
    internal bool IsOutOfSight { get; set; }

    /// <summary>
    /// Whether the object moves only by whole pixels, like the content of a Scroll or what slides in as a whole. So nothing in it blurs,
    /// and its parts are copied instead of being drawn anew.
    /// </summary>
    public bool IsScrolled { get; set; }

    /// <summary>A kept image of this object, such as a row of a scrolled list, which moves more often than it changes. Or null.</summary>
    internal Imprint? Imprint { get; set; }

    /// <summary>
    /// Whether the object is drawn as a single image. That suits many pictures that mostly stand still while much moves behind them.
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

    /// <summary>Whether drawing this object has failed, so that it isn't tried again. The object's children are still drawn.</summary>
    internal bool IsUndrawable { get; set; }

    /// <summary>The opacity of this object with all its children, from 0 to 1.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>The colour by which the colours of this object and all its children are multiplied.</summary>
    public SKColor Tint { get; set; } = SKColors.White;

    /// <summary>
    /// Lifts this object with its children in front of everything with a lower layer, in any scene, and out of the masks around it. The
    /// object still moves, fades and vanishes with its parent. Within one layer, the order of scenes and children counts.
    /// </summary>
    public int Layer { get; set; }

    /// <summary>
    /// Whether nothing shows through this object's box, as for pages and whole scenes. While the box covers the screen, what lies behind is
    /// neither drawn nor touched. All children must lie within the box.
    /// </summary>
    public bool IsOpaque { get; set; }

    /// <summary>
    /// Whether all children of this object lie within its box. While the box is off the screen, none of them is drawn or touched.
    /// </summary>
    public bool StaysInBox { get; set; }

    /// <summary>Whether this object cuts its children off at its box, as a mask does. What lies outside can't be touched, either.</summary>
    public virtual bool ClipsChildren => false;

    /// <summary>Whether the object takes the pointer, so that objects behind it don't get it.</summary>
    public bool IsTouchable { get; set; }

    /// <summary>Whether the object takes the pointer only where the object itself or a child is at least half opaque.</summary>
    public bool IsClearToTouch { get; set; }

    /// <summary>Whether this object takes the presses on its children, because nobody can aim at them while it moves.</summary>
    public bool TakesPresses { get; set; }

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

    /// <summary>Whether this object and all its parents are active, in a loaded scene.</summary>
    public bool IsLive { get; private set; }

    public T? Get<T>() where T : class
    {
        foreach (var component in Components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The first object with this name among the children and their children. Null if there is none.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var child in Children)
        {
            var found = child.Name == name ? child : child.Find(name);
            if (found != null) return found;
        }
        return null;
    }

    /// <summary>All components of this type on this object and all its children, also on inactive objects.</summary>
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

    /// <summary>Removes the object from its scene for good. Who still refers to it can see that by IsDestroyed.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        Leave();
        Parent?.Children.Drop(this);
        Parent = null;
    }

    /// <summary>Puts this object last among its siblings, so that it is drawn over them.</summary>
    public void BringToFront() => Parent?.Children.Move(this, Parent.Children.Count - 1);

    /// <summary>The place of the object's pivot on the canvas.</summary>
    public Vector2 CanvasPosition
    {
        get => ToCanvas(Size * pivot);
        set => Position += Parent == null ? value - CanvasPosition : Parent.ToLocal(value) - Parent.ToLocal(CanvasPosition);
    }

    /// <summary>Converts a point in this object, whose top left corner is (0, 0), to a point of the canvas.</summary>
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

    /// <summary>Whether this object itself is at least half opaque at this point. Some kinds of objects only know their box.</summary>
    protected internal virtual bool IsPaintedAt(Vector2 canvasPoint) => false;

    /// <summary>Converts this object's own coordinates to those of the canvas.</summary>
    public SKMatrix CanvasMatrix => Parent == null ? LocalMatrix : SKMatrix.Concat(Parent.CanvasMatrix, LocalMatrix);

    /// <summary>Converts this object's own coordinates to those of its parent.</summary>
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

    /// <summary>Makes all images that this object and its children need, even if other objects still cover them.</summary>
    public void DrawAhead() => Game.Scenes.DrawAhead(this);

    /// <summary>
    /// Whether all pictures of this object and its children are ready. The call also starts what is missing, so it can be repeated in each
    /// frame until the object is complete.
    /// </summary>
    public bool IsDrawn() => !Game.Pictures.LoadsInBackground || Game.Scenes.IsDrawn(this);

    /// <summary>Draws this object without its children, in its own coordinates: from (0, 0) to Size.</summary>
    protected internal virtual void Draw(Painter painter)
    {
    }

    /// <summary>Draws what lies in front of the children. Called after all children are drawn.</summary>
    protected internal virtual void DrawOver(Painter painter)
    {
    }

    /// <summary>Called when Size has changed, by itself or with the parent's size.</summary>
    protected virtual void OnResized()
    {
    }

    /// <summary>Called when the object has left its scene for good, to free images and whatever else must be disposed.</summary>
    protected virtual void OnDestroyed()
    {
    }

    /// <summary>Called when a child has come, gone, been switched on or off, or changed its size.</summary>
    protected virtual void OnChildrenChanged()
    {
    }

    /// <summary>Called when the pointer goes down on this object. The object then also gets all moves and the release.</summary>
    protected internal virtual void OnPointerDown(Pointer pointer)
    {
    }

    protected internal virtual void OnPointerMove(Pointer pointer)
    {
    }

    protected internal virtual void OnPointerUp(Pointer pointer)
    {
    }

    /// <summary>Called when this object loses the pointer to another one, such as a list that scrolls, or when it vanishes.</summary>
    protected internal virtual void OnPointerCancel(Pointer pointer)
    {
    }

    /// <summary>Whether this object takes the pointer away from a child that is being dragged, as a scrolling list does.</summary>
    protected internal virtual bool WantsDrag(Pointer pointer) => false;

    /// <summary>Called when the wheel turns: down or to the right if "steps" is above 0. Returns whether the object has used it.</summary>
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
        // Components that a layout adds meanwhile have entered by themselves.
        for (int i = 0, count = Components.Count; i < count; i++) Components[i].Enter();
        Children.Visit(static child =>
        {
            if (child.game == null) child.Enter();
        });
    }

    /// <summary>Brings a large object into the game in steps, so that no frame takes long. A step sets up a component or child.</summary>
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
