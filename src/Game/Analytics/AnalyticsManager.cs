using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Platform;
using Bistro.Game.World;

namespace Bistro.Game.Analytics;

/// <summary>
/// Sends all events to the analytics service, and holds values that many events share. Events that come before the service has started wait
/// for it. The events themselves are in the folders of their features; see AnalyticsEvents.
/// </summary>
public sealed class AnalyticsManager : Asset
{
    private const int MostWaitingEvents = 201, ArenaLevels = 10_000;
    private const string ClientPlayerIdKey = "clientPlayerId";

    private static readonly string[] PopupsThatAreScreens =
        [MiniGameIds.PartyGame, MiniGameIds.Arcade, "PanelHandler_Shop", "PanelHandler_CollectibleCards", "ID_Popup_Team"];

    public AnalyticsService AnalyticsService = null!;
    public AnalyticsOfRun AnalyticsOfRun = null!;
    public BoolVariable IsFirebaseInitialized = null!, IsPriorityQueueActive = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public IntListVariable ArenaCompletedRestaurants = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public StringVariableListVariable CurrentQueue = null!, StringVariableListLevelUpQueue = null!, StringVariableListLoginQueue = null!;
    public StringVariableListVariable StringVariableListOutOfEnergyQueue = null!, StringVariableListReturnFromShopQueue = null!;

    public void CheckSdkInitAndSendOrStoreEvent(string name, (string Name, EventValue Value)[]? parameters)
    {
        if (AnalyticsOfRun.IsFailed) return;
        if (IsFirebaseInitialized.Value) AnalyticsService.LogEvent(name, parameters);
        else if (AnalyticsOfRun.WaitingEvents.Count < MostWaitingEvents) AnalyticsOfRun.WaitingEvents.Add((name, parameters));
        else GiveUp();
    }

    [Hears("FirebaseInitializationFinished")]
    public void SendOrClearStoredFirebaseEvents()
    {
        if (!IsFirebaseInitialized.Value) GiveUp();
        foreach (var (name, parameters) in AnalyticsOfRun.WaitingEvents) AnalyticsService.LogEvent(name, parameters);
        AnalyticsOfRun.WaitingEvents.Clear();
    }

    /// <summary>Reports that a popup was opened. The largest popups count as screens.</summary>
    public void PopupOpen(string popup)
    {
        if (popup == "default_empty") return;
        CheckSdkInitAndSendOrStoreEvent(
            PopupsThatAreScreens.Contains(popup) ? "screen_view" : "popup_opened", [("name", popup), ("level", CalculateLevelWithArena())]);
    }

    /// <summary>The id of this installation, which tells it apart from others while nobody has logged in.</summary>
    public string GetClientPlayerId()
    {
        string id = Game.Preferences.GetProtected(ClientPlayerIdKey, "");
        if (id != "") return id;
        id = Guid.NewGuid().ToString();
        Game.Preferences.SetProtected(ClientPlayerIdKey, id);
        return id;
    }

    public int CalculateLevelWithArena() =>
        FeatureUnlockController.IsOnArena() ? ArenaLevels + ArenaCompletedRestaurants.Value.Count : PlayerMetaData.Level;

    /// <summary>The name of the queue of popups that is running, or null.</summary>
    public string? CheckActiveQueue()
    {
        if (!IsPriorityQueueActive.Value) return null;
        var running = CurrentQueue.Value;
        if (running == StringVariableListLevelUpQueue.Value) return "level_up";
        if (running == StringVariableListLoginQueue.Value) return "login";
        if (running == StringVariableListOutOfEnergyQueue.Value) return "out_of_energy";
        return running == StringVariableListReturnFromShopQueue.Value ? "return_from_shop" : "uncategorized";
    }

    /// <summary>How much of the restaurant is built, from 0 to 1. Each damaged item counts half a star less.</summary>
    public float CalculateUpgradedItems()
    {
        float stars = 0;
        for (int item = 0; item < 4; item++)
        {
            int code = int.Parse(PlayerMetaData.LevelMetaAtIndex(item), CultureInfo.InvariantCulture);
            stars += code / 100 - (code % 10 == 1 ? 0.5f : 0);
        }
        return stars / 20;
    }

    /// <summary>Remembers which mini-game the player played last. Purchases report it.</summary>
    public void SetMiniGameDataToLocal(string gameName, int mission, float progress, int missionLimit)
    {
        Game.Preferences.Set("lastMiniGameName", gameName);
        Game.Preferences.Set("lastMiniGameMission", mission);
        Game.Preferences.Set("lastMiniGameProgress", progress);
        Game.Preferences.Set("lastMiniGameMissionLimit", missionLimit);
    }

    public (string Name, int Mission, float Progress, int MissionLimit) GetLastMiniGameInfo() => (
        Game.Preferences.Get("lastMiniGameName", ""), Game.Preferences.Get("lastMiniGameMission", -1),
        Game.Preferences.Get("lastMiniGameProgress", -1f), Game.Preferences.Get("lastMiniGameMissionLimit", -1));

    private void GiveUp()
    {
        AnalyticsOfRun.IsFailed = true;
        AnalyticsOfRun.WaitingEvents.Clear();
    }
}

/// <summary>What analytics remember until the program ends, even if the game restarts.</summary>
[Lasting]
public sealed class AnalyticsOfRun : Asset
{
    public List<(string Name, (string Name, EventValue Value)[]? Parameters)> WaitingEvents { get; } = [];

    /// <summary>Whether the service failed to start, or took too long. Then no more events are sent.</summary>
    public bool IsFailed { get; set; }

    public bool IsConversionDataSent { get; set; }

    /// <summary>Whether the attribution service has the token with which it notices that the game was uninstalled.</summary>
    public bool IsUninstallRegistered { get; set; }
}
