using Bistro.Game.Rewards;
using Bistro.Tests.WholeGame;
using Bistro.Wire;

namespace Bistro.Tests.Rewards;

/// <summary>Tests rewards that lead the player to a mini-game while more rewards are waiting.</summary>
public sealed class ExcursionTests
{
    private static readonly Trigger[] Triggers = [Trigger.CardExtraStars, Trigger.LadderStep];

    [Theory]
    [InlineData("shell_game,eagle_game")]
    [InlineData("shell_game", "shell_game")]
    public void EveryBatchComesToItsEnd(params string[] batches)
    {
        using var game = new PatientPlayer(new() { Level = 12 });
        game.Settle();
        game.Server.Act(turn =>
        {
            foreach (var (i, names) in batches.Index())
                Bistro.GameServer.Rewards.PendingRewards.Grant(
                    turn, Triggers[i], [.. names.Split(',').Select(static name => new RewardDataObject(name, 1))]);
        });
        game.Raise("RequestPlayerState");
        game.Advance(0.2);

        foreach (var trigger in Triggers.Take(batches.Length))
        {
            game.Asset<PendingRewardsStateMachine>().ClearCheckListAndAutoCollectPendingRewardsForType(trigger);
            game.Advance(1.5);
        }
        game.Settle();

        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }
}
