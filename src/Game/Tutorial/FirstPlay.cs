using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Tutorial;

/// <summary>
/// The main tutorial. It prepares the game so that the tutorial's steps work without the server, and restores everything at the end.
/// </summary>
public sealed partial class FirstPlay : Component
{
    private const int TutorialItemLevel = 2, RealItemLevel = 5, RefillEnergy = 5;
    private const long RefillMilliseconds = 3_600_000;

    /// <summary>The step to which SoftSkipTutorial jumps: the finished restaurant.</summary>
    private const string TutorialSkipStep = "restaurant_complete";

    /// <summary>What the player pays in the tutorial for each star of the four items.</summary>
    private static readonly StructurePrices Prices = new()
    {
        Building = Costs(60_000, 150_000), Farm = Costs(70_000, 120_000), Vehicle = Costs(90_000, 140_000), Statue = Costs(20_000, 80_000),
    };

    public BoolVariable IsTutorialActive = null!, IsTutorialCompleted = null!;
    public LongVariable PlayerCoin = null!, ServerTime = null!;
    public IntVariable PlayerEnergy = null!, BetMultiplier = null!;
    public TutorialOptions TutorialOptions = null!;
    public VisiblePanels VisiblePanels = null!;
    public StringVariable ID_Offer_StarterPack = null!;
    public StringVariableListVariable StringVariableListLoginQueue = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public KitchenConfig KitchenConfig = null!, KitchenConfigTutorial = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public SceneLoader SceneLoader = null!;
    public TopBarLocator TopBarLocator = null!;
    public RestaurantViewLocator RestaurantViewLocator = null!;
    public TutorialRivals TutorialRivals = null!;
    public GameEvent TutorialStarted = null!, TutorialCompleted = null!, FirstTimeSceneOpeningPassedTutorial = null!;
    public GameEvent RequestTutorialDone = null!, RequestRestaurantPrices = null!, RequestWildPayTableConfig = null!;
    public GameEvent OpenMapViewAfterLevelAdvancement = null!;
    public LevelAdvance LevelAdvance = null!;

    private TutorialSpinButtonController spinButton = null!;
    private bool isTutorialSkip, isDoneRequested;

    public required TutorialController Tutorial { get; init; }

    private RestaurantScreen Restaurant => RestaurantViewLocator.ObjectHeld!;
    private PanelHandlerTopBar TopBar => TopBarLocator.ObjectHeld!;
    private MetaLevelCompleteAnimationController Party => InScene<MetaLevelCompleteAnimationController>();
    private SlotMachineInfoBarController InfoBar => InScene<SlotMachineInfoBarController>();

    /// <summary>The button that leads from the restaurant back to the slot machine. At this button the player learns to swipe.</summary>
    private SceneObject ButtonCore =>
        Object.Parent!.GetAll<BackToSlotButton>().First(button => button.Corner == Place.BottomLeft).Object.Find("BackToSlot")!;

    [Hears("SceneOpenedFirstTime")]
    public void StartTutorialAfterLogin() => StartMainTutorial();

    public void StartMainTutorial()
    {
        if (IsTutorialActive.Value) return;
        if (IsTutorialCompleted.Value)
        {
            ForgetProgress();
            Tutorial.ReleasePlayer();
            FirstTimeSceneOpeningPassedTutorial.Raise();
            return;
        }
        var progress = ReadProgress();
        tutorialSpinOutcomes.Clear();
        Tutorial.StartTutorial(Tutorials.Main, CreateSteps(), Finish);
        foreach (var (step, outcome) in tutorialSpinOutcomes) outcome.UsedTutorialIndex = Tutorial.IndexOf(step) + 1;
        TutorialStarted.Raise();
        SetPlayerInitialValues();
        TutorialStartAdjustments();
        if (TutorialOptions.DefaultTutorialIndexToStart != -1) ContinueAt(TutorialOptions.DefaultTutorialIndexToStart);
        else if (progress != null) GoOnFrom(progress);
    }

    public void StartTutorialFromSettings()
    {
        IsTutorialCompleted.Value = false;
        StartMainTutorial();
    }

    [Hears("OnButtonClickedSkipTutorial")]
    public void SkipTutorial()
    {
        if (isDoneRequested) return;
        isTutorialSkip = true;
        ReportDone();
    }

    /// <summary>Jumps to the tutorial's finished restaurant, without asking the server. Does nothing during a spin or a raid.</summary>
    public void SoftSkipTutorial()
    {
        if (!Tutorial.IsRunning(Tutorials.Main) || isDoneRequested || !IsSettled() || IsAway() || IsSlotSpinning.Value) return;
        int index = Tutorial.IndexOf(TutorialSkipStep);
        if (TutorialIndex.Value >= index) return;
        isTutorialSkip = false;
        VisiblePanels.Top?.HidePanel();
        Restaurant.Upgrades.SetPlayerMetaLevelForSkipTutorial();
        ShowRestaurant(TutorialItemLevel);
        Restaurant.Buttons.HideButtons();
        ContinueAt(index);
        Log.Write($"SoftSkipTutorial currentTutorialStep : {TutorialSkipStep}", TutorialController.LogFilter);
        TutorialContinuationAdjustments();
    }

    [Hears("ResponseTutorialDone")]
    public void ResponseTutorialDone()
    {
        LevelAdvance.IsAwaitingServer = false;
        if (isTutorialSkip) SceneLoader.Restart();
    }

    /// <summary>Gives the player new energy when its countdown has ended, as the server can't do that during the tutorial.</summary>
    [Hears("RequestPlayerState")]
    public void ReceivedPlayerStateEnergyRefill()
    {
        if (!PlayerStateHandler.IgnoresStates || CountdownDataPlayerEnergy.RemainingTimeCountdown > 0) return;
        PlayerEnergy.Value += RefillEnergy;
        CountdownDataPlayerEnergy.SetEndTime(ServerTime.Value + RefillMilliseconds);
        InfoBar.UpdateEnergyWithDelayWithoutScramble(0);
    }

    /// <summary>Lets the game use the server's states again, or ignore them.</summary>
    public void ToggleWebManagers(bool isOn) => PlayerStateHandler.IgnoresStates = !isOn;

    public void SetPlayerSpinOutcomeDataForCurrentIndex()
    {
        foreach (var (_, outcome) in tutorialSpinOutcomes.Where(spin => TutorialIndex.Value >= spin.Outcome.UsedTutorialIndex))
        {
            Log.Write($"Set OutcomeDataFor {outcome.SpinIndex}", TutorialController.LogFilter);
            outcome.UpdatePlayerValues();
        }
        ShowWallet();
    }

    /// <summary>Removes the starter offer from the popups after the login, as a new player shouldn't see an offer first.</summary>
    public void DisablePlayerStoreProductStarterPack() => StringVariableListLoginQueue.Value.Remove(ID_Offer_StarterPack);

    private static StructureCost Costs(long firstStar, long secondStar) => new() { ["0"] = firstStar, ["122"] = secondStar };

    private T InScene<T>() where T : Component => Object.Parent!.GetAll<T>().First();

    private void SetPlayerInitialValues()
    {
        ToggleWebManagers(false);
        isDoneRequested = false;
        PlayerCoin.Value = TutorialRules.StartCoins;
        PlayerEnergy.Value = TutorialRules.StartEnergy;
        BetMultiplier.Value = 1;
        CountdownDataPlayerEnergy.SetEndTime(ServerTime.Value + RefillMilliseconds);
        (ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId) = (ChefSkinPlayer.Corgi, 1001);
        KitchenConfigTutorial.SetPrices(new() { Prices = Prices });
        KitchenConfigTutorial.MaxItemLevel = TutorialItemLevel;
        KitchenConfig.UpdateValues(KitchenConfigTutorial);
    }

    private void TutorialStartAdjustments()
    {
        Restaurant.Upgrades.SetPlayerMetaLevelForTutorial(0);
        ShowRestaurant(TutorialItemLevel);
        TopBar.TopbarInitializationForTutorial();

        // The bar must count what flies to it and make way for raids. It can't show a state of the server now.
        TopBar.Enabled = true;
        InfoBar.UpdateEnergySilently();
        ButtonCore.IsActive = false;
        TutorialRivals.AnnounceFirstVictim();
        // They lie over the loading screen, which has yet to go.
        Invoke(() => Tutorial.Overlay.ToggleTutorialInteractionButtons(!isDoneRequested), SplashView.DoorSeconds);

        var real = InScene<PlayButtonController>();
        real.HideButton();
        spinButton = new()
        {
            CanGetInput = Tutorial.IsCurrentStepStarted, CurrentButtonState = SpinButtonController.ButtonState.HalfClickable,
            Object = { Name = "TutorialSpinButton", Anchor = real.Object.Anchor, Position = real.Object.Position },
        };
        real.Object.Parent!.Children.Add(spinButton);
    }

    private void ContinueAt(int index)
    {
        Tutorial.JumpTo(index);
        SetPlayerSpinOutcomeDataForCurrentIndex();
        InScene<SlotMachineController>().TutorialSetSavedStepOutcomeValues();
        InScene<ScreenSelectionController>().ChangeScreenToIndexWithoutAnim((int)Tutorial.CurrentTutorialStep!.TutorialScreenLocationIndex);
    }

    /// <summary>Sets the coins to what the player has at the tutorial's end, as if he had paid for the builds that he skipped.</summary>
    private void TutorialContinuationAdjustments()
    {
        PlayerCoin.Value = TutorialRules.EndCoins;
        TopBar.UpdateCoinWithoutEffect();
        TopBar.UpdateStar();
        spinButton.SetButtonStateHalfClickable();
        spinButton.Object.Layer = Layers.Pages;
    }

    private void ShowWallet()
    {
        TopBar.UpdateCoin();
        TopBar.UpdateStar();
        TopBar.UpdateShield();
        InfoBar.UpdateEnergyWithDelayWithoutScramble(0);
    }

    private void TravelOn()
    {
        LevelAdvance.Begin();
        LevelAdvance.IsAwaitingServer = true;
        OpenMapViewAfterLevelAdvancement.Raise();
    }

    /// <summary>Tells the server that the tutorial is over. The clouds hide the screen now, as the reply changes the restaurant.</summary>
    [Hears("DownloadAddressablesNewLevelMapCard")]
    public void ReportBehindClouds()
    {
        if (Tutorial.IsRunning(Tutorials.Main)) ReportDone();
    }

    private void ReportDone()
    {
        if (isDoneRequested) return;
        isDoneRequested = true;
        Tutorial.Overlay.ToggleTutorialInteractionButtons(false);
        RequestTutorialDone.Raise();
    }

    /// <summary>Restores what the tutorial has changed, or requests it from the server.</summary>
    private void TutorialEndAdjustments()
    {
        KitchenConfig.MaxItemLevel = RealItemLevel;
        TutorialRivals.RestoreRealVictim();
        RequestRestaurantPrices.Raise();
        RequestWildPayTableConfig.Raise();
    }

    private void ShowRestaurant(int starsAnItem)
    {
        Restaurant.Buttons.SetAllMetaButtonsStarCounts(starsAnItem);
        Restaurant.ProgressBar.SetMaxStarCountToKitchenConfigMax();
        Restaurant.InitializeMetaScene();
    }

    private void Finish()
    {
        ForgetProgress();
        spinButton.Object.Destroy();
        InScene<PlayButtonController>().ShowButton();
        ButtonCore.IsActive = true;
        TopBar.TopbarInitializationForTutorialEnd();
        DisablePlayerStoreProductStarterPack();
        TutorialCompleted.Raise();
        FirstTimeSceneOpeningPassedTutorial.Raise();
    }
}
