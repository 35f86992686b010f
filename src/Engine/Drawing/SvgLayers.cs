using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Bistro.Engine;

/// <summary>Makes several pictures of one SVG file by showing some of its layers: the stages of a building, or its damage.</summary>
internal static partial class SvgLayers
{
    private const string HiddenByEditor = "display:none";

    public static bool Has(string file, string layers)
    {
        var ids = XElement.Load(file).Elements().Where(child => child.Name.LocalName == "g").Select(group => group.Attribute("id")?.Value);
        return !layers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Except(ids).Any();
    }

    /// <summary>
    /// Reads a drawing with only the layers that are named, with blanks between them. The others become definitions, which the chosen
    /// layers may still use. An element marked data-until="stage3" disappears when that layer is shown: an egg that hatches, a door that
    /// opens.
    /// </summary>
    public static XElement Choose(string file, string layers)
    {
        var root = XElement.Load(file);
        string[] chosen = layers.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        root.Descendants().Where(element => chosen.Contains(element.Attribute("data-until")?.Value)).Remove();
        var wanted = chosen.ToHashSet();
        var hidden = new XElement(root.Name.Namespace + "defs");
        foreach (var group in root.Elements(root.Name.Namespace + "g").ToArray())
        {
            if (group.Attribute("id") is not { } id) continue;
            if (group.Attribute("style") is { } style) style.Value = Unhide(style.Value);
            group.Attribute("display")?.Remove();
            if (wanted.Remove(id.Value)) continue;
            group.Remove();
            hidden.Add(group);
        }
        if (wanted.Count > 0) throw new InvalidDataException($"it has no layer {wanted.First()}");
        root.AddFirst(hidden);
        return root;
    }

    /// <summary>Removes from a style what hides a layer. Layers that were hidden while somebody drew are still so in the file.</summary>
    public static string Unhide(string text) => Hidden().Replace(text, "");

    /// <summary>
    /// Reads the whole drawing, and shows the layers that were hidden in an editor. Parts with the attribute display="none" stay hidden.
    /// </summary>
    public static XElement Whole(string file)
    {
        string text = File.ReadAllText(file);
        return XElement.Parse(text.Replace(HiddenByEditor, ""), LoadOptions.PreserveWhitespace);
    }

    [GeneratedRegex("""display="none"|display:\s*none;?""")]
    private static partial Regex Hidden();
}
