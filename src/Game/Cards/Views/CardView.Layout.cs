using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Cards;

public abstract partial class CardView
{
    private const int MostStars = 5;

    /// <summary>Below these scales, a card shows no name, as nobody could read it, and its tags don't get any smaller.</summary>
    private const float SmallestNamedScale = 0.5f, SmallestMarkScale = 0.6f;

    private static readonly TextStyle NameStyle = TextStyle.Outlined(SKColors.White, SKColors.White, PaletteColors.Night);

    private readonly FlatButton button = new() { Name = "Card", Size = CardSize, IsTouchable = false };
    private readonly SceneObject face = new(), imageStarsBase = new() { Name = "Stars" };
    private readonly Picture imageCardRibbon = new() { Source = "cards/CardRibbon", Size = new(188, 56), Position = new(0, 84) };
    private readonly Text textCardName = new()
    {
        Name = "CardName", Size = new(154, 46), Position = new(0, 80), FontSize = 28, Style = NameStyle,
    };
    private readonly CardTag cardExtraCount = new() { Name = "Extra", Position = new(48, 40), Rotation = -8 };
    private readonly CardTag panelNewCardNotificationBase = new()
    {
        Name = "NewMark", Position = new(-48, -66), Rotation = -12,
    };
    private readonly CardTag imageJokerCompleteTheSet = new() { Name = "CompletesTheSet", MinSize = new(184, 40), Position = new(0, 38) };
    private readonly Picture tick = new() { Name = "Tick", Source = "Check", Size = new(110), Position = new(0, -14), IsActive = false };

    protected Picture ImageBackgroundCard { get; } = new() { Name = "Frame", Size = CardSize };

    /// <summary>Creates the parts of the card. Middle is what its face shows between the frame and the name.</summary>
    protected void LayOut(params ReadOnlySpan<SceneObject> middle)
    {
        for (int i = 0; i < MostStars; i++) imageStarsBase.Children.Add(new Picture { Source = "cards/CardStar", Size = new(37) });
        face.Children.Add(ImageBackgroundCard);
        face.Children.Add(middle);
        face.Children.Add(imageCardRibbon, textCardName, imageStarsBase);
        button.Children.Add(face, cardExtraCount, panelNewCardNotificationBase, imageJokerCompleteTheSet, tick);
        button.Clicked = OnButtonClickedCard;
        Object.Children.Add(new Fitted(button, [textCardName, imageCardRibbon], panelNewCardNotificationBase, cardExtraCount));
    }

    /// <summary>Holds the parts of a card, and scales them to the size of the card's object.</summary>
    private sealed class Fitted : SceneObject
    {
        private readonly SceneObject[] name, marks;

        public Fitted(SceneObject card, SceneObject[] itsName, params SceneObject[] itsMarks)
        {
            (name, marks) = (itsName, itsMarks);
            Children.Add(card);
            RelativeSize = Vector2.One;
        }

        protected override void OnResized()
        {
            float scale = Math.Min(Size.X / CardSize.X, Size.Y / CardSize.Y);
            Children[0].Scale = new Vector2(scale);
            foreach (var part in name) part.Alpha = scale < SmallestNamedScale ? 0 : 1;
            foreach (var mark in marks) mark.Scale = new Vector2(Math.Max(1, SmallestMarkScale / scale));
        }
    }
}
