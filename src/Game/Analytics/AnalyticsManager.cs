using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Platform;
using Bistro.Game.World;

namespace Bistro.Game.Analytics;

/// <summary>
/// The one way to the analytics service, and the values that many events share. The events themselves stand with their
/// features; see AnalyticsEvents. What comes before the service has started waits for it.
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

    /// <summary>Every popup reports itself. The largest ones count as screens.</summary>
    public void PopupOpen(string popup)
    {
        if (popup == "default_empty") return;
        CheckSdkInitAndSendOrStoreEvent(
            PopupsThatAreScreens.Contains(popup) ? "screen_view" : "popup_opened", [("name", popup), ("level", CalculateLevelWithArena())]);
    }

    /// <summary>Tells apart installations on which nobody has logged in yet.</summary>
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

    /// <summary>The name of the queue of popups that runs now, or null.</summary>
    public string? CheckActiveQueue()
    {
        if (!IsPriorityQueueActive.Value) return null;
        var running = CurrentQueue.Value;
        if (running == StringVariableListLevelUpQueue.Value) return "level_up";
        if (running == StringVariableListLoginQueue.Value) return "login";
        if (running == StringVariableListOutOfEnergyQueue.Value) return "out_of_energy";
        return running == StringVariableListReturnFromShopQueue.Value ? "return_from_shop" : "uncategorized";
    }

    /// <summary>How much of the restaurant stands, from 0 to 1. Damage costs half a star.</summary>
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

    /// <summary>Purchases report what the player played last.</summary>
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

/// <summary>What analytics remember until the program ends, however often the game starts anew.</summary>
[Lasting]
public sealed class AnalyticsOfRun : Asset
{
    public List<(string Name, (string Name, EventValue Value)[]? Parameters)> WaitingEvents { get; } = [];

    /// <summary>The service didn't start, or not in time: no more events are sent.</summary>
    public bool IsFailed { get; set; }

    public bool IsConversionDataSent { get; set; }

    /// <summary>The attribution service has the token by which it notices that the game was removed.</summary>
    public bool IsUninstallRegistered { get; set; }
}
