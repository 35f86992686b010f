using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// Asks for the player's state when the game comes back from the background. After a long absence it starts anew.
public sealed class WebStateManager : HttpClientBase
{
    private const string StateApiPath = "state";
    private const int StateApiVersion = 2;
    private const int MinimumMinutesToRestartFromInit = 60;

    public PlayerStateHandler PlayerStateHandler = null!;
    public StateVariableHolder CurrentGameState = null!;
    public BoolVariable IsTutorialCompleted = null!;

    private double pauseTime;

    protected override void Awake() => PlayerStateHandler.IsFirstPlayerState = true;

    protected override void OnApplicationPause(bool isPaused)
    {
        if (isPaused) pauseTime = Game.Time.RealNow;
        else if (Game.Time.RealNow - pauseTime > MinimumMinutesToRestartFromInit * 60) SceneLoader.LoadSplash();
        else if (IsTutorialCompleted.Value && CurrentGameState.NumValue == 0) RequestPlayerState();
    }

    private void RequestPlayerState() => SendGetRequest(StateApiPath, StateApiVersion, isSequential: true,
        reply => PlayerStateHandler.Apply(reply.Read<StateDto>(), isReturnFromBackground: true));
}
