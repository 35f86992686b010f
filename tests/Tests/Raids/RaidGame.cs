using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Raids;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

/// <summary>
/// Runs the whole game, with spins that start the kind of raid which the test chooses. Everything else is up to the server's rules.
/// </summary>
public sealed class RaidGame : ClientGame
{
    private SpinOutcome outcome;

    /// <summary>Starts the game. "prepare" can change the player on the server before the game gets its first reply.</summary>
    public RaidGame(Action<Turn>? prepare = null, params EventKind[] events)
        : base(new() { Level = 6, Events = events, HasTeams = events.Contains(EventKind.TeamTournament) }) => Start(prepare);

    /// <summary>Starts the game on a server that somebody else plays on, too.</summary>
    public RaidGame(InProcessServer server) : base(server, identity: null) => Start(prepare: null);

    /// <summary>Can change the raid that a spin has started, before the game learns of it.</summary>
    public Action<Turn>? Rig { get; set; }

    public string State => Asset<StateVariableHolder>("CurrentGameState").Value!.Name;
    public string AmountShown => ((PriceTag)Find("RaidAmount")).Amount;
    public SceneObject[] Crosshairs => [.. Enumerable.Range(0, 4).Select(item => TryFind($"Crosshair{item}")).OfType<SceneObject>()];

    /// <summary>Spins to start a raid, and waits until the player can act in the victim's restaurant.</summary>
    public void Land(SpinOutcome raid, bool holdsButton = false)
    {
        outcome = raid;
        Hold("SpinButton", holdsButton ? 1.2 : 0.05);
        Until(() => State != "GameStateCore");
        AwaitCurtain();
        outcome = SpinOutcome.NoReward;
    }

    /// <summary>Holds the spin button until the slot machine spins by itself. None of these spins wins anything.</summary>
    public void SpinAutomatically()
    {
        outcome = SpinOutcome.NoReward;
        Hold("SpinButton", 1.2);
    }

    public void AwaitCurtain()
    {
        Until(() => Asset<TransitionStateMachine>().Current == null);
        Advance(0.1);
    }

    public void AwaitWin() => Until(() => TryFind("RaidContinue") != null);

    public void GoHome(bool byKey = false)
    {
        if (byKey) PressKey(Key.Back);
        else Tap("RaidContinue");
        AwaitCurtain();
        Advance(1);
    }

    public static void Feed(Turn turn, int chef)
    {
        turn.Player.Chefs.Owned.RemoveAll(owned => owned.Id == chef);
        turn.Player.Chefs.Owned.Add(new()
        {
            Id = chef, Skins = [chef * 1000 + 1], SelectedSkin = chef * 1000 + 1,
            BoostEndsAt = long.MaxValue / 2
        });
        turn.Player.Chefs.Current = chef;
    }

    /// <summary>
    /// Returns the id of a simulated player with this many shields and a restaurant in which all four items can be attacked.
    /// </summary>
    public static string Victim(Turn turn, int shields) => Enumerable.Range(10_000, 3000).Select(SimulatedPlayers.IdOf).First(id =>
        Rivals.Find(turn, id) is { Structures: { Building: > 20, Farm: > 20, Statue: > 20, Vehicle: > 20 } } rival
            && rival.Shields == shields);

    private void Start(Action<Turn>? prepare)
    {
        Server.Script = path =>
        {
            if (path == "init" && prepare != null) Server.Act(prepare);
            return path == "spin" ? new ApiReply(200, Server.Act(turn => WireJson.Write(Spin(turn)))) : null;
        };
        StartInMainScene();
    }

    private SpinPlayResponseV6 Spin(Turn turn)
    {
        int bet = Asset<IntVariable>("BetMultiplier").Value;
        var reply = new SpinPlayResponseV6 { IsSuccess = true, Code = outcome, Reels = [4, 5, 6] };
        if (outcome != SpinOutcome.NoReward) Array.Fill(reply.Reels, (int)outcome - 1);
        if (outcome == SpinOutcome.Heist) reply.Heist = Heists.Begin(turn, bet);
        if (outcome is SpinOutcome.Sabotage or SpinOutcome.MegaSabotage)
            Sabotages.Begin(turn, bet, outcome == SpinOutcome.Sabotage ? 1 : 3);
        if (outcome != SpinOutcome.NoReward) Rig?.Invoke(turn);
        if (outcome == SpinOutcome.Sabotage) reply.Sabotage = Sabotages.ShowTarget(turn);
        if (outcome == SpinOutcome.MegaSabotage) reply.MegaSabotage = Sabotages.ShowTarget(turn);
        turn.Rules.OnSpin?.Invoke(turn, bet, reply);
        reply.State = States.Of(turn);
        return reply;
    }
}
