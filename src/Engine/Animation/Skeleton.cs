using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// A drawing that moves: a character, a chest that opens, a card that turns.
/// The drawing is fitted into Size; without one it has its own. Animations and skins have the names of the skeleton file.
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
    private float time, mixTime, mixDuration;

    public Skeleton(string dataName = "")
    {
        this.dataName = dataName;
        OnBones = new BoneObjects(this);
        Components.Add(new Player(this));
    }

    /// What the skeleton is made of. Another one can take its place at any time; the animation then starts anew.
    public SkeletonData Data
    {
        get => data ?? throw new InvalidOperationException($"{this} has no data yet");
        set
        {
            data = value;
            pose = new SkeletonPose(value);
            if (Size == default) Size = new Vector2(value.Art.Size.Width, value.Art.Size.Height);
            Skin = skin;
            Animation = value.Animations.ContainsKey(animationName) ? animationName : "";
        }
    }

    /// The animation that plays. Setting it starts it at once, without mixing; "" is the setup pose.
    public string Animation
    {
        get => animationName;
        set => Play(value, mix: 0);
    }

    /// The outfit. One that the data doesn't have leaves the drawing as it is.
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

    /// Hangs objects on bones, in a layout: OnBones = { ["forText"] = amountText }.
    public BoneObjects OnBones { get; }

    public float Speed { get; set; } = 1;

    /// True once an animation that doesn't loop has reached its end.
    public bool IsAtEnd => animation is { IsLoop: false } && time >= animation.Duration;

    /// Told of the events that the animations name.
    public event Action<string>? Happened;

    /// Starts an animation, over mix seconds out of the pose that the skeleton has now.
    public void Play(string name, float mix = DefaultMix)
    {
        animationName = name;
        if (data == null) return;
        animation = name == "" ? null : data.Animations.GetValueOrDefault(name)
            ?? throw new ArgumentException($"{data.Name} has no animation {name}");
        (time, mixTime, mixDuration) = (0, 0, mix);
        if (mix > 0) pose.Keep();
        else pose.Reset();
        Advance(0);
    }

    protected internal override void Draw(Painter painter)
    {
        if (data == null) return;
        var canvas = painter.Canvas;
        float fit = Fit(out var offset);
        // Rounded up, so that a size that changes a little doesn't ask for new images.
        float pixels = MathF.Ceiling(fit * painter.PixelsPerUnit * 16) / 16;
        int outer = BeginLayer(canvas, painter);
        canvas.Translate(offset.X, offset.Y);
        canvas.Scale(fit);
        for (int i = 0; i < data.Slots.Count; i++) DrawSlot(canvas, i, pixels);
        canvas.RestoreToCount(outer);
    }

    /// A faded or tinted character is one picture: its parts mustn't shine through each other.
    private int BeginLayer(SKCanvas canvas, Painter painter)
    {
        if (painter.Alpha >= 1 && painter.Tint == SKColors.White) return canvas.Save();
        using var layer = new SKPaint { Color = SKColors.White.WithAlpha((byte)(painter.Alpha * 255)) };
        if (painter.Tint != SKColors.White) layer.ColorFilter = SKColorFilter.CreateBlendMode(painter.Tint, SKBlendMode.Modulate);
        return canvas.SaveLayer(layer);
    }

    private void DrawSlot(SKCanvas canvas, int index, float pixels)
    {
        var slot = data!.Slots[index];
        string part = slot.Part;
        float alpha = 1;
        if (animation != null)
        {
            foreach (var change in animation.Changes)
                if (change.Slot == index && change.Time <= time) part = change.Part;
            foreach (var curve in animation.AlphaCurves)
                if (curve.Slot == index) alpha = curve.Alpha.At(time);
        }
        if (skinParts != null && skinParts.TryGetValue(part, out string? other)) part = other;
        if (part == "" || alpha <= 0) return;

        paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255));
        var matrix = pose[slot.Bone];
        canvas.Save();
        canvas.Concat(new SKMatrix(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1));
        data.Art[part].Draw(canvas, pixels, paint);
        canvas.Restore();
    }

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
        var drawing = new Vector2(data!.Art.Size.Width, data.Art.Size.Height);
        float fit = Math.Min(Size.X / drawing.X, Size.Y / drawing.Y);
        offset = (Size - drawing * fit) / 2;
        return fit;
    }

    /// Loads the skeleton with its scene and moves it every frame, after the components have had their say.
    private sealed class Player(Skeleton skeleton) : Component
    {
        protected override void Layout()
        {
            if (skeleton.data == null && skeleton.dataName != "") skeleton.Data = Game.Assets.Get<SkeletonData>(skeleton.dataName);
        }

        protected override void LateUpdate() => skeleton.Advance(Game.Time.Delta * skeleton.Speed);
    }

    /// Objects that go with a bone.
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
