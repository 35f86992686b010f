/*
 * Shows one outfit as a card in one of two modes. SetCellData ties the card to the chefs' page,
 * where a tap calls UpdatePanelSkin to try the outfit on and the dress button calls SelectSkin to
 * wear it. SetCellAsReward leaves screen null, which makes both taps do nothing. Both methods set
 * IsUnlocked before they call Show and HideSelectionPanel, which read it.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>
/// An outfit as a card. On the chefs' page the player can try it on and wear it; elsewhere it is a reward. Use Scale for other sizes.
/// </summary>
public sealed class SkinCellObject : Component
{
    public static readonly Vector2 CellSize = new(160, 212);

    public ChefSkinPlayer ChefSkinPlayer = null!;
    public ChefTexts ChefTexts = null!;
    public LocalizationManager LocalizationManager = null!;

    private readonly ChefView chef = new() { Size = new(124, 155), Position = new(0, -12) };
    private readonly Panel panelSelected = new()
    {
        Color = ButtonColor.Gold, RelativeSize = Vector2.One, Size = new(16), Radius = 28, EdgeDepth = 3, HasShadow = false,
    };
    private readonly Picture imageLocked = new() { Source = "Lock", Size = new(46), Position = new(54, -80) };
    private readonly Picture tickSprite = new() { Name = "InUse", Source = "OutfitTick", Size = new(46), Position = new(54, -80) };
    private readonly StarRow stars = new(24) { Position = new(0, 78) };
    private readonly Text textBoost = Label(new(66, 30), new(-44, -86)), textLocked = Label(new(148, 40), new(0, 40));
    private readonly Text nameText = Label(new(150, 32), new(0, -90));
    private readonly PushButton buttonDress = new() { Name = "Dress", Size = new(140, 54), Position = new(0, 72), FontSize = 24 };
    private PanelHandlerChefSkinSelect? screen;

    public int SkinId { get; private set; }
    public string SkinName { get; private set; } = "";
    public bool IsUnlocked { get; private set; }

    /// <summary>
    /// Depends on SkinId, so SetCellData asks for it only after Show.
    /// </summary>
    private bool IsInUse => SkinId == ChefSkinPlayer.CurrentSkinId;

    public void SetCellData(ChefSkinConfig.SkinData skin, PanelHandlerChefSkinSelect screen, bool isUnlocked)
    {
        (this.screen, IsUnlocked) = (screen, isUnlocked);
        Show(skin);
        HideSelectionPanel();
        (textBoost.Value, nameText.Value) = ($"+{skin.BoostAmount.ToPercent()}", "");
        // Comes after HideSelectionPanel, which switches the frame off. Until the player taps a
        // card, the outfit in use is the framed one.
        panelSelected.IsActive = IsInUse && isUnlocked;
        tickSprite.IsActive = IsInUse;
    }

    public void SetCellAsReward(ChefSkinConfig.SkinData skin)
    {
        (screen, IsUnlocked) = (null, true);
        Show(skin);
        HideSelectionPanel();
        // The name takes the strip where the boost would stand, so a card shows only one of them.
        textBoost.Value = "";
        nameText.Value = ChefTexts.OutfitName(skin.SkinId);
        tickSprite.IsActive = false;
    }

    public void SkinSelectButtonClicked()
    {
        if (screen is not { IsPanelInteractionsEnabled: true }) return;
        // Has to come first, because it hides the selection on the page's cards, this one
        // included. Then this card is marked: a locked outfit swaps its padlock for the text, and
        // an owned one gets the dress button unless it is in use.
        screen.UpdatePanelSkin(SkinId, IsUnlocked);
        (panelSelected.IsActive, buttonDress.IsActive) = (true, IsUnlocked && !IsInUse);
        (imageLocked.IsActive, textLocked.IsActive) = (false, !IsUnlocked);
    }

    public void DressButtonClicked()
    {
        if (screen is not { IsPanelInteractionsEnabled: true }) return;
        // SelectSkin sends the outfit that the tap on the card has noted as previewed. The tick
        // appears without waiting for the answer, and the next SetCellData sets it again from
        // CurrentSkinId.
        screen.SelectSkin();
        (tickSprite.IsActive, buttonDress.IsActive) = (true, false);
        tickSprite.Bump(0.6f, 0.4f);
    }

    public void HideSelectionPanel()
    {
        panelSelected.IsActive = textLocked.IsActive = buttonDress.IsActive = false;
        imageLocked.IsActive = !IsUnlocked;
    }

    protected override void Layout()
    {
        Object.Size = CellSize;
        textLocked.Value = LocalizationManager.SkinScreenLocked();
        (buttonDress.Text, buttonDress.Clicked) = (LocalizationManager.PopupDress(), DressButtonClicked);
        // The whole card is a button. The dress button is added after it, so that it lies on top
        // and gets its own taps.
        Object.Children.Add(
            panelSelected, new Panel { Color = PanelColor.Plum, RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 8, HasShadow = false },
            chef, stars, textBoost, nameText, imageLocked, textLocked, tickSprite,
            new Button { RelativeSize = Vector2.One, Clicked = SkinSelectButtonClicked }, buttonDress);
    }

    private void Show(ChefSkinConfig.SkinData skin)
    {
        SkinId = skin.SkinId;
        SkinName = skin.SkinName;
        Object.Name = $"Outfit{skin.SkinId}";
        chef.Show(skin.ChefId, skin.SkinId);
        (chef.IsGray, chef.Speed) = (!IsUnlocked, IsUnlocked ? 1 : 0);
        stars.Show(skin.Star);
    }

    private static Text Label(Vector2 size, Vector2 position) =>
        new() { Size = size, Position = position, FontSize = 24, MaxLines = 1, Style = PanelColor.Plum.TextStyle };
}
