using System.Reflection;

namespace Bistro.Engine;

/// <summary>
/// All shared assets of one game, found by type and name, and created on first use. The store also fills the public, non-nullable asset
/// fields of components and assets: a field gets the asset with the field's name.
/// </summary>
public sealed class AssetStore(GameHost game)
{
    private static readonly Dictionary<Type, AssetField[]> FieldsByType = [];

    private readonly Dictionary<(Type, string), Asset> assets = [];

    public GameHost Game { get; } = game;
    public IEnumerable<Asset> All => assets.Values;

    /// <summary>The asset that has the name of its class.</summary>
    public T Get<T>() where T : Asset => Get<T>(typeof(T).Name);

    public T Get<T>(string name) where T : Asset => (T)Get(typeof(T), name);

    public Asset Get(Type type, string name)
    {
        if (assets.TryGetValue((type, name), out var known)) return known;
        var asset = (Asset)Activator.CreateInstance(type)!;
        asset.Name = name;
        asset.Game = Game;
        assets.Add((type, name), asset);
        try
        {
            Connect(asset);
            asset.OnLoaded();
        }
        catch
        {
            // Whoever asks next must not get half an asset.
            assets.Remove((type, name));
            throw;
        }
        return asset;
    }

    /// <summary>
    /// Forgets all assets except the lasting ones, as the game restarts. The fields of the lasting ones get newly created assets.
    /// </summary>
    internal void Clear()
    {
        var lasting = assets.Where(entry => IsLasting(entry.Value)).ToArray();
        assets.Clear();
        foreach (var (key, asset) in lasting) assets.Add(key, asset);
        foreach (var (_, asset) in lasting)
        {
            foreach (var field in FieldsOf(asset.GetType())) field.Info.SetValue(asset, null);
            Connect(asset);
        }
    }

    /// <summary>Gives each empty asset field of this object its shared asset.</summary>
    public void Fill(object target)
    {
        foreach (var field in FieldsOf(target.GetType()))
        {
            if (field.Info.GetValue(target) != null) continue;
            string name = field.IsOwn ? $"{((Asset)target).Name}.{field.Name}" : field.Name;
            field.Info.SetValue(target, Get(field.Info.FieldType, name));
        }
    }

    /// <summary>Finds out ahead which asset fields a class has, as this would delay the frame of its first object.</summary>
    internal static void ReadClass(Type type) => FieldsOf(type);

    private static bool IsLasting(Asset asset) => asset.GetType().IsDefined(typeof(LastingAttribute));

    private void Connect(Asset asset)
    {
        Fill(asset);
        foreach (var listener in HeardEvents.Of(asset, this)) listener.Enable();
    }

    private static AssetField[] FieldsOf(Type type)
    {
        lock (FieldsByType)
        {
            if (FieldsByType.TryGetValue(type, out var known)) return known;
            var nullability = new NullabilityInfoContext();
            var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public)
                .Where(field => field.FieldType.IsAssignableTo(typeof(Asset)) && !field.FieldType.IsAbstract)
                .Where(field => nullability.Create(field).ReadState != NullabilityState.Nullable)
                .Select(field => new AssetField(field))
                .ToArray();
            return FieldsByType[type] = fields;
        }
    }

    private sealed class AssetField(FieldInfo info)
    {
        public FieldInfo Info { get; } = info;
        public string Name { get; } = info.GetCustomAttribute<AssetAttribute>()?.Name ?? info.Name;
        public bool IsOwn { get; } = info.IsDefined(typeof(OwnAttribute));
    }
}
