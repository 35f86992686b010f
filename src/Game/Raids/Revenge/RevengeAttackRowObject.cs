/*
 * Shows one entry of RevengeAttackDatabase, which fills the row through UpdateContent. A click
 * goes out as shared state plus an event: the id is put into SabotagePlayerId, then
 * RevengeToPlayer is raised for the popup to hear.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The row of a possible victim with his stars, and the button that turns the attack against him.</summary>
public sealed class RevengeAttackRowObject : PlayerRow
{
    public LocalizationManager LocalizationManager = null!;
    public StringVariable SabotagePlayerId = null!;
    public GameEvent RevengeToPlayer = null!;

    private readonly Text rowRank = new()
    {
        Anchor = Place.Left, Pivot = Place.Left, Position = new(152, 18), Size = new(150, 36), Align = Place.Left, FontSize = 28,
        Style = TextStyle.Plain(PaletteColors.GoldEdge, isBold: true),
    };
    private readonly PushButton buttonRevenge = new()
    {
        Name = "AttackButton", Anchor = Place.Right, Position = new(-96, -3), Size = new(168, 72), FontSize = 27,
    };

    /// <summary>
    /// A recycled row may have shown another player before, so each call sets the button's text,
    /// color and state anew. The order of the cases matters: the drawn victim comes first and stays
    /// green even if CanDoSabotage is false, and his button is off only while he is already the
    /// current victim. The list's type is looked at last, and only changes the wording.
    /// </summary>
    public void UpdateContent(RevengeAttackDataObject item, RevengePlayerType type)
    {
        ShowPlayer(item.PlayerId, item.FullName, item.Image);
        rowRank.Value = $"{item.Rank}";
        (buttonRevenge.Text, buttonRevenge.Color, buttonRevenge.IsInteractable) = item switch
        {
            { IsRandomTarget: true } =>
                (LocalizationManager.PopupRevengeRandom(), ButtonColor.Green, item.PlayerId != SabotagePlayerId.Value),
            { CanDoSabotage: false } => (LocalizationManager.PopupRevengeEmpty(), ButtonColor.Grey, false),
            _ when type == RevengePlayerType.Friend => (LocalizationManager.PopupRevengeSabotage(), ButtonColor.Red, true),
            _ => (LocalizationManager.PopupRevengeRevenge(), ButtonColor.Red, true),
        };
    }

    protected override void Layout()
    {
        base.Layout();
        buttonRevenge.Clicked = OnRevengeAttackButtonClick;
        NameText.Size = NameText.Size with { X = 215 };
        Plate.Children.Add(new Picture { Source = "Star", Anchor = Place.Left, Position = new(127, 17), Size = new(40) }, rowRank,
            buttonRevenge);
    }

    private void OnRevengeAttackButtonClick()
    {
        // The id has to be stored before the event, as the request that follows reads it.
        SabotagePlayerId.Value = CurrentPlayerID;
        RevengeToPlayer.Raise();
    }
}
