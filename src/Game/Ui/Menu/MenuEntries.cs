using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// The buttons of the menu, in their order. Each name is also the key of the button's text, and "Menu" with the name is its picture.
/// </summary>
public enum MenuButton
{
    Calendar, DailySpin, Cards, Gifts, Chefs, Outfits, Shop, Leaderboard, Friends, News, Map, Invite,
}

/// <summary>What a feature does with its button in the menu. The badge is updated whenever the menu opens.</summary>
public sealed class MenuEntry(Action open)
{
    public Action Open => open;

    /// <summary>The number on the badge of this menu button, if it is above 0. The badge of the menu itself includes it.</summary>
    public Func<int>? Count { get; set; }

    /// <summary>Whether this menu button has a dot without a number.</summary>
    public Func<bool>? HasDot { get; set; }
}

/// <summary>The menu buttons that the features have declared with Feature.Menu.</summary>
public sealed class MenuEntries : Asset
{
    public FeatureUnlockController FeatureUnlockController = null!;

    public Dictionary<MenuButton, MenuEntry> Elements { get; } = [];

    /// <summary>What the menu button does. Null if there is no such feature, or the player's level hasn't opened it.</summary>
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
