using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>A skeleton as a view is handed it: which one, how it starts, and where it has to be fetched from.</summary>
public sealed class SkeletalData : Asset
{
    /// <summary>"Chest" for one that comes with the program, "bundles/ShellGame/Steward" for one on the content service.</summary>
    public string Address { get; set; } = "";

    public string StartingAnimationName { get; set; } = "";
    public string Skin { get; set; } = "";

    /// <summary>For a skeleton that an Animator drives.</summary>
    public AnimatorController? AnimatorController { get; set; }

    /// <summary>Fetches the skeleton and its drawing with all else in their folder.</summary>
    public ContentDownload LoadSkeletalDataFromAddressable(ContentStore content) =>
        Address.StartsWith(ContentStore.Bundles, StringComparison.Ordinal)
            ? content.Download(Address.Split('/')[^2]) : ContentDownload.Done;

    /// <summary>The skeleton has to be in a scene, and what it is given on this device.</summary>
    public void AssignTo(Skeleton skeleton)
    {
        skeleton.Data = skeleton.Game.Assets.Get<SkeletonData>(Address);
        skeleton.Skin = Skin;
        skeleton.Animation = StartingAnimationName;
    }
}
