using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Shows words and numbers. They are wrapped at the width of the box and made smaller until they fit. A text without a size stands around
/// its position. It is laid out and drawn once, until something changes.
/// </summary>
public class Text : SceneObject
{
    private const float SmallestShare = 0.35f;

    /// <summary>How much wider than its box a text may be, in ems. So rounding never breaks a text whose box was made for it.</summary>
    private const float Slack = 0.01f;
    private const int CountingFrames = 10;

    private readonly List<Picture> sprites = [];
    private TextInk? ink;

    /// <summary>The image for the text's present size on the screen, and an older one that is shown until the other is ready.</summary>
    private Raster? wanted, older;
    private Sharpness sharpness;
    private int lastChange = int.MinValue / 2;
    private int lastShown;
    private bool isCounting;

    public string Value { get; set => Set(ref field, value); } = "";
    public float FontSize { get; set => Set(ref field, value); } = 32;
    public TextStyle Style { get; set => Set(ref field, value); } = TextStyle.Plain(SKColors.White);

    /// <summary>Where the text stands in its box. The class Place has the usual values.</summary>
    public Vector2 Align { get; set => Set(ref field, value); } = Place.Center;

    /// <summary>How many lines the text may take. A longer text ends in three dots. 0 means no limit.</summary>
    public int MaxLines { get; set => Set(ref field, value); }

    /// <summary>Whether the letters get smaller until the text fits its box.</summary>
    public bool Shrinks { get; set => Set(ref field, value); } = true;

    /// <summary>Whether the box takes the size of the text. If MaxWidth is set, the text is wrapped there.</summary>
    public bool FitsText { get; set => Set(ref field, value); }
    public float MaxWidth { get; set => Set(ref field, value); }

    /// <summary>Whether the text may contain tags: color, b, size, style, link and sprite. Must be off for what players write.</summary>
    public bool IsRich { get; set => Set(ref field, value); } = true;

    /// <summary>The looks that style tags can name.</summary>
    public IReadOnlyDictionary<string, NamedStyle>? NamedStyles { get; set => Set(ref field, value); }

    /// <summary>How much of the text is written so far, from 0 to 1. The letters already stand where they will in the end.</summary>
    public float Typed { get; set => Set(ref field, value); } = 1;

    /// <summary>The additional space between letters, as a share of the font size.</summary>
    public float LetterSpacing { get; set => Set(ref field, value); }

    /// <summary>How far the middle of a line rises above its ends, in units. 0 is a straight line.</summary>
    public float Arch { get; set => Set(ref field, value); }

    /// <summary>Whether the lines are made about equally long. Text by players fills its lines instead, unless it is centred.</summary>
    private bool IsEven => IsRich || Align.X == Place.Center.X;

    /// <summary>The size that the text takes when it is wrapped at this width.</summary>
    public Vector2 Measure(float maxWidth = float.PositiveInfinity) => BrokenAt(maxWidth).Extent * FontSize;

    /// <summary>How many lines the text takes when it is wrapped at this width.</summary>
    public int CountLines(float maxWidth) => BrokenAt(maxWidth).Lines.Count;

    /// <summary>The size of the letters after they were made small enough for the box.</summary>
    public float MeasureLetters() => FitTo(NewLayout(), Size);

    /// <summary>Writes the text letter by letter, in this time.</summary>
    public Tween TypeOut(float seconds)
    {
        Typed = 0;
        return this.Animate(seconds, share => Typed = share);
    }

    /// <summary>The address of the link at this point of the canvas. Null if there is none.</summary>
    public string? LinkAt(Vector2 canvasPoint)
    {
        if (ink == null) LayOut();
        var point = ToLocal(canvasPoint);
        return ink!.Links.Find(link => link.Area.Contains(point.X, point.Y)).Address;
    }

    internal void DropImageIfUnseen()
    {
        if (lastShown >= Game.Time.FrameCount - 1) return;
        DropImage();
        ink?.Dispose();
        ink = null;
    }

    internal TextLayout BrokenAt(float maxWidth)
    {
        var layout = NewLayout();
        BreakAt(maxWidth / FontSize, layout);
        return layout;
    }

    /// <summary>Reads the game's fonts now, and throws if that fails. Later, each text would only log the error and leave a gap.</summary>
    public static void LoadFonts() => RuntimeHelpers.RunClassConstructor(typeof(FontFace).TypeHandle);

    /// <summary>What the text shows once its tags are read: the words, and the sources of the pictures between them.</summary>
    public (string Words, string[] Pictures) ReadMarkup()
    {
        if (!IsRich) return (Value, []);
        var pieces = new RichText(FontSize, NamedStyles).Parse(Value, isBold: false);
        return (string.Concat(pieces.Select(piece => piece.Text)), [.. pieces.Select(piece => piece.Sprite).OfType<string>()]);
    }

    protected internal override bool IsPaintedAt(Vector2 canvasPoint) => Contains(canvasPoint);

    protected internal override void Draw(Painter painter)
    {
        if (Value == "" && sprites.Count == 0) return;
        sharpness.Follow(painter, Size);
        if (ink == null) LayOut();
        isCounting &= Game.Time.FrameCount - lastChange < CountingFrames;
        if (isCounting) DrawDirectly(painter);
        else DrawImage(painter);
    }

    protected override void OnResized() => Change();

    protected override void OnDestroyed()
    {
        ink?.Dispose();
        DropImage();
    }

    private void DropImage()
    {
        if (wanted == null) return;
        Game.Pictures.TextImages.Remove(this);
        DropOlder();
        wanted.Drop();
        wanted = null;
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Change();
        if (!FitsText) return;
        Size = Measure(MaxWidth > 0 ? MaxWidth : float.PositiveInfinity);
    }

    private void Change()
    {
        if (ink == null) return;
        ink.Dispose();
        ink = null;
        int frame = Game.Time.FrameCount;
        isCounting = frame - lastChange < CountingFrames;
        lastChange = frame;
    }

    private TextLayout NewLayout() => new(
        IsRich ? new RichText(FontSize, NamedStyles).Parse(Value, Style.IsBold) : [new TextPiece(Value, null, Style.IsBold, 1)],
        LetterSpacing, isWrittenByPlayer: !IsRich);

    private void LayOut()
    {
        ink?.Dispose();
        DropImage();
        var layout = NewLayout();
        float size = FitTo(layout, Size);
        var corner = (Size - layout.Extent * size) * Align;
        ink = new TextInk(layout, Style, size, corner, Align.X, Arch, Typed);
        PlaceSprites();
    }

    /// <summary>Breaks the text into lines and returns the font size: the largest one that fits the box, up to FontSize.</summary>
    private float FitTo(TextLayout layout, Vector2 box)
    {
        var room = new Vector2(box.X > 0 ? box.X : float.PositiveInfinity, box.Y > 0 ? box.Y : float.PositiveInfinity);
        float size = FontSize, smallest = FontSize * SmallestShare;
        while (Shrinks && !FitsText && size > smallest)
        {
            layout.Break(MaxLines == 1 ? float.PositiveInfinity : room.X / size, 0, breaksWords: !IsEven);
            var extent = layout.Extent * size;
            bool hasTooManyLines = MaxLines > 0 && layout.Lines.Count > MaxLines;
            if (extent.X <= room.X + 0.5f && extent.Y <= room.Y + 0.5f && !hasTooManyLines)
            {
                if (IsEven) layout.EvenOut(room.X / size);
                return size;
            }
            // The text has a line break. Smaller letters wouldn't bring it into a single line.
            if (MaxLines == 1 && hasTooManyLines) break;
            size = MaxLines == 1 ? Math.Min(room.X / layout.Extent.X, room.Y / layout.Extent.Y) : size * 0.95f;
        }
        size = Math.Max(size, Math.Min(smallest, FontSize));
        BreakAt(room.X / size, layout);
        return size;
    }

    /// <summary>Breaks the text into lines of this width, without smaller letters. Too long words are broken, too long texts cut.</summary>
    private void BreakAt(float width, TextLayout layout)
    {
        layout.Break(width, maxLines: 0, breaksWords: false);
        bool hasTooManyLines = MaxLines > 0 && layout.Lines.Count > MaxLines;
        if (hasTooManyLines || layout.Extent.X > width + Slack) layout.Break(width, MaxLines, breaksWords: true);
        else if (IsEven) layout.EvenOut(width);
    }

    private void PlaceSprites()
    {
        if (sprites.Count == 0 && ink!.Sprites.Count == 0) return;
        foreach (var sprite in sprites) sprite.Destroy();
        sprites.Clear();
        foreach (var (source, middle, size) in ink!.Sprites)
        {
            var sprite = new Picture { Source = source, Anchor = Place.TopLeft, Position = middle, Size = new Vector2(size) };
            sprites.Add(sprite);
            Children.Add(sprite);
        }
    }

    /// <summary>Draws the letters straight to the screen, without an image. This is for a number that changes in every frame.</summary>
    private void DrawDirectly(Painter painter)
    {
        painter.Tell(ink!.Bounds, Game.Time.FrameCount);
        if (painter.Alpha >= 1 && painter.Tint == SKColors.White)
        {
            ink!.Draw(painter.Canvas);
            return;
        }
        var outer = painter.BeginGroup(ink!.Bounds);
        ink!.Draw(painter.Canvas);
        painter.EndGroup(outer);
    }

    private void DrawImage(Painter painter)
    {
        lastShown = Game.Time.FrameCount;
        if (wanted == null || sharpness.HasChanged) wanted = NewImage();
        Game.Pictures.Draw(wanted, canWait: painter.IsAhead || older != null);
        if (!wanted.IsAwaited) DropOlder();
        var shown = older ?? wanted;
        if (shown.IsAwaited) painter.Late = this;
        if (shown.Image is not { } image) return;
        painter.DrawImage(image, SKRect.Create(ink!.Bounds.Left, ink.Bounds.Top, shown.Extent.X, shown.Extent.Y), sharpness.IsResting);
    }

    private Raster NewImage()
    {
        if (wanted?.Image != null)
        {
            DropOlder();
            older = wanted;
        }
        else wanted?.Drop();
        var image = new Raster(new InkDrawing(ink!), new Vector2(ink!.Bounds.Width, ink.Bounds.Height), sharpness.PixelsPerUnit);
        Game.Pictures.TextImages.Remove(this);
        Game.Pictures.TextImages.Add(this, image.Bytes);
        return image;
    }

    private void DropOlder()
    {
        older?.Drop();
        older = null;
    }

    private sealed record InkDrawing(TextInk Ink) : Drawing
    {
        public override void Draw(SKCanvas canvas, SKSize size)
        {
            canvas.Translate(-Ink.Bounds.Left, -Ink.Bounds.Top);
            Ink.Draw(canvas);
        }
    }
}
