/*
 * Plays the server's part in the shell game through shared variables: a request writes the new
 * state, and a response event then tells listeners to read it. The base class deals a new game and
 * takes steps, and answers quitting, paying and giving up at once. Its two subclasses differ in
 * when they answer a new game or a step. Deal has to run before the first TakeStep, which needs
 * the dealt steps.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Replaces the server for the shell game in developer scenes. The game has eight steps and no bomb.</summary>
public abstract class ShellGameResponder : Component
{
    private const int StepCount = 8;

    public ShellGameData ShellGameData = null!;
    public IntVariable ShellGameCurrentStep = null!;
    [Asset("RewardDataShellGameTotalReward")]
    public RewardDataVariable ShellGameCurrentRewardData = null!;
    public LongVariable ShellGameOfferAmount = null!;
    public BoolVariable ShellGameCanPassBombWithAd = null!;
    public Transitions Transitions = null!;
    public GameEvent ResponseShellGame = null!, ResponseShellGameStep = null!, ResponseShellGameQuitWithRewards = null!;
    public GameEvent ResponseShellGamePayOffer = null!, ResponseShellGameGiveUp = null!;

    [Hears("SplashStartShellGame")]
    public void Enter() => Transitions.Play(TransitionType.GoingFromAnyPlaceToShellGame);

    [Hears("RequestShellGameQuitWithRewards")]
    public void RequestShellQuitWithRewards() => ResponseShellGameQuitWithRewards.Raise();

    [Hears("RequestShellGamePayOffer")]
    public void RequestShellGamePayOffer() => ResponseShellGamePayOffer.Raise();

    [Hears("RequestShellGameGiveUp")]
    public void RequestShellGameGiveUp() => ResponseShellGameGiveUp.Raise();

    /// <summary>
    /// Only writes the state and raises nothing, so that each subclass can choose when the answer
    /// follows. At step 0, no card has been taken yet.
    /// </summary>
    protected void Deal()
    {
        var data = ShellGameData;
        (ShellGameCurrentStep.Value, ShellGameCurrentRewardData.Value) = (0, new());
        (data.LastStep, data.Status, data.CurrentStepIndex, data.IsLastStep, data.IsAccepted) = (StepCount, 1, 0, false, true);
        (data.Jackpot, data.BonusSteps) = (MadeUp.CreateEnergyReward(1000), [1, 6]);
        data.CurrentTopReward = new("TestShellGameTop", 0, [MadeUp.CreateCoinReward(990_000)]);
        // Without this, a second game would put its eight steps behind the old ones, and the
        // indexes 0 to 7 would still lead to the old cards.
        data.Steps.Clear();
        for (int i = 0; i < StepCount; i++) data.Steps.Add(new(Card(), [Card(), Card(), Card()]));

        RewardDataObject Card() => MadeUp.RandomizeReward(Game.Random);
    }

    protected void TakeStep()
    {
        // The step counts from 1 to 8, the index from 0 to 7: after step 3 come step 4 and index
        // 3. Min holds the step at 8, so that a further request can't push the index past the last
        // dealt step.
        int step = ShellGameCurrentStep.Value = Math.Min(ShellGameCurrentStep.Value + 1, StepCount);
        (ShellGameData.CurrentStepIndex, ShellGameData.IsLastStep) = (step - 1, step == StepCount);
        // The same reward object grows during a game: after three steps, its Id is TestShellGame3
        // and it holds three cards.
        ShellGameCurrentRewardData.Value.Id = $"TestShellGame{step}";
        ShellGameCurrentRewardData.Value.ContainedRewards.Add(ShellGameData.CurrentStepData.ChosenCard);
        (ShellGameOfferAmount.Value, ShellGameCanPassBombWithAd.Value) = (0, true);
    }
}

/// <summary>Answers after a while and locks the screen meanwhile, as the real manager does.</summary>
public sealed class TestShellGameManager : ShellGameResponder
{
    public LockStateController LockStateController = null!;

    [Hears("RequestShellGame")]
    public void RequestShellGame()
    {
        Deal();
        LockStateController.Lock(this, LockTypes.WebRequestUpgrade);
        Invoke(ResponseHandlerShellGame, 1);
    }

    [Hears("RequestShellGameStep")]
    public void RequestShellGameStep()
    {
        TakeStep();
        LockStateController.Lock(this, LockTypes.WebRequestUpgrade);
        Invoke(ResponseHandlerShellGameStep, 0.2f);
    }

    private void ResponseHandlerShellGame() => Respond(ResponseShellGame);

    private void ResponseHandlerShellGameStep() => Respond(ResponseShellGameStep);

    private void Respond(GameEvent response)
    {
        // The lock was taken in this component's name, so it is released with the same object, and
        // before the event, so that listeners don't run under it.
        LockStateController.Unlock(this);
        response.Raise();
    }
}

/// <summary>Answers at once, before the request returns.</summary>
public sealed class TestShellGame : ShellGameResponder
{
    [Hears("RequestShellGame")]
    public void RequestShellGame()
    {
        Deal();
        ResponseShellGame.Raise();
    }

    [Hears("RequestShellGameStep")]
    public void RequestStep()
    {
        TakeStep();
        ResponseShellGameStep.Raise();
    }

    public void IncreaseStepIndex() => ShellGameData.CurrentStepIndex++;

    protected override void Start() => Invoke(() => ShellGameCurrentStep.Value = 1, 0.2f);
}
