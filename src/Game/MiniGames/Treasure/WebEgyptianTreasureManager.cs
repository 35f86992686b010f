using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed class WebEgyptianTreasureManager() : WebPhaseGameManager(TransitionGroups.EgyptianTreasure, "GameStateEgyptianTreasure")
{
    public EgyptianTreasureConfig EgyptianTreasureConfig = null!;
    public IntVariable PlayerEgyptKey = null!;
    public GameEvent ResponseEgyptianTreasureConfig = null!, ResponseEgyptianTreasureStart = null!, ResponseEgyptianTreasureStep = null!;
    public GameEvent ResponseEgyptianTreasureEnterScene = null!, EgyptKeyAchievementTrack = null!;

    protected override PhaseGameConfig Config => EgyptianTreasureConfig;
    protected override int Tokens => PlayerEgyptKey.Value;

    [Hears("PhaseGameEventChanged")]
    public void RequestEgyptianTreasureConfig() => RequestConfig(ResponseEgyptianTreasureConfig);

    [Hears("OnButtonClickedEgyptianTreasure")]
    public void RequestEgyptianTreasureEnterScene() => Post<EnterEgyptianTreasureResponse>(
        "pearl-game/enter-scene", 1, "", reply => PlayerStateHandler.Apply(reply.State), ResponseEgyptianTreasureEnterScene);

    [Hears("ResponseEgyptianTreasureEnterScene")]
    public void EnterOrStart()
    {
        if (Config.IsInGame) Enter();
        else RequestEgyptianTreasureStart();
    }

    public void RequestEgyptianTreasureStart()
    {
        if (Config is { IsAvailable: true, IsInGame: false }) RequestStart(ResponseEgyptianTreasureStart);
    }

    /// <summary>The curtain waits for no server, so it closes only once the run is known.</summary>
    [Hears("ResponseEgyptianTreasureStart")]
    public void Enter()
    {
        if (Config is { IsAvailable: true, IsInGame: true }) Transitions.Play(TransitionType.GoingFromCoreToEgyptianTreasureScreen);
    }

    [Hears("RequestEgyptianTreasureStep")]
    public void RequestEgyptianTreasureStep() => RequestStep(EgyptKeyAchievementTrack, ResponseEgyptianTreasureStep);

    protected override void CheckEnd() => CheckEgyptianTreasureEnd();

    private void CheckEgyptianTreasureEnd() => RequestEgyptianTreasureConfig();
}
