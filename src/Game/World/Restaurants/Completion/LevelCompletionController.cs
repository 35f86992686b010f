/*
 * Checks on two occasions whether the player stands in a completed restaurant: when the screen
 * state changes, and when the last build's star has landed. In the last restaurant it requests the
 * arena; in others, only the screen change leads on, through a short locked pause and then the
 * events for the celebration and the level-up. Both checks do nothing while LevelAdvance is under
 * way.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>
/// Leads the player to the next restaurant or the arena if he comes to a restaurant that is complete already. This happens when an earlier
/// request for the next restaurant has failed.
/// </summary>
public sealed class LevelCompletionController : Component
{
    private const float CompletionDelay = 0.3f;

    public LockStateController LockStateController = null!;
    public KitchenConfig KitchenConfig = null!;
    public ArenaConfig ArenaConfig = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public LevelAdvance LevelAdvance = null!;
    public StateVariableHolder CurrentGameScreen = null!, CurrentGameState = null!;
    public EnumVariable GameScreenMeta = null!, GameStateMetaBuilding = null!;
    public BoolVariable IsScreenChangedLocally = null!;
    public GameEvent MetaLevelCompleted = null!, RequestRestaurantLevelUp = null!, RequestGrandChefArena = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_UpdateYourApp = null!;

    private Routine? completion;

    private bool IsInCompletedRestaurant =>
        CurrentGameScreen.Value == GameScreenMeta && PlayerMetaData.IsRestaurantCompleted && !ArenaConfig.IsSeasonEnding;

    [Hears("ScreenStateChanged")]
    public void CheckLevelUp()
    {
        if (!IsScreenChangedLocally.Value || !IsInCompletedRestaurant || CurrentGameState.Value != GameStateMetaBuilding) return;
        // The first test covers a celebration that has begun, the second the 0.3 s before it, so
        // repeated screen events don't request the level-up twice.
        if (LevelAdvance.IsUnderWay || completion is { IsRunning: true }) return;
        if (KitchenConfig.IsLastLevel)
        {
            RequestGrandChefArena.Raise();
            return;
        }
        LockStateController.Lock(this, LockTypes.Map);
        completion = Invoke(RaiseLevelCompletion, CompletionDelay);
    }

    /// <summary>
    /// Handles only the last restaurant, since MetaUpgradeController itself raises the level-up
    /// events for a restaurant completed by a queued build.
    /// </summary>
    [Hears("LastBuildLanded")]
    public void CheckArena()
    {
        if (IsInCompletedRestaurant && KitchenConfig.IsLastLevel && !LevelAdvance.IsUnderWay) RequestGrandChefArena.Raise();
    }

    [Hears("ShowNeedToUpdateYourAppPopup")]
    public void OfferUpdate() => PopupOpener.Open(ID_Popup_UpdateYourApp);

    private void RaiseLevelCompletion()
    {
        LockStateController.Unlock(this);
        // Raised before the request, so that the celebration can store the finished level and
        // start waiting before the server's reply changes the level.
        MetaLevelCompleted.Raise();
        RequestRestaurantLevelUp.Raise();
    }
}
