using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>
/// Requests the player's state when he returns from another program, and whenever another class asks for it. After a long absence, the game
/// restarts.
/// </summary>
public sealed class WebStateManager : HttpClientBase
{
    private const string StateApiPath = "state";
    private const int StateApiVersion = 2;
    private const int MinimumMinutesToRestartFromInit = 60;

    public PlayerStateHandler PlayerStateHandler = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;
    public BoolVariable IsTutorialCompleted = null!;

    private double pauseTime;

    protected override void OnApplicationPause(bool isPaused)
    {
        if (isPaused) pauseTime = Game.Time.RealNow;
        else if (Game.Time.RealNow - pauseTime > MinimumMinutesToRestartFromInit * 60) SceneLoader.LogInAgain();
        else if (IsTutorialCompleted.Value && CurrentGameState.Value == GameStateCore) RequestPlayerState(isReturnFromBackground: true);
    }

    [Hears("RequestPlayerState")]
    public void RequestPlayerState()
    {
        if (!PlayerStateHandler.IgnoresStates) RequestPlayerState(isReturnFromBackground: false);
    }

    private void RequestPlayerState(bool isReturnFromBackground) => SendGetRequest(StateApiPath, StateApiVersion, isSequential: true,
        reply => PlayerStateHandler.Apply(reply.Read<StateDto>(), isReturnFromBackground: isReturnFromBackground));
}
