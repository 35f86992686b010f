/*
 * Builds the panel of the explanation popup and refits the same objects for every explanation.
 * Arrange places the texts and steps and blocks the buttons, and LoadPictures requests the
 * pictures the design names. After opening, ObservePanelPostOpenEvent moves the steps in, unblocks
 * the buttons and lets the arrows grow. The slideIn sequence is shared, so that a new arrangement
 * or closing can stop it.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerGenericInfoPopup
{
    private const float ArrowSeconds = 0.25f;

    private readonly Panel backgroundPanel = new() { Radius = 40, EdgeDepth = 17 };
    private readonly Picture Background = new() { Fit = PictureFit.Stretch }, Banner = new(), TopInfoIcon = new();
    private readonly Title TextTitle = new() { FontSize = 60 };
    private readonly Text TextTopInfo = Line(), TextBottomInfo = Line();
    private readonly PanelHandlerTimer PanelHandlerTimer = new() { TextCountdown = Line(), Type = TimerType.EndsIn };
    private readonly PushButton GreenButton = new() { Name = "Answer", Size = new(320, 104) };
    private readonly CrossButton CloseButton = new();
    /// <summary>
    /// Three steps are the most that the popup can show. Designs with fewer pictures leave the rest
    /// inactive.
    /// </summary>
    private readonly InfoStep[] fieldObjects = [new(), new(), new()];
    private Sequence? slideIn;

    // The player can't close the popup before all steps have moved in.
    protected internal override bool IsBackButtonFunctional => GreenButton.IsInteractable;
    protected override byte BackgroundImageMaxAlphaValue => Dark;
    protected override bool IsPanelSolid => false;

    protected override SceneObject CreatePanel()
    {
        GreenButton.Clicked = CloseButton.Clicked = HidePanel;
        GreenButton.Text = LocalizationManager.TutorialOk();
        backgroundPanel.IsTouchable = Background.IsTouchable = true;
        PanelPostOpenEvent += ObservePanelPostOpenEvent;
        // The text is a child of the timer's object, so placing or hiding the timer in Arrange
        // also affects the text.
        PanelHandlerTimer.Object.Children.Add(PanelHandlerTimer.TextCountdown);
        return new SceneObject
        {
            Children =
            {
                backgroundPanel, Background, Banner, TextTitle, TopInfoIcon, TextTopInfo, TextBottomInfo, PanelHandlerTimer,
                new SceneObject
                {
                    Children = { fieldObjects[0], fieldObjects[1], fieldObjects[2], fieldObjects[0].Arrow, fieldObjects[1].Arrow },
                },
                GreenButton, CloseButton,
            },
        };
    }

    private static Text Line() => new() { FontSize = 28, Style = PanelColor.Night.TextStyle };

    /// <summary>
    /// Without a box the text is hidden and keeps its last place, which doesn't matter until a
    /// design gives it a box again.
    /// </summary>
    private static void Put(Text text, Box? box, string words)
    {
        (text.IsActive, text.Value) = (box != null, words);
        box?.PutOn(text);
    }

    private static void Put(SceneObject target, Vector2? position) =>
        (target.IsActive, target.Position) = (position != null, position ?? default);

    private void Arrange(Explanation explanation)
    {
        var design = explanation.Design;
        // A sequence left from the last explanation would go on moving the steps and would unblock
        // the buttons too early.
        slideIn?.Kill();
        // GreenButton also serves as the flag for the back button, even when the design gives it
        // no position and it is hidden.
        GreenButton.IsInteractable = CloseButton.IsInteractable = false;
        Put(GreenButton, design.GreenButtonPosition);
        Put(CloseButton, design.CloseButtonPosition);
        (CloseButton.Icon, CloseButton.Text) = (design.CloseButtonSprite, design.CloseButtonSprite == "" ? "X" : "");
        Put(TextTitle, design.TitleBox, explanation.Title);
        (TextTitle.Style, TextTitle.LetterSpacing, TextTitle.Arch) =
            (design.TitleTextStyle, design.TitleCharacterSpacing, design.TitleArch);
        Put(TextTopInfo, design.TopTextBox, explanation.Top);
        Put(TextBottomInfo, design.BottomTextBox, explanation.Bottom);
        // The timer needs both a countdown in the explanation and a position in the design; if
        // either is missing, it is hidden.
        Put(PanelHandlerTimer, explanation.Countdown == null ? null : design.TimerPosition);
        PanelHandlerTimer.CountdownData = explanation.Countdown;
        (backgroundPanel.IsActive, backgroundPanel.Color) = (design.Background == "", design.BackgroundColor);
        design.BackgroundBox.PutOn(backgroundPanel);
        design.BackgroundBox.PutOn(Background);
        design.BannerBox.PutOn(Banner);
        design.TopInfoIconBox.PutOn(TopInfoIcon);
        foreach (var (i, step) in fieldObjects.Index())
        {
            (step.IsActive, step.Arrow.IsActive) = (i < design.Icons.Length, i + 1 < design.Icons.Length);
            if (!step.IsActive) continue;
            step.Arrange(design.Steps[i], design);
            // The steps wait beside the popup. They would be visible there while the popup grows.
            step.Alpha = 0;
            // The first text is number 0 or 1, depending on the explanation. With FirstStep 1,
            // three pictures take texts 1, 2 and 3.
            step.Text.Value = explanation.StepText(explanation.FirstStep + i);
        }
    }

    private void LoadPictures(DesignConfigGenericInfoPopup design, PopupWait wait)
    {
        Load(Background, design.Background);
        Load(Banner, design.Banner);
        Load(TopInfoIcon, design.TopInfoIcon);
        // Zip stops at the shorter list, so unused steps request no pictures.
        foreach (var (step, icon) in fieldObjects.Zip(design.Icons))
        {
            Load(step.Icon, icon);
            Load(step.Arrow, design.Arrow);
            Load(step.TextBackground, design.InfoTextBackground);
        }

        void Load(Picture picture, string address)
        {
            // Cleared first, since the objects are reused and would otherwise keep the picture of
            // the last explanation when this design has none.
            picture.Source = "";
            if (address != "") wait.For(picture, address);
        }
    }

    private void ObservePanelPostOpenEvent()
    {
        if (shown?.Design is not { } design) return;
        // With a multiplier of 1 and three pictures, the steps start at 0, 0.5 and 1 seconds and
        // the buttons work from 1.5. The arrows grow from 1.5 and 1.75, so the last one is ready
        // at 2.
        float seconds = design.SlideDurationMultiplier / 2;
        int count = Math.Min(design.Icons.Length, fieldObjects.Length);
        slideIn = NewSequence().Call(seconds * count, () =>
        {
            GreenButton.IsInteractable = CloseButton.IsInteractable = true;
            // Has to follow the line above, because IsBackButtonFunctional reads the state of
            // GreenButton.
            RevertBackButtonClickability();
        });
        for (int i = 0; i < count; i++)
        {
            // The callback below runs after the loop has ended, when the shared i already equals
            // count. It therefore uses this variable, which is new in each turn.
            var step = fieldObjects[i];
            slideIn.Call(seconds * i, () =>
                {
                    step.Alpha = 1;
                    AudioSourceHolder.PlaySFX(StepSlide);
                })
                .Insert(seconds * i, fieldObjects[i].MoveTo(design.Steps[i].InPosition, seconds).Ease(Ease.OutBack));
            // The last step has no next one to point to. The arrows wait until all steps have
            // arrived, then grow one after the other.
            if (i + 1 < count)
                slideIn.Insert(seconds * count + ArrowSeconds * i, fieldObjects[i].Arrow.ScaleTo(1, ArrowSeconds).Ease(Ease.OutBack));
        }
    }
}
