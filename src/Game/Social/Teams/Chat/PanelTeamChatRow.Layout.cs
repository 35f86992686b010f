/*
 * Builds the parts of a chat row once and gives the helpers that switch them on and place them for
 * the current message. The helpers read message, type and shape, so these must be set before any
 * helper runs. As a row is used for one message after another, HideAll comes first and the helpers
 * then turn on what the new kind needs. ShowPlate is the base of all visible kinds, and ShowBubble
 * adds the face, name and notch to it.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Social;

public sealed partial class PanelTeamChatRow
{
    public const float Width = 555;
    /// <summary>
    /// AvatarX is a distance from the middle, and its sign picks the side. Gap is taken off the
    /// background's height, so a row 150 high has a plate of 144 and neighbouring rows don't touch.
    /// </summary>
    private const float AvatarX = 220, Gap = 6;

    private static readonly SurfaceColor BackgroundBase = RowLook.Plain, BackgroundOwn = RowLook.Own;
    private static readonly SurfaceColor BackgroundNotification = PanelColor.Night;
    private static readonly SurfaceColor BackgroundTeamMission = PanelColor.Plum, BackgroundTeamOffer = OfferLook.Berry;
    private static readonly TextStyle Brown = TextStyle.Plain(new SKColor(0xFF4E2A0E)), BrownBold = Brown with { IsBold = true };
    private static readonly TextStyle White = TextStyle.Plain(SKColors.White), WhiteBold = White with { IsBold = true };
    private static readonly TextStyle Gold = TextStyle.Plain(PaletteColors.GoldLight, isBold: true);

    private readonly SceneObject content = new() { Name = "Bubble" };
    private readonly Panel background = new()
    {
        RelativeSize = Vector2.One, Size = new(0, -Gap), Radius = 20, EdgeDepth = 5, HasShadow = false,
    };
    private readonly Picture notch = new() { Size = new(24, 34) };
    private readonly Avatar avatar = new() { Anchor = Place.Top, Size = new(80, 84) };
    private readonly Text name = new()
    {
        Anchor = Place.TopLeft, Pivot = Place.TopLeft, Align = Place.Left, Position = new(20, 12), FontSize = 23,
        MaxLines = 1, IsRich = false,
    };
    private readonly Text words = new() { Name = "Words", Anchor = Place.TopLeft, Pivot = Place.TopLeft };
    private readonly Text date = new() { Size = new(124, 28), FontSize = 20, MaxLines = 1, Alpha = 0.75f };
    private readonly Text TextAlreadyCollected = new() { FontSize = 22, Style = WhiteBold, Anchor = Place.Top };
    private readonly UIProgressBarController bar = new()
    {
        Object = { Name = "Bar", Anchor = Place.TopLeft, Pivot = new(0.5f, 0.3f), Size = new(170, 32) },
    };
    private readonly UIPanelCollectibleCard card = new()
    {
        Object = { Anchor = Place.TopRight, Position = new(-62, 60), Size = new(72, 98) },
    };
    private readonly PanelChatEmote emote = new() { Object = { Position = new(52, 26), Size = new(112) } };
    private readonly Picture tournamentIcon = new() { Source = "Trophy", Position = YUp.Canvas(-185, 0), Size = new(100) };
    private readonly UIRewardBackground UIRewardBackground = new()
    {
        Anchor = Place.TopRight, Position = YUp.Canvas(-50, -55) - new Vector2(8, 10), Size = new(100, 76), ShouldEnableHalo = false,
    };
    private readonly PushButton TournamentGetButton = new()
    {
        Name = "GetGift", Anchor = Place.TopRight, Position = YUp.Canvas(-53.7f, -99.4f) - new Vector2(4), Size = new(100, 42),
        FontSize = 22,
    };
    private readonly PushButton donateButton = new()
    {
        Name = "Donate", Costs = true, Anchor = Place.TopRight, Pivot = new(0.74f, 0.55f), Size = new(140, 56), FontSize = 24, ClickSound = "",
    };
    private readonly PushButton acceptButton = Answer("Accept", 200, ButtonColor.Green);
    private readonly PushButton rejectButton = Answer("Reject", 400, ButtonColor.Red);

    /// <summary>
    /// The height is a starting value that SetHeight replaces, while the width stays.
    /// </summary>
    public PanelTeamChatRow() => Object.Size = new(Width, 150);

    /// <summary>
    /// These labels and handlers can't stand in the field initializers, which have no access to the
    /// instance and its LocalizationManager. The label of donateButton changes with the message, so
    /// ShowButton sets it.
    /// </summary>
    protected override void Layout()
    {
        (acceptButton.Text, acceptButton.Clicked) = (LocalizationManager.TeamAccept(), OnButtonClickedAccept);
        (rejectButton.Text, rejectButton.Clicked) = (LocalizationManager.TeamReject(), OnButtonClickedReject);
        (TournamentGetButton.Text, TournamentGetButton.Clicked) = (LocalizationManager.TeamGet(), OnButtonClickedTournamentClaim);
        donateButton.Clicked = OnButtonClickedDonate;
        content.Children.Add(
            background, notch, name, words, date, TextAlreadyCollected, bar, card, emote, tournamentIcon, UIRewardBackground,
            TournamentGetButton, donateButton, acceptButton, rejectButton);
        // The avatar is a sibling of the bubble, not a child, so the sideways shift that SetHeight
        // gives to content doesn't move it.
        Object.Children.Add(content, avatar);
        bar.SetFrameIcon("Energy");
    }

    private static PushButton Answer(string name, float x, SurfaceColor color) =>
        new() { Name = name, Color = color, Anchor = Place.TopLeft, Position = new(x, 81), Size = new(184, 52), FontSize = 24 };

    private void HideAll()
    {
        // A part added to content in Layout is hidden here without further work. The avatar lies
        // outside content and needs its own line.
        foreach (var part in content.Children) part.IsActive = false;
        avatar.IsActive = false;
    }

    /// <summary>
    /// Sets the date's place anew for each message, which also undoes the move that ShowMission
    /// makes. A caller that wants the date elsewhere, or hidden, must change it after this call.
    /// </summary>
    private void ShowPlate(SurfaceColor color, bool isDark)
    {
        background.IsActive = true;
        background.Color = color;
        date.IsActive = true;
        date.Style = isDark ? White : Brown;
        // Without this, a reused row would show the age of its previous message until the next
        // tick.
        ShowAge();
        (date.Anchor, date.Pivot, date.Align, date.Position) = shape.Date is { } place
            ? (Place.TopLeft, Place.TopLeft, Place.Left, place)
            : (Place.TopRight, Place.TopRight, Place.Right, new(-16, 11));
    }

    /// <summary>
    /// Shows a message as a bubble beside the sender's face. A gift for the team (isGift) has a bubble in its own colour.
    /// </summary>
    private void ShowBubble(bool isGift = false)
    {
        // The gift's colour wins over the colour for own messages, and the notch below follows the
        // same order so that both match.
        ShowPlate(isGift ? BackgroundTeamOffer : IsOwn ? BackgroundOwn : BackgroundBase, isDark: isGift);
        ShowAvatar(IsOwn ? AvatarX : -AvatarX, 46);
        (name.IsActive, name.Value, name.Style) = (true, message.PlayerName, isGift ? WhiteBold : BrownBold);
        name.Size = new(shape.NameWidth, 30);
        notch.Show(isGift ? "teams/NotchOffer" : IsOwn ? "teams/NotchOwn" : "teams/Notch");
        // The notch is drawn for the left side and mirrored for own messages: side 1 gives x -8
        // and scale 1, side -1 gives x 8 and scale -1. Either way it sticks out 8 past the
        // bubble's edge.
        float side = IsOwn ? -1 : 1;
        (notch.IsActive, notch.Anchor) = (true, IsOwn ? Place.TopRight : Place.TopLeft);
        (notch.Position, notch.Scale) = (new(-8 * side, 44), new(side, 1));
    }

    private void ShowAvatar(float x, float y)
    {
        (avatar.IsActive, avatar.Position) = (true, new(x, y));
        avatar.Show(message.PlayerImage);
    }

    /// <summary>Shows the text of the message. What a player has typed is shown without markup.</summary>
    private void ShowWords(string text, TextStyle style, int maxLines, float fontSize = 21)
    {
        // Typed text doesn't shrink either, because ShowChat makes the row higher to fit it. The
        // game's own sentences have a fixed box and shrink instead.
        bool isTyped = type == Wire.TeamChatMessageType.Chat;
        (words.IsActive, words.IsRich, words.Shrinks, words.MaxLines) = (true, !isTyped, !isTyped, maxLines);
        (words.Value, words.Style, words.FontSize) = (text, style, fontSize);
        (words.Position, words.Align) = (shape.Text - new Vector2(0, shape.IsBubble ? 3 : 0), shape.IsBubble ? Place.TopLeft : Place.Left);
        // The box has at least 24 for each allowed line: a request with a TextSize height of 30
        // and two lines gets 48. Callers that need another size set it after this call.
        words.Size = shape.TextSize with { Y = Math.Max(shape.TextSize.Y, maxLines * 24) };
    }

    private void ShowBar(bool hasIcon)
    {
        bar.Object.IsActive = true;
        bar.Object.Position = shape.Bar;
        // HideAll reaches the bar but not the parts inside it, so the reward of an earlier gift is
        // switched off here. ShowGift asks for it again afterwards.
        bar.GetUIRewardBackground().IsActive = false;
        bar.ToggleFrameIcon(hasIcon);
    }

    /// <summary>
    /// The colour doesn't block clicks. A grey button still reaches OnButtonClickedDonate, which
    /// can then tell the player why nothing is sent.
    /// </summary>
    private void ShowButton(bool isShown, string label, bool isGreen) =>
        (donateButton.IsActive, donateButton.Position, donateButton.Text, donateButton.Color) =
            (isShown, shape.Button, label, isGreen ? ButtonColor.Green : ButtonColor.Grey);

    /// <summary>
    /// Alone, the remark has the width of 360 to itself, as neither words nor bar are shown.
    /// Otherwise it is 170 wide and moved right, where the hidden donate button leaves room beside
    /// the bar.
    /// </summary>
    private void ShowRemark(string text, bool isAlone) =>
        (TextAlreadyCollected.IsActive, TextAlreadyCollected.Value, TextAlreadyCollected.Position, TextAlreadyCollected.Size) =
            (true, text, isAlone ? new(0, 100) : new(110, 134), new(isAlone ? 360 : 170, 58));

    private void SetHeight(float height)
    {
        // PanelHeight, the bubble and the row's object must agree, so change the height through
        // this method. The shift is mirrored for own messages: an X of 60 becomes -60, and an X of
        // 0 stays in the middle.
        PanelHeight = height;
        (content.Size, content.Position) = (shape.Size with { Y = height }, new(IsOwn ? -shape.X : shape.X, 0));
        Object.Size = Object.Size with { Y = height };
    }
}
