using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Platform;

/// <summary>The chat with support: the player's words on the right, the answers on the left.</summary>
public sealed class SupportSheet(string playerId, IEnumerable<SupportMessage> earlier, Action<string> written) : ServiceSheet
{
    private const float BubbleTextWidth = 370, FaceSize = 64;

    private static readonly Vector2 BubblePadding = new(44, 34);

    /// <summary>The colour behind the player's words. It is dark enough for white letters.</summary>
    private static readonly SurfaceColor OwnColor = new(PaletteColors.Blue, new(0xFF1557B0), PaletteColors.BlueEdge);

    private readonly Scroll chat = new() { Name = "SupportChat", Size = new(RowWidth, 520) };
    private readonly TextField field = new() { Name = "SupportField", FontSize = 28, Style = Ink, MaxLength = 300, Size = new(330, 60) };

    public override void ShowPanel()
    {
        base.ShowPanel();
        foreach (var message in earlier) Add(message);
    }

    public void Add(SupportMessage message)
    {
        chat.Content.Children.Add(Line(message));
        chat.Offset = chat.MaxOffset;
    }

    protected override SceneObject CreatePanel()
    {
        PanelPostOpenEvent = field.Focus;
        (field.Placeholder, field.Done) = (LocalizationManager.SupportPlaceholder(), Send);
        return Sheet(
            LocalizationManager.SupportTitle(),
            new Text { Value = $"ID: {playerId}", Style = FaintInk, FontSize = 21, IsRich = false, MaxLines = 1, Size = new(RowWidth, 28) },
            chat,
            new Row
            {
                Size = new(RowWidth, 80), Spacing = 12,
                Children =
                {
                    new Panel
                    {
                        Color = RowColor, Size = new(372, 76), Radius = 26, EdgeDepth = 3, HasShadow = false, Children = { field },
                    },
                    new PushButton
                    {
                        Name = "SendToSupport", Text = LocalizationManager.SupportSend(), Size = new(156, 80), FontSize = 28,
                        Clicked = Send,
                    },
                },
            },
            Answer("CloseSupport", LocalizationManager.ServiceClose(), ButtonColor.Grey));
    }

    /// <summary>Sends the text in the field to support. The field keeps the focus, so that the player can go on typing.</summary>
    private void Send()
    {
        string text = field.Value.Trim();
        field.Value = "";
        field.Focus();
        if (text != "") written(text);
    }

    private static SceneObject Line(SupportMessage message)
    {
        bool isOwn = message.IsFromPlayer;
        var words = new Text { Value = message.Text, FontSize = 26, IsRich = false, Align = Place.Left, Position = new(0, -2) };
        words.Style = isOwn ? TextStyle.Plain(SKColors.White, isBold: true) : Ink;
        words.Size = words.Measure(BubbleTextWidth) + Vector2.One;
        var side = isOwn ? Place.TopRight : Place.TopLeft;
        var bubble = new Panel
        {
            Color = isOwn ? OwnColor : RowColor, Radius = 24, EdgeDepth = 4, HasShadow = false, HasHighlight = false,
            Anchor = side, Pivot = side, Position = new(isOwn ? 0 : FaceSize + 10, 0),
            Size = words.Size + BubblePadding, Children = { words },
        };
        var face = new Picture { Source = "platform/Support", Anchor = side, Pivot = side, Size = new(FaceSize), IsActive = !isOwn };
        return new SceneObject { Size = new(RowWidth, bubble.Size.Y + 14), Children = { face, bubble } };
    }
}
