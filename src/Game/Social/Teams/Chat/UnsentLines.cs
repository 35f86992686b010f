using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>The messages that the player has sent and the chat hasn't brought back yet. They only show on a slow connection.</summary>
public sealed class UnsentLines : Panel
{
    private const float Margin = 18, ShownAfter = 0.4f;

    private readonly Text words = new()
    {
        RelativeSize = Vector2.One, Size = new(-2 * Margin, -2 * Margin), FontSize = 25, Align = Place.Left, IsRich = false,
        Style = TextStyle.Plain(PaletteColors.Grey),
    };
    private readonly List<string> lines = [];
    private readonly HashSet<string> knownIds = [];

    public UnsentLines()
    {
        Name = "Unsent";
        IsActive = false;
        Color = PanelColor.White;
        Radius = 20;
        EdgeDepth = 5;
        Children.Add(words);
    }

    public void Add(string line)
    {
        lines.Add(line);
        Show();
    }

    /// <summary>Removes the player's message from the list, because the server has refused it.</summary>
    public void Remove(string line)
    {
        lines.Remove(line);
        Show();
    }

    public void Clear()
    {
        lines.Clear();
        Show();
    }

    /// <summary>Removes the messages that the chat has brought back. After a broken connection, their order may have changed.</summary>
    public void Return(IEnumerable<ChatMessage> own)
    {
        foreach (var message in own)
            if (knownIds.Add(message.MessageId) && lines.Count > 0) lines.RemoveAt(Math.Max(0, lines.IndexOf(message.MessageText)));
        Show();
    }

    private void Show()
    {
        bool wasShown = IsActive;
        IsActive = lines.Count > 0;
        if (!IsActive) return;
        words.Value = string.Join('\n', lines);
        Size = Size with { Y = Math.Min(words.Measure(Size.X - 2 * Margin).Y, 5 * words.FontSize) + 2 * Margin };
        if (wasShown) return;
        this.KillTweens();
        Alpha = 0;
        this.FadeTo(1, 0.2f).Delay(ShownAfter);
    }
}
