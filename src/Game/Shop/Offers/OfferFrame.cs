using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>The look of an offer: its colour and its hero, which is the picture at its top.</summary>
public sealed record OfferLook(SurfaceColor Color, string Hero)
{
    public static readonly SurfaceColor Frost = new(new(0xFFA9E4FF), new(0xFF4A8FE0), PaletteColors.BlueEdge);
    public static readonly SurfaceColor Berry = new(new(0xFFFF8FB8), new(0xFFD1346F), new(0xFF6B1038));
    public static readonly SurfaceColor Mint = new(new(0xFF5FE0C0), new(0xFF14937F), new(0xFF0A4A42));

    /// <summary>Whether coins and energy are heaped up beside the offer's main picture.</summary>
    public bool HasHeaps { get; init; } = true;

    public bool HasSnow { get; init; }

    public OfferLook InWinter => this with { Color = Frost, HasSnow = true };
}

/// <summary>The head of an offer: its title, and below it the hero in a glow between heaps of goods.</summary>
public sealed class OfferHeader : SceneObject
{
    private readonly Picture hero = new() { Name = "Hero", Position = new(0, 50), Size = new(290) };

    /// <summary>The heap of energy. It is on the side where energy lies among the goods below.</summary>
    private readonly Picture energy = new() { Source = "shop/ShopEnergy3", Position = new(-178, 112), Size = new(170) };
    private readonly Picture coins = new() { Source = "shop/ShopCoin3", Position = new(178, 112), Size = new(170) };

    public OfferHeader()
    {
        Size = new(600, 400);
        Children.Add(new Picture { Source = "Shine", Position = new(0, 50), Size = new(520) }, energy, coins, hero, Title);
    }

    public Title Title { get; } = new() { Name = "OfferTitle", Position = new(0, -150), Size = new(570, 100), FontSize = 70, Arch = 16 };

    public void Show(OfferLook look, string title)
    {
        hero.Source = look.Hero;
        Title.Value = title;
        coins.IsActive = look.HasHeaps;
        energy.IsActive = look.HasHeaps;
        hero.KillTweens();
        hero.Scale = Vector2.One;
        hero.ScaleTo(1.03f, 1.1f).Ease(Ease.InOutSine).Loop(6, LoopKind.Yoyo);
    }
}

/// <summary>The coloured plate of an offer, with the header on its upper edge. What is sold goes into Content.</summary>
public sealed class OfferFrame : SceneObject
{
    /// <summary>The lowest place at which the plate may end, in units. The price on it then isn't where players tap SPIN.</summary>
    private const float LowestEnd = SpinPlace.Top + 43;

    /// <summary>The highest place of the offer's header, in units. Any higher, the screen's edge would cut off the title.</summary>
    private const float HighestHeader = -472;

    private readonly Panel plate = new() { RelativeSize = Vector2.One, Radius = 40, EdgeDepth = 18 };
    private readonly Picture snow = new() { Source = "offers/Snow", Anchor = Place.Top, Position = new(0, 12), Size = new(600, 70) };

    public OfferFrame(string name, float height, Action close)
    {
        Name = name;
        Size = new(590, height);
        Position = new(0, Math.Min(120, LowestEnd - height / 2));
        Header = new() { Anchor = Place.Top, Position = new(0, Math.Max(-130, HighestHeader - Position.Y + height / 2)) };
        CloseButton = new CrossButton { Anchor = Place.TopRight, Position = new(-14, 14) };
        CloseButton.Clicked = close;
        Children.Add(plate, snow, Header, Content, CloseButton);
    }

    public OfferHeader Header { get; }
    public PushButton CloseButton { get; }
    public SceneObject Content { get; } = new() { RelativeSize = Vector2.One };

    public void Show(OfferLook look, string title)
    {
        (plate.Color, snow.IsActive) = (look.Color, look.HasSnow);
        Header.Show(look, title);
    }

    /// <summary>Creates a line of words for the plate of an offer.</summary>
    public static Text Label(string name, float y, float fontSize = 28) => new()
    {
        Name = name, Position = new(0, y), Size = new(520, fontSize * 1.5f), FontSize = fontSize, MaxLines = 1,
        Style = PanelColor.Night.TextStyle,
    };

    /// <summary>Creates a clock that tells a player without energy how long he waits for some.</summary>
    public static TimeLeft FreeRefill(float y) => new(type: TimerType.FreeRefill) { Position = new(0, y), Size = new(420, 56) };

    /// <summary>Creates the dark tray on which rewards lie.</summary>
    public static Panel Tray(Vector2 position, Vector2 size, SceneObject goods) => new()
    {
        Color = PanelColor.Night, Position = position, Size = size, Radius = 28, EdgeDepth = 6, HasShadow = false, Children = { goods },
    };

    /// <summary>Shows the rewards with their explanations. If there is a chest, it is in the middle.</summary>
    public static void Fill(UIRewardBackground grid, RewardData rewards)
    {
        grid.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        grid.SetRewards(rewards);
        grid.SetChestRewardToMiddlePosition();
    }
}
