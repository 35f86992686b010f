using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>Sends the contests' requests, and announces each new opponent with a banner.</summary>
public sealed class WebContestManager : HttpClientBase
{
    private const int ApiVersion = 1, FromLevel = 7;

    public Table<StringVariable, ContestConfig> ContestConfigs = null!;
    public IntVariable ContestGameType = null!, PlayerLevel = null!;
    public InGameNotification InGameNotification = null!;
    public GameEvent ResponseContestGameConfig = null!, ResponseContestGameStart = null!, ContestRematch = null!;

    private IEnumerable<ContestConfig> Contests => ContestConfigs.Elements.Values;

    [Hears("RequestContestConfigAll")]
    public void RequestContestConfigAll() =>
        SendGetRequest("pvp", ApiVersion, isSequential: true, Locked<GetAllContestResponse>(TakeAll, ResponseContestGameConfig));

    [Hears("RequestContestConfig")]
    public void RequestContestConfigType() =>
        SendGetRequest($"pvp/{ContestGameType.Value}", ApiVersion, isSequential: true,
            Locked<GetContestResponse>(Apply, ResponseContestGameConfig));

    [Hears("RequestContestStart")]
    public void RequestContestStartMission() => SendPostRequest($"pvp/{ContestGameType.Value}/start-mission", ApiVersion, "null",
        isSequential: true, Locked<GetAllContestResponseStart>(TakeStart, ResponseContestGameStart));

    /// <summary>Asks for the contests on a new level if none is available, as the server may open them only now.</summary>
    [Hears("StartLevelUpPendingRewardsQueue")]
    public void ObserveLevelUp()
    {
        if (PlayerLevel.Value >= FromLevel && !Contests.Any(static contest => contest.IsAvailable)) RequestContestConfigAll();
    }

    /// <summary>Removes the banner of a match that is over, if it still waits. It would appear during the next match.</summary>
    [Hears("ResponseContestGameConfig")]
    public void ForgetEndedMatch()
    {
        if (!Contests.Any(static contest => contest is { IsAvailable: true, Status: PlayerContestStatus.Playing }))
            InGameNotification.ForgetMatches();
    }

    public void CheckAndParseContestConfig(List<GetContestResponse>? games)
    {
        foreach (var contest in Contests) contest.IsAvailable = false;
        games?.ForEach(Apply);
        ResponseContestGameConfig.Raise();
    }

    private void Apply(GetContestResponse game) => Contests.FirstOrDefault(contest => contest.GameType == game.GameType)?.SetConfigValues(game);

    private void TakeStart(GetAllContestResponseStart reply)
    {
        if (reply is not { IsSuccess: true, Game: { Opponent: { } opponent } game }) return;
        Apply(game);
        InGameNotification.Show(new(NotificationEnums.Contest, opponent.Name, opponent.Image));
    }

    /// <summary>Takes over all contests, and asks for an opponent if one of them waits for it.</summary>
    private void TakeAll(GetAllContestResponse reply)
    {
        reply.ContestGames?.ForEach(Apply);
        if (Contests.Any(static contest => contest is { IsAvailable: true, Status: PlayerContestStatus.Waiting })) ContestRematch.Raise();
    }

    private Action<ServerReply> Locked<T>(Action<T> take, GameEvent response) =>
        LockUntilTaken(LockTypes.WebRequest, take, response, showsCircle: true);
}
