using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// Remembers which features the player has looked at in the last 24 hours, for the dots on their icons. Popups write true into
/// DisplayedConfigDictionary under their config's id; the time is kept on this device.
/// </summary>
public sealed class ConfigNotificationDisplayController : Component
{
    private const long OneDay = 86_400_000;
    private const string ShowTimeKey = "PreviousShowTime_";

    public FloatingIcons FloatingIcons = null!;
    public LongVariable ServerTime = null!;
    public BoolVariable IsPriorityQueueActive = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public GameEvent UpdateFloatingIconNotifications = null!;

    private Dictionary<string, bool> displayedConfigDictionaryCopy = [];

    [Hears("CheckCooldowns")]
    [Hears("PopupPriorityQueueManagerEnded")]
    public void CheckCooldowns()
    {
        if (IsPriorityQueueActive.Value) return;
        // A popup that is still open is marked only in DisplayedConfigDictionary.
        RecordShowTimes();
        var table = DisplayedConfigDictionary.Elements;
        table.Clear();
        foreach (var row in FloatingIcons.Rows)
        {
            if (row.Config.ConfigId is not { Length: > 0 } id) continue;
            if (row.IsAlwaysSeen) table[id] = true;
            else if (row.Config.GetAvailability())
                table.TryAdd(id, IsRecent(ShowTimeKey + id));
        }
        // Old entries are deleted, as most of these events and offers are over.
        foreach (string key in Game.Preferences.KeysFrom(ShowTimeKey))
            if (!IsRecent(key)) Game.Preferences.Delete(key);
        displayedConfigDictionaryCopy = new(table);
        UpdateFloatingIconNotifications.Raise();
    }

    [Hears("UIPanelClosing")]
    [Hears("SceneTransitionToDisplaySide")]
    public void PopupClosed()
    {
        RecordShowTimes();
        UpdateFloatingIconNotifications.Raise();
    }

    private bool IsRecent(string key) => ServerTime.Value - Game.Preferences.GetProtected(key, 0L) <= OneDay;

    private void RecordShowTimes()
    {
        foreach (var (id, isSeen) in DisplayedConfigDictionary.Elements)
        {
            if (displayedConfigDictionaryCopy.GetValueOrDefault(id, isSeen) == isSeen) continue;
            Log.Write($"Shown config: {id}", "ConfigController");
            displayedConfigDictionaryCopy[id] = isSeen;
            Game.Preferences.SetProtected(ShowTimeKey + id, ServerTime.Value);
        }
    }
}
