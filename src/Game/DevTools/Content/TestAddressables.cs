using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.DevTools;

/// <summary>Loads and unloads the level whose number the developer types.</summary>
public sealed class TestAddressables : Component
{
    private readonly Dictionary<int, SceneObject> loadedScenes = [];
    private int currentlySetLevel = -1;

    public TextField InputField { get; } = Controls.Field("Level", "3");

    public required AddressableAssetManager AddressableAssetManager { get; init; }

    /// <summary>The level that was typed. Null if it doesn't exist.</summary>
    private int? TypedLevel =>
        InputField.Number(1, int.MaxValue) is { } level && Game.Scenes.Names.Contains(LevelPreview.AddressOf(level)) ? level : null;

    public void LoadLevel()
    {
        if (TypedLevel is not { } level || loadedScenes.ContainsKey(level)) return;
        currentlySetLevel = level;
        string address = LevelPreview.AddressOf(currentlySetLevel);
        Game.Scenes.Load(address, SceneMode.Additive).Then(() =>
        {
            Log.Write($"{address} successfully loaded", "Watch");
            loadedScenes[level] = Game.Scenes.Find(address)!;
        });
    }

    public void UnloadLevel()
    {
        if (TypedLevel is { } level && loadedScenes.Remove(level, out var scene)) Game.Scenes.Unload(scene.Name);
    }

    public void LoadAllByLabel()
    {
        if (TypedLevel is { } level)
            AddressableAssetManager.DownloadLevelDependenciesAsync(AddressableAssetManager.MetaLevelMapDictionary.ArtLevelOf(level));
    }

    /// <summary>Does nothing, because the pictures of a level are loaded when the level is shown.</summary>
    public void DownloadLevel() => _ = TypedLevel;

    public void DownloadAndLoadToMemoryReferencedLevelData() => _ = TypedLevel;

    public void CheckAllDownloadSizes() => AddressableAssetManager.CheckAllDownloadSizes();
}
