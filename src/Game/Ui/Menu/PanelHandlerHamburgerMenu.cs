using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.World;

namespace Bistro.Game.Ui;

/// <summary>
/// The menu behind the button in the top bar. It shows who the player is, and leads to everything that has no icon of its own.
/// </summary>
public sealed partial class PanelHandlerHamburgerMenu : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public MenuEntries MenuEntries = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_Settings = null!, ID_Popup_Profile = null!;

    public StringVariable FullName = null!, Image = null!, FacebookId = null!;
    public IntVariable PlayerStar = null!, HelpshiftUnreadMessageCount = null!, HelpshiftNotificationCount = null!;
    public BoolVariable IsFBLoggedIn = null!;
    public RewardDataVariable RewardDataConnectWithFacebook = null!;
    public RestaurantNews RestaurantNews = null!;
    public KitchenConfig KitchenConfig = null!;
    public VideoPackConfig VideoPackConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateDailySpinWheel = null!, GameStateCore = null!, GameStateMetaBuilding = null!;
    public IntVariable ScreenIndex = null!;
    public GameEvent ChangeScreenToMain = null!, ChangeScreenToMeta = null!, OnButtonClickedCloseSpinWheel = null!;
    public GameEvent LoginFacebookFromMain = null!, OpenHelpshift = null!;

    public WebImageCacher WebImageCacher = null!;
    public DeviceLogins DeviceLogins = null!;
    public SceneLoader SceneLoader = null!;

    public override void ShowPanel()
    {
        if (LockStateController.IsPanelsMovingBySwipe.Value || LockStateController.IsScreenChangeLocked.Value) return;
        SetFeatureButtons();
        CheckForNotification();
        CheckForHelpshiftNotification();
        SetProfileData();
        buttons.Offset = 0;
        base.ShowPanel();
    }

    public void OnButtonClickedPlay() => JumpTo(GamePage.Slot, GameStateCore, ChangeScreenToMain);

    public void OnButtonClickedMeta() => JumpTo(GamePage.Restaurant, GameStateMetaBuilding, ChangeScreenToMeta);

    public void RefreshProfilePicture()
    {
        WebImageCacher.ClearCacheWithFileName($"{FacebookId.Value}_512x512");
        ProfilePicture.Show(Image.Value, () => PlayerRefreshProfilePictureButton.IsActive = false);
    }

    /// <summary>Logs the player out. Unlike the log-out in the settings, this keeps his settings and saved mini-games.</summary>
    public void Logout()
    {
        DeviceLogins.LogOut();
        SceneLoader.LoadSplash();
    }

    [Hears("AvatarSelectionCompleted")]
    public void SetProfileData()
    {
        bool isSocial = IsFBLoggedIn.Value, lacksAccount = isSocial && FacebookId.Value == "";
        PlayerNameText.Value = FullName.Value;
        PlayerStarCounter.ShowPlain(PlayerStar.Value);
        ProfilePicture.Show(isSocial ? (lacksAccount ? "" : Image.Value) : $"a:{PlayerPictures.AvatarNumber(Image.Value)}");
        FacebookLoginButton.IsActive = !isSocial || lacksAccount;
        SetFacebookReward();
        PlayerEditProfileButton.IsActive = !isSocial;
        PlayerRefreshProfilePictureButton.IsActive = isSocial;
    }

    [Hears("HelpshiftUnreadMessageCountReceived")]
    public void CheckForHelpshiftNotification() =>
        helpshiftNotificationDot.Show(HelpshiftUnreadMessageCount.Value > 0 || HelpshiftNotificationCount.Value > 0);

    /// <summary>Shows the energy for the player's first Facebook login, if he has never connected an account.</summary>
    private void SetFacebookReward()
    {
        facebookReward.IsActive = FacebookId.Value == "";
        facebookLabel.Position = new(facebookReward.IsActive ? 0 : facebookReward.Size.X / 2, 0);
        TextFacebookReward.Value = $"+{RewardDataConnectWithFacebook.Value.GetEnergyReward()}";
    }

    private void SetFeatureButtons()
    {
        foreach (var (button, tile) in featureButtons)
        {
            var entry = MenuEntries.Offered(button);
            tile.IsActive = entry != null;
            if (entry?.HasDot?.Invoke() == true) tile.Badge.Show(true);
            else tile.Badge.Count = entry?.Count?.Invoke() ?? 0;
        }
        if (VideoPackConfig.IsAvailable) featureButtons[MenuButton.Shop].Badge.Count = 1;
    }

    /// <summary>Shows on the restaurant's button how many items the player can pay for, or "!" if the next restaurant is open.</summary>
    private void CheckForNotification()
    {
        int affordable = RestaurantNews.AffordableItemCountAtNormalPrices;
        bool isFinished = KitchenConfig.IsLevelCompleted && !FeatureUnlockController.IsOnArena();
        restaurantButton.Badge.Show(isFinished ? !KitchenConfig.IsLastLevel : affordable > 0, affordable > 0 ? $"{affordable}" : "!");
    }

    private void JumpTo(GamePage page, EnumVariable state, GameEvent turnPage) => LeaveFor(() =>
    {
        if (CurrentGameState.Value != GameStateDailySpinWheel)
        {
            turnPage.Raise();
            return;
        }
        // The daily wheel later returns to the page that this variable names.
        ScreenIndex.Value = (int)page;
        CurrentGameState.PreviousValue = state;
        OnButtonClickedCloseSpinWheel.Raise();
    });

    /// <summary>Closes the menu and releases its lock before "go" runs, because pages and scenes don't change behind a popup.</summary>
    private void LeaveFor(Action go)
    {
        HidePanel();
        LockStateController.Unlock(this);
        go();
    }
}
