using System.Numerics;

namespace Bistro.Engine;

/// <summary>The present position of each bone of a skeleton. An animation starts from the pose that it finds.</summary>
internal sealed class SkeletonPose(SkeletonData data)
{
    private const float Stiffness = 230, Damping = 9, LongestStep = 1 / 60f, WidestSwing = 0.7f;

    private readonly BonePose[] setup = NewSetup(data), before = NewSetup(data), now = NewSetup(data);
    private readonly Matrix3x2[] matrices = new Matrix3x2[data.Bones.Count];
    private readonly (Vector2 Place, Vector2 Speed)[] tips = new (Vector2, Vector2)[data.Bones.Count];
    private bool isStill = true;

    /// <summary>The matrix that moves the parts on a bone from where they are drawn to where they are now.</summary>
    public ref readonly Matrix3x2 this[int bone] => ref matrices[bone];

    /// <summary>Remembers the present pose, so that the next animation can start from it.</summary>
    public void Keep() => now.CopyTo(before, 0);

    /// <summary>Forgets the former pose: soft parts hang still, and nothing is left of earlier animations.</summary>
    public void Reset()
    {
        setup.CopyTo(before, 0);
        isStill = true;
    }

    /// <summary>Sets the pose for a time of the animation. Share (0 to 1) says how far the animation has replaced the kept pose.</summary>
    public void Set(SkeletonAnimation? animation, float time, float share, float seconds)
    {
        setup.CopyTo(now, 0);
        if (animation != null)
            foreach (var curve in animation.BoneCurves) now[curve.Bone].Change(curve.Channel, curve.Curve.At(time));
        if (share < 1)
            for (int i = 0; i < now.Length; i++) now[i] = BonePose.Mix(before[i], now[i], share);
        Place(seconds);
    }

    private void Place(float seconds)
    {
        for (int i = 0; i < matrices.Length; i++)
        {
            var bone = data.Bones[i];
            var outer = bone.Parent < 0 ? Matrix3x2.Identity : matrices[bone.Parent];
            matrices[i] = now[i].ToMatrix(bone.Joint) * outer;
            if (bone.Tip is not { } tip) continue;
            var (joint, target) = (Vector2.Transform(bone.Joint, matrices[i]), Vector2.Transform(tip, matrices[i]));
            matrices[i] *= Swing(ref tips[i], joint, target, seconds);
        }
        isStill = false;
    }

    /// <summary>How far a soft bone is turned. A spring pulls its tip to its place, and the bone turns after the tip.</summary>
    private Matrix3x2 Swing(ref (Vector2 Place, Vector2 Speed) tip, Vector2 joint, Vector2 target, float seconds)
    {
        if (isStill) tip = (target, Vector2.Zero);
        for (float left = seconds; left > 0; left -= LongestStep)
        {
            float step = Math.Min(left, LongestStep);
            tip.Speed += ((target - tip.Place) * Stiffness - tip.Speed * Damping) * step;
            tip.Place += tip.Speed * step;
        }
        var (arm, swung) = (target - joint, tip.Place - joint);
        float angle = MathF.Atan2(arm.X * swung.Y - arm.Y * swung.X, Vector2.Dot(arm, swung));
        return Matrix3x2.CreateRotation(Math.Clamp(angle, -WidestSwing, WidestSwing), joint);
    }

    private static BonePose[] NewSetup(SkeletonData data)
    {
        var pose = new BonePose[data.Bones.Count];
        Array.Fill(pose, new BonePose { Scale = Vector2.One });
        return pose;
    }

    private struct BonePose
    {
        public float Turn;
        public Vector2 Move, Scale;

        public void Change(SkeletonAnimation.Channel channel, float value)
        {
            switch (channel)
            {
                case SkeletonAnimation.Channel.Turn: Turn = value; break;
                case SkeletonAnimation.Channel.MoveX: Move.X = value; break;
                case SkeletonAnimation.Channel.MoveY: Move.Y = value; break;
                case SkeletonAnimation.Channel.ScaleX: Scale.X = value; break;
                case SkeletonAnimation.Channel.ScaleY: Scale.Y = value; break;
            }
        }

        public readonly Matrix3x2 ToMatrix(Vector2 joint) =>
            Matrix3x2.CreateScale(Scale, joint)
            * Matrix3x2.CreateRotation(Turn * MathF.PI / 180, joint)
            * Matrix3x2.CreateTranslation(Move);

        public static BonePose Mix(in BonePose from, in BonePose to, float share) => new()
        {
            Turn = float.Lerp(from.Turn, to.Turn, share),
            Move = Vector2.Lerp(from.Move, to.Move, share),
            Scale = Vector2.Lerp(from.Scale, to.Scale, share),
        };
    }
}
