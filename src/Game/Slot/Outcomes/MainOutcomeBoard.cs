using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>The board above the main slot machine's reels. It decides which text each outcome of a spin writes there.</summary>
public sealed class MainOutcomeBoard : Component
{
    public SpinResultHolder SpinResultHolder = null!;
    public IntVariable BetMultiplier = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip NoReward = null!;

    private readonly OutcomeUIAnimationController board = new() { IsMainSlot = true, Sign = new RestaurantSign() };
    private int knownBet;

    [Hears("SpinStartEvent")]
    public void ClearForNextSpin()
    {
        knownBet = BetMultiplier.Value;
        board.ClearForNextSpin();
    }

    /// <summary>Shows on the board above the reels what the new bet multiplies, if the bet has really changed.</summary>
    [Hears("BetMultiplierClicked")]
    public void ShowNewBet()
    {
        if (BetMultiplier.Value != knownBet) board.PlayBetMultiplierAnimation();
        knownBet = BetMultiplier.Value;
    }

    /// <summary>Shows on the board the energy that the player got for shields for which he has no room.</summary>
    [Hears("AnimationEndEnergyRefund")]
    public void ShowRefund() => board.PlayEnergyAnimation();

    public void Write(string word) => board.PlayOutcomeAnimationWithString(word);

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(board.Sign!, board);

        var outcomes = SpinResultHolder;
        Hear(outcomes.SpinResultCoin.ResultEvent, board.PlayCoinAnimation);
        Hear(outcomes.SpinResultCoinEvent.ResultEvent, board.PlayCoinAnimation);
        Hear(outcomes.SpinResultEnergy.ResultEvent, board.PlayEnergyAnimation);
        Hear(outcomes.SpinResultShield.ResultEvent, board.PlayShieldAnimation);
        Write(outcomes.SpinResultHeist, "HEIST");
        Write(outcomes.SpinResultSabotage, "SABOTAGE");
        Write(outcomes.SpinResultMegaSabotage, "SABOTAGE");
        Write(outcomes.SpinResultWild, "WILD");
        Write(outcomes.SpinResultNoReward, "NO REWARD");
        Hear(outcomes.SpinResultNoReward.ResultEvent, () => AudioSourceHolder.PlaySFX(NoReward));
    }

    private void Write(SpinResultData outcome, string word) => Hear(outcome.ResultEvent, () => Write(word));
}
