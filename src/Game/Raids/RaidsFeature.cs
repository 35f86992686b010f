/*
 * Registers what the raids need: two popups, the managers of the main scene, two parts of the slot
 * page and the scene transitions. Transitions are tied together by event names: StartsOn names the
 * event that begins one, and ConfirmedBy the events that confirm it.
 */
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using static Bistro.Game.Framework.TransitionType;

namespace Bistro.Game.Raids;

/// <summary>Heists, attacks and visits, which all lead the player to another player's restaurant.</summary>
public sealed class RaidsFeature : Feature
{
    /// <summary>
    /// Shared by the four transitions that lead to another restaurant. The two exits and the return
    /// from a visit name no confirmation.
    /// </summary>
    private const string RestaurantIsDrawn = "AddressableMetaSkinSetOperationCompleted";

    public RaidAnalytics RaidAnalytics = null!;
    public FloatVariable FireworkPosY = null!, HeistEndingDelayDuration = null!;

    protected override void Declare()
    {
        (FireworkPosY.Value, HeistEndingDelayDuration.Value) = (-4.23f, 0.8f);
        Popup<PanelHandlerHeistOutcomeInfo>("ID_Popup_HeistOutcomeInfo", "heist_outcome_info");
        Popup<PanelHandlerRevenge>("ID_Popup_Revenge", "revenge");
        InMainScene<WebHeistManager>();
        InMainScene<WebSabotageManager>();
        InMainScene<WebVisitManager>();
        InMainScene<WayBackFromVisit>();
        InMainScene(() => new RaidDirector());
        OnPage(GamePage.Slot, () => new NextVictimIcon());
        OnPage(GamePage.Slot, () => new LootArrival());
        // Of the managers registered here, only this one also takes part in the init, where it
        // receives the player's heist target.
        OnInit<WebHeistManager>(InitStep.HeistTarget, (manager, init) => manager.ParseHeistTarget(init.Player.HeistTarget));

        Transition(EnemySceneTransitionHeist)
            .StartsOn("HeistOutcomeAnimationEnd").ConfirmedBy("TransitionHeistProfilePicturePlacedPosition", RestaurantIsDrawn);
        Transition(EnemySceneExitTransitionHeist).StartsOn("HeistCompleted");
        Transition(EnemySceneTransitionSabotage)
            .StartsOn("SabotageOutcomeAnimationEnd").ConfirmedBy("TransitionSabotageProfilePicturePlacedPosition", RestaurantIsDrawn);
        // Differs from the sabotage transition above only in its start: a revenge begins with the
        // response to it, not with the end of an outcome animation.
        Transition(EnemySceneShortSabotageTransition)
            .StartsOn("ResponseRevengeAttackPlayer").ConfirmedBy("TransitionSabotageProfilePicturePlacedPosition", RestaurantIsDrawn);
        Transition(EnemySceneExitTransitionSabotage).StartsOn("SabotageCompleted");
        Transition(SceneTransitionToDisplayMetaVisitingClosed)
            .StartsOn("MapLocationClickedOldMetaVisiting").Requests("RequestVisitPlayer").ConfirmedBy(RestaurantIsDrawn);
        Transition(SceneTransitionToReturnFromMetaVisitingClosed).StartsOn("OnButtonClickedCloseMetaObservation");
    }
}
