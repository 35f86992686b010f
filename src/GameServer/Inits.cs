using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// The large first reply after the login. Each feature fills in its own section, by Rulebook.OnInit.
/// A game that runs asks for it again when a new level or day has changed much of it.
/// </summary>
public static class Inits
{
    public static void Offer(Rulebook rules) => rules.Get("init", 5, For);

    private static InitV5Dto For(Turn turn)
    {
        if (!turn.Player.Profile.IsPlaying) turn.Rules.OnStart?.Invoke(turn);
        turn.Rules.OnQuietMoment?.Invoke(turn);
        var init = new InitV5Dto { Player = { SegmentIAA = "default" }, Config = { RemoteConfig = new() } };
        turn.Rules.OnInit?.Invoke(turn, init);
        turn.Player.Profile.IsPlaying = true;
        init.State = States.Of(turn);
        return init;
    }
}
