using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// The large first reply after the login. Each feature fills in its own section, by Rulebook.OnInit.
/// A game that runs asks for it again when a new level or day has changed much of it.
/// </summary>
public static class Inits
{
    public static void Register(Rulebook rules) => rules.Ask("init", 5, For);

    private static InitV5Dto For(Turn turn, string? requestId)
    {
        var profile = turn.Player.Profile;

        // Asked for again, the reply was lost, and the game hasn't started.
        if (requestId != null && requestId == profile.StartRequest) profile.IsPlaying = false;
        if (!profile.IsPlaying)
        {
            profile.StartRequest = requestId;
            turn.Rules.OnStart?.Invoke(turn);
        }
        turn.Rules.OnQuietMoment?.Invoke(turn);
        var init = new InitV5Dto { Player = { SegmentIAA = "default" }, Config = { RemoteConfig = new() } };
        turn.Rules.OnInit?.Invoke(turn, init);
        profile.IsPlaying = true;
        init.State = States.Of(turn);
        return init;
    }
}
