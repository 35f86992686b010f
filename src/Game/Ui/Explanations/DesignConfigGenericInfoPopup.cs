using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Where something stands, from the middle of its parent.</summary>
public readonly record struct Box(Vector2 Position, Vector2 Size, float Rotation = 0)
{
    public void PutOn(SceneObject target) => (target.Position, target.Size, target.Rotation) = (Position, Size, Rotation);
}

/// <summary>
/// One step of an explanation: where it waits and rests, its picture and words within it, and the arrow that leads on from it.
/// </summary>
public sealed record InfoStepLayout(Vector2 OutPosition, Vector2 InPosition, Box Icon, Box Text, Box TextBackground, Box Arrow)
{
    public Vector2 TextAlignment { get; init; } = Place.Center;
    public TextStyle TextStyle { get; init; } = TextStyle.Plain(PaletteColors.Night, isBold: true);

    /// <summary>The picture at one side (-1 left, 1 right), the words at the other.</summary>
    public static InfoStepLayout AtSide(int side, float y) => new(
        new(side * 720, y), new(0, y), Icon: new(new(side * 160, 0), new(236)), Text: new(new(side * -108, 2), new(270, 112)),
        TextBackground: new(new(side * -44, 8), new(450, 148)), Arrow: new(new(0, y + 132), new(84), side < 0 ? -12 : 24));
}

/// <summary>
/// The look of one explanation. A feature gives it Icons and a colour; all else has a usual place. A place of null hides the thing.
/// </summary>
public sealed class DesignConfigGenericInfoPopup : DesignConfig
{
    /// <summary>One picture a step.</summary>
    public string[] Icons { get; set; } = [];

    /// <summary>At least as many as there are pictures.</summary>
    public InfoStepLayout[] Steps { get; set; } =
        [InfoStepLayout.AtSide(-1, -260), InfoStepLayout.AtSide(1, 0), InfoStepLayout.AtSide(-1, 260)];

    /// <summary>Twice the seconds that one step slides.</summary>
    public float SlideDurationMultiplier { get; set; } = 1;

    /// <summary>Without a picture the background is a panel of that colour.</summary>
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

    /// <summary>Without a picture the words stand on paper.</summary>
    public string InfoTextBackground { get; set; } = "";

    /// <summary>Empty for no arrows.</summary>
    public string Arrow { get; set; } = "StepArrow";

    /// <summary>The lines above and below are shown by the explanations that have words for them.</summary>
    public Box? TopTextBox { get; set; } = new(new(0, -416), new(440, 60));
    public Box? BottomTextBox { get; set; } = new(new(0, 414), new(540, 60));

    public string TopInfoIcon { get; set; } = "";
    public Box TopInfoIconBox { get; set; } = new(new(-250, -416), new(76));

    public Vector2? TimerPosition { get; set; }
    public Vector2? GreenButtonPosition { get; set; } = new(0, 570);
    public Vector2? CloseButtonPosition { get; set; } = new(274, -452);
    public string CloseButtonSprite { get; set; } = "";
}

/// <summary>The explanation of each seasonal album, by the number of its look.</summary>
public sealed class DesignConfigGenericInfoPopupSeasons : DesignConfig
{
    public Dictionary<int, DesignConfigGenericInfoPopup> Albums { get; } = [];
}
