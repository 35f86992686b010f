using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Tutorial;

public sealed partial class TutorialUIController
{
    private const float SwipeSeconds = 1.5f, SwipeLength = 360, SwipeY = 760, PanelHeight = 150, TitleHeight = 56;
    private static readonly Vector2 UpperPlace = new(0, -230), LowerPlace = new(0, 400), Fingertip = new(0.28f, 0.12f);

    private readonly TapGuard guard = new() { Name = "TutorialGuard", RelativeSize = Vector2.One, IsTouchable = true, IsActive = false };
    private readonly Spotlight spotlight = new() { IsActive = false, Alpha = 0 };
    private readonly SceneObject info = new() { Name = "TutorialInfo", IsActive = false };
    private readonly Panel paper = new() { RelativeSize = Vector2.One, Radius = 36 };

    /// Behind the panel, over whose edge he looks.
    private readonly Skeleton chef = new("Corgi") { Size = new(250, 302), Anchor = Place.TopLeft, Position = new(125, -72) };

    private readonly Text infoTitle = new()
    {
        Anchor = Place.Top, Position = new(0, 48), Size = new(520, 54), FontSize = 42, MaxLines = 1,
        Style = TextStyle.Plain(PaletteColors.Plum),
    };

    private readonly Text infoText = new()
    {
        Name = "TutorialText", Anchor = Place.Bottom, Position = new(0, -82), Size = new(530, 104), FontSize = 32, MaxLines = 2,
        Style = TextStyle.Plain(PaletteColors.Night),
    };

    private readonly Text tapToContinueText = new()
    {
        Anchor = Place.Bottom, Position = new(0, 44), Size = new(520, 44), FontSize = 30, MaxLines = 1,
        Style = TextStyle.Outlined(SKColors.White, SKColors.White, PaletteColors.NightLight),
    };

    private readonly PushButton infoButton = new()
    {
        Name = "TutorialOk", Anchor = Place.Bottom, Position = new(0, 56), Size = new(240, 88),
    };

    private readonly Picture hand = new() { Name = "TutorialHand", Source = "Hand", Size = new(150), Pivot = Fingertip, IsActive = false };
    private readonly Picture swipeTrail = new() { Source = "SwipeArrow", Size = new(440, 110), IsActive = false };

    private readonly PushButton buttonToggleMusic = new()
    {
        Name = "TutorialSound", Icon = "Sound", Anchor = Place.BottomLeft, Position = new(48, -46), Size = new(68, 68), IsActive = false,
    };

    private readonly PushButton buttonSkipTutorial = new()
    {
        Name = "SkipTutorial", Color = ButtonColor.Purple, Anchor = Place.BottomLeft, Position = new(166, -46), Size = new(150, 68),
        FontSize = 26, IsActive = false,
    };

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        tapToContinueText.Value = LocalizationManager.TutorialTapToContinue();
        (infoButton.Text, infoButton.Clicked) = (LocalizationManager.TutorialOk(), () => Confirmed?.Invoke());
        (buttonSkipTutorial.Text, buttonSkipTutorial.Clicked) = (LocalizationManager.TutorialSkip(), OnButtonClickedSkipTutorial.Raise);
        buttonToggleMusic.Clicked = ToggleIsMusicAndAudioEnabled;
        info.Children.Add(chef, paper, infoTitle, infoText, tapToContinueText, infoButton);
        Object.Children.Add(guard, new SceneObject
        {
            RelativeSize = Vector2.One, Layer = Layers.Tutorial,
            Children = { spotlight, info, swipeTrail, hand, buttonToggleMusic, buttonSkipTutorial },
        });
    }

    private void ShowSoundSwitch() => buttonToggleMusic.Color = IsMusicEnabled.Value ? ButtonColor.Blue : ButtonColor.Grey;

    private void ShowInfo(TutorialStep step, string title, string text)
    {
        bool isPanel = step.InfoPanelType == InfoPanelType.Panel, isTargetHigh = TargetOf(step)?.Y < GameHost.CanvasSize.Y / 2;
        (infoTitle.Value, infoText.Value) = (title, text);
        info.KillTweens();
        info.Size = new Vector2(580, PanelHeight + (title == "" ? 0 : TitleHeight));
        (info.IsActive, info.Scale) = (true, Vector2.Zero);
        info.Position = step.InfoPanelAnchoredPosition ?? (isTargetHigh ? LowerPlace : UpperPlace);
        info.ScaleTo(1, isPanel ? 0.3f : 0.2f).Ease(Ease.OutBack);
        (chef.IsActive, chef.Animation) = (isPanel && step.HaveChefOnPopup, "Talk");
        tapToContinueText.IsActive = step.ExpectedActionToEndStep == ExpectedActionType.RandomTap;
        infoButton.IsActive = step.ExpectedActionToEndStep == ExpectedActionType.OkButtonClick;
        Object.PlaySound("TutorialTalk");
    }

    private void Dim(bool isDimmed)
    {
        guard.Layer = isDimmed ? Layers.Tutorial : Layers.Popups - 1;
        spotlight.KillTweens();
        spotlight.IsActive |= isDimmed;
        spotlight.FadeTo(isDimmed ? 1 : 0, 0.2f).OnComplete(() => spotlight.IsActive = isDimmed);
    }

    private void Disappear()
    {
        hand.IsActive = swipeTrail.IsActive = false;
        Dim(false);
        info.KillTweens();
        info.ScaleTo(0, 0.2f).Ease(Ease.InBack).OnComplete(() => info.IsActive = false);
    }

    /// The hand grows, then taps and taps.
    private void Point(Vector2 target, float seconds)
    {
        float lift = MathF.Abs(MathF.Sin(seconds * 4));
        (hand.Alpha, hand.Scale) = (1, new Vector2(Math.Min(1, seconds * 2) * (0.92f + 0.08f * lift)));
        hand.CanvasPosition = target + new Vector2(20, 14) + new Vector2(12, 26) * lift;
    }

    private void Swipe(int direction, float seconds)
    {
        float share = seconds / SwipeSeconds % 1, way = Ease.InOutQuad(Math.Clamp(share * 1.6f - 0.25f, 0, 1));
        var middle = new Vector2(GameHost.CanvasSize.X / 2, SwipeY);
        (hand.Alpha, hand.Scale) = (Math.Min(1, Math.Min(share, 1 - share) * 8), Vector2.One);
        hand.CanvasPosition = middle + new Vector2(direction * SwipeLength * (way - 0.5f), 0);
        (swipeTrail.Scale, swipeTrail.Alpha) = (new Vector2(direction, 1), Math.Min(1, seconds * 4));
        swipeTrail.CanvasPosition = middle;
    }
}
