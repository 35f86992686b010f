/*
 * Passes the pearl game's requests for its event, its start and its picks to the shared base
 * class, each with the matching Response event. The base also gets the pearl game's config from
 * here, and the player's tridents as the tokens.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class WebPearlGameManager() : WebPhaseGameManager(TransitionGroups.PearlGame, "GameStatePearlGame")
{
    public PearlGameConfig PearlGameConfig = null!;
    public IntVariable PlayerTrident = null!;
    public GameEvent ResponsePearlGameConfig = null!, ResponsePearlGameStart = null!, ResponsePearlGameStep = null!;
    public GameEvent TridentAchievementTrack = null!;

    protected override PhaseGameConfig Config => PearlGameConfig;
    protected override int Tokens => PlayerTrident.Value;

    /// <summary>
    /// The scene raises this event too after a failed pick, and lays its board out again from the
    /// reply.
    /// </summary>
    [Hears("PhaseGameEventChanged")]
    public void RequestPearlGameConfig() => RequestConfig(ResponsePearlGameConfig);

    [Hears("RequestPearlGameStart")]
    public void RequestPearlGameStart() => RequestStart(ResponsePearlGameStart);

    [Hears("RequestPearlGameStep")]
    public void RequestPearlGameStep() => RequestStep(TridentAchievementTrack, ResponsePearlGameStep);

    protected override void CheckEnd() => CheckPearlGameEnd();

    /// <summary>Asks the server for the event after a completed game, because the popup needs the list of games to choose from.</summary>
    private void CheckPearlGameEnd()
    {
        if (!PearlGameConfig.IsInGame) RequestPearlGameConfig();
    }
}
