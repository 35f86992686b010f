using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Rewards;

/// <summary>The bare drawing of a reward. What can be opened is a skeleton and moves; all else is a picture.</summary>
public sealed class RewardFigure : SceneObject
{
    private readonly Picture picture = new() { RelativeSize = Vector2.One };
    private Skeleton? skeleton;

    public RewardFigure() => Children.Add(picture);

    public RewardLook Look { get; private set; }

    /// <summary>For a prize that is missed. Holds until it is set again.</summary>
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

    /// <summary>A picture, or a skeleton without that animation, stays as it is.</summary>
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
