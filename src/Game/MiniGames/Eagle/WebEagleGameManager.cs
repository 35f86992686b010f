/*
 * Runs the eagle game's talk with the server: each request method passes Ask or ClaimAd a callback
 * for the reply and a response event. The callbacks write into EagleGameConfig, which the other
 * game code shares, and TakeStep hands over to TakeSnake or TakeCups depending on what was picked.
 * IsAccepted is cleared before a start or step request and set again only by a usable reply, so it
 * tells whether the config holds a fresh answer. Enter must come before the first start request,
 * because it marks the reply as a new run.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Sends the requests of the eagle game, and writes the server's answers into EagleGameConfig.</summary>
public sealed class WebEagleGameManager : WebPickGameManager
{
    private const int ApiVersion = 1, MostCups = 5;

    public EagleGameConfig EagleGameConfig = null!;
    public EagleGameAnalytics EagleGameAnalytics = null!;
    public BoolVariable EagleGameIsOfferPaid = null!, EagleGameIsOfferInDiamonds = null!;
    public GameEvent ResponseEagleGameConfig = null!, ResponseEagleGameStep = null!, ResponseEagleGameQuit = null!;
    public GameEvent ResponseEagleGamePayOffer = null!, ResponseEagleGameAdWatchPayOffer = null!;
    public GameEvent EagleGameStepAchievementTrack = null!, EagleGameCompletionAchievementTrack = null!;

    /// <summary>
    /// Set by Enter and cleared by the first accepted start reply. A refused reply leaves it set,
    /// so a repeated request still counts as the entry.
    /// </summary>
    private bool isEntering;

    private EagleGameConfig.StepData Current => EagleGameConfig.CurrentStepData;
    private EagleGameConfig.StepResult Result => EagleGameConfig.CurrentStepResult;

    [Hears("SplashStartEagleGame")]
    public void Enter()
    {
        isEntering = true;
        Transitions.Play(TransitionType.GoingFromAnyPlaceToEagleGame);
    }

    [Hears("RequestEagleGameConfig")]
    public void RequestEagleGameConfig()
    {
        EagleGameConfig.IsAccepted = false;
        Ask<StartNewEagleGameResponse>("eagle-game/start", ApiVersion, TakeGame, ResponseEagleGameConfig);
    }

    [Hears("RequestEagleGameStep")]
    public void RequestEagleGameStep()
    {
        EagleGameConfig.IsAccepted = false;
        Ask<EagleGameStepResponse>("eagle-game/step", ApiVersion, TakeStep, ResponseEagleGameStep);
    }

    /// <summary>
    /// The reply's success decides the payment flag, while its player state is applied in either
    /// case.
    /// </summary>
    [Hears("RequestEagleGamePayOffer")]
    public void RequestEagleGamePayOffer() => Ask<EagleGamePayOfferResponse>("eagle-game/pay-offer", ApiVersion, reply =>
    {
        TakePayment(reply.IsSuccess);
        PlayerStateHandler.Apply(reply.State);
    }, ResponseEagleGamePayOffer);

    /// <summary>
    /// Depends on the ad callback's own success flag, and applies no player state here.
    /// </summary>
    [Hears("AcceptedRewardAd")]
    public void RequestEagleGameAdWatchPayOffer() =>
        ClaimAd(AdPlacements.EagleGameSnake, reply => TakePayment(reply.IsCallbackSuccess), ResponseEagleGameAdWatchPayOffer);

    [Hears("RequestEagleGameQuit")]
    public void RequestEagleGameQuit() => Ask<EagleGameQuitResponse>("eagle-game/quit", ApiVersion, reply =>
    {
        // Written before the success check, so a refused quit updates it too.
        EagleGameConfig.IsCompleted = EagleGameConfig.IsAtTop;
        if (!reply.IsSuccess) return;
        PlayerStateHandler.Apply(reply.State);
        var completed = EagleGameConfig.IsCompleted ? EagleGameCompletionAchievementTrack : null;
        // The index counts from 0, so one is added to get a number of steps. Of 10 steps, index 3
        // gives 4, and index 10, which TakeStep allows, gives 10 instead of 11.
        TrackRun(Math.Min(Current.Index + 1, EagleGameConfig.Steps.Count), EagleGameStepAchievementTrack, completed);
    }, ResponseEagleGameQuit);

    private void TakeGame(StartNewEagleGameResponse reply)
    {
        if (reply is not { IsSuccess: true, PlayerEagleGameConfig: { } game }) return;
        var config = EagleGameConfig;
        (Current.Index, Result.IsSnake) = (game.Step, game.IsSnake);
        // TakeCups puts Current.Index into its reward ids, so the index has to be set before this
        // call.
        TakeCups(game.CurrentStep);
        config.Steps = game.Steps.ConvertAll(step => new EagleGameConfig.StepData { IsSafe = step.IsSafe, ChoiceCount = step.ChoiceCount });
        // Holds the positions of the safe steps, counted from 0: flags false, false, true give
        // [2].
        config.BonusSteps = [.. Enumerable.Range(0, game.Steps.Count).Where(index => game.Steps[index].IsSafe)];
        config.Jackpot = game.Jackpot is { } top ? Bundles.Of($"eagle_game_jackpot_reward_{top.Name}_{top.Value}", top) : new();
        config.IsAccepted = true;
        // If this was asked again, the player is still in the same game.
        if (!isEntering) return;
        isEntering = false;
        (config.CollectedReward, config.CurrentSnakeCount) = (new(), 0);
        EagleGameIsOfferInDiamonds.Value = config.CurrentOfferType == EagleGameConfig.OfferType.Diamond;
        EagleGameAnalytics.EagleGameStarted();
    }

    private void TakeStep(EagleGameStepResponse reply)
    {
        if (reply is not { IsSuccess: true, EagleGameStepResult: { } step }) return;
        // A missing or zero step keeps the old index. The cap is one past the last position: with
        // 10 steps, 12 becomes 10.
        if (step.Step > 0) Current.Index = Math.Min(step.Step.Value, EagleGameConfig.Steps.Count);
        (Result.IsSnake, EagleGameConfig.IsAccepted) = (step.IsSnake, true);
        Result.ChoiceReward = Bundles.Of($"eagleGame_selectedStep_{Current.Index}", step.IsSnake ? new("snake", 1) : step.ChoiceReward);
        var collected = EagleGameConfig.CollectedReward;
        // The reply's list replaces the collected rewards and isn't added to them. A missing list
        // empties them.
        collected.ContainedRewards = step.Rewards ?? [];
        collected.Id = $"shell_game_total_reward_{collected.ContainedRewards.Count}_step_{Current.Index}";
        if (step.IsSnake) TakeSnake(step);
        else if (step.CurrentStep is { } next) TakeCups(next);
    }

    private void TakeSnake(EagleGameStepResult step)
    {
        // Only the offer in the game's currency is kept, and a missing one becomes 0.
        Result.Offer = (EagleGameConfig.CurrentOfferType == EagleGameConfig.OfferType.Diamond ? step.DiamondOffer : step.Offer) ?? 0;
        Result.IsAdAvailable = step.AdAvailable ?? false;
        // Each snake brings a new offer, so an earlier payment must not count for it.
        TakePayment(isPaid: false);
        EagleGameConfig.CurrentSnakeCount++;
    }

    private void TakeCups(EagleGameCurrentStep step)
    {
        // Cups past the fifth are dropped, and ChoiceCount is taken from the shortened list: seven
        // choices give 5.
        Current.Choices =
            [.. step.Choices.Take(MostCups).Select((item, cup) => Bundles.Of($"eagleGame_step_{Current.Index}_choice_{cup}", item))];
        (Current.IsSafe, Current.ChoiceCount) = (step.IsSafe, Current.Choices.Count);
        Current.MaxReward = Bundles.Of($"eagle_game_reward_{Current.Index}", step.MaxReward);
    }

    /// <summary>
    /// Writes the result and the shared variable together, so that they can't disagree.
    /// </summary>
    private void TakePayment(bool isPaid) => Result.IsOfferPaid = EagleGameIsOfferPaid.Value = isPaid;
}
