using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

/// <summary>The rules of the eagle game: twelve steps with two to five cups each. Every fourth step is safe, without a snake.</summary>
public static class EagleGame
{
    private const int LevelsPerTier = 16, DiamondsPerSnake = 5;
    private static readonly int[] Cups = [3, 5, 4, 2, 5, 4, 4, 3, 5, 4, 3, 3];

    public static PickGame Rule { get; } = new Climb();

    public static void Register(Rulebook rules)
    {
        Rule.Register(rules, AdPlacements.EagleGameSnake);
        rules.Get("eagle-game/start", 1, Start);
        rules.Get("eagle-game/step", 1, Step);
        rules.Get("eagle-game/pay-offer", 1, turn => new EagleGamePayOfferResponse { IsSuccess = Rule.Pay(turn), State = States.Of(turn) });
        rules.Get("eagle-game/quit", 1, turn => new EagleGameQuitResponse { IsSuccess = Rule.Leave(turn), State = States.Of(turn) });
    }

    /// <summary>An eagle game as a reward, in the strength that fits the player's level.</summary>
    public static RewardDataObject Prize(Turn turn) => Prize(turn.Level);

    public static RewardDataObject Prize(int level) => new("eagle_game", Math.Min(3, 1 + level / LevelsPerTier));

    private static StartNewEagleGameResponse Start(Turn turn) => Rule.Enter(turn) is not { } run ? new() : new()
    {
        IsSuccess = true,
        PlayerEagleGameConfig = new()
        {
            Step = run.Step,
            IsSnake = run.Price != null,
            CurrentStep = Describe(run),
            Steps = [.. Cups.Select((count, step) => new EagleGameStep { IsSafe = Rule.IsSafe(step), ChoiceCount = count })],
            Jackpot = Rule.Jackpot(run),
        },
    };

    private static EagleGameStepResponse Step(Turn turn) =>
        Rule.Pick(turn) is { } pick ? new() { IsSuccess = true, EagleGameStepResult = pick.IsTrap ? Snake(pick.Run) : Won(pick) } : new();

    private static EagleGameStepResult Snake(PickRun run) => new()
    {
        IsSnake = true,
        Offer = run.Price,
        DiamondOffer = DiamondsPerSnake * run.TrapsMet,
        AdAvailable = Rule.IsAdOffered(run),
        Rewards = run.Winnings,
    };

    private static EagleGameStepResult Won(PickOutcome pick) => new()
    {
        Step = pick.Run.Step,
        ChoiceReward = pick.Chosen,
        OtherRewards = pick.Others,
        Rewards = pick.Run.Winnings,
        CurrentStep = Rule.IsFinished(pick.Run) ? null : Describe(pick.Run),
    };

    /// <summary>Describes the eagle game's present step for the client. A snake that isn't paid for yet counts as a cup.</summary>
    private static EagleGameCurrentStep Describe(PickRun run) => new()
    {
        IsSafe = Rule.IsSafe(run.Step),
        Choices = run.Price == null ? run.Hidden : [Rule.Trap, .. run.Hidden],
        MaxReward = Rule.BestPrize(run),
    };

    private sealed class Climb()
        : PickGame("eagle_game", "snake", Trigger.EagleGameReward, PlayerAction.ReachEagleGameStep, PlayerAction.CompleteEagleGame)
    {
        public override int StepCount(PickRun run) => Cups.Length;

        public override int ChoiceCount(int step) => Cups[step];

        public override bool IsSafe(int step) => step % 4 == 3;

        /// <summary>The prize for reaching the last step. With it, this game pays as much for each minute as the shell game.</summary>
        public override RewardDataObject Jackpot(PickRun run) => new("energy", 35 + 10 * run.Tier);

        protected override PickGameRecord RecordOf(Turn turn) => turn.Player.EagleGame;
    }
}
