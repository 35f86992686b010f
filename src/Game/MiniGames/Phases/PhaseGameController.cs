using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The base of the scenes of the pearl game and the treasure game: a board of shells, of which the player opens one at a time. Each game
/// has its own animations.
/// </summary>
public abstract partial class PhaseGameController<TShell>(string fileName) : MiniGameScene where TShell : PhaseShellObject, new()
{
    public LocalizationManager LocalizationManager = null!;
    public ContentStore ContentStore = null!;
    public VisiblePanels VisiblePanels = null!;
    public PopupOpener PopupOpener = null!;
    public GameEvent OnButtonClickedTopBarBack = null!, PhaseGameEventChanged = null!;
    public StringVariable CompletedMiniGameId = null!, ID_Popup_MiniGameCompleted = null!;

    /// <summary>The shells on the board that are still closed.</summary>
    protected readonly List<TShell> createdShells = [];

    private ShellSaveFile saveFile = null!;
    private bool isInitialized, isBoardUnknown;
    private int clickedShellIndex, shownTokens = -1;

    /// <summary>All shells that were ever created. They are reused in every phase, in the same order.</summary>
    public List<TShell> Shells { get; } = [];
    public ShellSaveData ShellSaveData { get; private set; } = new();

    /// <summary>The speed of all animations in the scene.</summary>
    public float AnimationSpeed { get; init; } = 1;

    /// <summary>Whether shells and buttons ignore taps, because a pick, a change of the phase or the end is being played.</summary>
    public bool IsBusy
    {
        get;
        protected set
        {
            field = value;
            foreach (var button in buttons) button.IsInteractable = !value;
        }
    }

    protected bool IsLeaving { get; private set; }
    protected TShell Picked => Shells[clickedShellIndex];

    protected abstract PhaseGameConfig Config { get; }
    protected abstract PhaseGameAnalytics Analytics { get; }
    protected abstract DesignConfigPhaseGame Design { get; }
    protected abstract PhaseGameWiring Wiring { get; }

    /// <summary>Whether analytics gets a report if the player leaves the mini-game before he has won the last phase.</summary>
    protected virtual bool ReportsEarlyEnd => true;

    public void SetAssets()
    {
        int missing = 2;
        ContentStore.LoadAssetAsync(Design.GameBackground, source => Show(background, source));
        ContentStore.LoadAssetAsync(Design.ProgressBarBackground, source => Show(ProgressBar.Background, source));

        void Show(Picture picture, string source)
        {
            if (IsDestroyed) return;
            picture.Source = source;
            if (--missing == 0) Wiring.SceneInitializeCompleted.Raise();
        }
    }

    public void InitializeScene()
    {
        if (isInitialized) return;
        isInitialized = true;
        ShowPhasePrize();
        ProgressBar.InitialProgressBarUpdate();
        UIInventory_GiftBox.SetRewardData(Config.LastPhaseGrandPrize);
        UIInventory_GiftBox.UpdateCountWithoutRedDot();
        Config.EmptyBag();
        UIInventory.SetRewardData(Config.RewardDataInventory);
        LockInventories(true);
        UpdateTokenCount();
        Load();
        bool isRebuilt = RebuildUnfittingRecord();
        Begin(showsInfo: isRebuilt);
        Save();
        Analytics.Started();
    }

    public void Load() => ShellSaveData = saveFile.LoadShellData();

    public void Save() => saveFile.SaveShellData(ShellSaveData);

    public void ShellClickedWithIndex(int index)
    {
        if (IsBusy) return;
        if (!Config.IsAvailable) Leave();
        else if (Wiring.Tokens.Value <= 0) OfferTokens();
        else Pick(index);
    }

    public void UpdateBagCount() => UIInventory.UpdateCountWithText();

    public void SetBagAnimationBounce() => UIInventory.PlayBounceAnimation();

    public void UpdateTokenCount() => ShowTokens(Wiring.Tokens.Value);

    /// <summary>Closes the mini-game if its event has ended. If a popup is open, this waits until the player has closed it.</summary>
    [Hears("CountdownTimerTicked")]
    public void CheckEventCondition()
    {
        if (isInitialized && !Config.IsAvailable && VisiblePanels.Top == null) OnButtonClickedBackButtonButton();
    }

    public void OnButtonClickedBackButtonButton()
    {
        if (!IsBusy) Leave();
    }

    public void OnButtonClickedInfoButton()
    {
        if (!IsBusy) Wiring.ShowInfoPopup.Raise();
    }

    public void OnButtonClickedKeyButton()
    {
        if (!IsBusy) OfferTokens();
    }

    protected override void Awake()
    {
        saveFile = new(Game, fileName);
        Hear(Wiring.Covered, InitializeScene);
        Hear(Wiring.ResponseStep, ResponseStep);
        Hear(Wiring.ResponseConfig, LayOutAgain);
        Hear(OnButtonClickedTopBarBack, OnButtonClickedBackButtonButton);
    }

    protected override void Start() => SetAssets();

    /// <summary>Shows how many tokens the player has. This waits while the result of a pick is being played.</summary>
    protected override void Update()
    {
        if (!IsBusy) UpdateTokenCount();
    }

    /// <summary>Shows the board of shells when the player has entered the game, and the rules if showsInfo is true.</summary>
    protected abstract void Begin(bool showsInfo);

    /// <summary>Plays the result of a pick at the opened shell. At its end, it calls EndReveal or opens the popup with the prize.</summary>
    protected abstract void Reveal(int outcome);

    protected abstract bool IsKnown(int outcome);

    /// <summary>Plays the first animation of a picked shell, before the server has answered.</summary>
    protected virtual void OnPicked(TShell shell)
    {
    }

    protected Sequence NewTimeline()
    {
        var sequence = NewSequence();
        sequence.TimeScale = AnimationSpeed;
        return sequence;
    }

    /// <summary>How many shells the board has. There can't be more than there are places, whatever the server says.</summary>
    private int ShellCount => Math.Min(Config.CurrentPhaseShellCount, Design.ShellPositions.Length);

    /// <summary>Zooms to the board and places its shells, which can't be seen yet. In a new phase (isPhaseCreate) all are closed.</summary>
    protected Sequence LayOutShells(bool isPhaseCreate)
    {
        HoldGame();
        HideShells();
        createdShells.Clear();
        for (int i = 0; i < ShellCount; i++)
        {
            var shell = GetFreeShellObjectFromPool();
            shell.InitializeShell(i, Design.PositionOf(i), Design.SizeOf(i), AnimationSpeed);
            if (!isPhaseCreate && ShellSaveData.openShells.Contains(i)) shell.ShowAsOpened();
            else createdShells.Add(shell);
        }
        return NewTimeline().Insert(0, sceneElementsToScale.ScaleTo(Design.ZoomFor(Config.CurrentPhaseShellCount), 1).Ease(Ease.OutQuad));
    }

    protected void HideShells() => Shells.ForEach(static shell => shell.Hide());

    protected void SetCreatedShells(bool isClickable)
    {
        foreach (var shell in createdShells) shell.SetShellClickability(isClickable);
    }

    protected void HoldGame() => LockStateController.Lock(this, LockTypes.Animation);

    protected void ReleaseBoard()
    {
        LockStateController.Unlock(this);
        SetCreatedShells(true);
        LockInventories(false);
    }

    /// <summary>Lets the player go on after a pick. If the event has ended meanwhile, the mini-game closes.</summary>
    protected void EndReveal()
    {
        ReleaseBoard();
        UpdateTokenCount();
        IsBusy = false;
        if (!Config.IsAvailable) Leave();
    }

    protected void OfferTokens() => PopupOpener.Open(Wiring.TokenOffer);

    /// <summary>Opens the popup that congratulates the player on the completed game, and from which he leaves it.</summary>
    protected void Complete()
    {
        LockStateController.Unlock(this);
        Analytics.End(isCompleted: true);
        CompletedMiniGameId.Value = Wiring.MiniGameId;
        PopupOpener.Open(ID_Popup_MiniGameCompleted);
    }

    private void Pick(int index)
    {
        (IsBusy, clickedShellIndex) = (true, index);
        SetCreatedShells(false);
        createdShells.Remove(Picked);
        LockInventories(true);
        OnPicked(Picked);
        HoldGame();
        Wiring.RequestStep.Raise();
    }

    private void ResponseStep()
    {
        if (!Config.IsStepSuccess)
        {
            // The pick may have counted although it failed here, and even have ended the phase. Only the server knows.
            isBoardUnknown = true;
            PhaseGameEventChanged.Raise();
            return;
        }
        int outcome = IsKnown(Config.SelectedShellRewardType) ? Config.SelectedShellRewardType : ShellOutcome.Empty;
        if (outcome == ShellOutcome.PhaseWon) ShellSaveData.openShells.Clear();
        else ShellSaveData.openShells.Add(clickedShellIndex);
        ShowTokens(Wiring.Tokens.Value - (outcome == ShellOutcome.Token ? 1 : 0));
        Picked.BringToFront();
        Picked.SetReward(Config.SelectedShellReward, outcome);
        Reveal(outcome);
        Analytics.Step(outcome == ShellOutcome.PhaseWon, outcome == ShellOutcome.Token);
        Save();
    }

    /// <summary>Creates the board again after a pick has failed, from the server's current state. If the game is over, it closes.</summary>
    private void LayOutAgain()
    {
        if (!isBoardUnknown) return;
        isBoardUnknown = IsBusy = false;
        if (!Config.IsAvailable || !Config.IsInGame)
        {
            Leave();
            return;
        }
        RebuildUnfittingRecord();
        ShowPhasePrize();
        ProgressBar.InitialProgressBarUpdate();
        Begin(showsInfo: false);
        Save();
    }

    /// <summary>Creates a new list of opened shells if the saved list doesn't fit the server's data. Returns whether it did.</summary>
    private bool RebuildUnfittingRecord()
    {
        int mostHoles = Math.Min(ShellCount, Config.CurrentStep);
        if (ShellSaveData.id == Config.ConfigId && ShellSaveData.openShells.Count <= mostHoles) return false;
        ShellSaveData = new() { id = Config.ConfigId ?? "", openShells = [.. Enumerable.Range(0, Math.Max(0, mostHoles))] };
        return true;
    }

    private TShell GetFreeShellObjectFromPool()
    {
        if (Shells.Find(static shell => !shell.IsActive) is { } free) return free;
        var made = new TShell { Name = $"Shell{Shells.Count}", Picked = ShellClickedWithIndex };
        made.EmptyTextObject.Value = LocalizationManager.PearlGameEmpty();
        Shells.Add(made);
        sceneElementsToScale.Children.Add(made);
        return made;
    }

    private void LockInventories(bool isLocked)
    {
        UIInventory.UpdateOutsideLock(isLocked);
        UIInventory_GiftBox.UpdateOutsideLock(isLocked);
    }

    private void ShowTokens(int count)
    {
        if (count != shownTokens) TokenCounter.Show(shownTokens = count);
    }

    private void Leave()
    {
        IsBusy = IsLeaving = true;
        if (ReportsEarlyEnd) Analytics.End(isCompleted: false);
        Wiring.Leave.Raise();
    }
}

/// <summary>The variables and events of the pearl game or the treasure game, which have different names in each.</summary>
public sealed record PhaseGameWiring(
    string MiniGameId, IntVariable Tokens, StringVariable TokenOffer, GameEvent SceneInitializeCompleted, GameEvent Covered,
    GameEvent RequestStep, GameEvent ResponseStep, GameEvent ResponseConfig, GameEvent ShowInfoPopup, GameEvent Leave);
