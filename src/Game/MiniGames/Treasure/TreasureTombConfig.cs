/*
 * Adds relics to the shared phase game state. The relic definitions and the player's progress
 * arrive as separate lists, joined by id, and the definitions must be parsed first because they
 * replace the relic objects. Parse and ParseStart read both lists, while ParseStep reads only
 * progress.
 */
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>One kind of relic that chests can contain. Each relic that the player finds is a point towards its next milestone.</summary>
public sealed class TreasureTombCollectible
{
    public int CollectibleId, CurrentMissionIndex, CurrentMissionPoint;

    public Mission Mission { get; init; } = new();
}

/// <summary>The state of the treasure game. Its chests can also contain three kinds of relics.</summary>
public sealed class TreasureTombConfig : PhaseGameConfig
{
    /// <summary>
    /// The order is a rule: OutcomeWith turns a position here into an outcome, and the scene
    /// creates its relic bars in the same order.
    /// </summary>
    public static readonly string[] CollectibleNames = ["collectible_001", "collectible_002", "collectible_003"];

    public TreasureTombConfig() : base("TreasureTomb", "egypt_key") => ClickedGameType = PearlGameTypeDto.Treasure;

    public List<TreasureTombCollectible> Collectibles { get; private set; } = [];

    public TreasureTombCollectible? GetCollectible(int id) => Collectibles.Find(collectible => collectible.CollectibleId == id);

    public override void Parse(PearlGameConfigDto config, PlayerPearlGameConfigDto player)
    {
        base.Parse(config, player);
        if (!IsAvailable) return;
        // Outside a running game the relics come from the first game type. If there is none, null
        // is passed and the present list stays.
        ParseTreasureTombCollectibles(IsInGame ? config.Collectibles : config.GameTypes?.FirstOrDefault()?.Collectibles);
        ParseTreasureTombPlayerCollectibles(player.PlayerCollectibles);
    }

    public override void ParseStart(PlayerPearlGameConfig reply)
    {
        base.ParseStart(reply);
        if (!IsInGame) return;
        ParseTreasureTombCollectibles(reply.Collectibles);
        ParseTreasureTombPlayerCollectibles(reply.PlayerCollectibles);
    }

    public override void ParseStep(StepResponse reply)
    {
        base.ParseStep(reply);
        if (IsStepSuccess) ParseTreasureTombPlayerCollectibles(reply.PlayerCollectibles);
    }

    /// <summary>
    /// Null keeps the old relics, but an empty list removes them. New relics start with index and
    /// points at 0 until the progress is parsed.
    /// </summary>
    public void ParseTreasureTombCollectibles(List<CollectibleDto>? collectibles)
    {
        if (collectibles == null) return;
        Collectibles = collectibles.ConvertAll(relic =>
            new TreasureTombCollectible { CollectibleId = relic.Id, Mission = new() { Milestones = MilestonesOf(relic) } });
    }

    public void ParseTreasureTombPlayerCollectibles(List<PlayerCollectibleDto>? progress)
    {
        // Progress for an unknown id is skipped, and a relic not mentioned keeps its values.
        foreach (var (id, index, points) in progress ?? [])
            if (GetCollectible(id) is { } relic) (relic.CurrentMissionIndex, relic.CurrentMissionPoint) = (index, points);
    }

    protected override bool IsOwnType(int gameType) => gameType == PearlGameTypeDto.Treasure;

    /// <summary>
    /// A relic item changes the outcome to its own: collectible_003 is at index 2 and gives
    /// FirstCollectible + 2. A won phase takes precedence, and an item with another name leaves the
    /// outcome alone.
    /// </summary>
    protected override int OutcomeWith(RewardDataObject item) =>
        SelectedShellRewardType != ShellOutcome.PhaseWon && Array.IndexOf(CollectibleNames, item.Name) is >= 0 and var index
            ? ShellOutcome.FirstCollectible + index
            : SelectedShellRewardType;

    /// <summary>
    /// Each mission becomes one milestone with its own goal, not a running total. Relic 7's first
    /// mission gets the id EgyptianCollectibleReward_7_0.
    /// </summary>
    private static List<Milestone> MilestonesOf(CollectibleDto relic) => [.. (relic.Missions ?? []).Select((mission, i) =>
        new Milestone
        {
            PointGoal = mission.PointGoal, Rewards = Bundles.Of($"EgyptianCollectibleReward_{relic.Id}_{i}", mission.Reward),
        })];
}
