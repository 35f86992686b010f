using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

/// <summary>The rules of the shell game, the World Tour: 10 to 25 steps with four cards each. Every fifth step has no bomb.</summary>
public static class ShellGame
{
    private const int LevelsPerTier = 12;

    /// <summary>The energy for reaching the last step of the shell game, by tier. In long games, bombs cost more than cards pay.</summary>
    private static readonly int[] Jackpots = [25, 50, 85, 140];

    public static PickGame Rule { get; } = new Tour();

    public static void Register(Rulebook rules)
    {
        Rule.Register(rules, AdPlacements.ShellGameBomb);
        rules.Get("shell-game/get", 1, Enter);
        rules.Get("shell-game/step", 2, Step);
        rules.Get("shell-game/pay-offer", 2, Pay);
        rules.Get("shell-game/quit-with-rewards", 2, turn => Left(turn, !Rule.IsTrapped(turn) && Rule.Leave(turn)));
        rules.Get("shell-game/give-up", 2, turn => Left(turn, Rule.Leave(turn, givesUp: true)));
    }

    /// <summary>A shell game as a reward, in the strength that fits the player's level.</summary>
    public static RewardDataObject Prize(Turn turn, int tiersHigher = 0) => Prize(turn.Level, tiersHigher);

    public static RewardDataObject Prize(int level, int tiersHigher = 0) =>
        new("shell_game", Math.Min(4, 1 + tiersHigher + level / LevelsPerTier));

    private static GetShellGameResponse Enter(Turn turn) => Rule.Enter(turn) is not { } run ? new() { IsSuccess = false } : new()
    {
        Type = run.Tier,
        CurrentStep = run.Step,
        IsBomb = run.Price != null,
        LastStep = Rule.StepCount(run),
        BonusSteps = [.. Enumerable.Range(1, Rule.StepCount(run)).Where(number => Rule.IsSafe(number - 1))],
        Jackpot = Rule.Jackpot(run),
        CurrentStepMaxReward = Rule.BestPrize(run),
    };

    private static StepResponseV2Dto Step(Turn turn) => Rule.Pick(turn) is not { } pick ? new() : new()
    {
        IsSuccess = true,
        CurrentStep = pick.Step + 1,
        IsLastStep = Rule.IsFinished(pick.Run),
        IsBomb = pick.IsTrap,
        ChosenCard = pick.Chosen,
        OtherCards = [.. pick.Others.OrderBy(_ => turn.Chance.Next())],
        Rewards = pick.Run.Winnings,
        CurrentStepMaxReward = Rule.BestPrize(pick.Run),
        Offer = pick.Run.Price ?? -1,
        AdOffer = Rule.IsAdOffered(pick.Run),
    };

    private static PayOfferResponse Pay(Turn turn)
    {
        bool isPaid = Rule.Pay(turn);
        return new() { IsSuccess = isPaid, IsPaid = isPaid, State = States.Of(turn) };
    }

    private static ShellQuitResponse Left(Turn turn, bool hasLeft) => new() { IsSuccess = hasLeft, State = States.Of(turn) };

    private sealed class Tour()
        : PickGame("shell_game", "bomb", Trigger.ShellGameReward, PlayerAction.ReachShellGameStep, PlayerAction.CompleteShellGame)
    {
        public override int StepCount(PickRun run) => 5 + 5 * run.Tier;

        public override int ChoiceCount(int step) => 4;

        public override bool IsSafe(int step) => step % 5 == 4;

        public override RewardDataObject Jackpot(PickRun run) => new("energy", Jackpots[run.Tier - 1]);

        protected override PickGameRecord RecordOf(Turn turn) => turn.Player.ShellGame;
    }
}
