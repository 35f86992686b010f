using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// The features' buttons in the order of the menu. Each name is also that of its text, and with "Menu" before it of its picture.
/// </summary>
public enum MenuButton
{
    Calendar, DailySpin, Cards, Gifts, Chefs, Outfits, Shop, Leaderboard, Friends, News, Map, Invite,
}

/// <summary>What a feature puts behind its button. The dot is asked for whenever the menu opens.</summary>
public sealed class MenuEntry(Action open)
{
    public Action Open => open;

    /// <summary>Above 0 the dot shows this number. It is for what the menu's own button counts, so that the player finds all of it.</summary>
    public Func<int>? Count { get; set; }

    /// <summary>A dot without a number.</summary>
    public Func<bool>? HasDot { get; set; }
}

/// <summary>The buttons that features have brought with Feature.Menu.</summary>
public sealed class MenuEntries : Asset
{
    public FeatureUnlockController FeatureUnlockController = null!;

    public Dictionary<MenuButton, MenuEntry> Elements { get; } = [];

    /// <summary>Null while there is no such feature, or the player's level hasn't opened it.</summary>
    public MenuEntry? Offered(MenuButton button) => IsUnlocked(button) ? Elements.GetValueOrDefault(button) : null;

    private bool IsUnlocked(MenuButton button) => button switch
    {
        MenuButton.Calendar => FeatureUnlockController.IsRewardCalendarEnabled(),
        MenuButton.DailySpin => FeatureUnlockController.IsDailySpinEnabled(),
        MenuButton.Cards or MenuButton.Gifts => FeatureUnlockController.IsCollectibleCardsEnabled(),
        MenuButton.Chefs => FeatureUnlockController.IsCollectibleSkinsEnabled(),
        MenuButton.Outfits => FeatureUnlockController.IsWardrobeEnabled(),
        _ => true,
    };
}
