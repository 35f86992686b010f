namespace Bistro.Engine;

/// <summary>
/// Data that all scenes share and that lives as long as the game: an event, a variable, a configuration. Components and other assets use it
/// by declaring a field with its name; see AssetStore.
/// </summary>
public abstract class Asset
{
    public string Name { get; internal set; } = "";
    public GameHost Game { get; internal set; } = null!;

    /// <summary>Called once, when the fields of this asset have been filled.</summary>
    protected internal virtual void OnLoaded()
    {
    }

    /// <summary>
    /// Copies an asset. The copy isn't in the store, so only the caller can change it. Lists and other assets in it are still shared.
    /// </summary>
    public static T Clone<T>(T asset) where T : Asset => (T)asset.MemberwiseClone();

    public override string ToString() => Name;
}

/// <summary>Names the shared asset that a field gets, if the field itself has another name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AssetAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>Marks a field of an asset whose value belongs to that asset alone. Other fields with the same name don't share it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class OwnAttribute : Attribute;

/// <summary>
/// Marks a kind of asset that outlives a restart of the game and lasts until the program ends. All other assets are created anew, and the
/// fields of the lasting ones then refer to the new ones.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class LastingAttribute : Attribute;
