using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;

namespace Bistro.Game.DevTools;

/// <summary>
/// Fetches, shows and removes the art of a level. The classes that load objects and scenes by their address can also be tried here.
/// </summary>
public sealed class LevelsScene : ToolScene
{
    public MockPlayerData MockPlayerData = null!;
    public Templates Templates = null!;

    private readonly List<SceneObject?> created = [];

    protected override SceneObject[] Compose()
    {
        MockPlayerData.MakeUp();
        for (int level = 1; level <= MockPlayerData.MaxMetaCount.Value; level++) Define(LevelPreview.AddressOf(level), level);
        Define(LevelPreview.DevelopmentAddress, 1);
        var test = Script(new TestAddressables { AddressableAssetManager = Script(new AddressableAssetManager()) });
        var number = Script(new ValuePanel { InputField = test.InputField, Min = 1 });
        test.InputField.Changed = number.InputFieldUpdateCurrent;
        number.InputFieldUpdateCurrent();
        var references = Script(new AssetReferenceObjectData { _sqrARef = LevelPreview.AddressOf(2) });
        Status.Value = "Sizes go to the log; the loaders take 3 s";
        return
        [
            Controls.Button("Previous", number.Decrement), Controls.Framed(test.InputField), Controls.Button("Next", number.Increment),
            Controls.Button("Load", test.LoadLevel), Controls.Button("Unload", test.UnloadLevel),
            Controls.Button("Download", test.LoadAllByLabel), Controls.Button("Sizes", test.CheckAllDownloadSizes),
            Controls.Button("Scene loader", Script(new AddressableSceneLoader()).LoadAddressableScene),
            Controls.Button("Template loader", () => Script(new AddressablePrefabLoader())),
            Controls.Button("List loader", () => AssetReferenceLoader.CreateAssetAddToList(Game, references._references[0], created)),
        ];
    }

    private void Define(string address, int level)
    {
        SceneObject Build() => new LevelPreview(level) { Object = { Layer = GroundLayer + 1 } };
        Templates.Elements[address] = Build;
        Game.Scenes.Define(address, () => new() { Children = { Build() } });
    }
}

/// <summary>Shows the finished restaurant of a level, so small that nine fit on the screen.</summary>
public sealed class LevelPreview(int level) : Component
{
    public const string DevelopmentAddress = "DevelopmentLevel";

    private const string AllStages = "stage1 stage2 stage3 stage4 stage5";

    public MetaSpriteDataCollection MetaSpriteDataCollection = null!;
    public ContentStore ContentStore = null!;

    public static string AddressOf(int level) => $"Level{level:D4}";

    protected override void Layout()
    {
        int place = (level - 1) % 9;
        (Object.Size, Object.Scale, Object.Position) = (GameHost.CanvasSize, new(0.26f), new(place % 3 * 200 - 200, place / 3 * 370 - 495));
        var look = MetaSpriteDataCollection.GetMappedMetaSpriteData(level);
        Add(look.GetBackgroundSpriteAddressForMetaItem(), new() { RelativeSize = Vector2.One });
        for (int item = 0; item < MetaData.MetaBuildingCount; item++)
        {
            var size = MetaSpriteData.SizeOfItem(item);
            var position = look.GetPositionForIndex(item) + new Vector2(0, MetaSpriteData.FootHeight - size.Y / 2);
            Add(look.GetSpriteAddressForMetaItem(item), new() { Size = size, Position = position, ShownLayers = AllStages });
        }
    }

    private void Add(string address, Picture picture)
    {
        Object.Children.Add(picture);
        ContentStore.LoadAssetAsync(address, picture.Show);
    }
}
