/*
 * Stands between the game's events and the server. Each request event leads to one call of Ask,
 * whose handler checks the reply and writes it into ShellGameData and the shared variables, and
 * the matching response event tells the controller to read them. A handler that rejects a reply to
 * a start or a pick leaves IsAccepted false, which is how the controller learns of the failure.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Sends the requests of the shell game, and writes the server's answers into ShellGameData.</summary>
public sealed class WebShellGameManager : WebPickGameManager
{
    /// <summary>
    /// A reply with more steps than this is rejected as a whole.
    /// </summary>
    private const int MostSteps = 100;

    public ShellGameData ShellGameData = null!;
    public IntVariable ShellGameCurrentStep = null!;
    public BoolVariable IsShellGameActive = null!;
    public BoolVariable ShellGameIsBomb = null!, ShellGameCanPassBombWithAd = null!, ShellGameIsOfferPaid = null!;
    public LongVariable ShellGameOfferAmount = null!;
    public RewardDataVariable RewardDataShellGameTotalReward = null!;
    public GameEvent ResponseShellGame = null!, ResponseShellGameStep = null!, ResponseShellGameQuitWithRewards = null!;
    public GameEvent ResponseShellGameGiveUp = null!, ResponseShellGamePayOffer = null!, ResponseShellRewardAdsOffer = null!;
    public GameEvent ShellGameStepAchievementTrack = null!, ShellGameCompletionAchievementTrack = null!;

    [Hears("SplashStartShellGame")]
    public void Enter() => Transitions.Play(TransitionType.GoingFromAnyPlaceToShellGame);

    /// <summary>Starts the shell game. Don't call this after its end: if the player has won several games, the next would start.</summary>
    [Hears("RequestShellGame")]
    public void RequestShellGame()
    {
        // Cleared before asking, so that a rejected reply can't be taken for the acceptance of an
        // earlier one.
        ShellGameData.IsAccepted = false;
        Ask<GetShellGameResponse>("shell-game/get", 1, ResponseHandlerShellGame, ResponseShellGame);
    }

    [Hears("RequestShellGameStep")]
    public void RequestStep()
    {
        // The bomb flag is cleared as well, so that the last pick's bomb doesn't outlive it. The
        // handler sets it again from the reply.
        ShellGameData.IsAccepted = ShellGameIsBomb.Value = false;
        Ask<StepResponseV2Dto>("shell-game/step", 2, ResponseHandlerStep, ResponseShellGameStep);
    }

    [Hears("RequestShellGameQuitWithRewards")]
    public void RequestQuitWithRewards() => Ask<ShellQuitResponse>(
        "shell-game/quit-with-rewards", 2, TakeEnd, ResponseShellGameQuitWithRewards);

    [Hears("RequestShellGameGiveUp")]
    public void RequestGiveUp() => Ask<ShellQuitResponse>("shell-game/give-up", 2, TakeEnd, ResponseShellGameGiveUp);

    [Hears("RequestShellGamePayOffer")]
    public void RequestPayOffer() => Ask<PayOfferResponse>("shell-game/pay-offer", 2, ResponseHandlerPayOffer, ResponseShellGamePayOffer);

    [Hears("AcceptedRewardAd")]
    public void ObserveAcceptedRewardedAd() =>
        ClaimAd(AdPlacements.ShellGameBomb, reply => TakePayment(reply.IsSuccess && reply.IsPaid), ResponseShellRewardAdsOffer);

    private void ResponseHandlerShellGame(GetShellGameResponse reply)
    {
        // A current step equal to the last step passes: the game is then complete, and
        // InitializeGame asks for the rewards.
        if (!reply.IsSuccess || reply.LastStep > MostSteps || reply.CurrentStep > reply.LastStep) return;
        var data = ShellGameData;
        data.Steps.Clear();
        (data.Type, data.Status, data.CurrentStepIndex, data.LastStep) = (reply.Type, reply.Status, reply.CurrentStep, reply.LastStep);
        (data.CurrentBombCount, data.IsLastStep, data.IsAccepted) = (0, false, true);
        (data.Jackpot, data.BonusSteps) = (reply.Jackpot, reply.BonusSteps ?? []);
        data.CurrentTopReward = Bundles.Of("shell_game_reward_0", reply.CurrentStepMaxReward);
        (ShellGameCurrentStep.Value, ShellGameIsBomb.Value) = (reply.CurrentStep + 1, reply.IsBomb);
        // After a failed request the game is still active, and the rewards won so far are kept.
        if (!IsShellGameActive.Value) RewardDataShellGameTotalReward.Value = new RewardData();
    }

    private void ResponseHandlerStep(StepResponseV2Dto reply)
    {
        var data = ShellGameData;
        int step = reply.CurrentStep;
        // Only an answer for the step being played is accepted: with 4 steps completed it must be
        // for step 5. The index is not advanced here, because the controller still needs it to
        // open the cards, and ContinueToNextStep advances it later.
        if (!reply.IsSuccess || step != data.CurrentStepIndex + 1) return;
        while (data.Steps.Count < step) data.Steps.Add(new(new(), []));
        // The loop above has filled the gaps. A player who resumes at step 5 has an empty list, so
        // five blank entries are added and the one at index 4 is replaced.
        data.Steps[step - 1] = new(reply.ChosenCard ?? new(), reply.OtherCards ?? []);
        (data.IsLastStep, data.IsAccepted) = (reply.IsLastStep, true);
        if (reply.IsBomb) data.CurrentBombCount++;
        data.CurrentTopReward = Bundles.Of($"shell_game_reward_{step}", reply.CurrentStepMaxReward);
        (ShellGameCurrentStep.Value, ShellGameIsBomb.Value) = (step, reply.IsBomb);
        (ShellGameOfferAmount.Value, ShellGameCanPassBombWithAd.Value) = (reply.Offer ?? -1, reply.AdOffer);
        // The same object is changed in place, the one that InitializeGame passed to the
        // inventory. Its Id uses the old number of rewards, since the right side is evaluated
        // first: with 2 old rewards at step 3 it ends in "2_step_3".
        var total = RewardDataShellGameTotalReward.Value;
        (total.Id, total.ContainedRewards) = ($"shell_game_total_reward_{total.ContainedRewards.Count}_step_{step}", reply.Rewards ?? []);
    }

    private void ResponseHandlerPayOffer(PayOfferResponse reply)
    {
        TakePayment(reply.IsSuccess && reply.IsPaid);
        PlayerStateHandler.Apply(reply.State);
    }

    /// <summary>
    /// An unpaid offer leaves the bomb in force, and GoOnAfterBomb reads that flag to decide
    /// whether play goes on.
    /// </summary>
    private void TakePayment(bool isPaid) => (ShellGameIsOfferPaid.Value, ShellGameIsBomb.Value) = (isPaid, !isPaid);

    private void TakeEnd(ShellQuitResponse reply)
    {
        // The player state is applied even if the reply reports no success. Only the tracking
        // below depends on that.
        PlayerStateHandler.Apply(reply.State);
        ShellGameData.IsCompleted = ShellGameCurrentStep.Value == ShellGameData.LastStep;
        if (!reply.IsSuccess) return;
        var completed = ShellGameData.IsLastStep ? ShellGameCompletionAchievementTrack : null;
        // After the last step the index was not advanced, so with 10 steps it is 9, and 10 is
        // passed on.
        TrackRun(ShellGameData.CurrentStepIndex + 1, ShellGameStepAchievementTrack, completed);
    }
}
