using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;
using static Bistro.Game.Tutorial.Steps;

namespace Bistro.Game.Tutorial;

/// The script. What its spins win and its builds cost adds up to the end that TutorialRules names.
public sealed partial class FirstPlay
{
    private const int Building = 0, Statue = 3, EnergyWin = 10, LevelPrize = 50;
    private static readonly Vector2 AboveSpinButton = new(0, 215), BelowRestaurant = new(0, 420);

    public TutorialSpins TutorialSpins = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public RaidLocator RaidLocator = null!;
    public LockStateController LockStateController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;
    public IntVariable ScreenIndex = null!, SpinEnergyAmount = null!;
    public BoolVariable IsWildSlotSpinning = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public GameEvent ChangeScreenToMeta = null!, ChangeScreenToMain = null!, SplashStartWildGame = null!;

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
        Spin("spin_shield", text: 7, Symbol.Shield, energy: 8, coins: 60_000) with { StartDelay = 2.4f },
        Spin("spin_energy", text: 8, Symbol.Energy, energy: 7, coins: 60_000),

        Spin("spin_attack", text: 9, Symbol.Sabotage, energy: 16, coins: 120_000, TutorialRivals.SetSabotagePlayerInfoSuccess1),
        Aim("attack", text: 10) with { DoesInfoTextHasTitle = true },
        ComeHome("attack_win"),
        Swipe("to_restaurant_with_loot", text: 11, GamePage.Restaurant),
        Build("build_building", text: 12, Building),
        Swipe("to_slot_again", text: 13, GamePage.Slot),

        Spin("spin_wild", text: 14, Symbol.Food, energy: 15, coins: 316_000, TutorialSpins.SetWildResultArrayForTutorial),
        Talk("wild_intro", text: 15) with { DoesInfoTextHasTitle = true, StartsWhen = IsAway, StartDelay = 0.8f },
        PlayWildGame("wild"),

        Spin("spin_blocked_attack", text: 16, Symbol.Sabotage, energy: 14, coins: 336_000, TutorialRivals.SetSabotagePlayerInfoFail2),
        Aim("blocked_attack", text: 17),
        ComeHome("blocked_attack_win"),
        Spin("spin_heist", text: 18, Symbol.Heist, energy: 13, coins: 792_000, TutorialRivals.SetHeistPlayerInfoSuccess1),
        OpenCases("heist", text: 19) with { DoesInfoTextHasTitle = true },
        ComeHome("heist_win"),
        Talk("praise", text: 20) with { StartDelay = 0.8f },
        Spin("spin_failed_heist", text: 21, Symbol.Heist, energy: 12, coins: 792_000, TutorialRivals.SetHeistPlayerInfoFail2),
        OpenCases("failed_heist", text: 19),
        ComeHome("failed_heist_end"),

        Swipe("to_restaurant_rich", text: 22, GamePage.Restaurant),
        BuildAll("build_all", text: 23),
        Talk("restaurant_complete", text: 24) with
        {
            DoesInfoTextHasTitle = true, IsBackgroundEnabled = false, InfoPanelAnchoredPosition = BelowRestaurant,
            StartsWhen = () => !Restaurant.Upgrades.IsBusy, StartActions = () => Object.PlaySound("TutorialDone"),
            EndActions = ChangeScreenToMain.Raise,
        },
        new("level_prize") { StartsWhen = IsAtSlot, StartActions = PayLevelPrize, EndsWhen = IsAtSlot },
        Talk("ask_name", text: 25),
        Popup("profile", IDToInstantiatorDictionary.Get<PanelHandlerProfile>),
        new("done") { StartActions = ReportDone, EndEvent = "ResponseTutorialDone" },
        new("next_level") { StartActions = TutorialEndAdjustments, EndEvent = "ResponseRestaurantPrices" },
        Talk("farewell", text: 26) with { StartDelay = 0.8f, StartActions = () => ShowRestaurant(RealItemLevel) },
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
        EndActions = (page == GamePage.Restaurant ? ChangeScreenToMeta : ChangeScreenToMain).Raise,
    };

    private TutorialStep Build(string name, int text, int item) => Say(name, text) with
    {
        StartsWhen = IsInRestaurant,
        ExpectedActionToEndStep = ExpectedActionType.WorldObjectClick,
        TargetObject = () => Restaurant.Buttons[item],
        MaskDeltaSize = new(230, 130),
        StartActions = () => Tutorial.Copies.Cover(
            index => index == item ? Restaurant.Buttons[item] : null, _ => Tutorial.Receive(ExpectedActionType.WorldObjectClick)),
        EndActions = () => Restaurant.Upgrades.UpgradeMetaAtIndexForTutorial(item),
    };

    /// In any order: the coins are enough for all.
    private TutorialStep BuildAll(string name, int text) => Say(name, text) with
    {
        StartsWhen = IsInRestaurant,
        TargetObject = () => Tutorial.Copies.First,
        InfoPanelAnchoredPosition = new(0, -370),
        HaveChefOnPopup = false,
        EndsWhen = () => Restaurant.Upgrades.PlayerStar.Value == TutorialRules.EndStars,
        StartActions = () => Tutorial.Copies.Cover(
            item => Restaurant.Buttons[item] is { CurrentButtonAnimationState: ObjectAnimationState.Idle } button ? button : null,
            Restaurant.Upgrades.UpgradeMetaAtIndexForTutorial),
    };

    /// Three of a symbol. Energy is what is left when the reels turn, coins what the player has when all is over.
    private TutorialStep Spin(string name, int text, int symbol, int energy, int coins, Action? prepare = null, int win = 0)
    {
        var outcome = TutorialSpins.Outcome(name, symbol, win, coins, energy);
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

    private void OfferSpin(TutorialSpinOutcomeData outcome)
    {
        spinButton.CurrentButtonState = SpinButtonController.ButtonState.Clickable;
        spinButton.ButtonActions = () =>
        {
            Tutorial.Overlay.HideTutorialPanels();
            InScene<SlotMachineController>().TutorialDesignatedSpin(outcome);
            InScene<SlotMachineInfoBarController>().UpdateEnergyWithDelayWithoutScramble(0);
        };
    }

    /// The game shows the prize as it would show a real one. The top bar learns of a raid's coins on the way back.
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

        // The chef introduces the wild game himself, in place of its start card.
        if (symbol == Symbol.Food) Invoke(SplashStartWildGame.Raise, 1);
        else result.ResultEvent.Raise();
    }

    private TutorialStep Aim(string name, int text) => InRaid(name, text) with
    {
        ExpectedActionToEndStep = ExpectedActionType.WorldObjectClick,
        StartActions = () => Tutorial.Copies.Cover(item => Raid.Sabotage.Crosshairs[item], item =>
        {
            TutorialRivals.Attack(item);
            Tutorial.Receive(ExpectedActionType.WorldObjectClick);
        }),
    };

    private TutorialStep OpenCases(string name, int text) => InRaid(name, text) with
    {
        EndsWhen = () => TutorialRivals.OpenedCases == TutorialRivals.CasesToOpen,
        StartActions = () => Tutorial.Copies.Cover(TutorialRivals.ClosedCase, TutorialRivals.OpenCase),
    };

    private TutorialStep InRaid(string name, int text) => Say(name, text) with
    {
        StartsWhen = IsAway,
        TargetObject = () => Tutorial.Copies.First,
        InfoPanelAnchoredPosition = new(0, -370),
        HaveChefOnPopup = false,
    };

    private TutorialStep ComeHome(string name) =>
        new(name) { Reachable = () => Raid.Overlay.Object.Find("RaidContinue"), EndsWhen = IsAtSlot };

    private TutorialStep PlayWildGame(string name)
    {
        SceneObject? button = null, onward = null;
        return new(name)
        {
            StartActions = () => (button, onward) = (FindOnScreen("WildSpinButton"), FindOnScreen("WildContinue")),
            TargetObject = () => TutorialSpins.WildFoodCounter.Value > 0 && !IsWildSlotSpinning.Value ? button : null,
            Reachable = () => onward is { IsLive: true } ? onward : button, EndsWhen = IsAtSlot,
        };
    }

    private SceneObject? FindOnScreen(string name) =>
        Game.Scenes.Loaded.Select(scene => scene.Find(name)).FirstOrDefault(found => found != null);

    private void PayLevelPrize()
    {
        PlayerEnergy.Value += SpinEnergyAmount.Value = LevelPrize;
        SpinResultHolder.SpinResultEnergy.ResultEvent.Raise();
    }
}
