using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Platform;

/// <summary>
/// The base of what the stand-ins for outside services show: a plain sheet that slides up over the whole game, like one of the system. Each
/// sheet is created for a single use.
/// </summary>
public abstract class ServiceSheet : PanelHandler
{
    /// <summary>The width of a sheet's rows, the gap between them, and the height of an answer's button.</summary>
    protected const float RowWidth = 540, RowGap = 18, AnswerHeight = 88;

    private const float SheetWidth = 604, TitleHeight = 110, FootHeight = 84, Margin = 24;

    protected static readonly TextStyle Ink = TextStyle.Plain(PaletteColors.Night), FaintInk = TextStyle.Plain(PaletteColors.GreyEdge);
    protected static readonly TextStyle BoldInk = TextStyle.Plain(PaletteColors.Night, isBold: true);
    protected static readonly SurfaceColor RowColor = new(new SKColor(0xFFF1ECFA), new SKColor(0xFFE2DAF2), PaletteColors.GreyLight);

    public LocalizationManager LocalizationManager = null!;

    /// <summary>Called when the sheet has closed, in whatever way.</summary>
    public Action? Closed { get; init; }

    protected override Vector2? MoveInStartPosition => new(0, GameHost.CanvasSize.Y);
    protected override float MoveInAnimationDuration => 0.3f;
    protected override bool TakesTapsWhileMovingIn => false;
    protected override bool ShouldDestroyOnHide => true;

    /// <summary>The lower end of the last row, as a height on the canvas.</summary>
    protected static float RowsEnd => GameHost.CanvasSize.Y - Margin - FootHeight;

    /// <summary>Whether the sheet only imitates an outside service. If so, a note at its lower end says this.</summary>
    protected virtual bool IsMakeBelieve => true;

    public static T Show<T>(GameHost game, T sheet) where T : ServiceSheet
    {
        sheet.Object.Layer = Layers.Sheets;
        game.Scenes.Persistent.Children.Add(sheet);
        // Analytics would report this as a popup of the game, but the game doesn't show what other services show.
        var unreported = game.Assets.Get<StringVariable>("ID_ServiceSheet");
        unreported.Value = "default_empty";
        sheet.SetPopupTypeID(unreported);
        sheet.ShowPanel();
        return sheet;
    }

    protected override void OnPanelPostClose() => Closed?.Invoke();

    /// <summary>Creates the sheet: its title, the rows one below the other, and a note that this is make-believe, if it is.</summary>
    protected SceneObject Sheet(string title, params SceneObject[] rows)
    {
        float height = rows.Sum(row => row.Size.Y + RowGap) - RowGap;
        var column = new Column
        {
            Anchor = Place.Top, Pivot = Place.Top, Position = new(0, TitleHeight), Size = new(RowWidth, height), Spacing = RowGap,
        };
        column.Children.Add(rows);
        return new Panel
        {
            Color = PanelColor.White, Radius = 40, EdgeDepth = 10, HasHighlight = false,
            Anchor = Place.Bottom, Pivot = Place.Bottom, Position = new(0, -Margin),
            Size = new(SheetWidth, TitleHeight + height + FootHeight),
            Children =
            {
                new Text
                {
                    Value = title, Style = BoldInk, FontSize = 36, MaxLines = 1, Anchor = Place.Top, Position = new(0, 60),
                    Size = new(RowWidth, 56),
                },
                column,
                new Text
                {
                    Value = IsMakeBelieve ? LocalizationManager.ServiceIsLocal() : "", Style = FaintInk, FontSize = 21, MaxLines = 1,
                    Anchor = Place.Bottom, Position = new(0, -46), Size = new(RowWidth, 32),
                },
            },
        };
    }

    /// <summary>Creates a button that calls "chosen" and closes the sheet. If "costs" is true, no key can press the button.</summary>
    protected PushButton Answer(string name, string text, SurfaceColor color, Action? chosen = null, bool costs = false) => new()
    {
        Name = name, Costs = costs, Text = text, Color = color, Size = new(400, AnswerHeight), FontSize = 34,
        Clicked = () =>
        {
            chosen?.Invoke();
            HidePanel();
        },
    };

    protected static Text Paragraph(string words, float height) =>
        new() { Value = words, Style = Ink, FontSize = 27, IsRich = false, Size = new(RowWidth, height) };
}
