using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>The large first reply after the login. Each feature fills in its own section, by Rulebook.OnInit.</summary>
public static class Inits
{
    public static void Offer(Rulebook rules) => rules.Get("init", 5, For);

    private static InitV5Dto For(Turn turn)
    {
        turn.Rules.OnStart?.Invoke(turn);
        turn.Rules.OnQuietMoment?.Invoke(turn);
        var init = new InitV5Dto { Player = { SegmentIAA = "default" }, Config = { RemoteConfig = new() } };
        turn.Rules.OnInit?.Invoke(turn, init);
        init.State = States.Of(turn);
        return init;
    }
}
