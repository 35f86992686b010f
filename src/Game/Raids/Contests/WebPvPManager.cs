/*
 * Requests the PvP contests over HTTP and writes each reply into the entry of PvPConfigs with the
 * same game type. Heard events start the requests, and Locked joins a reply's parsing method with
 * the response event and the web request lock. A finished TakeAll may raise PvPRematch, while a
 * successful start stores the game and shows the opponent's banner. Contest lists that were not
 * requested here come in through CheckAndParsePvPConfig, which raises the config event itself.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>Asks for the contests, starts their matches, and announces each new opponent.</summary>
public sealed class WebPvPManager : HttpClientBase
{
    private const int ApiVersion = 1, FromLevel = 7;

    public Table<StringVariable, PvPConfig> PvPConfigs = null!;
    public IntVariable PvPGameType = null!, PlayerLevel = null!;
    public InGameNotification InGameNotification = null!;
    public GameEvent ResponsePvPGameConfig = null!, ResponsePvPGameStart = null!, PvPRematch = null!;

    private IEnumerable<PvPConfig> Contests => PvPConfigs.Elements.Values;

    [Hears("RequestPvPConfigAll")]
    public void RequestPvPConfigAll() =>
        SendGetRequest("pvp", ApiVersion, isSequential: true, Locked<GetAllPvPResponse>(TakeAll, ResponsePvPGameConfig));

    [Hears("RequestPvPConfig")]
    public void RequestPvPConfigType() =>
        SendGetRequest($"pvp/{PvPGameType.Value}", ApiVersion, isSequential: true, Locked<GetPvPResponse>(Apply, ResponsePvPGameConfig));

    [Hears("RequestPvPStart")]
    public void RequestPvPStartMission() => SendPostRequest($"pvp/{PvPGameType.Value}/start-mission", ApiVersion, "null",
        isSequential: true, Locked<GetAllPvPResponseStart>(TakeStart, ResponsePvPGameStart));

    /// <summary>The server may open them on a later level.</summary>
    [Hears("StartLevelUpPendingRewardsQueue")]
    public void ObserveLevelUp()
    {
        // Level 7 itself counts, and a single available contest is enough to hold the request
        // back.
        if (PlayerLevel.Value >= FromLevel && !Contests.Any(static contest => contest.IsAvailable)) RequestPvPConfigAll();
    }

    public void CheckAndParsePvPConfig(List<GetPvPResponse>? games)
    {
        // Everything is closed first, so a contest that the list leaves out ends up unavailable.
        // With a null list, all of them stay so.
        foreach (var contest in Contests) contest.IsAvailable = false;
        games?.ForEach(Apply);
        ResponsePvPGameConfig.Raise();
    }

    /// <summary>
    /// A game type without an entry in the table is skipped silently; no entry is ever added here.
    /// </summary>
    private void Apply(GetPvPResponse game) => Contests.FirstOrDefault(contest => contest.GameType == game.GameType)?.SetConfigValues(game);

    private void TakeStart(GetAllPvPResponseStart reply)
    {
        // Without success, a game and an opponent in the reply, neither the config nor the banner
        // changes.
        if (reply is not { IsSuccess: true, Game: { Opponent: { } opponent } game }) return;
        Apply(game);
        InGameNotification.Show(new(NotificationEnums.PvP, opponent.Name, opponent.Image));
    }

    /// <summary>A contest that has just begun needs its first opponent.</summary>
    private void TakeAll(GetAllPvPResponse reply)
    {
        reply.PvpGames?.ForEach(Apply);
        // Checked after all games are applied, so it sees their new status. The event is raised
        // once, however many contests wait.
        if (Contests.Any(static contest => contest is { IsAvailable: true, Status: PlayerPvPStatus.Waiting })) PvPRematch.Raise();
    }

    private Action<ServerReply> Locked<T>(Action<T> take, GameEvent response) =>
        LockUntilTaken(LockTypes.WebRequest, take, response, showsCircle: true);
}
