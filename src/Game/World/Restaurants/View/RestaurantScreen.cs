using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>
/// The page on which the player builds his restaurant. Raids and visits show another player's restaurant on it for a while.
/// </summary>
public sealed class RestaurantScreen : Component
{
    public RestaurantViewLocator RestaurantViewLocator = null!;
    public LevelAdvance LevelAdvance = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public LocalizationManager LocalizationManager = null!;
    public IntVariable SelectedMapIndexToOpen = null!;
    public BoolVariable IsVisitAccepted = null!;

    /// <summary>The name of a visited restaurant. It hides the top of the building, so it fades after some seconds.</summary>
    private readonly NamePlate visitedRestaurant = new("VisitedRestaurant")
    {
        Anchor = Place.Top, Position = new(0, 218), IsActive = false,
    };

    public RestaurantScreen() =>
        Upgrades = new() { MetaSkinController = Skin, Buttons = Buttons, ProgressBar = ProgressBar };

    public MetaSkinController Skin { get; } = new();
    public MetaBuildButtons Buttons { get; } = new();
    public MetaProgressBarController ProgressBar { get; } = new();
    public MetaUpgradeController Upgrades { get; }

    /// <summary>Holds what raids add in front of the items. Its coordinates are those of MetaSpriteData.</summary>
    public SceneObject Stage { get; } = new() { Name = "Stage", RelativeSize = Vector2.One };

    /// <summary>
    /// The chef of the visited player, shown only during a visit. In some restaurants he stands on a street, in others at the sea.
    /// </summary>
    public MetaChefController PlayerChefMeta { get; } = new()
    {
        Object =
        {
            Name = "VisitedChef", Position = new(-215, 552), IsActive = false,
            Children = { new Picture { Source = "restaurant/Landing", Position = new(25, 97), Size = new(260, 110) } },
        },
    };

    [Hears("ResponseInitialConfig"), Hears("SceneTransitionReturnFromSide"), Hears("InitializeMetaScene")]
    public void InitializeMetaScene()
    {
        PlayerChefMeta.Object.IsActive = visitedRestaurant.IsActive = false;
        Upgrades.NextLevel();
        Skin.SetMetaSkinSprites();
        Skin.ToggleCloseButtonOnVisiting(false);
        ShowOwnControls();
        ProgressBar.ShowPanel();
    }

    [Hears("PlayerMetaDataDownloadForVisitingCompleted")]
    public void InitializeMetaSceneForVisiting()
    {
        Skin.SetMetaSkinSpritesForObservedLevel();
        Skin.ToggleCloseButtonOnVisiting(false);
        (PlayerChefMeta.Object.IsActive, visitedRestaurant.IsActive) = (true, IsVisitAccepted.Value);
        PlayerChefMeta.SetCurrentChefData();
        int level = SelectedMapIndexToOpen.Value;
        visitedRestaurant.Value = $"{level}. {LocalizationManager.MapLevelName(level)}";
        visitedRestaurant.KillTweens();
        visitedRestaurant.Alpha = 1;
        visitedRestaurant.FadeTo(0, 0.6f).Delay(3);
    }

    /// <summary>Shows the player's restaurant and its buttons as they are now, but not while he builds or moves to the next one.</summary>
    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived"), Hears("ScreenStateChanged")]
    [Hears("ResponseRestaurantPrices"), Hears("ResponseConfigKitchenEvent"), Hears("ResponseConfigBoosters")]
    [Hears("ResponseAdConfig"), Hears("UpdateMetaButtonsForPlayer"), Hears("LastBuildLanded")]
    public void Refresh()
    {
        if (!Skin.ShowsOwnRestaurant || Upgrades.IsBusy || LevelAdvance.IsUnderWay) return;
        // While the curtain closes for a raid, the end of this set would be taken for the end of the target's set.
        if (!Skin.IsUpToDate && TransitionStateMachine.Current is not { IsReturn: false }) Skin.SetMetaSkinSprites();
        ShowOwnControls();
    }

    [Hears("ShownRestaurantChanged")]
    public void HideControlsInOthersRestaurants()
    {
        if (Skin.ShowsOwnRestaurant) return;
        Buttons.HideButtons();
        ProgressBar.HidePanel();
    }

    protected override void Layout()
    {
        (Object.Size, Object.IsOpaque) = (GameHost.CanvasSize, true);
        Buttons.Clicked = Upgrades.UpgradeMetaAtIndex;
        Object.Children.Add(Skin, PlayerChefMeta, Stage, visitedRestaurant, Buttons, ProgressBar, Upgrades);
        RestaurantViewLocator.ObjectHeld = this;
    }

    private void ShowOwnControls()
    {
        Buttons.UpdateMetaButtonsForPlayer();
        Buttons.ShowButtons();
        ProgressBar.SetProgressBar();
    }
}

/// <summary>Lets raids, visits and the tutorial find the restaurant's page.</summary>
public sealed class RestaurantViewLocator : Asset
{
    public RestaurantScreen? ObjectHeld { get; set; }
}
