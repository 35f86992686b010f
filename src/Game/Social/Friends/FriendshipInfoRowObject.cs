using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>The heading of a list of friends: what the list contains, and how many.</summary>
public sealed class FriendshipInfoRowObject : Panel
{
    private readonly Text TextRowTitle = new()
    {
        Position = new(-14, -4), Size = new(250, 60), Align = Place.Left, FontSize = 32, MaxLines = 1, Style = ButtonColor.Blue.TextStyle,
    };
    private readonly Title TextRowCount = new() { Position = new(188, -5), Size = new(150, 60), Align = Place.Right, FontSize = 38 };

    public FriendshipInfoRowObject()
    {
        Color = ButtonColor.Blue;
        Size = new(RowLook.Size.X, 92);
        EdgeDepth = 8;
        HasShadow = false;
        Children.Add(new Picture { Source = "MenuFriends", Position = new(-208, -22), Size = new(136) }, TextRowTitle, TextRowCount);
    }

    public void UpdateContent(string title, string count) => (TextRowTitle.Value, TextRowCount.Value) = (title, count);
}
