/*
 * Builds the wardrobe popup in CreatePanel: the chefs' tabs, the progress bar and a scrolling
 * column of shelves in one frame. The shelves are added later by InitializeRows, below the top
 * picture. Tabs and faces lie in arrays at the chef's id minus one, which SwitchToActiveChef and
 * Fill rely on when they color the tabs and show the faces.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.World;

public sealed partial class PanelHandlerOutfitCollection
{
    /// <summary>The height of the wardrobe's top: half a shelf, so that whole shelves are in sight when the list is scrolled.</summary>
    private const float TopHeight = OutfitShelf.BaseRowHeight / 2;

    private readonly PushButton[] chefTabButtons = [new(), new(), new()];
    private readonly ChefView[] tabFaces = [new(), new(), new()];
    private readonly UIProgressBarController progressBar = new()
    {
        Object = { Name = "WardrobeProgress", Size = new(340, 48), Position = new(-92, -284) },
    };
    /// <summary>
    /// The height of 665 fits the top of 95 and three shelves of 190.
    /// </summary>
    private readonly Scroll scrollRectExtended = new()
    {
        Name = "Shelves", Size = new(OutfitShelf.Width, 665), Position = new(0, 118), Radius = 18,
    };
    private readonly SceneObject shelvesParent = new();
    private readonly Panel panelChefNotUnlocked = new()
    {
        Name = "WardrobeLocked", Color = PanelColor.Night, Size = new(500, 150), Position = new(0, 100),
    };
    private readonly Text notUnlockedText = new()
    {
        Size = new(440, 110), FontSize = 32, Style = TextStyle.Plain(SKColors.White, isBold: true),
    };
    /// <summary>
    /// Doubles as the state behind IsCollecting: while it is active, it catches the taps meant for
    /// the popup.
    /// </summary>
    private readonly SceneObject collectionShield = new()
    {
        RelativeSize = Vector2.One, Size = new(200), IsTouchable = true, IsActive = false,
    };

    protected override SceneObject CreatePanel()
    {
        scrollRectExtended.Content = shelvesParent;
        shelvesParent.Children.Add(
            new Picture { Source = "WardrobeTop", Anchor = Place.Top, Pivot = Place.Top, Size = new(OutfitShelf.Width, TopHeight) });
        panelChefNotUnlocked.Children.Add(notUnlockedText);
        var frame = new PopupFrame
        {
            Title = LocalizationManager.OutfitsInfoTitle(), Closed = HidePanel, Size = new(596, 980), Position = new(0, 40),
            Content =
            {
                Children =
                {
                    Tab(ChefSkinPlayer.Corgi), Tab(ChefSkinPlayer.Eagle), Tab(ChefSkinPlayer.Monkey), scrollRectExtended, progressBar,
                    panelChefNotUnlocked,
                    new PushButton
                    {
                        Name = "WardrobeInfo", Icon = "Info", Color = ButtonColor.Blue, Size = new(62, 66), Anchor = Place.TopLeft,
                        Position = new(16, 14), Clicked = OnButtonClickedOutfitCollectionInfo.Raise,
                    },
                },
            },
        };
        // Added after the content, so that it lies over the tabs and shelves.
        frame.Children.Add(collectionShield);
        return frame;
    }

    /// <summary>Creates the tab of a chef, from which his face looks out.</summary>
    private PushButton Tab(int chefId)
    {
        // Ids 1 to 3 give the indexes 0 to 2 and the places -162, 0 and 162. Another id would fall
        // outside the arrays.
        var (tab, face) = (chefTabButtons[chefId - 1], tabFaces[chefId - 1]);
        (tab.Name, tab.Size, tab.Position, tab.Clicked) =
            ($"Tab{chefId}", new(150, 112), new((chefId - 2) * 162, -410), () => SwitchToActiveChef(chefId));
        (face.Size, face.Anchor, face.Pivot, face.Speed) = (new(128, 160), Place.Top, Place.Top, 0);
        // The face is 160 high but the mask only 95, so just its upper part shows. Speed 0 keeps
        // it still.
        tab.Children.Add(new Mask
        {
            Size = new(140, 95), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 2), Children = { face },
        });
        return tab;
    }
}
