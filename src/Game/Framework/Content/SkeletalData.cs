using Bistro.Engine;

namespace Bistro.Game.Framework;

/// A skeleton as a view is handed it: which one, how it starts, and where it has to be fetched from.
public sealed class SkeletalData : Asset
{
    /// "Chest" for one that comes with the program, "bundles/ShellGame/Steward" for one on the content service.
    public string Address { get; set; } = "";

    public string StartingAnimationName { get; set; } = "";
    public string Skin { get; set; } = "";

    /// For a skeleton that an Animator drives.
    public AnimatorController? AnimatorController { get; set; }

    /// Fetches the skeleton and its drawing with all else in their folder.
    public ContentDownload LoadSkeletalDataFromAddressable(ContentStore content) =>
        Address.StartsWith(ContentStore.Bundles, StringComparison.Ordinal)
            ? content.Download(Address.Split('/')[^2]) : ContentDownload.Done;

    /// The skeleton has to be in a scene, and what it is given on this device.
    public void AssignTo(Skeleton skeleton)
    {
        skeleton.Data = skeleton.Game.Assets.Get<SkeletonData>(Address);
        skeleton.Skin = Skin;
        skeleton.Animation = StartingAnimationName;
    }
}
