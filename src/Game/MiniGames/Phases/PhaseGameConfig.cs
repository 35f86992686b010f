using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed record GameType(int Type, RewardData GrandPrize, int PhaseCount);

/// <summary>
/// The state of the pearl game or the treasure game. In each phase the player opens shells, for a token each, until he finds the pearl or
/// the idol. The server has one event for both games, and its game types say which game it is.
/// </summary>
public abstract class PhaseGameConfig(string idPrefix, string tokenName) : Config
{
    private const int MostPhases = 50;

    public bool IsInGame, IsStepSuccess;
    public int CurrentGameType, ClickedGameType;

    /// <summary>The index of the current phase. When the last phase is won, this stays the same.</summary>
    public int CurrentPhase;
    public int CurrentPhaseShellCount, TotalPhaseCount;

    /// <summary>How many shells the player has opened in the current phase.</summary>
    public int CurrentStep;

    /// <summary>The result of the last pick, as a value of ShellOutcome.</summary>
    public int SelectedShellRewardType;
    public RewardData SelectedShellReward = new();

    public RewardData CurrentPhaseGrandPrize = new(), LastPhaseGrandPrize = new();

    /// <summary>The prize of the phase that was running at the last pick. The player gets it if that pick won the phase.</summary>
    public RewardData PreviousPhaseGrandPrize = new();
    public int PreviousPhaseRewardIndex;

    public List<GameType> GameTypes { get; } = [];
    public List<int> BonusSteps { get; private set; } = [];

    /// <summary>What the player has won on this visit, as the bag on the screen shows it. The real prizes are on the server.</summary>
    public RewardData RewardDataInventory { get; } = new($"{idPrefix}Inventory", 0, null);

    public int WonPhaseCount => IsInGame ? CurrentPhase : CurrentPhase + 1;

    public override long GetCountdownBuffer() => 0;

    public void EmptyBag()
    {
        RewardDataInventory.ContainedRewards.Clear();
        RewardDataInventory.Id = $"{idPrefix}Inventory";
    }

    public void AddToBag(RewardDataObject item)
    {
        RewardDataInventory.ContainedRewards.Add(item);
        RewardDataInventory.Id += $"_{item.Name}_{item.Value}";
    }

    /// <summary>Reads the event of the pearl game or the treasure game from the server's first reply.</summary>
    public virtual void Parse(PearlGameConfigDto config, PlayerPearlGameConfigDto player)
    {
        FloatingIconOrder = config.FloatingIconOrder;
        IsAvailable = config.IsEventActive;
        if (!IsAvailable) return;
        TakeEvent(config.EventId, config.EventEndsAt, config.GameTypes is [] ? null : config.GameTypes, player);
        if (IsInGame) PreviousPhaseGrandPrize = Bundle($"PreviousPhaseGrandPrize{CurrentPhase}", player.CurrentPhaseJackpot);
    }

    public void ParseConfig(PlayerPearlGameConfig reply)
    {
        IsAvailable = reply.IsEventActive;
        if (IsAvailable) TakeEvent(reply.EventId, reply.EventEndsAt, reply.GameTypes, reply);
    }

    public virtual void ParseStart(PlayerPearlGameConfig reply)
    {
        (IsAvailable, IsInGame) = (reply.IsEventActive, reply.IsEventActive && reply.IsInGame);
        if (IsInGame) TakeRun(reply);
    }

    public virtual void ParseStep(StepResponse reply)
    {
        IsStepSuccess = reply.IsSuccess;
        if (!IsStepSuccess) return;
        (IsInGame, SelectedShellRewardType) = (reply.IsInGame, reply.Type);
        SelectedShellReward = Bundle($"SelectedShellReward_Phase_{CurrentPhase}_Step_{CurrentStep}", reply.Rewards);
        foreach (var item in SelectedShellReward.ContainedRewards)
        {
            SelectedShellRewardType = OutcomeWith(item);
            if (SelectedShellRewardType is ShellOutcome.PhaseWon or ShellOutcome.Reward && item.Name != tokenName) AddToBag(item);
        }
        (CurrentPhase, CurrentPhaseShellCount, CurrentStep) = (reply.CurrentPhase, reply.CurrentPhaseShellCount, reply.CurrentStep);
        PreviousPhaseGrandPrize = Bundle($"PreviousPhaseGrandPrize{++PreviousPhaseRewardIndex}", CurrentPhaseGrandPrize.ContainedRewards);
        CurrentPhaseGrandPrize = Bundle($"CurrentPhaseGrandPrize{CurrentPhase}", reply.CurrentPhaseJackpot);
    }

    protected abstract bool IsOwnType(int gameType);

    /// <summary>Returns the result of a pick, as a value of ShellOutcome, if the opened shell contained this reward.</summary>
    protected virtual int OutcomeWith(RewardDataObject item) => SelectedShellRewardType;

    private void TakeEvent(string? id, long endsAt, List<PearlGameTypeDto>? types, PlayerPearlGameConfigDto player)
    {
        (ConfigId, IsInGame) = (id, player.IsInGame);
        EmptyBag();
        if (IsInGame) TakeRun(player);
        else TakeGameTypes(types ?? []);
        IsAvailable = IsInGame ? IsOwnType(CurrentGameType) : types == null || GameTypes.Count > 0;
        if (endsAt == 0) return;
        SetEndTime(endsAt);
        IsAvailable &= CountdownData.RemainingTimeCountdown > 0;
    }

    private void TakeGameTypes(List<PearlGameTypeDto> types)
    {
        GameTypes.Clear();
        if (types is [var first, ..] && IsOwnType(first.GameType))
            GameTypes.AddRange(types.Select((type, i) =>
                new GameType(type.GameType, Bundle($"GrandPrize{i}", type.LastPhaseJackpot), type.PhaseCount)));
    }

    private void TakeRun(PlayerPearlGameConfigDto run)
    {
        (CurrentGameType, CurrentPhase, TotalPhaseCount) = (run.CurrentGameType, run.CurrentPhase, run.TotalPhaseCount);
        (CurrentPhaseShellCount, CurrentStep) = (run.CurrentPhaseShellCount, run.CurrentStep);
        BonusSteps = [.. Enumerable.Range(0, Math.Clamp(TotalPhaseCount, 0, MostPhases))];
        CurrentPhaseGrandPrize = Bundle($"CurrentPhaseGrandPrize{CurrentPhase}", run.CurrentPhaseJackpot);
        LastPhaseGrandPrize = Bundle("LastPhaseGrandPrize", run.LastPhaseJackpot);
    }

    private RewardData Bundle(string id, List<RewardDataObject>? items) => Bundles.Of(idPrefix + id, items ?? []);
}
