using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;
using static Bistro.Game.Tutorial.Steps;

namespace Bistro.Game.Tutorial;

/// <summary>The steps of the main tutorial. What its spins win and its builds cost must lead to the amounts in TutorialRules.</summary>
public sealed partial class FirstPlay
{
    private const int Building = 0, Statue = 3, EnergyWin = 10, LevelPrize = 50;
    private static readonly Vector2 AboveSpinButton = new(0, 215), OverReels = new(0, -130);
    private static readonly Vector2 InTheSky = new(0, -350), BelowVictim = new(0, -424), BelowLoot = new(0, -150);

    public TutorialSpins TutorialSpins = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public RaidLocator RaidLocator = null!;
    public LockStateController LockStateController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;
    public IntVariable ScreenIndex = null!, SpinEnergyAmount = null!, TutorialIndex = null!, LoginType = null!;
    public BoolVariable IsSlotSpinning = null!, IsWildSlotSpinning = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public GameEvent ChangeScreenToMeta = null!, ChangeScreenToMain = null!, SplashStartWildGame = null!;

    private readonly List<(string Step, TutorialSpinOutcomeData Outcome)> tutorialSpinOutcomes = [];

    private RaidDirector Raid => RaidLocator.ObjectHeld!;

    private TutorialStep[] CreateSteps() =>
    [
        Popup("welcome", IDToInstantiatorDictionary.Get<PanelHandlerTutorialWelcome>) with { StartDelay = 0.8f },
        Talk("intro", text: 1) with { DoesInfoTextHasTitle = true },
        Swipe("to_restaurant", text: 2, GamePage.Restaurant),
        Build("build_statue", text: 3, Statue) with { DoesInfoTextHasTitle = true },
        Swipe("to_slot", text: 4, GamePage.Slot),

        Spin("spin_coins", text: 5, Symbol.Coin, energy: 10, coins: 10_000, win: 10_000) with { DoesInfoTextHasTitle = true },
        Spin("spin_sacks", text: 6, Symbol.Sack, energy: 9, coins: 60_000, win: 50_000) with { StartDelay = 1.4f },
        Spin("spin_shield", text: 7, Symbol.Shield, energy: 8, coins: 60_000) with
        {
            StartDelay = 2.4f, MaskAnchoredPositionTarget = Part(TopBar.Object, "Coins"), MaskDeltaSize = new(250, 70),
        },
        Spin("spin_energy", text: 8, Symbol.Energy, energy: 7, coins: 60_000) with
        {
            MaskAnchoredPositionTarget = Part(TopBar.Object, "Shields"), MaskDeltaSize = new(170, 80),
        },

        Spin("spin_attack", text: 9, Symbol.Sabotage, energy: 16, coins: 120_000, TutorialRivals.SetSabotagePlayerInfoSuccess1) with
        {
            MaskAnchoredPositionTarget = () => InfoBar.Object, MaskDeltaSize = new(420, 130),
            InfoPanelAnchoredPosition = OverReels,
        },
        Aim("attack", text: 10),
        ComeHome("attack_win"),
        Swipe("to_restaurant_with_loot", text: 11, GamePage.Restaurant),
        Build("build_building", text: 12, Building),
        Swipe("to_slot_again", text: 13, GamePage.Slot),

        Spin("spin_wild", text: 14, Symbol.Food, energy: 15, coins: 316_000, TutorialSpins.SetWildResultArrayForTutorial),
        Talk("wild_intro", text: 15) with
        {
            DoesInfoTextHasTitle = true, StartsWhen = IsAway, TapToContinueTextAnchoredPosition = null, CanContinueFromStep = false,
            EndActions = BeginWildGame,
        },
        PlayWildGame("wild"),

        Spin("spin_blocked_attack", text: 16, Symbol.Sabotage, energy: 14, coins: 336_000, TutorialRivals.SetSabotagePlayerInfoFail2),
        Aim("blocked_attack", text: 17),
        ComeHome("blocked_attack_win"),
        Spin("spin_heist", text: 18, Symbol.Heist, energy: 13, coins: 792_000, TutorialRivals.SetHeistPlayerInfoSuccess1),
        OpenCases("heist", text: 19),
        ComeHome("heist_win"),
        Talk("praise", text: 20) with { StartDelay = 0.8f },
        Spin("spin_failed_heist", text: 21, Symbol.Heist, energy: 12, coins: 792_000, TutorialRivals.SetHeistPlayerInfoFail2),
        OpenCases("failed_heist", text: 19),
        ComeHome("failed_heist_end"),

        Swipe("to_restaurant_rich", text: 22, GamePage.Restaurant),
        BuildAll("build_all", text: 23),
        new("restaurant_complete")
        {
            StartsWhen = () => !Restaurant.Upgrades.IsBusy, StartActions = () => Party.StartAnimationForTutorial(LevelPrize),
            Reachable = () => Party.Object.Find("NextLevel"), EndsWhen = () => !Party.IsActive, EndActions = ChangeScreenToMain.Raise,
            TutorialScreenLocationIndex = GamePage.Restaurant,
        },
        Talk("level_prize", text: 34) with
        {
            IsBackgroundEnabled = false, InfoPanelAnchoredPosition = OverReels, StartsWhen = IsAtSlot, StartActions = PayLevelPrize,
            StepInputDelay = 1.5f,
        },
        Talk("ask_name", text: 25) with { StartsWhen = IsAtSlot, StartActions = PassIfNamed },
        Popup("profile", IDToInstantiatorDictionary.Get<PanelHandlerProfile>) with { StartDelay = 0.25f },
        new("done") { StartActions = TravelOn, EndEvent = "ResponseTutorialDone", CanContinueFromStep = false },
        new("next_level") { StartActions = TutorialEndAdjustments, EndEvent = "ResponseRestaurantPrices", CanContinueFromStep = false },
        Talk("farewell", text: 26) with
        {
            StartsWhen = () => !LevelAdvance.IsUnderWay && IsAtSlot(), StartDelay = 0.5f,
            StartActions = () => ShowRestaurant(RealItemLevel),
        },
    ];

    private bool IsSettled() => TransitionStateMachine.Current == null && !LockStateController.IsShowRunning();

    private bool IsAtSlot() => IsSettled() && CurrentGameState.Value == GameStateCore && ScreenIndex.Value == (int)GamePage.Slot;

    private bool IsInRestaurant() => IsSettled() && ScreenIndex.Value == (int)GamePage.Restaurant;

    private bool IsAway() => TransitionStateMachine.Current == null && CurrentGameState.Value != GameStateCore;

    private TutorialStep Swipe(string name, int text, GamePage page) => Say(name, text) with
    {
        StartsWhen = IsSettled,
        StartDelay = 0.3f,
        ExpectedActionToEndStep = ExpectedActionType.Swipe,
        SwipeDirection = page == GamePage.Restaurant ? -1 : 1,
        InfoPanelAnchoredPosition = new(0, 470),
        TutorialScreenLocationIndex = page == GamePage.Restaurant ? GamePage.Slot : GamePage.Restaurant,
        EndActions = (page == GamePage.Restaurant ? ChangeScreenToMeta : ChangeScreenToMain).Raise,
    };

    private TutorialStep Build(string name, int text, int item) => Say(name, text) with
    {
        StartsWhen = IsInRestaurant,
        ExpectedActionToEndStep = ExpectedActionType.WorldObjectClick,
        TargetObject = () => Restaurant.Buttons[item],

        // A larger hole would also show a part of the path beside the statue.
        MaskDeltaSize = new(212, 100),
        TutorialScreenLocationIndex = GamePage.Restaurant,
        StartActions = () => Tutorial.Copies.ToggleSingleMetaButton(item),
    };

    /// <summary>A step of the tutorial in which the player builds everything, in any order. He has enough coins for that.</summary>
    private TutorialStep BuildAll(string name, int text) => Say(name, text) with
    {
        StartsWhen = IsInRestaurant,
        InfoPanelAnchoredPosition = InTheSky,
        HaveChefOnPopup = false,
        TutorialScreenLocationIndex = GamePage.Restaurant,
        EndsWhen = () => Restaurant.Upgrades.PlayerStar.Value == TutorialRules.EndStars,
        StartActions = () =>
        {
            Tutorial.Copies.ToggleAvailableMetaButtons();
            Tutorial.Copies.RepositionPointerTargetForMetaBuild();
        },
    };

    /// <summary>A tutorial spin with three equal symbols. "energy" is what is left when the reels turn, "coins" the final amount.</summary>
    private TutorialStep Spin(string name, int text, int symbol, int energy, int coins, Action? prepare = null, int win = 0)
    {
        var outcome = TutorialSpins.Outcome(name, symbol, win, coins, energy);
        tutorialSpinOutcomes.Add((name, outcome));
        outcome.SpinIndex = tutorialSpinOutcomes.Count;
        return Say(name, text) with
        {
            StartsWhen = IsAtSlot,
            StartDelay = 0.5f,
            ExpectedActionToEndStep = ExpectedActionType.TutorialSpinResult,
            TargetObject = () => spinButton,
            Reachable = () => spinButton,
            MaskDeltaSize = new(330, 170),
            InfoPanelAnchoredPosition = AboveSpinButton,
            StartActions = () => OfferSpin(outcome),
            EndActions = () =>
            {
                prepare?.Invoke();
                Present(symbol, outcome);
            },
        };
    }

    /// <summary>Lets the player press the spin button, which lies above the tutorial's dark screen.</summary>
    private void OfferSpin(TutorialSpinOutcomeData outcome)
    {
        spinButton.SetButtonStateClickable();
        spinButton.Object.Layer = Layers.Tutorial + 1;
        spinButton.ButtonActions = () =>
        {
            Tutorial.HideStep();
            spinButton.Object.Layer = Layers.Pages;
            InScene<SlotMachineController>().TutorialDesignatedSpin(outcome);
            InfoBar.UpdateEnergyWithDelayWithoutScramble(0);
        };
    }

    /// <summary>Shows the prize of a tutorial spin, as the game does for a real one.</summary>
    private void Present(int symbol, TutorialSpinOutcomeData outcome)
    {
        outcome.UpdatePlayerValues();
        SpinEnergyAmount.Value = symbol == Symbol.Energy ? EnergyWin : 0;
        PlayerEnergy.Value += SpinEnergyAmount.Value;
        var result = symbol switch
        {
            Symbol.Shield => SpinResultHolder.SpinResultShield,
            Symbol.Energy => SpinResultHolder.SpinResultEnergy,
            Symbol.Sabotage => SpinResultHolder.SpinResultSabotage,
            Symbol.Heist => SpinResultHolder.SpinResultHeist,
            _ => SpinResultHolder.SpinResultCoin,
        };

        // Here the chef introduces the wild game, so it has no start card.
        if (symbol != Symbol.Food)
        {
            result.ResultEvent.Raise();
            return;
        }
        InScene<MainOutcomeBoard>().Write("WILD");
        Invoke(SplashStartWildGame.Raise, 1);
    }

    private TutorialStep Aim(string name, int text) => InRaid(name, text) with
    {
        ExpectedActionToEndStep = ExpectedActionType.WorldObjectClick,
        TargetObject = () => Raid.Sabotage.Crosshairs[Building],
        StartActions = () => Tutorial.Copies.ToggleSabotageObjects(true),
    };

    private TutorialStep OpenCases(string name, int text) => InRaid(name, text) with
    {
        InfoPanelAnchoredPosition = BelowLoot,
        EndsWhen = () => TutorialRivals.OpenedCases == TutorialRivals.CasesToOpen,
        StartActions = () =>
        {
            Tutorial.Copies.ToggleHeistObjects(true);
            Tutorial.Copies.RepositionPointerTargetForTutorialHeist();
        },
    };

    /// <summary>A step of the tutorial during a raid. Its text is short and low, so that it doesn't cover the restaurant.</summary>
    private TutorialStep InRaid(string name, int text) => Say(name, text) with
    {
        InfoPanelAnchoredSize = new(580, 86),
        StartsWhen = IsAway,
        CanContinueFromStep = false,
        InfoPanelAnchoredPosition = BelowVictim,
        HaveChefOnPopup = false,
    };

    private TutorialStep ComeHome(string name) =>
        new(name) { Reachable = () => Raid.Overlay.Object.Find("RaidTap"), EndsWhen = IsAtSlot, CanContinueFromStep = false };

    /// <summary>Presses the wild game's spin button if the player has tapped it to continue, so that he needn't do so twice.</summary>
    private void BeginWildGame()
    {
        if (FindOnScreen("WildSpinButton") is not { } button || !button.Contains(Game.Input.Pointer.Start)) return;
        var key = button.GetAll<PlayButtonWild>().First();
        key.OnPointerDown();
        key.OnPointerUp();
    }

    private TutorialStep PlayWildGame(string name)
    {
        SceneObject? button = null, onward = null;
        return new(name)
        {
            StartActions = () => (button, onward) = (FindOnScreen("WildSpinButton"), FindOnScreen("WildContinue")),
            TargetObject = () => TutorialSpins.WildFoodCounter.Value > 0 && !IsWildSlotSpinning.Value ? button : null,
            Reachable = () => onward is { IsLive: true } ? onward : button, EndsWhen = IsAtSlot, CanContinueFromStep = false,
        };
    }

    private SceneObject? FindOnScreen(string name) =>
        Game.Scenes.Loaded.Select(scene => scene.Find(name)).FirstOrDefault(found => found != null);

    /// <summary>Leaves out the question for the player's name if he has one from Facebook, as he couldn't answer it.</summary>
    private void PassIfNamed()
    {
        if (LoginType.Value == LoginTypes.SocialNetwork) Tutorial.JumpTo(TutorialIndex.Value + 1);
    }

    private void PayLevelPrize()
    {
        PlayerEnergy.Value = TutorialRules.EndEnergy;
        InScene<WebPendingRewardManager>().AddPendingEnergy50Reward();
    }
}
