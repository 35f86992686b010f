/*
 * Sends analytics events for the game's start, from the opening of the app through SDKs and
 * loading to the first balance. Methods marked with Hears answer the game event named there; the
 * others are plain methods for other code to call. They all report through Send, passing details
 * as a function, so values are read when Send runs it. The variables are only read here, and the
 * sole state that changes is the flag for the balance.
 */
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.Connection;

/// <summary>Reports each step from the first picture to the slot machine to analytics, which shows at which step players give up.</summary>
public sealed class StartAnalytics : AnalyticsEvents
{
    /// <summary>
    /// Each name is both the key of an IntVariable asset and the name reported to analytics, so
    /// renaming one changes both.
    /// </summary>
    private static readonly string[] BalancesAfterCoins =
        ["PlayerEgyptKey", "PlayerEnergy", "PlayerShield", "PlayerStar", "PlayerTrailItem", "PlayerTrident", "PlayerWheelToken"];

    public BoolVariable IsFacebookSdkInitialized = null!;
    public IntVariable LoadingProgressDuration = null!;
    public LongVariable PlayerCoin = null!;

    private bool isBalanceSent;

    public void AppOpen() => Send("app_open", () => [("client_player_id", AnalyticsManager.GetClientPlayerId())]);

    public void LocalizationTablesInitializationCompleted() => Send("localization_initialization_completed");

    public void LocalizationTableLoaded(string tableName) => Send("localization_table_load", () => [("name", tableName)]);

    /// <summary>
    /// The event tells only that the attempt has ended, so the variable must hold the outcome
    /// before it is raised.
    /// </summary>
    [Hears("FacebookSdkInitializationFinished")]
    public void FacebookSdkInitializationFinished() =>
        Send(IsFacebookSdkInitialized.Value ? "sdk_initialized" : "sdk_failed", () => [("name", "social")]);

    [Hears("MaxSdkInitialized")]
    public void MaxSdkInitialized() => Send("sdk_initialized", () => [("name", "ads")]);

    public void VersionCheckStatus(string status) => Send("version_check", () => [("status", status)]);

    public void LoadingProgressBarStarted() => Send("loading_started");

    /// <summary>Reports how far the game is loaded. The three shares go from 0 to 1.</summary>
    public void LoadingProgress(
        bool isPurchasingInitialized, bool isLevelDownloaded, bool isInitialConfigReceived, bool isLevelSceneLoaded, float levelShare,
        bool isRequiredDownloaded, float requiredShare, bool isMainSceneLoaded, float mainSceneShare) => Send("loading_progress", () =>
    [
        ("IsPurchasingInitialized", isPurchasingInitialized),
        ("IsPlayerMetaDownloadCompleted", isLevelDownloaded),
        ("IsInitialConfigReceived", isInitialConfigReceived),
        ("IsLevelSceneAsyncLoadSucceeded", isLevelSceneLoaded),
        ("LevelAddressableDownloadProgress", levelShare),
        ("IsRequiredAddressableDownloaded", isRequiredDownloaded),
        ("RequiredAddressableDownloadProgress", requiredShare),
        ("IsMainSceneLoadingCompleted", isMainSceneLoaded),
        ("SceneProgress", mainSceneShare),
    ]);

    /// <summary>
    /// A duration below 1 is reported as 1: 0 becomes 1, while 7 stays 7.
    /// </summary>
    [Hears("SceneOpenedFirstTime")]
    public void LoadingProgressBarFinished() => Send("loading_finished", () => [("duration", Math.Max(1, LoadingProgressDuration.Value))]);

    /// <summary>Reports what the player owns, once after each start of the game.</summary>
    [Hears("ResponseInitialConfig")]
    public void PlayerBalance()
    {
        // WebConfigManager raises this event again after a refresh for a new level or day, and
        // those later balances must not be reported.
        if (isBalanceSent) return;
        isBalanceSent = true;
        // PlayerCoin is a LongVariable, so it can't go through Balance, which fetches an
        // IntVariable.
        Send("player_balance", () =>
        [
            Balance("PlayerArcadeToken"), Balance("PlayerChefExp"), Balance("PlayerChefFood"), ("PlayerCoin", PlayerCoin.Value),
            .. BalancesAfterCoins.Select(Balance),
        ]);
    }

    public void AddressableOperationFailed(string reason) => Send("addressable_fail", () => [("reason", reason)]);

    public void OnLowMemory() => Send("low_memory");

    private (string, EventValue) Balance(string name) => (name, Game.Assets.Get<IntVariable>(name).Value);
}
