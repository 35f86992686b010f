using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

/// <summary>The screen on which the player picks his next arena restaurant from three cards.</summary>
public sealed class ArenaSelectionController : Component
{
    private const string TutorialKey = "IsArenaLevelSelectionTutorialDisplayed";
    private const float CurtainDelay = 0.5f, OutX = 6 * YUp.Unit, InX = 0.69f * YUp.Unit, CardScale = 1.16f;

    public IntListVariable ArenaAvailableRestaurants = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public Transitions Transitions = null!;
    public LockStateController LockStateController = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent RequestArenaPick = null!, CheckAndDownloadPlayerData = null!, UnloadMapViewScene = null!;
    public GameEvent ArenaMapSelectionBackgroundSetOperationCompleted = null!, ChangeScreenToMapForArenaLevelSelection = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ArenaSlideSFX = null!;

    private readonly List<MapCell> LevelCards = [];
    private readonly Picture TutorialFinger = new() { Name = "ArenaFinger", Source = "Hand", Size = new(130), Pivot = Place.Top, IsActive = false };
    private SceneObject? screen;
    private bool isLeaving;

    /// <summary>Reports the background as ready at once, because its picture comes with the program.</summary>
    [Hears("DownloadAddressablesArenaLevelSelection")]
    public void SetBackground() => Game.Post(ArenaMapSelectionBackgroundSetOperationCompleted.Raise);

    [Hears("SceneTransitionToDisplaySide")]
    public void ObserveSceneTransitionToDisplaySide()
    {
        if (!TransitionStateMachine.IsTransitionArena) return;
        ChangeScreenToMapForArenaLevelSelection.Raise();
        screen ??= CreateScreen();
        (screen.IsActive, TutorialFinger.IsActive) = (true, false);
        LockStateController.Lock(this, LockTypes.Map);
        // Before the arena's popups, the screen shows its background without cards.
        bool showsCards = TransitionStateMachine.TransitionTypeIndex != TransitionType.GoingFromMapLevelAdvancementToPopupArenaIntroduction;
        foreach (var part in screen.Children.Skip(1)) part.IsActive = showsCards && part != TutorialFinger;
        if (showsCards) DealCards();
    }

    [Hears("MapLocationClickedArenaLevelSelection")]
    public void Pick()
    {
        foreach (var card in LevelCards) card.SetCardStateArena(false);
        RequestArenaPick.Raise();
    }

    /// <summary>Returns to the arena's restaurant. After a refused pick, this is the one that the player already has.</summary>
    [Hears("ResponseGrandChefArenaPick")]
    public void Leave()
    {
        isLeaving = true;
        CheckAndDownloadPlayerData.Raise();
    }

    [Hears("PlayerMetaDownloadCompleted")]
    public void ObserveRestaurantReady()
    {
        if (isLeaving) StartRoutine(ReturnBehindCurtain());
        isLeaving = false;
    }

    [Hears(nameof(TransitionType.GoingFromArenaLevelSelectionToCore) + "Covered")]
    public void Hide()
    {
        screen?.IsActive = false;
        UnloadMapViewScene.Raise();
        LockStateController.Unlock(this);
    }

    private static float SideOf(int card) => card == 1 ? 1 : -1;

    private IEnumerator<Wait> ReturnBehindCurtain()
    {
        while (TransitionStateMachine.Current != null) yield return Wait.Frame;
        Transitions.Play(TransitionType.GoingFromArenaLevelSelectionToCore);
    }

    private SceneObject CreateScreen()
    {
        var ground = new SceneObject { Name = "ArenaSelection", RelativeSize = Vector2.One, IsTouchable = true, Layer = Layers.Flights };
        ground.Children.Add(
            new Picture { Source = "arena/ArenaGround", RelativeSize = Vector2.One },
            new Title { Value = LocalizationManager.ArenaPick(), Position = new(0, -530), Size = new(590, 100), FontSize = 56 });
        for (int i = 0; i < 3; i++)
        {
            LevelCards.Add(new() { Object = { Name = $"ArenaCard{i}", Position = new(0, 400 - i * 340), Scale = new(CardScale) } });
            ground.Children.Add(LevelCards[i]);
        }
        ground.Children.Add(TutorialFinger);
        Object.Children.Add(ground);
        return ground;
    }

    /// <summary>Deals three cards with arena restaurants. If no more than three are left, the player returns to the one he has.</summary>
    private void DealCards()
    {
        int[] levels = [.. ArenaAvailableRestaurants.Value];
        if (levels.Length <= LevelCards.Count)
        {
            Leave();
            return;
        }
        Game.Random.Shuffle(levels);
        levels = [.. levels.Take(LevelCards.Count).Order()];
        foreach (var (i, card) in LevelCards.Index())
        {
            card.SetLevelDataArena(levels[i]);
            card.SetMapCardArena();
            card.SetCardStateArena(true);
            card.Object.Position = card.Object.Position with { X = SideOf(i) * OutX };
            card.Object.MoveTo(PlaceOf(i), 0.55f).Ease(Ease.OutBack).Delay(CurtainDelay + 0.2f - i * 0.05f);
        }
        Invoke(() => AudioSourceHolder.PlaySFX(ArenaSlideSFX), CurtainDelay + 0.1f);
        if (Game.Preferences.Get(TutorialKey, 0) == 0) PointAtCards();
    }

    private Vector2 PlaceOf(int card) => LevelCards[card].Object.Position with { X = SideOf(card) * InX };

    private void PointAtCards()
    {
        Game.Preferences.Set(TutorialKey, 1);
        Game.Preferences.Save();
        (TutorialFinger.IsActive, TutorialFinger.Position) = (true, PlaceOf(2) with { X = OutX });
        var tour = NewSequence();
        for (int step = 0; step < LevelCards.Count; step++)
        {
            tour.Insert(step * 2, TutorialFinger.MoveTo(PlaceOf(2 - step) + new Vector2(0, 152), 0.5f))
                .Call(step * 2 + 0.55, () => TutorialFinger.Bump());
        }
        tour.Insert(6, TutorialFinger.MoveTo(PlaceOf(0) with { X = OutX }, 0.5f)).Delay(CurtainDelay + 0.5f);
    }
}
