using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Writes the server's ladders into their configs.</summary>
public sealed class LadderConfigReader : Asset
{
    public LadderConfigHolder LadderConfigHolder = null!;
    public PlayerProducts PlayerProducts = null!;
    public StoreProducts StoreProducts = null!;
    public StringVariable CurrentLadderId = null!;
    public GameEvent ResponseConfigIAPLadder = null!;

    /// <summary>Takes over the server's list of ladders. A ladder that isn't in the list is over.</summary>
    public void ParseIAPLadderConfig(List<PlayerLadderDto>? ladders)
    {
        foreach (var config in LadderConfigHolder.Ladders.Values) config.IsAvailable = false;
        foreach (var ladder in ladders ?? [])
            if (LadderConfigHolder.Ladders.TryGetValue(ladder.LadderType, out var config)) Fill(config, ladder);
        ResponseConfigIAPLadder.Raise();
    }

    public void ApplyStepResult(LadderStepResultDto result)
    {
        CurrentLadderId.Value = result.LadderId ?? "";
        if (!LadderConfigHolder.Ladders.TryGetValue(result.LadderType, out var config) || config.Id != result.LadderId) return;
        config.CurrentStep = result.CurrentStep;
        if (config.HasMission) (config.CurrentMissionIndex, config.CurrentPoint) = (result.CurrentMission, result.CurrentPoints);
    }

    private static void FillMissions(IAPLadderConfig config, PlayerLadderDto ladder)
    {
        config.Missions.Clear();
        (config.CurrentMissionIndex, config.CurrentPoint) = (ladder.CurrentMission, ladder.CurrentPoints);
        config.Missions.AddRange(ladder.Missions!.Select((mission, m) => new Mission
        {
            Milestones =
            [
                .. mission.Milestones.Select((milestone, k) => new Milestone
                {
                    PointGoal = milestone.PointGoal, Rewards = new($"{ladder.LadderName}_Mission{m}_Milestone{k}", 0, milestone.Rewards),
                }),
            ],
        }));
    }

    private void Fill(IAPLadderConfig config, PlayerLadderDto ladder)
    {
        (config.Id, config.ConfigId, config.LadderName, config.LadderType) = (ladder.Id, ladder.Id, ladder.LadderName, ladder.LadderType);
        (config.FloatingIconOrder, config.CurrentStep, config.IsLadderCompleted) = (ladder.FloatingIconOrder, ladder.CurrentStep, false);
        if (ladder.Discount != 0) config.Discount = ladder.Discount;
        config.SetEndTime(ladder.EndTime);
        (config.IsAvailable, config.HasMission) = (config.CountdownData.RemainingTimeCountdown > 0, ladder.Missions is [_, ..]);
        config.Steps = [.. ladder.Steps.Select((step, i) => StepOf(step, $"{ladder.LadderName}_Step{i}", config.HasMission))];
        if (config.HasMission) FillMissions(config, ladder);
    }

    private IAPLadderConfig.Step StepOf(LadderStepDto step, string name, bool hasMission)
    {
        var (type, rewards) = ((LadderStepType)step.Variant, new RewardData(name, 0, step.Rewards));
        return new(type, hasMission ? step.MissionPoints ?? 0 : 0, rewards, type != LadderStepType.Paid ? null : new()
        {
            StoreProductLabel = StoreProductLabel.OfferLadder,
            Id = step.ProductIdGeneric ?? "",
            StoreProducts = PlayerProducts.LadderStoreProductsById,
            UnlistedStoreProduct = StoreProducts.TieredProducts[0],
            Rewards = new(name, 0, [.. step.Rewards]),
        });
    }
}
