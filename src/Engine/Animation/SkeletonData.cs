using System.Numerics;

namespace Bistro.Engine;

/// <summary>
/// The bones, parts, skins and animations of a skeleton, read from Name.skeleton beside its drawing. SkeletonReader explains this file. All
/// positions are those in the drawing.
/// </summary>
public sealed class SkeletonData : Asset
{
    private volatile bool arePartsRead;
    private bool isAwaited;

    internal List<Bone> Bones { get; } = [];
    internal List<Slot> Slots { get; } = [];

    /// <summary>For each skin, the parts that it replaces, and the parts that take their places.</summary>
    public Dictionary<string, Dictionary<string, string>> Skins { get; } = [];

    public Dictionary<string, SkeletonAnimation> Animations { get; } = [];
    internal SkeletonArt Art { get; private set; } = null!;

    protected internal override void OnLoaded()
    {
        // A name with folders is the address of a download, which has to be on this device by now.
        bool isDownload = Name.Contains('/');
        string file = isDownload ? Downloaded($"{Name}.skeleton") : ContentFolder.Of(Game, "").Find(Name, ".skeleton")
            ?? throw new FileNotFoundException($"There is no {Name}.skeleton in the content");
        string drawing = new SkeletonReader(this).Read(File.ReadAllLines(file));
        Art = SkeletonArt.Open(
            isDownload ? Downloaded(Name[..(Name.LastIndexOf('/') + 1)] + drawing) : Path.Combine(Path.GetDirectoryName(file)!, drawing));
        if (Game.Pictures.LoadsInBackground) Game.Pictures.Loader.Ahead(ReadParts);
    }

    /// <summary>Whether the drawing has been read. If not, the call makes the reading urgent.</summary>
    internal bool CanBeDrawn()
    {
        if (arePartsRead || !Game.Pictures.LoadsInBackground) return true;
        if (!isAwaited) Game.Pictures.Loader.Now(ReadParts);
        isAwaited = true;
        return false;
    }

    internal void TakeOver(SkeletonData other)
    {
        Bones.AddRange(other.Bones);
        Slots.AddRange(other.Slots);
        foreach (var (name, animation) in other.Animations) Animations.Add(name, animation);
        foreach (var (name, parts) in other.Skins) Skins.Add(name, parts);
    }

    internal int BoneIndex(string name)
    {
        for (int i = 0; i < Bones.Count; i++)
            if (Bones[i].Name == name) return i;
        throw new ArgumentException($"{Name} has no bone {name}");
    }

    private void ReadParts()
    {
        var names = Slots.Select(slot => slot.Part)
            .Concat(Animations.Values.SelectMany(animation => animation.Changes.Select(change => change.Part)))
            .Concat(Skins.Values.SelectMany(skin => skin.Values));
        try
        {
            Art.Read(names.Where(name => name != ""));
        }
        catch (Exception exception)
        {
            // The skeleton that shows this part will fail too, and report it.
            Log.Write($"{Name} can't be read: {exception.Message}", "Skeleton");
        }
        arePartsRead = true;
    }

    private string Downloaded(string address) =>
        Game.FindDownload(address) is { Length: > 0 } path ? path : throw new FileNotFoundException($"{address} hasn't been downloaded");
}

/// <summary>A joint of the drawing that turns all that hangs on it. With a tip it is soft: the tip trails behind and swings.</summary>
internal sealed record Bone(string Name, int Parent, Vector2 Joint, Vector2? Tip);

/// <summary>A place in the drawing order that shows one part of the drawing, or none.</summary>
internal sealed record Slot(string Name, int Bone, string Part);

/// <summary>One movement of a skeleton. Its values are changes to the drawing's pose, so a bone without curves stays still.</summary>
public sealed class SkeletonAnimation
{
    public required string Name { get; init; }
    public required float Duration { get; init; }
    public required bool IsLoop { get; init; }

    internal List<BoneCurve> BoneCurves { get; } = [];
    internal List<(int Slot, Curve Alpha)> AlphaCurves { get; } = [];
    internal List<(int Slot, float Time, string Part)> Changes { get; } = [];
    internal List<(float Time, string Name)> Events { get; } = [];

    internal readonly record struct BoneCurve(int Bone, Channel Channel, Curve Curve);

    internal enum Channel { Turn, MoveX, MoveY, ScaleX, ScaleY }
}
