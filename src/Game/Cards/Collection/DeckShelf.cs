using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>
/// A row of up to three decks. If there are three, a board below shows their numbers. Rows further down are filled only when they are
/// scrolled into sight, so that a long catalogue opens as fast as a short one.
/// </summary>
internal sealed class DeckShelf : SceneObject
{
    public const int Places = 3;
    public const float Width = 568;

    private const float Height = 285, PlaceWidth = 184;

    /// <summary>How many shelves create their decks at once. These are about as many as the window shows.</summary>
    private const int ShelvesAtTop = 3;

    private readonly Panel board = new()
    {
        Name = "Separator", Color = PanelColor.Orange, Anchor = Place.Bottom, Position = new(0, -22), Size = new(Width - 14, 34),
        Radius = 10, EdgeDepth = 7,
    };

    private readonly Action<string> opened;
    private CollectibleCardsDeckConfig.Deck[] shown = [];
    private bool wasInSight;

    public DeckShelf(int index, Action<string> opened)
    {
        Size = new Vector2(Width, Height);
        this.opened = opened;
        wasInSight = index < ShelvesAtTop;
        for (int i = 0; i < Places; i++)
            board.Children.Add(new Text
            {
                Value = $"{index * Places + i + 1}", Position = new(XOf(i), -4), FontSize = 22, Style = PanelColor.Orange.TextStyle,
            });
        Children.Add(board);
    }

    public List<UIPanelCollectibleCardDeck> Decks { get; } = [];

    public void Show(CollectibleCardsDeckConfig.Deck[] decks)
    {
        shown = decks;
        IsActive = decks.Length > 0;
        board.IsActive = decks.Length == Places;
        if (wasInSight) Fill();
    }

    protected override void Draw(Painter painter)
    {
        if (wasInSight) return;
        wasInSight = true;
        this.NewSequence().Call(0, Fill);
    }

    private static float XOf(int place) => (place - 1) * PlaceWidth;

    private void Fill()
    {
        while (Decks.Count < shown.Length)
        {
            Decks.Add(new UIPanelCollectibleCardDeck { Opened = opened, Object = { Position = new(XOf(Decks.Count), -20) } });
            Children.Add(Decks[^1]);
        }
        foreach (var (i, view) in Decks.Index())
        {
            view.Object.IsActive = i < shown.Length;
            if (i < shown.Length) view.SetPanelData(shown[i]);
        }
    }
}
