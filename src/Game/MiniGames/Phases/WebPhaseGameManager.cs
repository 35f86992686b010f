using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The base of the classes that send the requests of the pearl game and the treasure game.</summary>
public abstract class WebPhaseGameManager(TransitionGroups transitions, string gameState) : WebPickGameManager
{
    public TransitionStateMachine TransitionStateMachine = null!;
    public StateVariableHolder CurrentGameState = null!;
    public GameEvent PhaseGameEventChanged = null!, DetermineEnabledFloatingIcons = null!;

    private int knownTokens;

    protected abstract PhaseGameConfig Config { get; }
    protected abstract int Tokens { get; }

    private bool IsBeingPlayed => TransitionStateMachine.IsIn(transitions) || CurrentGameState.Value?.Name == gameState;

    /// <summary>
    /// Ends the event when its time is up, and asks the server for the next one. If the player is still in the game, the request waits
    /// until he leaves.
    /// </summary>
    [Hears("PhaseGameCountdownEnded")]
    public void ObserveCountdownEnded()
    {
        if (!Config.IsAvailable || Config.CountdownData.RemainingTimeCountdown > 0) return;
        Config.IsAvailable = false;
        if (!IsBeingPlayed) PhaseGameEventChanged.Raise();
    }

    /// <summary>Asks the server for a new event when the player has got tokens, because a new event begins with some free tokens.</summary>
    [Hears("ResponsePlayerState"), Hears("PendingRewardCollectionQueueCompleted")]
    public void CheckForNewEvent()
    {
        bool hasGained = Tokens > knownTokens;
        knownTokens = Tokens;
        if (hasGained && !Config.IsAvailable && !IsBeingPlayed) PhaseGameEventChanged.Raise();
    }

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        if (!TransitionStateMachine.IsIn(transitions)) return;
        if (Config.IsAvailable) CheckEnd();
        else PhaseGameEventChanged.Raise();
    }

    /// <summary>Asks the server for the state of the event, if this game needs that after the player has left it.</summary>
    protected abstract void CheckEnd();

    protected void RequestConfig(GameEvent response) => Ask<PlayerPearlGameConfig>("pearl-game/get", 1, reply =>
    {
        Config.ParseConfig(reply);
        DetermineEnabledFloatingIcons.Raise();
    }, response);

    protected void RequestStart(GameEvent response) =>
        Post<PlayerPearlGameConfig>("pearl-game/start", 1, new PearlGameRequest(Config.ClickedGameType), reply =>
        {
            Config.ParseStart(reply);
            if (!Config.IsAvailable) DetermineEnabledFloatingIcons.Raise();
        }, response);

    protected void RequestStep(GameEvent tokenSpent, GameEvent response)
    {
        Config.IsStepSuccess = false;
        Ask<StepResponse>("pearl-game/step", 1, reply =>
        {
            Config.ParseStep(reply);
            PlayerStateHandler.Apply(reply.State);
            if (reply.IsSuccess) tokenSpent.Raise();
        }, response);
    }
}
