using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Shop;

/// <summary>A pack that the player puts together himself: he picks one reward for each cell, and then buys them all.</summary>
public sealed class PanelHandlerPersonalizedOffer : PanelHandlerOffer
{
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public PopupOpener PopupOpener = null!;
    public IDVariableHolder ID_SelectedPersonalizedOffer = null!;
    public StringVariable ID_Popup_PersonalizedOfferSelection = null!;
    public IntVariable SelectedCellIndex = null!, SelectedRewardIndex = null!;

    private readonly PersonalizedOfferCellObject[] cells =
        [.. Enumerable.Range(0, 3).Select(i => new PersonalizedOfferCellObject { Name = $"Cell{i}" })];
    private readonly Text textInfo = OfferFrame.Label("Info", 84);
    private readonly PriceButton buyButton = new() { Position = new(0, 184), Size = new(380, 116) };
    private readonly TimeLeft timer = new() { Anchor = Place.Bottom };

    /// <summary>The rewards that the player has picked: the key is the cell, the value the reward's index among its candidates.</summary>
    private readonly SortedDictionary<int, int> selectedRewards = [];

    private OfferFrame frame = null!;

    private bool IsSelectionCompleted => selectedRewards.Count == Offer.PersonalizedRewards.Count;

    [Hears("PersonalizedOfferSelectionCompleted")]
    public void ObserveRewardSelectionComplete()
    {
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        var (cell, position) = (SelectedCellIndex.Value, SelectedRewardIndex.Value);
        selectedRewards[cell] = position;
        cells[cell].SetReward(Offer.PersonalizedRewards[cell].ContainedRewards[position], ChefSkinConfig);
        cells[cell].Bump();
        ShowWhetherReady();
    }

    protected override void Fill()
    {
        var design = Design<DesignConfigPersonalizedOffer>();
        ID_SelectedPersonalizedOffer.Value = PopupTypeID;
        selectedRewards.Clear();
        frame.Show(design.Look, OfferTitle);
        frame.Header.Title.FontWrapper.SetFontType(design.FontType);
        foreach (var (i, cell) in cells.Index())
        {
            (cell.IsActive, cell.Position) = (i < Offer.PersonalizedRewards.Count, design.CellPositions[i]);
            cell.SetInitialState();
        }
        textInfo.Value = LocalizationManager.PopupOfferBody(PopupTypeID!.Value);
        ShowWhetherReady();
        timer.Countdown = Offer.CountdownData;
        buyButton.ShowPrice(Offer);
    }

    protected override SceneObject CreatePanel()
    {
        buyButton.MayStart = TakeChoices;
        foreach (var (i, cell) in cells.Index()) cell.Clicked = () => OnButtonClickedCell(i);
        return frame = new("Offer", 580, HidePanel)
        {
            Content = { Children = { cells[0], cells[1], cells[2], textInfo, buyButton, timer } },
        };
    }

    /// <summary>Makes the buy button green when all cells are filled. Before that it is grey, and a tap on it explains why.</summary>
    private void ShowWhetherReady() =>
        (textInfo.IsActive, buyButton.Color) = (!IsSelectionCompleted, IsSelectionCompleted ? ButtonColor.Green : ButtonColor.Grey);

    private void OnButtonClickedCell(int index)
    {
        SelectedCellIndex.Value = index;
        PopupOpener.Open(ID_Popup_PersonalizedOfferSelection);
    }

    private bool TakeChoices()
    {
        if (IsSelectionCompleted) Offer.SelectedPersonalizedRewards = [.. selectedRewards.Values];
        else NotificationControllerLocator.ObjectHeld?.DisplaySelectAllPersonalizedOffers();
        return IsSelectionCompleted;
    }
}
