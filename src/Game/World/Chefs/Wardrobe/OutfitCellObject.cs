/*
 * Shows one place in the wardrobe, whose state hangs on skin: null means an empty stand, anything
 * else an outfit on its chef. SetCellData and SetEmptyOutfitCell set it and then refresh the glow,
 * which must be refreshed again when CurrentSkinId changes. A tap on a filled stand hands the
 * outfit to the selection popup through two shared variables.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>A stand on a shelf of the wardrobe, empty or with an outfit. If the player wears this outfit, the stand is golden.</summary>
public sealed class OutfitCellObject : Component
{
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public IntVariable SelectedChefId = null!, SelectedSkinId = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_OutfitSelection = null!;

    private readonly Picture imageGlow = new() { Source = "Glow", Size = new(190), Tint = PaletteColors.GoldLight, IsActive = false };
    private readonly Picture imageStand = new() { Source = "OutfitStand", Size = new(120, 40), Position = new(0, 62) };
    private readonly ChefView chef = new() { Size = new(120, 150), Pivot = Place.Bottom, Position = new(0, 64), IsActive = false };
    private ChefSkinConfig.SkinData? skin;

    public void SetCellData(ChefSkinConfig.SkinData outfit)
    {
        skin = outfit;
        chef.IsActive = true;
        Object.Name = $"Stand{outfit.SkinId}";
        chef.Show(outfit.ChefId, outfit.SkinId);
        RefreshOutfitCellSelectedState();
    }

    public void SetEmptyOutfitCell()
    {
        skin = null;
        chef.IsActive = false;
        Object.Name = "EmptyStand";
        RefreshOutfitCellSelectedState();
    }

    public void RefreshOutfitCellSelectedState()
    {
        // On an empty stand the left side is null, which equals no number, so the stand isn't
        // golden.
        imageGlow.IsActive = skin?.SkinId == ChefSkinPlayer.CurrentSkinId;
        imageStand.Source = imageGlow.IsActive ? "OutfitStandWorn" : "OutfitStand";
    }

    public void ScaleUpOutfitCell(ChefSkinConfig.SkinData outfit, float seconds)
    {
        SetCellData(outfit);
        // The default is a scale of zero, from which the chef grows to 1. The stand keeps its
        // size.
        chef.Scale = default;
        chef.ScaleTo(1, seconds);
    }

    public void OnButtonClickedOutfitCell()
    {
        // An empty stand has nothing to select. Otherwise the variables are filled before the
        // popup opens, so that it can read them from the start.
        if (skin == null) return;
        (SelectedChefId.Value, SelectedSkinId.Value) = (skin.ChefId, skin.SkinId);
        PopupOpener.Open(ID_Popup_OutfitSelection);
    }

    protected override void Layout()
    {
        Object.Size = new(130, 170);
        Object.Children.Add(imageGlow, imageStand, chef, new Button { Size = Object.Size, Clicked = OnButtonClickedOutfitCell });
    }
}
