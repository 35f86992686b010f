using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

public sealed class PearlGameRecord
{
    public PearlRun? Run { get; set; }

    /// <summary>How many of each kind of relic the player has found in this event of the treasure game.</summary>
    public int[] Relics { get; set; } = new int[TreasureRelics.Count];
}

public sealed class PearlRun
{
    public int Type { get; set; }
    public int Phase { get; set; }

    /// <summary>What the closed shells contain, in the order in which the player will find it.</summary>
    public List<HiddenShell> Hidden { get; set; } = [];
}

public sealed record HiddenShell(int Outcome, RewardDataObject? Content = null);

/// <summary>
/// The rules of the pearl game and the treasure game. A token opens a shell. The one with the pearl, or with the idol, completes the phase.
/// What the player finds becomes a pending reward at once, so he can't lose it.
/// </summary>
public static class PearlGame
{
    private const double TokenShare = 0.12, RewardShare = 0.33, RelicShare = 0.35;

    private static readonly Course[] Courses =
    [
        new(1, EventKind.PearlGame, [4, 6, 8], TopEnergy: 20, ChestTypes.Common),
        new(2, EventKind.PearlGame, [4, 6, 8, 8, 10], TopEnergy: 35, ChestTypes.Deluxe),
        new(3, EventKind.PearlGame, [4, 6, 6, 8, 8, 10, 10, 12], TopEnergy: 60, ChestTypes.Magical),
        new(PearlGameTypeDto.Treasure, EventKind.TreasureGame, [4, 6, 8, 8, 10, 12], TopEnergy: 40, ChestTypes.Deluxe),
    ];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.PearlGame, ended: Close);
        rules.Event(EventKind.TreasureGame, ended: Close);
        rules.Get("pearl-game/get", 1, Describe);
        rules.Post<PearlGameRequest>("pearl-game/start", 1, Start);
        rules.Get("pearl-game/step", 1, Step);
        rules.Post("pearl-game/enter-scene", 1, turn => new EnterTreasureTombResponse(States.Of(turn)));
        rules.OnInit += AddToInit;
    }

    private static ScheduledEvent? EventOf(Turn turn) => turn.Running(EventKind.PearlGame) ?? turn.Running(EventKind.TreasureGame);

    private static Course CourseOf(PearlRun run) => Array.Find(Courses, course => course.Type == run.Type)!;

    private static void Close(Turn turn, ScheduledEvent ended) => turn.Player.PearlGame = new();

    private static void AddToInit(Turn turn, InitV5Dto init)
    {
        var game = Describe(turn);
        init.Player.PearlGame = game;
        init.Config.PearlGame = new()
        {
            IsEventActive = game.IsEventActive, EventId = game.EventId, EventEndsAt = game.EventEndsAt, GameTypes = game.GameTypes,
            Collectibles = game.Collectibles,
            FloatingIconOrder = IconOrders.TokenGame,
        };
    }

    private static PlayerPearlGameConfig Describe(Turn turn)
    {
        if (EventOf(turn) is not { } running) return new();
        var relics = running.Kind == EventKind.TreasureGame ? TreasureRelics.Describe(running.Level) : null;
        var game = new PlayerPearlGameConfig
        {
            IsEventActive = true, EventId = running.Id, EventEndsAt = running.EndsAt, Collectibles = relics,
            PlayerCollectibles = relics == null ? null : TreasureRelics.Progress(turn),
            GameTypes = [.. Courses.Where(course => course.Kind == running.Kind)
                .Select(course => new PearlGameTypeDto(course.Type, course.Prize(course.LastPhase, running.Level), relics)
                {
                    PhaseCount = course.Shells.Length,
                })],
        };
        if (turn.Player.PearlGame.Run is not { } run) return game;
        var played = CourseOf(run);
        (game.IsInGame, game.CurrentGameType, game.CurrentPhase, game.TotalPhaseCount) = (true, run.Type, run.Phase, played.Shells.Length);
        (game.CurrentPhaseShellCount, game.CurrentStep) = (played.Shells[run.Phase], played.Shells[run.Phase] - run.Hidden.Count);
        game.CurrentPhaseJackpot = played.Prize(run.Phase, running.Level);
        game.LastPhaseJackpot = played.Prize(played.LastPhase, running.Level);
        return game;
    }

    /// <summary>Starts a pearl game or a treasure game. If the player has an open game, it continues.</summary>
    private static PlayerPearlGameConfig Start(Turn turn, PearlGameRequest request)
    {
        var kind = EventOf(turn)?.Kind;
        if (turn.Player.PearlGame.Run == null && Array.Exists(Courses, course => course.Type == request.GameType && course.Kind == kind))
            Deal(turn, turn.Player.PearlGame.Run = new() { Type = request.GameType });
        return Describe(turn);
    }

    private static StepResponse Step(Turn turn)
    {
        var record = turn.Player.PearlGame;
        if (record.Run is not { } run || EventOf(turn) is not { } running || !GameTokens.TrySpend(turn, running.Kind))
            return new() { IsInGame = record.Run != null, State = States.Of(turn) };
        var course = CourseOf(run);
        var found = Open(turn, run, running.Level);
        List<RewardDataObject> rewards = found.Content == null ? [] : [found.Content];
        if (found.Outcome == ShellOutcome.PhaseWon) rewards = WinPhase(turn, run, running.Level);
        return new()
        {
            IsSuccess = true, IsInGame = record.Run != null, Type = found.Outcome, Rewards = rewards, CurrentPhase = run.Phase,
            CurrentPhaseShellCount = course.Shells[run.Phase], CurrentStep = course.Shells[run.Phase] - run.Hidden.Count,
            CurrentPhaseJackpot = course.Prize(run.Phase, running.Level),
            PlayerCollectibles = course.HasRelics ? TreasureRelics.Progress(turn) : null, State = States.Of(turn),
        };
    }

    private static HiddenShell Open(Turn turn, PearlRun run, int level)
    {
        var (found, trigger) = (run.Hidden[0], CourseOf(run).Winnings);
        run.Hidden.RemoveAt(0);
        if (found.Content is not { } content) return found;
        if (TreasureRelics.IsRelic(content)) return TreasureRelics.TryCollect(turn, content, level) ? found : new(ShellOutcome.Empty);
        if (found.Outcome == ShellOutcome.Token) Prizes.Credit(turn, trigger, content);
        else PendingRewards.Grant(turn, trigger, content);
        return found;
    }

    private static List<RewardDataObject> WinPhase(Turn turn, PearlRun run, int level)
    {
        var course = CourseOf(run);
        var prize = course.Prize(run.Phase, level);
        PendingRewards.Grant(turn, course.Winnings, prize);
        if (run.Phase == course.LastPhase) turn.Player.PearlGame.Run = null;
        else
        {
            run.Phase++;
            Deal(turn, run);
        }
        return prize;
    }

    private static void Deal(Turn turn, PearlRun run)
    {
        var course = CourseOf(run);
        run.Hidden = [.. Enumerable.Range(1, course.Shells[run.Phase] - 1).Select(_ => Fill(turn, course, run.Phase))];
        run.Hidden.Insert(turn.Chance.Next(run.Hidden.Count + 1), new(ShellOutcome.PhaseWon));
    }

    private static HiddenShell Fill(Turn turn, Course course, int phase) => turn.Chance.NextDouble() switch
    {
        < TokenShare => new(ShellOutcome.Token, new(GameTokens.Of(course.Kind)!.Name, 1)),
        < TokenShare + RewardShare =>
            new(ShellOutcome.Reward, turn.Chance.Next(2) == 0 ? new("energy", 2 + phase / 2) : Prizes.Coins(turn, 2 + 0.5 * phase)),
        < TokenShare + RewardShare + RelicShare when course.HasRelics && TreasureRelics.DrawUnfinished(turn) is { } relic =>
            new(ShellOutcome.Reward, relic),
        _ => new(ShellOutcome.Empty),
    };

    /// <summary>The pearl game or the treasure game in one length: how many shells each phase has, and the last prizes.</summary>
    private sealed record Course(int Type, EventKind Kind, int[] Shells, int TopEnergy, int TopChest)
    {
        public int LastPhase => Shells.Length - 1;
        public bool HasRelics => Kind == EventKind.TreasureGame;
        public Trigger Winnings => HasRelics ? Trigger.TreasureTombStep : Trigger.PearlGameStep;

        public List<RewardDataObject> Prize(int phase, int level) => phase == LastPhase
            ? [new("energy", TopEnergy), Prizes.Coins(level, TopEnergy / 2.0), new("chest", TopChest)]
            : [new("energy", Shells[phase] + phase), Prizes.Coins(level, Shells[phase] / 2.0 + phase)];
    }
}
