using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

public sealed partial class FriendshipRowObject
{
    private const float SeparatorHeight = 58;

    private readonly Text SeparatorText = new()
    {
        Position = new(0, -2), Size = new(310, 40), FontSize = 25, MaxLines = 1, Style = ButtonColor.Purple.TextStyle,
    };
    private readonly SceneObject Separator = new() { RelativeSize = Vector2.One };
    private readonly FlatButton NameButton = new()
    {
        Name = "Name", Anchor = Place.Left, Pivot = Place.Left, Position = new(104, 0), Size = new(250, 100),
    };
    private readonly RowScore rowScore = new() { Icon = "Star", Position = new(108, 19) };
    private readonly Text TextCommonFriend = RowLook.NewName(new Vector2(108, 16), width: 256);
    private readonly Picture ToggleGiftSelectionCircle = new() { Name = "Chosen", Source = "Check", Position = new(4, -8), Size = new(72) };

    /// <summary>The six variants of the row's right end, of which one is shown.</summary>
    private readonly SceneObject forms = new() { RelativeSize = Vector2.One };
    private SceneObject PanelNormal = null!, PanelRemove = null!, PanelReceivedPending = null!, PanelRequestedPending = null!;
    private SceneObject PanelSuggested = null!, PanelGiftSelection = null!;

    protected override void Layout()
    {
        base.Layout();
        TextCommonFriend.Style = RowLook.FaintInk;
        TextCommonFriend.FontSize = 21;
        NameButton.Clicked = OnButtonClickOpenRemovePanel;
        forms.Children.Add(
            PanelNormal = WideButton("Visit", LocalizationManager.MapVisit(), ButtonColor.Blue, OnButtonClickVisitPlayerMeta),
            PanelRemove = WideButton("Remove", LocalizationManager.PopupFriendsRemove(), ButtonColor.Red, OnButtonClickRemoveFriend),
            PanelReceivedPending = Pair(
                Key("Reject", "Close", ButtonColor.Red, OnButtonClickRejectRequest),
                Key("Accept", "social/Tick", ButtonColor.Green, OnButtonClickAcceptRequest)),
            PanelSuggested = Pair(
                Key("Hide", "Close", ButtonColor.Grey, OnButtonClickHideSuggestedFriend),
                Key("Add", "Plus", ButtonColor.Green, OnButtonClickAddSuggestedFriend)),
            PanelRequestedPending = new Picture
            {
                Source = "social/Hourglass", Anchor = Place.Right, Position = new(-56, -3), Size = new(72),
            },
            PanelGiftSelection = GiftChoice());
        Plate.Children.Add(rowScore, TextCommonFriend, NameButton, forms);
        Separator.Children.Add(new Picture { Source = "social/Separator", Size = new(RowLook.Size.X, 50) }, SeparatorText);
        Object.Children.Add(Separator);
    }

    private static PushButton WideButton(string name, string text, SurfaceColor color, Action clicked) => new()
    {
        Name = name, Text = text, Color = color, Clicked = clicked, Anchor = Place.Right, Position = new(-100, -3),
        Size = new(172, 74), FontSize = 28,
    };

    private static PushButton Key(string name, string icon, SurfaceColor color, Action clicked) =>
        new() { Name = name, Icon = icon, Color = color, Clicked = clicked, Size = new(80, 76) };

    private static Row Pair(PushButton no, PushButton yes) =>
        new() { Anchor = Place.Right, Position = new(-100, -3), Size = new(172, 76), Spacing = 12, Children = { no, yes } };

    /// <summary>Makes the button that chooses this friend for a gift. It covers the whole row except for the face.</summary>
    private FlatButton GiftChoice() => new()
    {
        Name = "ChooseFriend", Anchor = Place.Right, Pivot = Place.Right, Size = new(456, 104),
        Clicked = OnButtonClickedToggleGiftSelection,
        Children =
        {
            new Panel
            {
                Color = PanelColor.White, Anchor = Place.Right, Position = new(-56, -3), Size = new(64, 66), Radius = 31, EdgeDepth = 4,
                HasShadow = false, Children = { ToggleGiftSelectionCircle },
            },
        },
    };
}
