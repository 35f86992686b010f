/*
 * Fetches the running and the ended team tournament and writes both into TeamTournamentConfig.
 * Each request names its path, the handler that reads the reply and the event that
 * PanelHandlerTeamTournament waits for. Both replies fill the same ranking lists and rules, so the
 * one read last replaces what the other left there.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Social;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>Requests the running team tournament, and the final rankings of the one that has ended.</summary>
public sealed class WebTeamTournamentManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public TeamTournamentConfig TeamTournamentConfig = null!;
    public TeamConfig TeamConfig = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public GameEvent ResponseTeamTournament = null!, ResponseTeamTournamentOld = null!;

    [Hears("RequestTeamTournamentConfig")]
    public void RequestTeamTournamentGet() => Ask("team-tournament", ResponseHandlerTeamTournament, ResponseTeamTournament);

    [Hears("RequestTeamTournamentOld")]
    public void RequestTeamTournamentOldGet() => Ask("team-tournament/old", ResponseHandlerTeamTournamentOld, ResponseTeamTournamentOld);

    /// <summary>Requests the team tournament when a message to the team says that a new one has begun.</summary>
    [Hears("SocketMessageReceivedNew")]
    public void ObserveSocketMessageReceivedNew()
    {
        // Without a last message the comparison is false, and nothing is requested.
        if (TeamConfig.LastReceivedMessage?.MessageType == TeamChatMessageType.TeamMissionStart) RequestTeamTournamentGet();
    }

    private void ResponseHandlerTeamTournament(ServerReply reply)
    {
        var record = reply.Read<TeamTournament>();
        // When no tournament is available, the parser only updates IsAvailable and returns, so the
        // player's state below is applied in that case as well.
        TeamTournamentConfig.ParseTeamTournamentConfig(record);
        PlayerStateHandler.Apply(record.State);
    }

    private void ResponseHandlerTeamTournamentOld(ServerReply reply)
    {
        // An empty body or a bare JSON null holds no record. It is skipped before reading, and the
        // config keeps the rankings and rules it had. Trimming lets a reply such as "null" with a
        // line break count as null too.
        if (reply.Text.Trim() is not ("" or "null"))
            TeamTournamentConfig.ParseTeamTournamentConfigOld(reply.Read<OldTeamTournamentResponse>());
    }

    /// <summary>
    /// Both requests share the version, the sequential sending and the lock type, so a change here
    /// affects the running and the ended tournament alike.
    /// </summary>
    private void Ask(string path, Action<ServerReply> take, GameEvent response) =>
        SendGetRequest(path, ApiVersion, isSequential: true, LockUntilTaken(LockTypes.WebRequest, take, response));
}
