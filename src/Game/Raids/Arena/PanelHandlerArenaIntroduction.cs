using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// The arena in three steps: build, climb, win.
public sealed class PanelHandlerArenaIntroduction : PanelHandler
{
    private const float OutX = 700;
    private static readonly string[] Icons = ["MenuRestaurant", "MenuLeaderboard", "MenuGifts"];

    public LocalizationManager LocalizationManager = null!;
    public GameEvent OpenMapViewAfterArenaIntroductionPopupClosedForLevelAdvancement = null!;

    private readonly List<SceneObject> sliding = [], arrows = [];
    private readonly Button buttonContinue = new() { Name = "ArenaContinue", RelativeSize = Vector2.One };
    private readonly Text tapToContinue = new()
    {
        Position = new(0, 520), Size = new(560, 60), FontSize = 36, Style = PanelColor.Night.TextStyle,
    };

    protected internal override bool IsBackButtonFunctional => false;
    protected override bool ScaleAnimation => false;

    public override void ShowPanel()
    {
        base.ShowPanel();
        (buttonContinue.IsInteractable, tapToContinue.Scale) = (false, default);
        var entrance = NewSequence();
        foreach (var (i, part) in sliding.Index())
        {
            part.Position = part.Position with { X = i % 2 == 0 ? OutX : -OutX };
            entrance.Insert(i * 0.4, part.MoveTo(part.Position with { X = 0 }, 0.6f).Ease(Ease.OutBack));
        }
        foreach (var (i, arrow) in arrows.Index())
        {
            arrow.Scale = default;
            entrance.Insert(0.6 + i * 0.4, arrow.ScaleTo(1, 0.2f).Ease(Ease.OutBack));
        }
        entrance.Insert(2.5, tapToContinue.ScaleTo(1, 0.5f).Ease(Ease.OutExpo)).Call(3, () => buttonContinue.IsInteractable = true);
    }

    public void TriggerMapSelectionThenHidePanel()
    {
        buttonContinue.IsInteractable = false;
        OpenMapViewAfterArenaIntroductionPopupClosedForLevelAdvancement.Raise();
        HidePanel();
    }

    protected override SceneObject CreatePanel()
    {
        (tapToContinue.Value, buttonContinue.Clicked) = (LocalizationManager.PopupGeneralTapToContinue(), TriggerMapSelectionThenHidePanel);
        sliding.Add(new Title
        {
            Value = LocalizationManager.MapMetaArenaTitle(), Position = new(0, -500), Size = new(560, 130), FontSize = 96,
        });
        sliding.AddRange(Icons.Select(Row));
        for (int i = 0; i < 2; i++) arrows.Add(new Picture
        {
            Source = "ArrowRight", Rotation = 90, Position = new(0, i * 280 - 145), Size = new(70),
        });
        var panel = new SceneObject { RelativeSize = Vector2.One };
        panel.Children.Add([.. sliding, .. arrows, tapToContinue, buttonContinue]);
        return panel;
    }

    private SceneObject Row(string icon, int step) => new Panel
    {
        Position = new(0, step * 280 - 280), Size = new(560, 196), Radius = 32,
        Children =
        {
            new Picture { Source = icon, Position = new(-185, -6), Size = new(150) },
            new Text { Value = LocalizationManager.ArenaStep(step), Position = new(80, -6), Size = new(350, 150), Style = RowLook.Ink,
                FontSize = 32 },
        },
    };
}
