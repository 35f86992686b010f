using System.Globalization;
using System.Numerics;

namespace Bistro.Engine;

/// <summary>
/// Reads a skeleton file. Lines below a heading are indented; # starts a comment.
///
/// <code>
///     drawing Corgi.svg
///     like Dog                       takes over what another skeleton has: its drawing has the same parts; bones named again are moved
///     bones                          name, joint in the drawing, and for soft ones where the tip is; deeper means hanging on
///       body 256 540
///         head 256 360
///           ear 160 170 tip 112 66
///     slots                          from back to front: a part (the id of a group in the drawing) and its bone
///       face head
///       tear head hidden
///     skin Winter                    shows other parts instead
///       face = faceWithScarf
///     animation Nod 1.2 loop         keys are "time: value"; an easing after the value shapes the way to it
///       head turn 0: 0  .3: 12 OutBack  1.2: 0
///       head move 0: 0 0  .6: 0 -4  1.2: 0 0
///       head scale 0: 1  .6: 1.1 .9  1.2: 1
///       face show .2: faceHappy  .9: face
///       tear alpha 0: 0  1: 1
///       event .3 Click
/// </code>
/// </summary>
internal sealed class SkeletonReader(SkeletonData data)
{
    private static readonly Dictionary<string, Easing> Easings = typeof(Ease).GetFields()
        .Where(field => field.FieldType == typeof(Easing))
        .ToDictionary(field => field.Name, field => (Easing)field.GetValue(null)!);

    private readonly Stack<(int Indent, int Bone)> parents = new();
    private string drawing = "";
    private Action<int, string[]>? readLine;

    /// <summary>
    /// Reads the lines of a skeleton file into the SkeletonData. Returns the name of the SVG file that the skeleton moves.
    /// </summary>
    public string Read(string[] lines)
    {
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Split('#')[0].TrimEnd();
            string text = line.TrimStart();
            if (text == "") continue;
            string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            try
            {
                if (text.Length == line.Length) ReadHeading(words);
                else readLine!(line.Length - text.Length, words);
            }
            catch (Exception exception)
            {
                throw new FormatException($"{data.Name}.skeleton, line {i + 1}: {text}", exception);
            }
        }
        return drawing;
    }

    private void ReadHeading(string[] words)
    {
        switch (words[0])
        {
            case "drawing": drawing = words[1]; break;
            case "like": data.TakeOver(data.Game.Assets.Get<SkeletonData>(words[1])); break;
            case "bones": readLine = ReadBone; break;
            case "slots": readLine = (_, slot) => ReadSlot(slot); break;
            case "skin": ReadSkin(words[1]); break;
            case "animation": ReadAnimation(words); break;
            default: throw new FormatException($"Unknown heading {words[0]}");
        }
    }

    private void ReadBone(int indent, string[] words)
    {
        Vector2 joint = new(Number(words[1]), Number(words[2]));
        Vector2? tip = words.Length > 3 ? new Vector2(Number(words[4]), Number(words[5])) : null;
        int known = data.Bones.FindIndex(bone => bone.Name == words[0]);
        if (known >= 0)
        {
            data.Bones[known] = data.Bones[known] with { Joint = joint, Tip = tip };
            return;
        }
        while (parents.Count > 0 && parents.Peek().Indent >= indent) parents.Pop();
        int parent = parents.Count == 0 ? -1 : parents.Peek().Bone;
        parents.Push((indent, data.Bones.Count));
        data.Bones.Add(new Bone(words[0], parent, joint, tip));
    }

    private void ReadSlot(string[] words)
    {
        bool isHidden = words.Length > 2;
        data.Slots.Add(new Slot(words[0], data.BoneIndex(words[1]), isHidden ? "" : words[0]));
    }

    private void ReadSkin(string name)
    {
        var parts = data.Skins[name] = [];
        readLine = (_, words) => parts.Add(words[0], words[2]);
    }

    private void ReadAnimation(string[] words)
    {
        var animation = new SkeletonAnimation { Name = words[1], Duration = Number(words[2]), IsLoop = words[^1] == "loop" };
        data.Animations.Add(animation.Name, animation);
        readLine = (_, line) => ReadCurve(animation, line);
    }

    private void ReadCurve(SkeletonAnimation animation, string[] words)
    {
        if (words[0] == "event")
        {
            animation.Events.Add((Number(words[1]), words[2]));
            return;
        }
        var keys = ReadKeys(words);
        switch (words[1])
        {
            case "turn": Add(SkeletonAnimation.Channel.Turn, 0); break;
            case "move": Add(SkeletonAnimation.Channel.MoveX, 0); Add(SkeletonAnimation.Channel.MoveY, 1); break;
            case "scale": Add(SkeletonAnimation.Channel.ScaleX, 0); Add(SkeletonAnimation.Channel.ScaleY, 1); break;
            case "alpha": animation.AlphaCurves.Add((Slot(words[0]), MakeCurve(keys, 0, animation.IsLoop))); break;
            case "show":
                foreach (var (time, part) in keys) animation.Changes.Add((Slot(words[0]), time, part[0] == "-" ? "" : part[0]));
                break;
            default: throw new FormatException($"Unknown curve {words[1]}");
        }

        void Add(SkeletonAnimation.Channel channel, int column) =>
            animation.BoneCurves.Add(new(data.BoneIndex(words[0]), channel, MakeCurve(keys, column, animation.IsLoop)));
    }

    private static List<(float Time, List<string> Words)> ReadKeys(string[] words)
    {
        var keys = new List<(float Time, List<string> Words)>();
        foreach (string word in words.Skip(2))
        {
            if (word.EndsWith(':')) keys.Add((Number(word[..^1]), []));
            else keys[^1].Words.Add(word);
        }
        return keys;
    }

    /// <summary>Makes a curve from one column of the keys' numbers. A key with a single number has it in both columns.</summary>
    private static Curve MakeCurve(List<(float Time, List<string> Words)> keys, int column, bool isLoop) => new(keys.Select(key =>
    {
        var easing = Easings.GetValueOrDefault(key.Words[^1]);
        int numbers = key.Words.Count - (easing == null ? 0 : 1);
        return new Curve.Key(key.Time, Number(key.Words[Math.Min(column, numbers - 1)]), easing);
    }).ToArray(), isLoop);

    private int Slot(string name) =>
        data.Slots.FindIndex(slot => slot.Name == name) is >= 0 and var index ? index : throw new FormatException($"No slot {name}");

    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);
}
