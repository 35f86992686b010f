using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Tutorial;

/// The main tutorial: puts the game into the state in which its script plays without a server, and takes it out again.
/// Nothing of it is saved, so a game that is ended midway begins it anew.
public sealed partial class FirstPlay : Component
{
    private const int TutorialItemLevel = 2, RealItemLevel = 5;
    private const long RefillMilliseconds = 3_600_000;

    /// Building, farm, vehicle, statue.
    private static readonly StructurePrices Prices = new()
    {
        Building = Costs(60_000, 150_000), Farm = Costs(70_000, 120_000), Vehicle = Costs(90_000, 140_000), Statue = Costs(20_000, 80_000),
    };

    public BoolVariable IsTutorialActive = null!, IsTutorialCompleted = null!;
    public LongVariable PlayerCoin = null!, ServerTime = null!;
    public IntVariable PlayerEnergy = null!, BetMultiplier = null!;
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
    public GameEvent CheckAndDownloadPlayerData = null!;

    private TutorialSpinButtonController spinButton = null!;
    private bool isTutorialSkip, isDoneRequested;

    public required TutorialController Tutorial { get; init; }

    private RestaurantScreen Restaurant => RestaurantViewLocator.ObjectHeld!;
    private PanelHandlerTopBar TopBar => TopBarLocator.ObjectHeld!;

    [Hears("SceneOpenedFirstTime")]
    public void StartMainTutorial()
    {
        if (IsTutorialActive.Value) return;
        if (IsTutorialCompleted.Value)
        {
            Tutorial.ReleasePlayer();
            FirstTimeSceneOpeningPassedTutorial.Raise();
            return;
        }
        Tutorial.StartTutorial(Tutorials.Main, CreateSteps(), Finish);
        TutorialStarted.Raise();
        SetPlayerInitialValues();
        TutorialStartAdjustments();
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

    [Hears("ResponseTutorialDone")]
    public void ResponseTutorialDone()
    {
        if (isTutorialSkip) SceneLoader.LoadSplash();
    }

    private static StructureCost Costs(long firstStar, long secondStar) => new() { ["0"] = firstStar, ["122"] = secondStar };

    private T InScene<T>() where T : Component => Object.Parent!.GetAll<T>().First();

    private void SetPlayerInitialValues()
    {
        (PlayerStateHandler.IgnoresStates, isDoneRequested) = (true, false);
        (PlayerCoin.Value, PlayerEnergy.Value, BetMultiplier.Value) = (TutorialRules.StartCoins, TutorialRules.StartEnergy, 1);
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

        // No state of the server reaches the bar now, and it has to count what flies to it and to make way for the raids.
        TopBar.Enabled = true;
        InScene<SlotMachineInfoBarController>().UpdateEnergySilently();
        TutorialRivals.AnnounceFirstVictim();
        Tutorial.Overlay.ToggleTutorialInteractionButtons(true);

        var real = InScene<PlayButtonController>();
        real.HideButton();
        spinButton = new()
        {
            CanGetInput = Tutorial.IsCurrentStepStarted, CurrentButtonState = SpinButtonController.ButtonState.HalfClickable,
            Object = { Name = "TutorialSpinButton", Anchor = real.Object.Anchor, Position = real.Object.Position },
        };
        real.Object.Parent!.Children.Add(spinButton);
    }

    private void ReportDone()
    {
        if (isDoneRequested) return;
        isDoneRequested = true;
        Tutorial.Overlay.ToggleTutorialInteractionButtons(false);
        RequestTutorialDone.Raise();
    }

    /// The server has moved the player on: all that the script has overwritten is fetched or put back.
    private void TutorialEndAdjustments()
    {
        KitchenConfig.MaxItemLevel = RealItemLevel;
        TutorialRivals.RestoreRealVictim();
        RequestRestaurantPrices.Raise();
        RequestWildPayTableConfig.Raise();
        CheckAndDownloadPlayerData.Raise();
    }

    private void ShowRestaurant(int starsAnItem)
    {
        Restaurant.Buttons.SetAllMetaButtonsStarCounts(starsAnItem);
        Restaurant.ProgressBar.SetMaxStarCountToKitchenConfixMax();
        Restaurant.InitializeMetaScene();
    }

    private void Finish()
    {
        spinButton.Object.Destroy();
        InScene<PlayButtonController>().ShowButton();
        TopBar.TopbarInitializationForTutorialEnd();
        TutorialCompleted.Raise();
        FirstTimeSceneOpeningPassedTutorial.Raise();
    }
}
