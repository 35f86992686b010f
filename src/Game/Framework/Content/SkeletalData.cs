using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Describes an animated figure for the view that shows it: its skeleton, its look and its first animation.</summary>
public sealed class SkeletalData : Asset
{
    /// <summary>Where the skeleton is: "Chest" comes with the program, "bundles/ShellGame/Steward" is on the content service.</summary>
    public string Address { get; set; } = "";

    public string StartingAnimationName { get; set; } = "";
    public string Skin { get; set; } = "";

    /// <summary>The controller that chooses the animations, if an Animator drives the skeleton; else null.</summary>
    public AnimatorController? AnimatorController { get; set; }

    /// <summary>Downloads the folder that holds the skeleton and its drawing, if they don't come with the program.</summary>
    public ContentDownload LoadSkeletalDataFromAddressable(ContentStore content) =>
        Address.StartsWith(ContentStore.Bundles, StringComparison.Ordinal)
            ? content.Download(Address.Split('/')[^2]) : ContentDownload.Done;

    /// <summary>Shows this figure on the skeleton, which must be in a scene. The figure's files must be on this device.</summary>
    public void AssignTo(Skeleton skeleton)
    {
        skeleton.Data = skeleton.Game.Assets.Get<SkeletonData>(Address);
        skeleton.Skin = Skin;
        skeleton.Animation = StartingAnimationName;
    }
}
