using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// <summary>
/// Chefs, slot machine and restaurant side by side in one strip. It moves the strip to a page and says so in CurrentGameScreen,
/// and in CurrentGameState as long as no side screen is shown.
/// </summary>
public sealed class ScreenSelectionController : Component
{
    /// <summary>All other ways back lead to the slot machine.</summary>
    public const TransitionGroups ReturnsToThePageLeft =
        TransitionGroups.Trail | TransitionGroups.DailySpin | TransitionGroups.TreasureTomb | TransitionGroups.FriendsWheel;

    public GamePages GamePages = null!;
    public StateVariableHolder CurrentGameScreen = null!, CurrentGameState = null!;
    public EnumVariable GameScreenCore = null!, GameScreenMeta = null!, GameScreenChef = null!, GameStateMapArenaLevelAdvancement = null!;

    /// <summary>The page at which the strip has come to rest.</summary>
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

    /// <summary>A raid that plays on the restaurant's page keeps the player there until it returns.</summary>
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

    /// <summary>Puts the strip on a page and tells nobody.</summary>
    public void RepositionSwipePanelToIndex(int index)
    {
        StopTurning();
        (ScreenIndex.Value, IsScreenChanging.Value, pagesScrollBase.Position) = (index, false, PlaceOf(index));
    }

    [Hears("RepositionSwipePanelToCoreOrMeta")]
    public void RepositionSwipePanelToCoreOrMeta() => RepositionSwipePanelToIndex(ScreenIndex.Value);

    /// <summary>A swipe brings the next page in without waiting for anything, so both sides are drawn before the first one.</summary>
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

    /// <summary>Every change of the locks clears the flag, so it is set again as long as the strip moves.</summary>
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

    /// <summary>False for an index that is no page.</summary>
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

    /// <summary>The page gets a frame to wake in, and then as many as its pictures take.</summary>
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
    /// Whether all pictures of that page are there. What is off the screen isn't drawn, so the strip stands there meanwhile.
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
