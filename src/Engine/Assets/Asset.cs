namespace Bistro.Engine;

/// <summary>
/// Data that all scenes share and that lives as long as the game: an event, a variable, a configuration.
/// Components and other assets name it by declaring a field; see AssetStore.
/// </summary>
public abstract class Asset
{
    public string Name { get; internal set; } = "";
    public GameHost Game { get; internal set; } = null!;

    /// <summary>Called once, when the asset's own fields are filled.</summary>
    protected internal virtual void OnLoaded()
    {
    }

    /// <summary>
    /// A copy under the same name that nobody else finds: a template to change. Lists and other assets in it are still shared.
    /// </summary>
    public static T Clone<T>(T asset) where T : Asset => (T)asset.MemberwiseClone();

    public override string ToString() => Name;
}

/// <summary>Says which shared asset a field means when the field has another name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AssetAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>
/// Marks a field of an asset whose value belongs to that asset alone: it is named "Owner.Field" and not shared by field name.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class OwnAttribute : Attribute;

/// <summary>
/// Marks a kind of asset that outlives a restart of the game and lasts until the program ends. Its asset fields are filled anew.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class LastingAttribute : Attribute;
