using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>Ends an arena season: once the player is free, brings his own restaurant back behind a curtain and shows the prize.</summary>
public sealed class ArenaSeasonEnd : Component
{
    public IdleScreen IdleScreen = null!;
    public ArenaConfig ArenaConfig = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!, GameStateMetaBuilding = null!;
    public GameEvent CheckAndDownloadPlayerData = null!, InitializeMetaScene = null!, RequestKitchenConfig = null!;
    public GameEvent RequestGrandChefArena = null!;

    private Routine? ending;
    private bool hasGameBegun, awaitsRestaurant;

    private bool IsPlayerFree => hasGameBegun && IdleScreen.IsFree && PendingRewardsStateMachine.IsIdle
        && (CurrentGameState.Value == GameStateCore || CurrentGameState.Value == GameStateMetaBuilding);

    [Hears("PopupPriorityQueueManagerEnded")]
    public void ObserveGreetingsOver() => hasGameBegun = true;

    [Hears("ResponseGrandChefArenaPlayerOldResult")]
    public void ObserveResult()
    {
        if (ending is not { IsRunning: true }) ending = StartRoutine(End());
    }

    [Hears("PlayerMetaDownloadCompleted")]
    public void ObserveRestaurantReady()
    {
        if (awaitsRestaurant) InitializeMetaScene.Raise();
        awaitsRestaurant = false;
    }

    private IEnumerator<Wait> End()
    {
        do yield return Wait.Seconds(0.25f);
        while (!IsPlayerFree);
        if (!ArenaConfig.IsSeasonEnding) yield break;
        var curtain = IDToInstantiatorDictionary.Get<PanelHandlerArenaCurtain>();
        curtain.ShowPanel();
        yield return Wait.Seconds(PanelHandlerArenaCurtain.MoveSeconds);
        awaitsRestaurant = true;
        RequestKitchenConfig.Raise();
        CheckAndDownloadPlayerData.Raise();
        while (curtain.IsPanelActive) yield return Wait.Frame;
        PendingRewardsController.CheckPendingRewardsGrandChefArenaEnd();
        do yield return Wait.Seconds(0.25f);
        while (!IsPlayerFree);
        // A player who stands in his restaurant is invited to the new season by the answer to this request.
        if (CurrentGameState.Value == GameStateMetaBuilding) RequestGrandChefArena.Raise();
    }
}
