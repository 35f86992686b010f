using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Rewards;

/// <summary>Starts the whole game at its slot machine, for tests in which the player is given something.</summary>
public sealed class RewardGame : ClientGame
{
    public const string BatchDone = "RewardBatchEnded";

    public RewardGame(Scenario? scenario = null) : base(scenario) => StartInMainScene();

    public PendingRewardsController Controller => Asset<PendingRewardsController>();
    public PendingRewardsStateMachine Machine => Asset<PendingRewardsStateMachine>();
    public PanelHandlerRewardPending Popup =>
        Asset<IDToInstantiatorDictionary>().Get<PanelHandlerRewardPending>();

    /// <summary>The rewards that the popup shows, in their order there, such as "energy 35".</summary>
    public string[] Shown => ShownAs("Rewards");

    public string[] ShownAs(string grid) =>
        [.. ((UIRewardBackground)Find(grid)).Items.Select(item => $"{item.RewardName} {item.Reward.Value}")];

    /// <summary>Gives the player rewards on the server, and lets the game ask for them.</summary>
    public void Grant(Trigger trigger, params RewardDataObject[] rewards)
    {
        Server.Act(turn => Bistro.GameServer.Rewards.PendingRewards.Grant(turn, trigger, [.. rewards]));
        Raise("RequestPlayerState");
        Advance(0.1);
    }

    /// <summary>Waits until the popup's rewards can be claimed, claims them, and waits until they have reached their counters.</summary>
    public void Claim(double readyAfter = 1.1)
    {
        Advance(readyAfter);
        Tap("Claim");
        Advance(2.2);
    }
}
