using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class ShellGameAnalytics() : MiniGameAnalytics("shell")
{
    public ShellGameData ShellGameData = null!;
    public RewardDataVariable RewardDataShellGameTotalReward = null!;
    public LongVariable ShellGameOfferAmount = null!;

    private int Index => ShellGameData.CurrentStepIndex;

    [Hears("ShellGameStarted")]
    public void ShellGameStarted()
    {
        RememberStart();
        SendStarted(0, ShellGameData.LastStep, ("progress", Index));
    }

    public void ShellGameStep(bool isSuccess)
    {
        Remember(Index, ShellGameData.Steps.Count);
        SendStep(() =>
        [
            GameName, Level, Session, ("mission_limit", ShellGameData.LastStep), ("mission_index", Index), ("token", 0),
            ("is_success", isSuccess ? 1 : 0), .. Pending(RewardDataShellGameTotalReward.Value),
            ("reward_energy", Chosen("energy")), ("reward_coin", Chosen("coin")), ("reward_chest", Chosen("chest")),
        ]);
    }

    public void ShellGameFailPay(string type) =>
        SendPaidBy(type, ShellGameOfferAmount.Value, Index, ShellGameData.LastStep, RewardDataShellGameTotalReward.Value);

    public void ShellGameEnd(int lastStepIndex)
    {
        Remember(Index, ShellGameData.Steps.Count);
        SendEnd(lastStepIndex, ShellGameData.LastStep, WholeProgress(Index, ShellGameData.Steps.Count));
    }

    private double Chosen(string name) => ShellGameData.CurrentStepData.ChosenCard is var card && card.Name == name ? (float)card.Value : 0;
}
