using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// Keeps the table of which features were looked at within the last day, for the dots on their icons.
/// Who shows a feature writes true under its config's id; when that popup closes, the time is kept on this device.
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
        // A popup that is open just now has its mark in the table only.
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
        // Each event and offer has an id of its own, and most are over by then.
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
