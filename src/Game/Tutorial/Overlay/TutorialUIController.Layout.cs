using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Tutorial;

public sealed partial class TutorialUIController
{
    private const float TitleHeight = 56, ChefSeconds = 0.4f;
    private static readonly Vector2 UpperPlace = new(0, -230), LowerPlace = new(0, 400);
    private static readonly Vector2 ChefPlace = new(125, -72), ChefHidingPlace = new(125, 60), HintPlace = new(0, 44);

    private readonly TapGuard guard = new() { Name = "TutorialGuard", RelativeSize = Vector2.One, IsTouchable = true, IsActive = false };
    private readonly Spotlight spotlight = new() { IsActive = false, Alpha = 0 };
    private readonly SceneObject info = new() { Name = "TutorialInfo", IsActive = false };
    private readonly Panel paper = new() { RelativeSize = Vector2.One, Radius = 36 };

    /// <summary>The chef who explains the tutorial. He looks over the edge of the panel from behind.</summary>
    private readonly Skeleton chef = new("Corgi") { Size = new(250, 302), Anchor = Place.TopLeft };

    private readonly Text infoTitle = new()
    {
        Anchor = Place.Top, Position = new(0, 48), Size = new(520, 60), FontSize = 44, MaxLines = 1,
        Style = TextStyle.Plain(PaletteColors.Plum, isBold: true),
    };

    private readonly Text infoText = new()
    {
        Name = "TutorialText", Anchor = Place.Bottom, Position = new(0, -82), Size = new(530, 104), FontSize = 32, MaxLines = 2,
        Style = TextStyle.Plain(PaletteColors.Night),
    };

    private readonly Text tapToContinueText = new()
    {
        Anchor = Place.Bottom, Size = new(520, 44), FontSize = 30, MaxLines = 1,
        Style = TextStyle.Outlined(SKColors.White, SKColors.White, PaletteColors.NightLight), Components = { new SpaceTap() },
    };

    private readonly PushButton infoButton = new()
    {
        Name = "TutorialOk", Anchor = Place.Bottom, Position = new(0, 56), Size = new(240, 88),
        Components = { new SpaceTap(), new BackTap() },
    };

    private readonly PushButton buttonToggleMusic = new()
    {
        Name = "TutorialSound", Icon = "Sound", Anchor = Place.BottomLeft, Position = new(48, -46), Size = new(68, 68), IsActive = false,
    };

    /// <summary>
    /// The button that ends the tutorial, which no key may do. In every language it ends left of the lowest button for building.
    /// </summary>
    private readonly PushButton buttonSkipTutorial = new()
    {
        Name = "SkipTutorial", Color = ButtonColor.Purple, Anchor = Place.BottomLeft, Pivot = Place.Left, Position = new(86, -46),
        Size = new(166, 68), FontSize = 26, IsActive = false, Costs = true,
    };

    /// <summary>The button for players who have opened somebody else's game. There is no menu yet in which they could log out.</summary>
    private readonly PushButton buttonOtherGame = new()
    {
        Name = "OtherGame", Color = ButtonColor.Purple, Anchor = Place.BottomRight, Pivot = Place.Right, Position = new(-14, -46),
        Size = new(240, 68), FontSize = 24, IsActive = false,
    };

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        tapToContinueText.Value = LocalizationManager.TutorialTapToContinue();
        (infoButton.Text, infoButton.Clicked) = (LocalizationManager.TutorialOk(), () => Confirmed?.Invoke());
        (buttonSkipTutorial.Text, buttonSkipTutorial.Clicked) = (LocalizationManager.TutorialSkip(), OnButtonClickedSkipTutorial.Raise);
        buttonToggleMusic.Clicked = ToggleIsMusicAndAudioEnabled;
        (buttonOtherGame.Text, buttonOtherGame.Clicked) = (LocalizationManager.GameChoiceOther(), GameChoice.AskAnew);
        info.Children.Add(chef, paper, infoTitle, infoText, tapToContinueText, infoButton);
        Object.Children.Add(guard, new SceneObject
        {
            RelativeSize = Vector2.One, Layer = Layers.Tutorial,
            Children = { spotlight, info, buttonToggleMusic, buttonSkipTutorial, buttonOtherGame },
        });
    }

    private void ShowSoundSwitch() => buttonToggleMusic.Color = IsMusicEnabled.Value ? ButtonColor.Blue : ButtonColor.Grey;

    private void ShowInfo(TutorialStep step, string title, string text)
    {
        bool isPanel = step.InfoPanelType == InfoPanelType.Panel, isTargetHigh = step.HolePlace?.Y < GameHost.CanvasSize.Y / 2;
        (infoTitle.Value, infoText.Value) = (title, text);
        infoText.Position = new(0, -Math.Min(82, step.InfoPanelAnchoredSize.Y / 2 + 7));
        info.KillTweens();
        info.Size = step.InfoPanelAnchoredSize + new Vector2(0, title == "" ? 0 : TitleHeight);
        (info.IsActive, info.Scale) = (true, Vector2.Zero);
        info.Position = step.InfoPanelAnchoredPosition ?? (isTargetHigh ? LowerPlace : UpperPlace);
        info.ScaleTo(1, isPanel ? 0.3f : 0.2f).Ease(Ease.OutBack);
        chef.IsActive = isPanel && step.HaveChefOnPopup;
        if (chef.IsActive) ActivateChef();
        tapToContinueText.Position = step.TapToContinueTextAnchoredPosition - info.Position - new Vector2(0, info.Size.Y / 2) ?? HintPlace;
        tapToContinueText.IsActive = step.ExpectedActionToEndStep == ExpectedActionType.RandomTap;
        infoButton.IsActive = step.ExpectedActionToEndStep == ExpectedActionType.OkButtonClick;
        Object.PlaySound("TutorialTalk");
    }

    /// <summary>Lets the chef come up from behind the tutorial's panel and talk.</summary>
    private void ActivateChef()
    {
        chef.KillTweens();
        (chef.Animation, chef.Position, chef.Scale) = ("Talk", ChefHidingPlace, new Vector2(0.4f));
        chef.MoveTo(ChefPlace, ChefSeconds).Delay(0.1f).Ease(Ease.OutBack);
        chef.ScaleTo(1, ChefSeconds).Delay(0.1f).Ease(Ease.OutBack);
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
        Dim(false);
        info.KillTweens();
        info.ScaleTo(0, 0.2f).Ease(Ease.InBack).OnComplete(() => info.IsActive = false);
    }
}
