/*
 * Builds reward objects from a type name and a number, and puts them together into random reward
 * packets or missions. Responders such as TestChestManager use the single rewards, while
 * RandomizeReward picks between energy and coins for TestGenerateRandomRewards. The caller
 * supplies the Random, so a fixed seed gives the same sequence of rewards again.
 */
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Creates rewards and missions for scenes without a server.</summary>
public static class MadeUp
{
    public static RewardDataObject CreateCoinReward(long amount = 1000) => new("coin", amount);

    public static RewardDataObject CreateEnergyReward(int amount) => new("energy", amount);

    /// <summary>
    /// The second value holds the kind of chest here, not a number of chests. CreateShellGameReward
    /// passes its tier in the same way.
    /// </summary>
    public static RewardDataObject CreateChestReward(int kind) => new("chest", kind);

    public static RewardDataObject CreateChefExpReward(int amount = 10_003) => new("chef_exp", amount);

    public static RewardDataObject CreateShellGameReward(int tier) => new("shell_game", tier);

    public static RewardDataObject CreateCardReward() => new("card", 1);

    /// <summary>Creates the bomb that the player must avoid in some mini-games.</summary>
    public static RewardDataObject CreateBombReward() => new("bomb", 1);

    /// <summary>
    /// Random.Next leaves out its upper bound: energy is 5 to 29, and coins are 100,000 to 990,000
    /// in steps of 10,000.
    /// </summary>
    public static RewardDataObject RandomizeReward(Random random) =>
        random.Next(2) == 0 ? CreateEnergyReward(random.Next(5, 30)) : CreateCoinReward(random.Next(10, 100) * 10_000);

    /// <summary>
    /// The id ends in a random number from 1000 to 9998, so two packets can get the same id. A
    /// count of 0 gives a packet without rewards.
    /// </summary>
    public static RewardData TestGenerateRandomRewards(Random random, int count, Trigger trigger) =>
        new($"Test_{random.Next(1000, 9999)}", (int)trigger, [.. Enumerable.Range(0, count).Select(_ => RandomizeReward(random))]);

    /// <summary>Replaces the missions. Each has one milestone, which pays 1000 coins.</summary>
    public static void FillMissions(ConfigWithMissions config, int count, Func<int, long> goalOf, Trigger trigger)
    {
        // Without this, a second call would add its missions to those of the first, with the same
        // reward ids.
        config.Missions.Clear();
        // goalOf runs twice for each index and must return the same goal both times, or the
        // mission and its milestone would differ. The index also ends the reward id: a config
        // named "X" gets "X0", "X1" and so on.
        for (int i = 0; i < count; i++)
            config.Missions.Add(new()
            {
                PointGoal = goalOf(i),
                Milestones = [new() { PointGoal = goalOf(i), Rewards = new($"{config.Name}{i}", (int)trigger, [CreateCoinReward(1000)]) }],
            });
    }
}
