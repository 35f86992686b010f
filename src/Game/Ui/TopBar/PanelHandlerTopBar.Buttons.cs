using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.World;

namespace Bistro.Game.Ui;

/// <summary>The top bar's buttons for the shop, the menu and the way back, and the badge that counts what waits in the menu.</summary>
public sealed partial class PanelHandlerTopBar
{
    public PopupOpener PopupOpener = null!;
    public AwaitedTap AwaitedTap = null!;
    public StringVariable ID_Popup_Shop = null!, ID_Popup_HamburgerMenu = null!;
    public EnumVariable GameStateShop = null!;
    public GameEvent OnButtonClickedTopBarBack = null!, UIDisabledButtonClick = null!, ResetShopContentPositionToCoins = null!;
    public RestaurantNews RestaurantNews = null!;
    public MenuBadge MenuBadge = null!;
    public VideoPackConfig VideoPackConfig = null!;
    public IntVariable HelpshiftUnreadMessageCount = null!;

    /// <summary>Leads back from a screen. During a spin, this waits for its end, and no automatic one follows.</summary>
    public void OnButtonClickReceivedTopBarBack()
    {
        if (LockStateController.IsPlayerInteractionLocked())
        {
            UIDisabledButtonClick.Raise();
            AwaitedTap.Follow(this, OnButtonClickReceivedTopBarBack);
            return;
        }
        if (CurrentGameState.PreviousValue == GameStateShop) CurrentGameState.PreviousValue = GameStateCore;
        OnButtonClickedTopBarBack.Raise();
    }

    [Hears("UpdateFloatingIconNotifications")]
    [Hears("HelpshiftUnreadMessageCountReceived")]
    [Hears("ResponseAdConfig")]
    public void CheckForNotification() => hamburgerMenuNotificationDot.Count = RestaurantNews.AffordableItemCount
        + (HelpshiftUnreadMessageCount.Value > 0 ? 1 : 0) + (VideoPackConfig.IsAvailable ? 1 : 0) + MenuBadge.Counts.Sum(count => count());

    public void HideNotificationDots() => hamburgerMenuNotificationDot.IsActive = false;

    public void ShowNotificationDots() =>
        hamburgerMenuNotificationDot.Show(true, hamburgerMenuNotificationDot.Text is "" or "0" ? "!" : hamburgerMenuNotificationDot.Text);

    /// <summary>Opens the shop with the coins on top, as the player has tapped the coins.</summary>
    private void OnButtonClickedShop()
    {
        if (Enabled && AwaitedTap.IsDue(this, OnButtonClickedShop)) PopupOpener.Open(ID_Popup_Shop);
        ResetShopContentPositionToCoins.Raise();
    }

    private void OnButtonClickedMenu()
    {
        if (Enabled && AwaitedTap.IsDue(this, OnButtonClickedMenu)) PopupOpener.Open(ID_Popup_HamburgerMenu);
    }
}

/// <summary>
/// The numbers that features add to the badge of the menu button, such as gifts and requests of friends. They are counted again when the
/// player's state changes, when a popup closes, and on UpdateFloatingIconNotifications.
/// </summary>
public sealed class MenuBadge : Asset
{
    public List<Func<int>> Counts { get; } = [];
}
