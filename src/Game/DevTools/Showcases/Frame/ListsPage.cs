using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Shows each kind of list with ten thousand items.</summary>
public sealed class ListsPage : Component
{
    private const int Items = 10_000;

    private readonly RecyclableScrollRect chat = new()
    {
        Name = "Chat", Direction = DirectionType.UnevenVertical, Position = new(150, 250), Size = new(300, 500),
        PrototypeCell = () => new Message(),
    };
    private int messages = Items;

    protected override void Layout()
    {
        chat.DataSource = new ListSource<Message>(() => messages, (message, item) => message.Show(item));
        Object.Children.Add(
            new RecyclableScrollRect
            {
                Name = "Strip", Direction = DirectionType.Horizontal, Position = new(0, -530), Size = new(640, 130), Softness = new(50, 0),
                PrototypeCell = () => new Face(), DataSource = Faces(),
            },
            new RecyclableScrollRect
            {
                Name = "Grid", IsGrid = true, Segments = 5, Position = new(0, -230), Size = new(600, 420), Softness = new(0, 24),
                PrototypeCell = () => new Face(), DataSource = Faces(),
            },
            new RecyclableScrollRect
            {
                Name = "Rows", Position = new(-155, 290), Size = new(300, 580), PrototypeCell = () => new Line(),
                DataSource = new ListSource<Line>(() => Items, (line, item) => line.Label.Value = $"Row {item + 1}"),
            },
            chat,
            new SceneObject { Position = new(150, 545), Children = { Controls.Button("New message", AddMessage, new(280, 70)) } });
    }

    private static ListSource<Face> Faces() => new(() => Items, (face, item) => face.Show(item));

    private void AddMessage()
    {
        var system = (UnevenVerticalRecyclingSystem)chat.RecyclingSystem!;
        if (++messages == system.GetLatestCellIndex() + 2) system.RecycleNewestCell();
        else chat.ReloadData();
    }

    private sealed class Face : SceneObject, ICell
    {
        private readonly Avatar avatar = new() { Size = new(106, 110) };
        private readonly Text number = new() { Position = new(0, 42), FontSize = 24, Style = PanelColor.Night.TextStyle };

        public Face()
        {
            Size = new Vector2(120);
            Children.Add(avatar, number);
        }

        public void Show(int item)
        {
            avatar.Show($"a:{item % PlayerPictures.AvatarCount}");
            number.Value = $"{item + 1}";
        }
    }

    private sealed class Line : SceneObject, ICell
    {
        public Line()
        {
            Size = new Vector2(300, 76);
            Children.Add(new Panel { RelativeSize = Vector2.One, Size = new(-10), EdgeDepth = 6, HasShadow = false }, Label);
        }

        public Text Label { get; } = new() { FontSize = 28, Style = TextStyle.Plain(PaletteColors.Night) };
    }

    private sealed class Message : SceneObject, ICell
    {
        private readonly SpeechBubble bubble = new() { Anchor = Place.Left, Tail = Place.Left, FontSize = 24, MaxWidth = 220 };

        public Message()
        {
            Size = new Vector2(300, 80);
            Children.Add(bubble);
        }

        public void Show(int item)
        {
            bubble.Text = $"{item + 1}:{string.Concat(Enumerable.Repeat(" More soup!", 1 + item * 7 % 4))}";
            Size = Size with { Y = bubble.Size.Y + 20 };
        }
    }
}
