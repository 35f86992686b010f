/*
 * Builds bundles of made-up rewards, shows those of a chosen trigger and imitates their
 * collection. The buttons of the scene call TestPendingRewards, which adds each new bundle to two
 * shared lists: the pending rewards and those to be collected. The state machine does the showing,
 * and the buttons do nothing until it is idle again. Update watches the sizes of both lists and
 * writes them to the status line.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Tries out pending rewards. "Show" shows those of the chosen trigger; "Collect" only imitates the server's answer.</summary>
public sealed class PendingRewardsScene : FeatureScene
{
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;

    private readonly TestPendingRewards test = new();
    /// <summary>
    /// The counts of the last status text. No list can have -1 items, so the first Update writes
    /// the text even when both lists are empty.
    /// </summary>
    private (int Waiting, int Chosen) shown = (-1, -1);

    protected override SceneObject[] Compose()
    {
        Canned(test);
        Canned(new TestShellGameManager());
        Answer("RequestTournamentOld", "ResponseTournamentOld");
        return
        [
            Button("Coins", test.AddRandomAmountOfCoinRewardToPendingRewards),
            Button("Energy", test.AddRandomAmountOfEnergyRewardToPendingRewards),
            Button("Both", test.AddRandomAmountOfCoinAndEnergyToPendingRewards),
            Button("A chest", test.AddARandomChestRewardToPendingRewards),
            Button("A shell game", test.AddShellGameRewardToPendingRewards),
            test.Dropdown,
            Button("Show", () => PendingRewardsStateMachine.Display([test.ChosenTrigger])),
            Button("Collect", test.RequestCollectPendingRewardsAll),
            Button("Clear", test.ClearPendingRewardsAll),
        ];
    }

    protected override void Update()
    {
        // Comparing the counts avoids building a new text when nothing has changed. A change that
        // leaves both counts the same is not noticed.
        var counts = (test.PlayerPendingRewards.List.Count, test.PlayerPendingRewardsToBeCollected.List.Count);
        if (counts == shown) return;
        shown = counts;
        Status.Value = $"{shown.Waiting} pending, {shown.Chosen} to be collected";
    }

    /// <summary>Creates a button that does nothing while rewards are being shown, because the lists are in use then.</summary>
    private PushButton Button(string words, Action action) => Controls.Button(words, () =>
    {
        // This is checked at the click, not when the button is created, so the same button works
        // again once the showing is over.
        if (PendingRewardsStateMachine.IsIdle) action();
    });
}

public abstract class DevelopmentScene_RewardsPending_v2 : Component
{
    public PendingRewards PlayerPendingRewards = null!, PlayerPendingRewardsToBeCollected = null!;
}

public sealed class TestPendingRewards : DevelopmentScene_RewardsPending_v2
{
    public GameEvent ResponseCollectPendingRewards = null!;

    /// <summary>
    /// GetNames and GetValues both sort by the enum's numeric value, so an index in the options is
    /// also an index in the values. ChosenTrigger relies on this.
    /// </summary>
    public Dropdown Dropdown { get; } = new()
    {
        Name = "Trigger", Options = Enum.GetNames<Trigger>(), Value = Array.IndexOf(Enum.GetValues<Trigger>(), Trigger.WelcomeReward),
    };

    public Trigger ChosenTrigger => Enum.GetValues<Trigger>()[Dropdown.Value];

    public void AddRandomAmountOfCoinRewardToPendingRewards() => Add(Coins());

    public void AddRandomAmountOfEnergyRewardToPendingRewards() => Add(Energy());

    public void AddARandomChestRewardToPendingRewards() => Add(MadeUp.CreateChestReward(Game.Random.Next(1, 10)));

    public void AddShellGameRewardToPendingRewards() => Add(MadeUp.CreateShellGameReward(Game.Random.Next(1, 10)));

    public void AddRandomAmountOfCoinAndEnergyToPendingRewards() => Add(Energy(), Coins());

    /// <summary>
    /// Empties only the list to be collected and then raises the response, in that order, so that
    /// listeners find the list already empty. The pending list isn't touched here.
    /// </summary>
    public void RequestCollectPendingRewardsAll()
    {
        PlayerPendingRewardsToBeCollected.List.Clear();
        ResponseCollectPendingRewards.Raise();
    }

    public void ClearPendingRewardsAll()
    {
        PlayerPendingRewards.List.Clear();
        PlayerPendingRewardsToBeCollected.List.Clear();
    }

    /// <summary>
    /// Both lists start empty, so the scene shows only bundles that were added in it.
    /// </summary>
    protected override void Start() => ClearPendingRewardsAll();

    /// <summary>
    /// The upper bound of Next is exclusive, so this gives 1,000 to 341,000 coins in whole
    /// thousands.
    /// </summary>
    private RewardDataObject Coins() => MadeUp.CreateCoinReward(1000 * Game.Random.Next(1, 342));

    private RewardDataObject Energy() => MadeUp.CreateEnergyReward(Game.Random.Next(1, 30));

    /// <summary>
    /// Packs the items into one bundle, so "Both" adds a single entry with two rewards. The bundle
    /// takes the trigger chosen at this moment; a later choice in the dropdown doesn't change it.
    /// </summary>
    private void Add(params List<RewardDataObject> items)
    {
        var bundle = new RewardData(Game.Random.GenerateRandomAlphaNumericStr(10), (int)ChosenTrigger, items);
        PlayerPendingRewards.List.Add(bundle);
        PlayerPendingRewardsToBeCollected.List.Add(bundle);
    }
}
