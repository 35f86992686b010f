using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>Once the player is free after a season's end, his own restaurant returns behind a curtain and the prize is shown.</summary>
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
        // In his restaurant, the answer invites him to the new season.
        if (CurrentGameState.Value == GameStateMetaBuilding) RequestGrandChefArena.Raise();
    }
}
