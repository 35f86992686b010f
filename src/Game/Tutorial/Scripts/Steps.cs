using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// <summary>Creates the usual kinds of tutorial steps. The caller changes what he needs with "with".</summary>
internal static class Steps
{
    /// <summary>A step of a tutorial in which the chef says the text with this number.</summary>
    public static TutorialStep Say(string name, int text) => new(name) { InfoPanelType = InfoPanelType.Panel, InfoSpriteIndex = text };

    /// <summary>A step of a tutorial in which the chef only talks. After a moment, a tap anywhere leads on.</summary>
    public static TutorialStep Talk(string name, int text) => Say(name, text) with
    {
        ExpectedActionToEndStep = ExpectedActionType.RandomTap,
        StepInputDelay = 0.7f,
        IsBackgroundEnabled = true,
        InfoPanelAnchoredPosition = new(0, 120),
        TapToContinueTextAnchoredPosition = new(0, 550),
    };

    /// <summary>A step of a tutorial that shows a popup and lasts until it is closed.</summary>
    public static TutorialStep Popup<T>(string name, Func<T> popup, Action<T>? show = null) where T : PanelHandler
    {
        T? shown = null;
        return new(name)
        {
            StartActions = () => (show ?? (panel => panel.ShowPanel()))(shown = popup()),
            EndsWhen = () => shown?.IsPanelActive != true,
        };
    }

    /// <summary>A step that waits for a tap on the target that "aim" sets. The tap calls "deed", not what the target would do.</summary>
    public static TutorialStep Tap(this TutorialController tutorial, string name, int text, Action aim, Action deed) => Say(name, text) with
    {
        ExpectedActionToEndStep = ExpectedActionType.MaskedAreaClick,
        StartDelay = 0.6f,
        MaskDeltaSize = new(190, 190),
        EndActions = deed,
        StartActions = () =>
        {
            aim();

            // Without a target, the player couldn't go on.
            if (tutorial.CurrentTutorialStep!.TargetObject?.Invoke() is { IsLive: true } target) tutorial.Copies.CoverMaskedButton(target);
            else tutorial.ReceivedMaskedButtonClick();
        },
    };

    /// <summary>Finds an object once by its name and returns a function for it, as a step asks for its target in every frame.</summary>
    public static Func<SceneObject?> Part(SceneObject owner, string name)
    {
        var part = owner.Find(name);
        return () => part;
    }
}
