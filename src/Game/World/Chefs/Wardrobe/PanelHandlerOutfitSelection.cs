/*
 * Steps through the unlocked outfits of the chef who owns the selected one. ShowPanel fills the
 * list, the arrows move through it, and both end in Show, which redraws for currentSkinId.
 * Stepping leaves the shared selected ids alone; the select button writes them and raises the
 * request.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>Shows one outfit of the wardrobe large. The player can step through his other outfits of this chef, and wear one.</summary>
public sealed partial class PanelHandlerOutfitSelection : PanelHandler
{
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public ChefTexts ChefTexts = null!;
    public LocalizationManager LocalizationManager = null!;
    public IntVariable SelectedChefId = null!, SelectedSkinId = null!;
    public GameEvent RequestSetChefSkin = null!;

    private List<int> unlockedSkinsIds = [];
    private int currentSkinId;

    public override void ShowPanel()
    {
        // If the player doesn't have the selected outfit's chef, nothing is shown or changed.
        if (ChefSkinPlayer.Chefs.GetValueOrDefault(ChefSkinConfig.ChefOf(SelectedSkinId.Value)) is not { } owner) return;
        unlockedSkinsIds = [.. owner.UnlockedSkinIds.Order()];
        buttonPrevious.IsActive = buttonNext.IsActive = unlockedSkinsIds.Count > 1;
        Show(SelectedSkinId.Value);
        base.ShowPanel();
    }

    public void ObserveOnButtonClickedNextSkin() => Step(1);

    /// <summary>
    /// Count - 1 steps forward equal one back without a negative index: with 4 outfits, index 0
    /// gives (0 + 3) % 4 = 3.
    /// </summary>
    public void ObserveOnButtonClickedPreviousSkin() => Step(unlockedSkinsIds.Count - 1);

    /// <summary>
    /// Both ids are set before the event, as its handler reads SelectedSkinId.
    /// </summary>
    public void ObserveOnButtonClickedSelectSkin()
    {
        (SelectedChefId.Value, SelectedSkinId.Value) = (ChefSkinConfig.ChefOf(currentSkinId), currentSkinId);
        RequestSetChefSkin.Raise();
    }

    /// <summary>Shows whether the player's chef wears this outfit, after the server has answered the wish to wear it.</summary>
    [Hears("ResponseSetChefSkin")]
    public void ObserveResponseSetChefSkin()
    {
        // Compares with ChefSkinPlayer's state, not the reply, so a refused request leaves the
        // select button up.
        bool isWorn = currentSkinId == ChefSkinPlayer.CurrentSkinId;
        imageHalo.IsActive = isWorn;
        selectButton.IsActive = !isWorn;
        imageStand.Source = isWorn ? "OutfitStandWorn" : "OutfitStand";
    }

    private void Step(int steps) => Show(unlockedSkinsIds[(unlockedSkinsIds.IndexOf(currentSkinId) + steps) % unlockedSkinsIds.Count]);

    private void Show(int skinId)
    {
        (currentSkinId, frame.Title) = (skinId, ChefTexts.OutfitName(skinId));
        chef.Show(skinId);
        ObserveResponseSetChefSkin();
    }
}
