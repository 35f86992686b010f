using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// <summary>
/// Moves the main screen between its pages, which lie side by side: chefs, slot machine and restaurant. Sets CurrentGameScreen to the new
/// page, and CurrentGameState too if no side screen is shown.
/// </summary>
public sealed class ScreenSelectionController : Component
{
    /// <summary>The side screens that lead back to the page from which the player came. All others lead to the slot machine.</summary>
    public const TransitionGroups ReturnsToThePageLeft =
        TransitionGroups.Trail | TransitionGroups.DailySpin | TransitionGroups.TreasureTomb | TransitionGroups.FriendsWheel;

    public GamePages GamePages = null!;
    public StateVariableHolder CurrentGameScreen = null!, CurrentGameState = null!;
    public EnumVariable GameScreenCore = null!, GameScreenMeta = null!, GameScreenChef = null!, GameStateMapArenaLevelAdvancement = null!;

    /// <summary>The number of the page that is shown, as a value of GamePage.</summary>
    public IntVariable ScreenIndex = null!;
    public FloatVariable BaseAnimationDuration = null!;
    public BoolVariable IsScreenChanging = null!, IsScreenChangeLocked = null!, IsAutoSpinEnabled = null!, IsScreenChangedLocally = null!;
    public GameEvent TurnOffAutoSpin = null!, ScreenStateChanged = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public AwaitedTap AwaitedTap = null!;
    public LockStateController LockStateController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;

    private readonly SceneObject pagesScrollBase = new() { Name = "Pages", Size = GameHost.CanvasSize };
    private Tween? turn;
    private Routine? awaitPage, getReady;

    public void ChangeScreenToIndex(int index)
    {
        if (!Begin(index)) return;
        IsScreenChanging.Value = true;
        awaitPage = StartRoutine(TurnTo(index));
    }

    public void ChangeScreenToIndexWithoutAnim(int index)
    {
        if (Begin(index)) Arrive(index);
    }

    [Hears("ScreenStateChangedSwipe")]
    public void SwipeChangeScreen()
    {
        IsScreenChangedLocally.Value = true;
        ChangeScreenToIndex(ScreenIndex.Value);
    }

    public void OnClickButtonIndex(int index) => Navigate(index, waitsForAutoSpin: false);

    public void OnClickButtonCornerNavigation(int index) => Navigate(index, waitsForAutoSpin: true);

    [Hears("OnButtonClickedCornerSlot")]
    public void OnButtonClickedCornerSlot() => OnClickButtonCornerNavigation((int)GamePage.Slot);

    [Hears("OnButtonClickedCornerMeta")]
    public void OnButtonClickedCornerMeta() => OnClickButtonCornerNavigation((int)GamePage.Restaurant);

    [Hears("ChangeScreenToMeta")]
    public void ChangeToMeta()
    {
        IsScreenChangedLocally.Value = true;
        ChangeScreenToIndex((int)GamePage.Restaurant);
    }

    [Hears("ChangeScreenToMain")]
    public void ChangeToMain()
    {
        IsScreenChangedLocally.Value = true;
        LockStateController.Unlock(this);
        ChangeScreenToIndex((int)GamePage.Slot);
    }

    public void ChangeToMainFromMetaContest(float delay) => Invoke(ChangeToMain, delay);

    /// <summary>Shows the restaurant's page for a raid, and locks the player there until the raid has ended.</summary>
    [Hears("ChangeToMetaForContest")]
    public void ChangeToMetaForContest()
    {
        IsScreenChangedLocally.Value = false;
        LockStateController.Lock(this, LockTypes.ScreenChangeContest);
        ChangeScreenToIndexWithoutAnim((int)GamePage.Restaurant);
    }

    [Hears("ChangeScreenToCollectibleSkins")]
    public void ChangeScreenToCollectibleSkins()
    {
        if (FeatureUnlockController.IsCollectibleSkinsEnabled()) ChangeScreenToIndex((int)GamePage.Chefs);
    }

    [Hears("ChangeScreenToMetaWithoutAnim")]
    public void ChangeScreenToMeta() => ChangeScreenToIndexWithoutAnim((int)GamePage.Restaurant);

    [Hears("ChangeScreenToMainWithoutAnim")]
    public void ChangeScreenToMainForGameStart() => ChangeScreenToIndexWithoutAnim((int)GamePage.Slot);

    [Hears("ChangeScreenToMapForArenaLevelSelection")]
    public void ChangeScreenToMapForArenaLevelSelection()
    {
        CurrentGameScreen.Value = GameStateMapArenaLevelAdvancement;
        ScreenStateChanged.Raise();
    }

    /// <summary>Shows a page of the main screen at once, without raising any event.</summary>
    public void RepositionSwipePanelToIndex(int index)
    {
        StopTurning();
        ScreenIndex.Value = index;
        IsScreenChanging.Value = false;
        pagesScrollBase.Position = PlaceOf(index);
    }

    [Hears("RepositionSwipePanelToCoreOrMeta")]
    public void RepositionSwipePanelToCoreOrMeta() => RepositionSwipePanelToIndex(ScreenIndex.Value);

    /// <summary>Loads the pictures of all pages before the first swipe, because a swipe shows the next page without waiting.</summary>
    [Hears("LoadingScreenHid")]
    public void PrepareNeighbours() => getReady = StartRoutine(GetReady());

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        if (TransitionStateMachine.IsIn(ReturnsToThePageLeft)) return;
        ChangeScreenToIndexWithoutAnim((int)GamePage.Slot);
        LockStateController.Unlock(this);
    }

    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        foreach (var page in Enum.GetValues<GamePage>()) pagesScrollBase.Children.Add(GamePages.Build(page));
        Object.Children.Add(pagesScrollBase);
        Object.Components.Add(new PanelHandlerSwipeSelection { Strip = pagesScrollBase });
        Object.Components.Add(new CameraSwitchingController());
        CurrentGameScreen.Value = GameScreenCore;
    }

    /// <summary>Sets IsScreenChanging in every frame while the pages move, because every change of the locks clears it.</summary>
    protected override void Update()
    {
        pagesScrollBase.TakesPresses = turn is { IsEnded: false };
        if (pagesScrollBase.TakesPresses || awaitPage is { IsRunning: true }) IsScreenChanging.Value = true;
    }

    private static Vector2 PlaceOf(int index) => new(-GameHost.CanvasSize.X * index, 0);

    private void Navigate(int index, bool waitsForAutoSpin)
    {
        IsScreenChangedLocally.Value = true;
        if (IsScreenChangeLocked.Value) AwaitedTap.Follow(this, () => Navigate(index, waitsForAutoSpin));
        TurnOffAutoSpin.Raise();
        if (!IsScreenChangeLocked.Value && !(waitsForAutoSpin && IsAutoSpinEnabled.Value)) ChangeScreenToIndex(index);
    }

    /// <summary>Prepares the change to a page. False if no page has this number.</summary>
    private bool Begin(int index)
    {
        var page = (GamePage)index;
        if (!Enum.IsDefined(page)) return false;
        Log.Write($"ChangeScreenToIndex {index}", "ScreenSwipe");
        StopTurning();
        CurrentGameScreen.Value = page switch { GamePage.Chefs => GameScreenChef, GamePage.Slot => GameScreenCore, _ => GameScreenMeta };
        var state = Game.Assets.Get<EnumVariable>(GameStateController.StateOf(page));
        if (CurrentGameState.IsOnAPage && CurrentGameState.Value != state) CurrentGameState.Value = state;
        return true;
    }

    private IEnumerator<Wait> GetReady()
    {
        foreach (var page in Enum.GetValues<GamePage>())
        {
            GamePages.Awaited = page;
            do yield return Wait.Frame;
            while (!IsDrawnAt((int)page));
        }
        GamePages.Awaited = null;
    }

    /// <summary>Waits until the page's pictures are loaded, then moves the page into sight.</summary>
    private IEnumerator<Wait> TurnTo(int index)
    {
        GamePages.Awaited = (GamePage)index;
        do yield return Wait.Frame;
        while (!IsDrawnAt(index));
        turn = pagesScrollBase.MoveTo(PlaceOf(index), BaseAnimationDuration.Value).Ease(Ease.OutQuad).OnComplete(() => Arrive(index));
    }

    private void StopTurning()
    {
        GamePages.Awaited = null;
        getReady?.Stop();
        awaitPage?.Stop();
        turn?.Kill();
    }

    /// <summary>
    /// Whether all pictures of the page are loaded. Only what is on the screen loads its pictures, so the page is moved there for a moment.
    /// </summary>
    private bool IsDrawnAt(int index)
    {
        var place = pagesScrollBase.Position;
        pagesScrollBase.Position = PlaceOf(index);
        bool isDrawn = pagesScrollBase.IsDrawn();
        pagesScrollBase.Position = place;
        return isDrawn;
    }

    private void Arrive(int index)
    {
        RepositionSwipePanelToIndex(index);
        ScreenStateChanged.Raise();
    }
}
