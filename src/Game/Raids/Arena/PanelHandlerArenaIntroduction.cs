using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The popup that explains the arena in three steps: build, climb in the ranking, win a prize.</summary>
public sealed class PanelHandlerArenaIntroduction : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public DesignConfigArena DesignConfigArena = null!;
    public DesignConfigArenaIntroduction DesignConfigArenaIntroduction = null!;
    public AudioClip ArenaSlideSFX = null!;
    public GameEvent OpenMapViewAfterArenaIntroductionPopupClosedForLevelAdvancement = null!;

    private readonly Picture Background = new() { RelativeSize = Vector2.One }, Ribbon = new() { Size = new(620, 170) };
    private readonly Picture BuildIcon = Icon(), LeaderboardIcon = Icon(), ChestIcon = Icon();
    private readonly Picture[] Rows = [Row(), Row(), Row()], Arrows = [Arrow(-128), Arrow(152)];
    private readonly FlatButton ButtonContinue = new()
    {
        Name = "ArenaContinue", RelativeSize = Vector2.One, Components = { new BackTap() },
    };
    private readonly Text tapToContinue = new()
    {
        Position = new(0, 490), Size = new(560, 60), FontSize = 36, Style = PanelColor.Night.TextStyle,
        Components = { new SpaceTap() },
    };

    protected internal override bool IsBackButtonFunctional => false;
    protected override bool ScaleAnimation => false;
    protected override bool FadeAnimation => true;

    public override void ShowPanel() => ShowWhenReady(LoadPictures, () =>
    {
        ResetContents();
        MoveInContents();
    });

    public void ResetContents()
    {
        var places = DesignConfigArenaIntroduction;
        Ribbon.Position = places.RibbonOutPosition;
        Rows[0].Position = places.RowOutPosition_1;
        Rows[1].Position = places.RowOutPosition_2;
        Rows[2].Position = places.RowOutPosition_3;
        Arrows[0].Scale = Arrows[1].Scale = tapToContinue.Scale = default;
        ButtonContinue.IsInteractable = false;
    }

    public void MoveInContents()
    {
        var places = DesignConfigArenaIntroduction;
        var entrance = NewSequence();
        SlideIn(0, Ribbon, places.RibbonInPosition);
        SlideIn(0.4, Rows[0], places.RowInPosition_1);
        SlideIn(0.8, Rows[1], places.RowInPosition_2);
        SlideIn(1.2, Rows[2], places.RowInPosition_3);
        foreach (var (i, arrow) in Arrows.Index()) entrance.Insert(0.6 + i * 0.4, arrow.ScaleTo(1, 0.2f).Ease(Ease.OutBack));
        entrance.Insert(2.5, tapToContinue.ScaleTo(1, 0.5f).Ease(Ease.OutExpo)).Call(3, () => ButtonContinue.IsInteractable = true);

        void SlideIn(double at, SceneObject part, Vector2 place) =>
            entrance.Insert(at, part.MoveTo(place, 0.6f).Ease(Ease.OutBack)).Call(at, () => AudioSourceHolder.PlaySFX(ArenaSlideSFX));
    }

    public void TriggerMapSelectionThenHidePanel()
    {
        ButtonContinue.IsInteractable = false;
        OpenMapViewAfterArenaIntroductionPopupClosedForLevelAdvancement.Raise();
        HideWithDelay(1);
    }

    protected override SceneObject CreatePanel()
    {
        (tapToContinue.Value, ButtonContinue.Clicked) = (LocalizationManager.PopupGeneralTapToContinue(), TriggerMapSelectionThenHidePanel);
        Ribbon.Children.Add(
            new Title { Value = LocalizationManager.MapMetaArenaTitle(), Position = new(0, -16), Size = new(420, 90), Arch = 16 });
        foreach (var (step, icon) in new[] { BuildIcon, LeaderboardIcon, ChestIcon }.Index())
        {
            Rows[step].Children.Add(icon, new Text
            {
                Value = LocalizationManager.ArenaStep(step), Position = new(96, -2), Size = new(330, 146), Style = RowLook.Ink,
                FontSize = 36,
            });
        }
        var panel = new SceneObject { RelativeSize = Vector2.One };
        panel.Children.Add([Background, Ribbon, .. Rows, .. Arrows, tapToContinue, ButtonContinue]);
        return panel;
    }

    private static Picture Icon() => new() { Position = new(-186, -6), Size = new(146) };

    private static Picture Row() => new() { Size = new(580, 210) };

    private static Picture Arrow(float y) => new() { Position = new(0, y), Size = new(100, 80) };

    private void LoadPictures(PopupWait wait)
    {
        var design = DesignConfigArena;
        wait.For(Background, design.BackgroundIntroduction);
        wait.For(Ribbon, design.RibbonIntroduction);
        wait.For(BuildIcon, design.BuildIconIntroduction);
        wait.For(ChestIcon, design.ChestIconIntroduction);
        wait.For(LeaderboardIcon, design.LeaderboardIconIntroduction);
        foreach (var arrow in Arrows) wait.For(arrow, design.ArrowIconIntroduction);
        foreach (var row in Rows) wait.For(row, design.RowBackgroundIntroduction);
    }
}
