using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.DevTools;

/// <summary>Objects that can be created by an address. They are part of the program, because downloads contain no code.</summary>
public sealed class Templates : Table<string, Func<SceneObject>>
{
    /// <summary>Creates an object in the active scene. Returns null for an unknown address.</summary>
    public SceneObject? Instantiate(string address)
    {
        var made = Elements.GetValueOrDefault(address)?.Invoke();
        if (made != null) (Game.Scenes.Active ?? Game.Scenes.Persistent).Children.Add(made);
        return made;
    }
}

/// <summary>Creates an object in the middle of the screen, three seconds after the start.</summary>
public sealed class AddressablePrefabLoader : Component
{
    public Templates Templates = null!;
    public string prefabAddressToLoad = LevelPreview.DevelopmentAddress;

    protected override void Start()
    {
        Log.Write("AddressablePrefabLoader Started", "Addressables");
        StartRoutine(LoadPrefab());
    }

    private IEnumerator<Wait> LoadPrefab()
    {
        yield return Wait.Seconds(3);
        Log.Write("Prefab Instantiating", "Addressables");
        Templates.Instantiate(prefabAddressToLoad)?.Position = Vector2.Zero;
    }
}

/// <summary>Adds a scene to the loaded ones, three seconds after LoadAddressableScene was called.</summary>
public sealed class AddressableSceneLoader : Component
{
    public string LevelAddressToLoad { get; set; } = LevelPreview.DevelopmentAddress;

    public void LoadAddressableScene()
    {
        Log.Write("AddressableSceneLoader Started", "Addressables");
        StartRoutine(LoadScene());
    }

    private IEnumerator<Wait> LoadScene()
    {
        yield return Wait.Seconds(3);
        Log.Write("SceneInstance Starting", "Addressables");
        if (Game.Scenes.Names.Contains(LevelAddressToLoad)) Game.Scenes.Load(LevelAddressToLoad, SceneMode.Additive);
    }
}

public static class AssetReferenceLoader
{
    /// <summary>
    /// Appends a new object to the list, or null if it has another type. An unknown address fails the task and appends nothing.
    /// </summary>
    public static Task CreateAssetAddToList<T>(GameHost game, string reference, List<T?> list) where T : SceneObject
    {
        if (game.Assets.Get<Templates>().Instantiate(reference) is not { } made)
            return Task.FromException(new KeyNotFoundException($"There is no template {reference}"));
        list.Add(made as T);
        return Task.CompletedTask;
    }
}

public sealed class AssetReferenceObjectData : Component
{
    public readonly List<string> _references = [];
    public string _sqrARef = "";

    protected override void Start() => _references.Add(_sqrARef);
}
