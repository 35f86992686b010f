using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>The outfits of the chef in focus. The first tap on an outfit tries it on, a second tap wears it.</summary>
public sealed partial class PanelHandlerChefSkinSelect
{
    private const float CellMargin = 8;

    private readonly List<SkinCellObject> cellObjects = [];
    private int? previewedOwnSkin;
    private bool isScrolling;

    /// <summary>The lock that the page holds while the player scrolls the outfits. For feeding a chef, it holds another one.</summary>
    private BaseObjectID ScrollLock => new($"{((BaseObjectID)this).ID} scroll");

    public void ResetContentPositionToTop() => scrollRect.Offset = 0;

    public SkinCellObject GetCellObjectWithIndex(int index) => cellObjects[index];

    public SkinCellObject? GetCellWithSkinId(int skinId) => cellObjects.Find(cell => cell.Object.IsActive && cell.SkinId == skinId);

    public SkinCellObject? GetCellWithSkinName(string name) => cellObjects.Find(cell => cell.Object.IsActive && cell.SkinName == name);

    public void SelectCellIndex(int index) => cellObjects[index].SkinSelectButtonClicked();

    public void DressSkinInCellIndex(int index) => cellObjects[index].DressButtonClicked();

    public void UpdatePanelSkin(int skinId, bool isUnlocked)
    {
        foreach (var cell in cellObjects) cell.HideSelectionPanel();
        previewedOwnSkin = isUnlocked ? skinId : null;
        if (isUnlocked) SelectedSkinId.Value = skinId;
        panelChefSelected.IsActive = isUnlocked && skinId == ChefSkinPlayer.CurrentSkinId;
        (textSkinName.Value, panelSkinName.IsActive) = (ChefTexts.OutfitName(skinId), true);
        carousel[activeChef].Show(activeChef, skinId);
        AnimatorCurrentChef.SetTrigger("LookDown");
        ChefSkinSelectAudioManager.PlaySelectSfx();
        if (GetCellWithSkinId(skinId) is { } shown) BringIntoSight(shown.Object);
    }

    public void SelectSkin()
    {
        if (!IsPanelInteractionsEnabled || previewedOwnSkin is not { } skinId) return;
        SelectedSkinId.Value = skinId;
        ChefSkinSelectAudioManager.PlaySelectSfx();
        AnimatorCurrentChef.SetTrigger("LookDownOkay");
        RequestSetChefSkin.Raise();
    }

    /// <summary>Fills the list with the chef's outfits. Those that the player owns come first.</summary>
    private void FillCells()
    {
        previewedOwnSkin = null;
        var owned = FocusedChef.UnlockedSkinIds;
        var skins = ChefSkinConfig.SortUnlockedSkinsToStart(activeChef, owned);
        while (cellObjects.Count < skins.Count)
        {
            cellObjects.Add(new SkinCellObject());
            cellObjectParent.Children.Add(cellObjects[^1]);
        }
        foreach (var (index, cell) in cellObjects.Index())
        {
            cell.Object.IsActive = index < skins.Count;
            if (cell.Object.IsActive) cell.SetCellData(skins[index], this, owned.Contains(skins[index].SkinId));
        }
    }

    /// <summary>Scrolls the list until the whole card is in sight. Otherwise the list's edge may hide the card's button.</summary>
    private void BringIntoSight(SceneObject cell)
    {
        float above = cell.ToCanvas(default).Y - CellMargin - scrollRect.ToCanvas(default).Y;
        float below = cell.ToCanvas(cell.Size).Y + CellMargin - scrollRect.ToCanvas(scrollRect.Size).Y;
        if (above < 0 || below > 0) scrollRect.ScrollTo(scrollRect.Offset + (above < 0 ? above : below), 0.3f);
    }

    /// <summary>Keeps the player on the chefs' page while he scrolls the list of outfits, as a swipe could also turn the page.</summary>
    private void ScrollRectOnInitializePotentialDrag()
    {
        isScrolling = true;
        LockStateController.Lock(ScrollLock, LockTypes.ScrollRect);
    }

    private void ReleaseScrollLock()
    {
        if (!isScrolling || (content.IsActive && (scrollRect.IsDragging || scrollRect.IsMoving))) return;
        isScrolling = false;
        LockStateController.Unlock(ScrollLock);
    }
}
