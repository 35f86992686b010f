using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// <summary>The kinds of step that every tutorial has. A script changes what it needs with "with".</summary>
internal static class Steps
{
    /// <summary>The chef says the text of that number.</summary>
    public static TutorialStep Say(string name, int text) => new(name) { InfoPanelType = InfoPanelType.Panel, InfoSpriteIndex = text };

    /// <summary>He only talks, and a tap goes on when the player has had a moment to read.</summary>
    public static TutorialStep Talk(string name, int text) => Say(name, text) with
    {
        ExpectedActionToEndStep = ExpectedActionType.RandomTap,
        StepInputDelay = 0.7f,
        IsBackgroundEnabled = true,
        InfoPanelAnchoredPosition = new(0, 120),
        TapToContinueTextAnchoredPosition = new(0, 550),
    };

    /// <summary>Lasts until the popup has closed.</summary>
    public static TutorialStep Popup<T>(string name, Func<T> popup, Action<T>? show = null) where T : PanelHandler
    {
        T? shown = null;
        return new(name)
        {
            StartActions = () => (show ?? (panel => panel.ShowPanel()))(shown = popup()),
            EndsWhen = () => shown?.IsPanelActive != true,
        };
    }

    /// <summary>"aim" gives the step its target. A tap on that does the deed, and nothing of what the target would do itself.</summary>
    public static TutorialStep Tap(this TutorialController tutorial, string name, int text, Action aim, Action deed) => Say(name, text) with
    {
        ExpectedActionToEndStep = ExpectedActionType.MaskedAreaClick,
        StartDelay = 0.6f,
        MaskDeltaSize = new(190, 190),
        EndActions = deed,
        StartActions = () =>
        {
            aim();

            // With nothing to tap the player would be stuck.
            if (tutorial.CurrentTutorialStep!.TargetObject?.Invoke() is { IsLive: true } target) tutorial.Copies.CoverMaskedButton(target);
            else tutorial.ReceivedMaskedButtonClick();
        },
    };

    /// <summary>Looked for once, although a target is asked for in every frame.</summary>
    public static Func<SceneObject?> Part(SceneObject owner, string name)
    {
        var part = owner.Find(name);
        return () => part;
    }
}
