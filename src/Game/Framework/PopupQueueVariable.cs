using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>Limits how often each popup may open by itself. The limits come from the server; the counts are kept on this device.</summary>
public sealed class PopupQueueVariable : Asset
{
    public StringVariableConfigDictionary StringVariableConfigDictionary = null!;

    public Dictionary<StringVariable, Popup> Value { get; private set; } = [];

    public void SetValue(Dictionary<StringVariable, Popup> value) => Value = value;

    public bool ContainsExtraOptions(StringVariable id) => Value.ContainsKey(id);

    public bool CanShowPopup(StringVariable id)
    {
        if (!Value.TryGetValue(id, out var popup)) return false;
        if (popup.ShouldShowOnce && Game.Preferences.Get(ShownConfigKey(id), "") == ConfigIdOf(id)) return false;
        return Game.Preferences.Get(DailyCountKey(id.Value), 0) < popup.DailyLimit;
    }

    public void MarkPopupShown(StringVariable id)
    {
        if (!Value.TryGetValue(id, out var popup)) return;
        if (popup.ShouldShowOnce) Game.Preferences.Set(ShownConfigKey(id), ConfigIdOf(id) ?? "");
        Game.Preferences.Set(DailyCountKey(id.Value), Game.Preferences.Get(DailyCountKey(id.Value), 0) + 1);
        Game.Preferences.Save();
    }

    public void ResetDailyCounts()
    {
        foreach (var popup in Value.Values) Game.Preferences.Set(DailyCountKey(popup.Id ?? ""), 0);
        Game.Preferences.Save();
    }

    private string? ConfigIdOf(StringVariable id) => StringVariableConfigDictionary.Elements.GetValueOrDefault(id)?.ConfigId;

    private static string ShownConfigKey(StringVariable id) => id.Value + "_key";
    private static string DailyCountKey(string id) => id + "_daily_count";
}
