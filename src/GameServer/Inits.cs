using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// The large first reply after the login. Each feature fills in its own section by Rulebook.OnInit. A running game requests the reply again
/// after a new level or day.
/// </summary>
public static class Inits
{
    public static void Register(Rulebook rules) => rules.Ask("init", 5, For);

    private static InitV5Dto For(Turn turn, string? requestId)
    {
        var profile = turn.Player.Profile;

        // The same request again means that the reply was lost, so the game hasn't started yet.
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
