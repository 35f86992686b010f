using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed class WebTreasureTombManager() : WebPhaseGameManager(TransitionGroups.TreasureTomb, "GameStateTreasureTomb")
{
    public TreasureTombConfig TreasureTombConfig = null!;
    public IntVariable PlayerEgyptKey = null!;
    public GameEvent ResponseTreasureTombConfig = null!, ResponseTreasureTombStart = null!, ResponseTreasureTombStep = null!;
    public GameEvent ResponseTreasureTombEnterScene = null!, EgyptKeyAchievementTrack = null!;

    protected override PhaseGameConfig Config => TreasureTombConfig;
    protected override int Tokens => PlayerEgyptKey.Value;

    [Hears("PhaseGameEventChanged")]
    public void RequestTreasureTombConfig() => RequestConfig(ResponseTreasureTombConfig);

    [Hears("OnButtonClickedTreasureTomb")]
    public void RequestTreasureTombEnterScene() => Post<EnterTreasureTombResponse>(
        "pearl-game/enter-scene", 1, "", reply => PlayerStateHandler.Apply(reply.State), ResponseTreasureTombEnterScene);

    [Hears("ResponseTreasureTombEnterScene")]
    public void EnterOrStart()
    {
        if (Config.IsInGame) Enter();
        else RequestTreasureTombStart();
    }

    public void RequestTreasureTombStart()
    {
        if (Config is { IsAvailable: true, IsInGame: false }) RequestStart(ResponseTreasureTombStart);
    }

    /// <summary>Opens the scene of the treasure game, if the server has started a game.</summary>
    [Hears("ResponseTreasureTombStart")]
    public void Enter()
    {
        if (Config is { IsAvailable: true, IsInGame: true }) Transitions.Play(TransitionType.GoingFromCoreToTreasureTombScreen);
    }

    [Hears("RequestTreasureTombStep")]
    public void RequestTreasureTombStep() => RequestStep(EgyptKeyAchievementTrack, ResponseTreasureTombStep);

    protected override void CheckEnd() => CheckTreasureTombEnd();

    private void CheckTreasureTombEnd() => RequestTreasureTombConfig();
}
