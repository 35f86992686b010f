using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Lets the player pick one reward for a cell. What he owns already is left out. For a chest, its content is shown.</summary>
public sealed class PanelHandlerPersonalizedOfferSelection : PanelHandler
{
    public const int MostOptions = 3;

    private const float PointerDelay = 0.1f;

    private static readonly Vector2 BackgroundSmallSize = new(587, 440.5f), BackgroundBigSize = new(587, 679);

    public LocalizationManager LocalizationManager = null!;
    public PlayerProductsHolder PlayerProductsHolder = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public TieredRewardConfig TieredRewardConfig = null!;
    public ChestConfig ChestConfig = null!;
    public IDVariableHolder ID_SelectedPersonalizedOffer = null!;
    public IntVariable SelectedCellIndex = null!, SelectedRewardIndex = null!;
    public BoolVariable RewardSelectStatus = null!;
    public GameEvent PersonalizedOfferSelectionCompleted = null!;

    private readonly PopupFrame frame = new() { Name = "Selection" };
    private readonly PersonalizedOfferCellObject[] cells =
    [
        .. Enumerable.Range(0, MostOptions).Select(i =>
            new PersonalizedOfferCellObject { Name = $"Option{i}", Anchor = Place.Top, Position = new((i - 1) * 184, 170) }),
    ];
    private readonly UIRewardBackground chestContent = new() { Position = new(0, -22), Size = new(500, 130), CellSize = new(116) };
    private readonly Text jokerRewardText = OfferFrame.Label("Joker", 76, 26);
    private readonly Picture pointer = new() { Source = "offers/Pointer", Size = new(44, 24) };
    private readonly PushButton confirmButton = new()
    {
        Name = "Confirm", Anchor = Place.Bottom, Position = new(0, -84), Size = new(320, 100),
    };
    private Panel chestPanel = null!;

    /// <summary>The rewards that the cells show, each with its index among all candidates.</summary>
    private (int Index, RewardDataObject Item)[] options = [];

    private int selectedRewardIndex;

    public override void ShowPanel()
    {
        if (ID_SelectedPersonalizedOffer.Value is not { } id) return;
        var offer = PlayerProductsHolder.Elements[id][0];
        options =
        [
            .. offer.PersonalizedRewards[SelectedCellIndex.Value].ContainedRewards.Index()
                .Where(candidate => TieredRewardConfig.IsRewardClaimable(candidate.Item)).Take(offer.MinSelectablePersonalizedRewardAmount),
        ];
        (frame.Title, confirmButton.Text) =
            (LocalizationManager.PopupGenericOfferTitle("offer_pick_one"), LocalizationManager.PopupGeneralOk());
        frame.Size = BackgroundSmallSize;
        chestPanel.IsActive = false;
        confirmButton.IsInteractable = false;
        RewardSelectStatus.Value = false;
        base.ShowPanel();
        foreach (var (i, cell) in cells.Index())
        {
            cell.IsActive = i < options.Length;
            if (cell.IsActive) cell.SetReward(options[i].Item, ChefSkinConfig);
        }
    }

    public void OnCellClicked(int index)
    {
        foreach (var (i, cell) in cells.Index()) cell.IsMarked = i == index;
        (selectedRewardIndex, var item) = options[index];
        (confirmButton.IsInteractable, chestPanel.IsActive) = (true, item.Name == "chest");
        frame.Size = chestPanel.IsActive ? BackgroundBigSize : BackgroundSmallSize;
        pointer.KillTweens();
        (pointer.Position, pointer.Scale) = (new(cells[index].Position.X, -118), default);
        pointer.NewSequence().Call(PointerDelay, () => pointer.Scale = Vector2.One);
        if (chestPanel.IsActive) ShowChestContent((int)item.Value);
    }

    public void OnConfirmButtonClicked()
    {
        (SelectedRewardIndex.Value, RewardSelectStatus.Value) = (selectedRewardIndex, true);
        HidePanel();
        PersonalizedOfferSelectionCompleted.Raise();
    }

    protected override SceneObject CreatePanel()
    {
        (frame.Closed, confirmButton.Clicked) = (HidePanel, OnConfirmButtonClicked);
        foreach (var (i, cell) in cells.Index()) cell.Clicked = () => OnCellClicked(i);
        chestPanel = OfferFrame.Tray(new(0, 84), new(540, 220), chestContent);
        chestPanel.Children.Add(pointer, jokerRewardText);
        frame.Content.Children.Add(cells[0], cells[1], cells[2], chestPanel, confirmButton);
        return frame;
    }

    private void ShowChestContent(int chestType)
    {
        var content = ChestConfig.GetChest(chestType).Content;
        var joker = content.Find(line => line.Name == "joker");
        jokerRewardText.Value = joker == null ? "" : $"<sprite name=\"Rewards_joker\"> {ChestConfig.GetValueText(joker)}";
        var items = content.Where(line => line != joker).Select(line => new RewardDataObject(line.Name!, line.Value));
        chestContent.SetRewards(new(null, 0, [.. items]));
        chestContent.SetCustomText(content);
    }
}
