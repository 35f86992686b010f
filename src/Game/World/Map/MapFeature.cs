using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>The map of all restaurants. The player can look at it, and travels over it after each finished restaurant.</summary>
public sealed class MapFeature : Feature
{
    public Config MapFloatingIconConfig = null!;
    public Table<int, string> LevelFeatureIds = null!;
    public GameEvent OpenMapView = null!;

    protected override void Declare()
    {
        Scene(AdditiveSceneLoader.MapView, () => new PanelHandlerMapView());
        InMainScene<MapOpener>();
        Menu(MenuButton.Map, OpenMapView);
        MapFloatingIconConfig.IsAvailable = true;
        Icon("Map", MapFloatingIconConfig,
            new() { SpriteBackground = "MenuMap", AlignmentType = Alignment.BottomRight, HasNotification = false },
            GamePage.Restaurant).Raises = nameof(OpenMapView);

        Transition(TransitionType.SceneTransitionToDisplayMapForLevelAdvancementClosed)
            .ConfirmedBy("AddressableMapCardSpriteSetOperationCompleted", "MapViewOpenedForLevelAdvance");
        Transition(TransitionType.GoingFromMapLevelAdvancementToCore)
            .StartsOn("ReturnFromMapAfterLevelCompletion").Requests("CheckAndDownloadPlayerData")
            .ConfirmedBy("PlayerMetaDownloadCompleted");

        (int Level, string Feature)[] openings =
        [
            (2, "RewardCalendar"), (3, "BetMultiplier"), (4, "Cards"), (5, "Wardrobe"), (8, "ExtraEnergy"), (10, "Tournament"),
            (15, "ExtraShield"), (26, "Eagle"), (54, "Monkey"),
        ];
        foreach (var (level, feature) in openings) LevelFeatureIds.Elements[level] = $"Feature_{feature}";
    }
}
