/*
 * Shows one cell of the wheel as a friend's avatar or a hammer, with a glow for highlights.
 * SetCell chooses the content, and both glow animations go through Glow, so only one runs at a
 * time. When a friend leaves the cell, OpenEmptyContent must come first and ShowHammer after it.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using static Bistro.Game.MiniGames.FriendsWheelConfig;

namespace Bistro.Game.MiniGames;

/// <summary>A cell on the friends wheel, with a friend or a hammer.</summary>
public sealed class FriendsWheelCellObject : SceneObject
{
    private const int SelectedCellHighlightAmount = 5;

    private readonly Picture glow = new() { Source = "FriendsGlow", Size = new(170), Alpha = 0 };
    private readonly Panel contentEmpty = new()
    {
        Color = PanelColor.Night, Size = new(88, 92), Radius = 22, EdgeDepth = 6, HasShadow = false,
    };
    private readonly Picture hammer = new() { Source = "FriendsHammer", Size = new(76), Position = new(0, -3) };
    private readonly Avatar contentFriend = new() { Size = new(88, 92) };
    private readonly Text friendName = new()
    {
        Size = new(112, 44), Position = new(0, 42), FontSize = 20, MaxLines = 2, Style = PanelColor.Night.TextStyle,
    };

    private Sequence? glowing;

    public FriendsWheelCellObject()
    {
        contentEmpty.Children.Add(hammer);
        contentFriend.Children.Add(friendName);
        Children.Add(glow, contentEmpty, contentFriend);
    }

    /// <summary>
    /// Five flashes of 0.2 seconds and 0.1 to spare make 1.1 seconds. Keep this in step with the
    /// fades in PlaySelectedCellAnimation.
    /// </summary>
    public static float GetSelectAnimationTime() => SelectedCellHighlightAmount * 0.2f + 0.1f;

    public SceneObject GetFriendBase() => contentFriend;

    /// <summary>
    /// A null cell counts as empty and shows the hammer.
    /// </summary>
    public void SetCell(Cell? cell)
    {
        contentFriend.IsActive = cell?.Type == CellType.Friend;
        contentEmpty.IsActive = !contentFriend.IsActive;
        if (cell is not { Type: CellType.Friend, FriendData: { } friend }) return;
        contentFriend.Show(friend.Image);
        friendName.Value = PlayerText.Plain(friend.Name);
    }

    /// <summary>
    /// The glow swells and shrinks within 0.25 seconds and has faded out after 0.6.
    /// </summary>
    public void PlayHighlightAnimation() => Glow()
        .Insert(0, glow.ScaleTo(1.5f, 0.1f).Ease(Ease.OutQuad))
        .Insert(0.1, glow.ScaleTo(1, 0.15f).Ease(Ease.InOutQuad))
        .Insert(0, glow.FadeTo(1, 0.2f))
        .Insert(0.2, glow.FadeTo(0, 0.4f));

    public void PlaySelectedCellAnimation()
    {
        var flashes = Glow();
        for (int i = 0; i < SelectedCellHighlightAmount; i++) flashes.Append(glow.FadeTo(1, 0.1f)).Append(glow.FadeTo(0, 0.1f));
    }

    /// <summary>Shows the cell without its friend, who flies to the multipliers.</summary>
    public void OpenEmptyContent()
    {
        contentEmpty.IsActive = true;
        contentEmpty.Alpha = 0;
        // Hidden so that the bare panel fades in alone, and ShowHammer can fade the hammer in
        // later.
        hammer.Alpha = 0;
        contentEmpty.FadeTo(1, 0.25f).Ease(Ease.InQuart);
    }

    /// <summary>
    /// Relies on OpenEmptyContent having activated the panel that holds the hammer.
    /// </summary>
    public void ShowHammer()
    {
        contentFriend.IsActive = false;
        hammer.FadeTo(1, 0.25f).Ease(Ease.InQuart);
    }

    private Sequence Glow()
    {
        // A highlight stopped halfway can leave the glow enlarged, so its scale is reset. Its
        // alpha needs no reset, as both animations fade it to 1 and then to 0.
        glowing?.Kill();
        glow.Scale = Vector2.One;
        return glowing = glow.NewSequence();
    }
}
