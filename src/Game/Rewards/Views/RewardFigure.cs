using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Rewards;

/// <summary>The drawing of a reward. Chests and gift boxes are animated skeletons, and all others are pictures.</summary>
public sealed class RewardFigure : SceneObject
{
    private readonly Picture picture = new() { RelativeSize = Vector2.One };
    private Skeleton? skeleton;

    public RewardFigure() => Children.Add(picture);

    public RewardLook Look { get; private set; }

    /// <summary>Whether the reward is grey, to show that the player missed it. This stays when another reward is shown.</summary>
    public bool IsGray
    {
        get => picture.IsGray;
        set
        {
            picture.IsGray = value;
            skeleton?.IsGray = value;
        }
    }

    public void Show(RewardLook look)
    {
        Look = look;
        var (dataName, animation) = SkeletonOf(look.Key);
        picture.IsActive = dataName == "";
        if (picture.IsActive) picture.Source = RewardPictures.Of(look.Key, look.Skin);
        else ShowSkeleton(Game.Assets.Get<SkeletonData>(dataName), look.Skin, animation);
        skeleton?.IsActive = !picture.IsActive;
    }

    /// <summary>Plays an animation. Nothing happens if the reward is a picture or doesn't have that animation.</summary>
    public void Play(string animation)
    {
        if (skeleton is { IsActive: true } && skeleton.Data.Animations.ContainsKey(animation)) skeleton.Animation = animation;
    }

    private static (string DataName, string Animation) SkeletonOf(string key) => key switch
    {
        "chest" or "chest_default" => ("Chest", "Loop"),
        "chest_pinata" => ("Pinata", "Loop"),
        "chest_cardpack" => ("CardPack", "Loop"),
        RewardLook.GiftBoxKey or "giftbox" => ("RewardGiftBox", "Close_Loop"),
        _ => ("", ""),
    };

    private void ShowSkeleton(SkeletonData data, string skin, string animation)
    {
        bool isNew = skeleton == null;
        if (skeleton == null) Children.Add(skeleton = new Skeleton { RelativeSize = Vector2.One });
        if (isNew || skeleton.Data != data)
        {
            skeleton.Skin = "";
            skeleton.Data = data;
        }
        skeleton.Skin = data.Skins.ContainsKey(skin) ? skin : "";
        skeleton.IsGray = IsGray;
        skeleton.Animation = animation;
    }
}
