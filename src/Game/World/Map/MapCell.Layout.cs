using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

public sealed partial class MapCell
{
    private const float BodyX = 131, BodyTilt = 6.27f, NotesX = 178, FriendWidth = 62;
    private const int DotCount = 7;

    /// <summary>The path from a card on the right, around its inner side, to the card above on the left.</summary>
    private static readonly BezierPath WayToTheNext = new(new(-36, 4), new(-130, -10), new(-190, -80), new(-150, -176));

    private readonly SceneObject trim = new() { Name = "Path", IsActive = false };
    private readonly Panel backgroundImage = new() { RelativeSize = Vector2.One, Radius = 28, EdgeDepth = 10 };
    private readonly Landscape landscape = new(width: 276) { RelativeSize = Vector2.One, IsActive = false };
    private readonly Picture mapCard = new() { Name = "Card", Size = new(276, 216), Position = new(0, -10) };
    private readonly Panel namePlate = new() { Size = new(290, 62), Position = new(0, 112), Radius = 20, EdgeDepth = 6, HasShadow = false };

    private readonly Text levelName = new()
    {
        Name = "LevelName", Size = new(270, 52), Position = new(0, 109), FontSize = 26, MaxLines = 2,
    };

    private readonly Picture padlock = new() { Name = "Padlock", Source = "Lock", Size = new(64, 64), Position = new(116, -96), IsActive = false };
    private readonly MapPin pin = new() { Position = new(118, -136) };
    private readonly WaitingDots waitingCircle = new() { IsActive = false };

    private readonly Panel arenaComingSoon = new()
    {
        Color = ButtonColor.Gold, Size = new(250, 58), Rotation = -12, EdgeDepth = 6, IsActive = false,
    };

    private readonly Panel feature = new() { Name = "Feature", Size = new(230, 96), Radius = 22, EdgeDepth = 6, IsActive = false };
    private readonly Button friendStrip = new() { Name = "Friends", IsActive = false };
    private readonly Avatar[] friendCells = [new(), new(), new()];
    private readonly Badge moreFriends = new() { Anchor = Place.TopRight };

    private readonly Text featureDescription = new()
    {
        Size = new(210, 44), Position = new(0, 12), FontSize = 26, MaxLines = 1, Style = TextStyle.Plain(PaletteColors.Night, isBold: true),
    };

    private readonly Particles sparkles = new()
    {
        Sources = ["Sparkle"], PlaysWhenShown = false, Spread = 360, Speed = new(380, 800), Drag = 3, Lifetime = new(0.6f, 1),
        PictureSize = new(30, 64), Palette = [PaletteColors.Gold, PaletteColors.Cream], SizeOverLife = static life => 1 - life,
    };

    /// <summary>Answers taps on the card. Body can't do that, as it takes no taps while a popup is open, and the map is a popup.</summary>
    private readonly Button face = new() { Name = "Face", RelativeSize = Vector2.One, IsMerePlay = true, IsActive = false };
    private readonly Button arenaDoor = new() { Name = "ArenaDoor", RelativeSize = Vector2.One, IsActive = false };

    /// <summary>The card of the restaurant, without the path and the notes beside it.</summary>
    public ClickableObject Body { get; } = new() { Size = new(304, 256), ObeysScreenChangeLock = false, IsTouchable = false };

    /// <summary>The place of the player's pin on this card, in the coordinates of the object that holds all cards.</summary>
    public Vector2 PinPosition => Object.Position + Body.Position + pin.Position;

    /// <summary>The path of the pin from this card along the dots to the next card. The pin's tip stands on the dots.</summary>
    public PointPath WayOfPin(MapCell next)
    {
        Vector2[] dots = [.. trim.Children.Select(dot => Object.Position + dot.Position - new Vector2(0, 46))];
        return PointPath.Smooth([PinPosition, .. dots[1..], next.PinPosition]);
    }

    /// <summary>Shows the dots of the path to the next card, one after the other.</summary>
    public void DrawPath(float seconds)
    {
        trim.IsActive = true;
        for (int i = 0; i < DotCount; i++)
        {
            trim.Children[i].Scale = Vector2.Zero;
            trim.Children[i].ScaleTo(1, 0.2f).Delay(seconds * i / DotCount).Ease(Ease.OutBack);
        }
    }

    protected override void Layout()
    {
        Body.Clicked = OpenLevelArena;
        friendStrip.Clicked = OnButtonClickedFriends;
        arenaDoor.Clicked = OpenArenaIntroFromMap.Raise;
        face.Clicked = AnswerTap;
        for (int i = 0; i < DotCount; i++) trim.Children.Add(new Picture { Source = "map/Dot", Size = new(30, 30) });
        arenaComingSoon.Children.Add(Label(LocalizationManager.PopupGeneralComingSoonTitle(), 28, -3, ButtonColor.Gold.TextStyle));
        feature.Children.Add(Label(LocalizationManager.MapFeatureTitle(), 22, -24, TextStyle.Plain(PaletteColors.Red, isBold: true)),
            featureDescription);
        friendStrip.Children.Add(new Panel { Color = ButtonColor.Blue, RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 6 });
        foreach (var friendCell in friendCells) friendStrip.Children.Add(friendCell);
        friendStrip.Children.Add(moreFriends);
        var window = new Mask { Size = mapCard.Size, Position = mapCard.Position, Radius = 18, Children = { landscape } };
        Body.Children.Add(
            backgroundImage, window, mapCard, waitingCircle, namePlate, levelName, padlock, arenaComingSoon, pin, sparkles,
            face, arenaDoor);
        Object.Children.Add(trim, Body, feature, friendStrip);
    }

    private static Text Label(string words, float fontSize, float y, TextStyle style) =>
        new() { Value = words, Size = new(210, 40), Position = new(0, y), FontSize = fontSize, MaxLines = 1, Style = style };

    private void TakeSide()
    {
        (Body.Position, Body.Rotation) = (new Vector2(Side * BodyX, 0), YUp.Angle(Side * BodyTilt));
        feature.Position = new Vector2(-Side * NotesX, 62);
    }

    private void ShowPath(bool isShown)
    {
        trim.IsActive = isShown;
        for (int i = 0; i < DotCount; i++) trim.Children[i].Position = WayToTheNext.PointAt(i / (DotCount - 1f)) * new Vector2(Side, 1);
    }

    private void PlaceFriends(int count)
    {
        friendStrip.Size = new Vector2(count * FriendWidth + 16, 82);
        // If the card has a note, the friends stand on its upper left, beside the player's pin.
        friendStrip.Position = feature.IsActive ? new(Side * BodyX - 166 + friendStrip.Size.X / 2, -120) : new(-Side * NotesX, 70);
        for (int i = 0; i < friendCells.Length; i++)
        {
            (friendCells[i].IsActive, friendCells[i].Size) = (i < count, new Vector2(FriendWidth - 4));
            friendCells[i].Position = new Vector2((i - (count - 1) / 2f) * FriendWidth, -3);
        }
    }
}
