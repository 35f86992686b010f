using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>The position of an object, measured from the middle of its parent, with its size and rotation.</summary>
public readonly record struct Box(Vector2 Position, Vector2 Size, float Rotation = 0)
{
    public void PutOn(SceneObject target) => (target.Position, target.Size, target.Rotation) = (Position, Size, Rotation);
}

/// <summary>
/// One step of an explanation: where it comes from and where it stops, its picture and text, and the arrow to the next step.
/// </summary>
public sealed record InfoStepLayout(Vector2 OutPosition, Vector2 InPosition, Box Icon, Box Text, Box TextBackground, Box Arrow)
{
    public Vector2 TextAlignment { get; init; } = Place.Center;
    public TextStyle TextStyle { get; init; } = TextStyle.Plain(PaletteColors.Night, isBold: true);

    /// <summary>A step of an explanation with its picture on one side (-1 is left, 1 is right) and its text on the other.</summary>
    public static InfoStepLayout AtSide(int side, float y) => new(
        new(side * 720, y), new(0, y), Icon: new(new(side * 160, 0), new(236)), Text: new(new(side * -108, 2), new(270, 112)),
        TextBackground: new(new(side * -44, 8), new(450, 148)), Arrow: new(new(0, y + 132), new(84), side < 0 ? -12 : 24));
}

/// <summary>
/// The look of one explanation. A feature sets Icons and a colour; everything else has a usual value. Objects without a Box are hidden.
/// </summary>
public sealed class DesignConfigGenericInfoPopup : DesignConfig
{
    /// <summary>The pictures of the explanation, one for each step.</summary>
    public string[] Icons { get; set; } = [];

    /// <summary>The places of the explanation's steps. There must be at least as many as pictures.</summary>
    public InfoStepLayout[] Steps { get; set; } =
        [InfoStepLayout.AtSide(-1, -260), InfoStepLayout.AtSide(1, 0), InfoStepLayout.AtSide(-1, 260)];

    /// <summary>Twice the number of seconds for which one step of the explanation moves in.</summary>
    public float SlideDurationMultiplier { get; set; } = 1;

    /// <summary>The picture of the background. If it is empty, the background is a panel with BackgroundColor.</summary>
    public string Background { get; set; } = "";
    public SurfaceColor BackgroundColor { get; set; } = PanelColor.Plum;
    public Box BackgroundBox { get; set; } = new(new(0, 10), new(596, 960));

    public string Banner { get; set; } = "";
    public Box BannerBox { get; set; } = new(new(0, -520), new(620, 160));

    public Box? TitleBox { get; set; } = new(new(0, -540), new(590, 100));
    public TextStyle TitleTextStyle { get; set; } = Title.Golden;
    public float TitleCharacterSpacing { get; set; }
    public float TitleArch { get; set; } = 18;

    public bool IsInfoTextBackgroundsEnabled { get; set; } = true;

    /// <summary>The picture behind each text of the explanation. If it is empty, the text stands on paper.</summary>
    public string InfoTextBackground { get; set; } = "";

    /// <summary>The picture of the arrows between the steps of the explanation. Empty for no arrows.</summary>
    public string Arrow { get; set; } = "StepArrow";

    /// <summary>The place of the text above the steps, for explanations that have such a text.</summary>
    public Box? TopTextBox { get; set; } = new(new(0, -416), new(440, 60));
    public Box? BottomTextBox { get; set; } = new(new(0, 414), new(540, 60));

    public string TopInfoIcon { get; set; } = "";
    public Box TopInfoIconBox { get; set; } = new(new(-250, -416), new(76));

    public Vector2? TimerPosition { get; set; }
    public Vector2? GreenButtonPosition { get; set; } = new(0, 570);
    public Vector2? CloseButtonPosition { get; set; } = new(274, -452);
    public string CloseButtonSprite { get; set; } = "";
}

/// <summary>The look of the explanation of each seasonal card album, by the number of the album's design.</summary>
public sealed class DesignConfigGenericInfoPopupSeasons : DesignConfig
{
    public Dictionary<int, DesignConfigGenericInfoPopup> Albums { get; } = [];
}
