using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>Shows the levels as a path of cards, from the bottom up to the arena. Only a few cards exist, and serve all levels.</summary>
public sealed partial class PanelHandlerMapView : PanelHandler
{
    private const int Seas = 8, LevelsPerSea = 10;
    private const float AdvanceDelay = 1, PathSeconds = 1, LightUpAt = 1.5f;

    public IntVariable MaxMetaCount = null!;
    public BoolVariable ArenaCanPick = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public LevelAdvance LevelAdvance = null!;
    public ListVariable<MapFriend> FriendsOnMap = null!;
    public MetaSpriteDataCollection MetaSpriteDataCollection = null!;
    public ContentStore ContentStore = null!;
    public PlayerPictures PlayerPictures = null!;
    public StringVariable Image = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public AudioClip PathSfx = null!;
    [Asset("MapSparklePopSfx")] public AudioClip SparklePopSfx = null!;
    public GameEvent AddressableMapCardSpriteSetOperationCompleted = null!, MapViewOpenedForLevelAdvance = null!;
    public GameEvent AnimationEndMapAdvanceToNewLocation = null!, ReturnFromMapAfterLevelCompletion = null!;
    public GameEvent OpenArenaIntroAfterLevelAdvancement = null!, UnloadMapViewScene = null!;

    private ILookup<int, MapFriend> friendLevelDictionary = null!;
    private bool isLevelAdvance;

    protected internal override bool IsSilent => isLevelAdvance;

    [Hears("ShowMapView")]
    public void ShowPopup() =>
        Open(FeatureUnlockController.HasReachedArena() ? MaxMetaCount.Value : LevelAdvance.ShownLevel, isAdvance: false);

    [Hears("DownloadAddressablesNewLevelMapCard")]
    public void LoadNextLevelSprite()
    {
        var next = MetaSpriteDataCollection.GetMappedMetaSpriteData(LevelAdvance.ShownLevel + 1);
        if (ArenaCanPick.Value) OpenWithCard();
        else ContentStore.LoadAssetAsync(next.GetMapCardAddress(), _ => OpenWithCard());

        void OpenWithCard()
        {
            AddressableMapCardSpriteSetOperationCompleted.Raise();
            ShowLevelAdvancePopup();
        }
    }

    public void ShowLevelAdvancePopup() => Open(LevelAdvance.ShownLevel + 1, isAdvance: true);

    [Hears("SceneTransitionToDisplaySide")]
    public void ObserveSceneTransitionToDisplaySide()
    {
        if (TransitionStateMachine.IsTransitionMap) StartRoutine(AdvanceOnceSeen());
        else if (TransitionStateMachine.IsTransitionArena) HidePanelInstant();
    }

    [Hears("ResponseFriendshipList")]
    public void ShowFriends()
    {
        if (!IsPanelActive || isLevelAdvance) return;
        friendLevelDictionary = FriendsOnMap.Value.ToLookup(friend => friend.Level);
        foreach (var cell in mapCells) cell.SetFriend([.. friendLevelDictionary[cell.LevelNumber]], isLevelAdvance);
    }

    /// <summary>Closes the map before the player goes to the arena, because popups are drawn in front of the closing curtain.</summary>
    [Hears("OpenArenaIntroFromMap")]
    public void MakeWay() => HidePanel();

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        if (TransitionStateMachine.IsTransitionMap) HidePanelInstant();
    }

    protected override void Awake() => PanelPostOpenEvent = () =>
    {
        if (isLevelAdvance) MapViewOpenedForLevelAdvance.Raise();
    };

    protected override void OnPanelPostClose() => UnloadMapViewScene.Raise();

    private void Open(int levelToShow, bool isAdvance)
    {
        isLevelAdvance = isAdvance;
        // After a finished restaurant, the map comes and goes behind the curtain.
        Object.Layer = isAdvance ? Layers.AddedScenes : Layers.Popups;
        topBar.IsActive = scrollRect.IsEnabled = !isAdvance;
        ToggleBackButtonClickability(!isAdvance);
        friendLevelDictionary = FriendsOnMap.Value.ToLookup(friend => friend.Level);
        scrollRect.Content.Size = new Vector2(GameHost.CanvasSize.X, ContentHeight);
        scrollRect.Stop();
        scrollRect.Offset = OffsetFor(levelToShow, cardsBelow: 2);
        backgroundImage.ShownLayers = $"sea{(levelToShow - 1) / LevelsPerSea % Seas + 1}";
        LayOutCells(all: true);
        PlaceTraveller();
        ShowPanel();
    }

    private float ContentHeight => MapCell.Height * (MaxMetaCount.Value + 2);

    private float BottomOffset => ContentHeight - GameHost.CanvasSize.Y;

    private float OffsetFor(int level, int cardsBelow) =>
        level >= MaxMetaCount.Value ? 0 : Math.Clamp(BottomOffset - MapCell.Height * (level - 1 - cardsBelow), 0, BottomOffset);

    /// <summary>
    /// Fills the cards of the levels in sight. Each level always has the same card, so only new levels are filled, unless "all" is true.
    /// </summary>
    private void LayOutCells(bool all)
    {
        int lowest = (int)MathF.Floor((BottomOffset - scrollRect.Offset) / MapCell.Height) - 1;
        for (int level = lowest; level < lowest + mapCells.Length; level++)
        {
            var cell = CellFor(level);
            if (cell.LevelNumber == level && !all) continue;
            cell.Object.Position = new Vector2(0, -FirstCardHeight - MapCell.Height * (level - 1));
            cell.SetLevel(level);
            cell.SetFriend([.. friendLevelDictionary[level]], isLevelAdvance);
        }
    }

    private MapCell CellFor(int level) => mapCells[(level % mapCells.Length + mapCells.Length) % mapCells.Length];

    /// <summary>Places the pin with the player's face, which then moves along the path to the next restaurant.</summary>
    private void PlaceTraveller()
    {
        traveller.IsActive = isLevelAdvance && CellFor(LevelAdvance.ShownLevel).LevelNumber == LevelAdvance.ShownLevel;
        if (!traveller.IsActive) return;
        traveller.Position = CellFor(LevelAdvance.ShownLevel).PinPosition;
        traveller.ShowFace(PlayerPictures, Image.Value);
    }

    /// <summary>Moves the player's pin to the next restaurant once the map is drawn. Until then the curtain stays closed.</summary>
    private IEnumerator<Wait> AdvanceOnceSeen()
    {
        yield return Wait.Seconds(AdvanceDelay);
        while (!Game.Scenes.IsDrawnBelow(Layers.Curtain)) yield return Wait.Frame;
        PlayAdvanceRoutine();
    }

    private void PlayAdvanceRoutine()
    {
        int level = LevelAdvance.ShownLevel;
        var (finished, next) = (CellFor(level), CellFor(level + 1));
        var exit = ArenaCanPick.Value ? OpenArenaIntroAfterLevelAdvancement : ReturnFromMapAfterLevelCompletion;
        var sequence = NewSequence().Call(1.75, AnimationEndMapAdvanceToNewLocation.Raise).Call(2, () => StartRoutine(Leave(exit)));
        if (finished.LevelNumber != level || next.LevelNumber != level + 1) return;

        AudioSourceHolder.PlaySFX(PathSfx);
        scrollRect.ScrollTo(OffsetFor(level + 1, cardsBelow: 1), PathSeconds).Ease(Ease.Linear);
        finished.DrawPath(PathSeconds);
        traveller.MoveAlong(finished.WayOfPin(next), LightUpAt).Ease(Ease.InOutSine);
        sequence
            .Insert(1.25, next.Body.ScaleTo(1.1f, 0.25f))
            .Call(LightUpAt, () =>
            {
                next.LightUp();
                AudioSourceHolder.PlaySFX(SparklePopSfx);
            })
            .Insert(LightUpAt, next.Body.ScaleTo(1, 0.25f));
    }

    /// <summary>Leaves the map when the server has confirmed the new level and no curtain is moving.</summary>
    private IEnumerator<Wait> Leave(GameEvent exit)
    {
        while (LevelAdvance.IsAwaitingServer || TransitionStateMachine.Current != null) yield return Wait.Frame;
        exit.Raise();
    }
}

/// <summary>A friend who is shown on the map. The friends' feature keeps the list FriendsOnMap.</summary>
public sealed record MapFriend(int Level, string Image);
