using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>One of the three large buttons of the chefs' page: a picture, and below it a word or how much the player has.</summary>
public sealed class FeedButton : PushButton
{
    private const float TextScrambleDuration = 0.4f;

    /// <summary>A plus sign, shown when the player has used up what the button gives to the chef, such as food.</summary>
    private readonly Picture plus = new() { Source = "Plus", Size = new(34), Position = new(34, 20), IsActive = false };
    private int shownAmount;

    public FeedButton()
    {
        Size = new(188, 124);
        Children.Add(Picture, Caption, plus);
    }

    public Picture Picture { get; } = new() { Size = new(76), Position = new(0, -34) };
    public Text Caption { get; } = new() { Size = new(164, 40), Position = new(0, 22), FontSize = 30, MaxLines = 1 };

    public void SetLook(SurfaceColor color, string picture)
    {
        (Color, Picture.Source) = (color, picture);
        OnLookChanged();
    }

    public void CountTo(int amount)
    {
        plus.IsActive = amount == 0 && Color != ButtonColor.Grey;
        Caption.KillTweens();
        Caption.UpdateTextFieldWithIncrementalScrambleEffect(shownAmount, amount, TextScrambleDuration).Ease(Ease.InQuart);
        shownAmount = amount;
    }

    protected override void OnLookChanged()
    {
        base.OnLookChanged();
        var color = IsInteractable ? Color : ButtonColor.Grey;
        (Caption.Style, Picture.IsGray) = (color.TextStyle, color == ButtonColor.Grey);
    }
}
