using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// A drawing that moves: a character, a chest that opens, a card that turns. The drawing is fitted into Size; if that isn't set, it keeps
/// its own size. The skeleton file names the animations and skins.
/// </summary>
public class Skeleton : SceneObject
{
    private const float DefaultMix = 0.15f;

    private readonly string dataName;
    private readonly SKPaint paint = new();
    private readonly List<(string Bone, SceneObject Holder)> carried = [];
    private SkeletonData? data;
    private SkeletonPose pose = null!;
    private SkeletonAnimation? animation;
    private Dictionary<string, string>? skinParts;
    private string animationName = "", skin = "";
    private bool hasAppeared;
    private float time, mixTime, mixDuration;

    public Skeleton(string dataName = "")
    {
        this.dataName = dataName;
        OnBones = new BoneObjects(this);
        Components.Add(new Player(this));
    }

    /// <summary>The bones, drawing and animations of the skeleton. When they are replaced, the animation starts anew.</summary>
    public SkeletonData Data
    {
        get => data ?? throw new InvalidOperationException($"{this} has no data yet");
        set
        {
            hasAppeared &= data == value;
            data = value;
            pose = new SkeletonPose(value);
            if (Size == default && RelativeSize == default) Size = value.Art.Size;
            Skin = skin;
            Animation = value.Animations.ContainsKey(animationName) ? animationName : "";
        }
    }

    /// <summary>The name of the animation that plays; empty for none. A new animation starts at once, from its first pose.</summary>
    public string Animation
    {
        get => animationName;
        set => Play(value, mix: 0);
    }

    /// <summary>The name of the skeleton's outfit. If the data has no such skin, the drawing stays as it is.</summary>
    public string Skin
    {
        get => skin;
        set
        {
            skin = value;
            skinParts = data?.Skins.GetValueOrDefault(value);
            if (data != null && value != "" && skinParts == null) Log.Write($"{data.Name} has no skin {value}", "Skeleton");
        }
    }

    /// <summary>Attaches objects to bones, which they then follow: OnBones = { ["forText"] = amountText }.</summary>
    public BoneObjects OnBones { get; }

    public bool IsGray { get; set => paint.ColorFilter = (field = value) ? PictureFile.Gray : null; }

    public float Speed { get; set; } = 1;

    /// <summary>Whether the animation has reached its end. Always false for one that loops.</summary>
    public bool IsAtEnd => animation is { IsLoop: false } && time >= animation.Duration;

    /// <summary>Called with the name of each event that the animation reaches.</summary>
    public event Action<string>? Happened;

    /// <summary>Starts an animation at the time "from". The present pose changes smoothly into it within "mix" seconds.</summary>
    public void Play(string name, float mix = DefaultMix, float from = 0)
    {
        animationName = name;
        if (data == null) return;
        animation = name == "" ? null : data.Animations.GetValueOrDefault(name)
            ?? throw new ArgumentException($"{data.Name} has no animation {name}");
        time = from;
        mixTime = 0;
        mixDuration = mix;
        if (mix > 0) pose.Keep();
        else pose.Reset();
        Advance(0);
    }

    protected internal override bool IsPaintedAt(Vector2 canvasPoint) => Contains(canvasPoint);

    protected internal override void Draw(Painter painter)
    {
        if (data == null) return;
        if (!data.CanBeDrawn())
        {
            painter.Late = this;
            return;
        }
        float fit = Fit(out var offset);
        // Rounded up, so that a size that changes a little doesn't ask for new images.
        float pixels = MathF.Ceiling(fit * painter.PixelsPerUnit * 16) / 16;
        if (!hasAppeared && !(hasAppeared = AreImagesReady(pixels)))
        {
            painter.Late = this;
            return;
        }
        // A faded or tinted character is one picture: its parts mustn't shine through each other.
        bool isGroup = painter.Alpha < 1 || painter.Tint != SKColors.White;
        var outer = isGroup ? painter.BeginGroup(InkArea(fit, offset)) : default;
        painter.Tell(default, 0);
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.Translate(offset.X, offset.Y);
        canvas.Scale(fit);
        for (int i = 0; i < data.Slots.Count; i++) DrawSlot(painter, canvas, i, pixels);
        canvas.Restore();
        if (isGroup) painter.EndGroup(outer);
    }

    /// <summary>
    /// Whether the images of all visible parts are ready. Another thread draws them. Until then the skeleton stays hidden.
    /// </summary>
    private bool AreImagesReady(float pixels)
    {
        if (!Game.Pictures.LoadsInBackground) return true;
        bool areReady = true;
        for (int i = 0; i < data!.Slots.Count; i++)
        {
            if (PartOf(i, out _) is not { Length: > 0 } name) continue;
            // A part that can't be drawn mustn't keep the others, nor the popup that they stand in, from appearing.
            areReady &= !RasterOf(data.Art[name], pixels, canWait: true).IsAwaited;
        }
        return areReady;
    }

    private Raster RasterOf(SkeletonPart part, float pixels, bool canWait = false)
    {
        var raster = Game.Pictures.Get(part, new Vector2(part.Area.Width, part.Area.Height), pixels, canWait);
        raster.LastFrame = Game.Time.FrameCount;
        return raster;
    }

    private void DrawSlot(Painter painter, SKCanvas canvas, int index, float pixels)
    {
        string name = PartOf(index, out float alpha);
        if (name == "" || alpha <= 0) return;

        var part = data!.Art[name];
        var raster = RasterOf(part, pixels);
        if (raster.Image is not { } image) return;
        canvas.Save();
        canvas.Concat(PlaceOf(index));
        paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255));
        var area = SKRect.Create(part.Area.Left, part.Area.Top, image.Width / pixels, image.Height / pixels);
        int look = HashCode.Combine(image.UniqueId, paint.Color, IsGray);
        if (raster.IsRound) painter.TellRound(area, look, canvas.TotalMatrix);
        else painter.Tell(area, look, canvas.TotalMatrix);
        canvas.DrawImage(image, area, Painter.Smooth, paint);
        canvas.Restore();
    }

    /// <summary>The area that the visible parts take in the present pose.</summary>
    private SKRect InkArea(float fit, Vector2 offset)
    {
        var area = SKRect.Empty;
        for (int i = 0; i < data!.Slots.Count; i++)
        {
            if (PartOf(i, out float alpha) is not { Length: > 0 } name || alpha <= 0) continue;
            var part = PlaceOf(i).MapRect(data.Art[name].Area);
            area = area.IsEmpty ? part : SKRect.Union(area, part);
        }
        return new SKMatrix(fit, 0, offset.X, 0, fit, offset.Y, 0, 0, 1).MapRect(area);
    }

    private SKMatrix PlaceOf(int slot)
    {
        var matrix = pose[data!.Slots[slot].Bone];
        return new SKMatrix(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1);
    }

    private string PartOf(int slot, out float alpha)
    {
        string part = data!.Slots[slot].Part;
        alpha = 1;
        if (animation == null) return InSkin(part);
        foreach (var change in animation.Changes)
            if (change.Slot == slot && change.Time <= time) part = change.Part;
        foreach (var curve in animation.AlphaCurves)
            if (curve.Slot == slot) alpha = curve.Alpha.At(time);
        return InSkin(part);
    }

    private string InSkin(string part) => skinParts != null && skinParts.TryGetValue(part, out string? other) ? other : part;

    private void Advance(float seconds)
    {
        if (data == null) return;
        float before = time;
        time += seconds;
        mixTime += seconds;
        if (animation is { IsLoop: true } loop && time >= loop.Duration) time %= loop.Duration;
        float share = mixTime >= mixDuration ? 1 : Ease.InOutSine(mixTime / mixDuration);
        pose.Set(animation, time, share, seconds);
        foreach (var (bone, holder) in carried) Carry(data.BoneIndex(bone), holder);
        if (seconds > 0 && animation is { Events.Count: > 0 }) Tell(animation, before);
    }

    private void Tell(SkeletonAnimation playing, float before)
    {
        bool hasWrapped = time < before;
        foreach (var (at, name) in playing.Events)
        {
            if (hasWrapped ? at >= before || at < time : at >= before && at < time) Happened?.Invoke(name);
            if (animation != playing) return;
        }
    }

    private void Carry(int bone, SceneObject holder)
    {
        float fit = Fit(out var offset);
        var matrix = pose[bone];
        holder.Position = offset + Vector2.Transform(data!.Bones[bone].Joint, matrix) * fit;
        holder.Rotation = MathF.Atan2(matrix.M12, matrix.M11) * 180 / MathF.PI;
        holder.Scale = new Vector2(new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length());
    }

    private float Fit(out Vector2 offset)
    {
        var drawing = data!.Art.Size;
        float fit = Math.Min(Size.X / drawing.X, Size.Y / drawing.Y);
        offset = (Size - drawing * fit) / 2;
        return fit;
    }

    /// <summary>Loads the skeleton's data with its scene, and moves the skeleton in every frame, after all other updates.</summary>
    private sealed class Player(Skeleton skeleton) : Component
    {
        protected override void Layout()
        {
            if (skeleton.data == null && skeleton.dataName != "") skeleton.Data = Game.Assets.Get<SkeletonData>(skeleton.dataName);
        }

        protected override void LateUpdate() => skeleton.Advance(Game.Time.Delta * skeleton.Speed);
    }

    /// <summary>The objects that follow a bone, by the bone's name.</summary>
    public sealed class BoneObjects(Skeleton skeleton)
    {
        public SceneObject this[string bone]
        {
            set
            {
                var holder = new SceneObject { Name = bone, Anchor = Place.TopLeft, Children = { value } };
                skeleton.Children.Add(holder);
                skeleton.carried.Add((bone, holder));
            }
        }
    }
}
