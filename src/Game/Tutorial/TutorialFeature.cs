using Bistro.Engine;

namespace Bistro.Game.Tutorial;

/// <summary>A new player's first minutes, and the short lessons that introduce features later.</summary>
public sealed class TutorialFeature : Feature
{
    protected override void Declare()
    {
        Popup<PanelHandlerTutorialWelcome>("ID_Popup_TutorialWelcome", "tutorial_welcome");
        Popup<PanelHandlerBuildReminder>("ID_Popup_BuildReminder", "build_reminder");
        InMainScene<WebTutorialManager>();
        InMainScene(() =>
        {
            var controller = new TutorialController();
            controller.Object.Components.Add(new FirstPlay { Tutorial = controller });
            controller.Object.Components.Add(new TutorialQueue { Tutorial = controller });
            return controller;
        });
    }
}

/// <summary>For developers and tests. It outlives a restart.</summary>
[Lasting]
public sealed class TutorialOptions : Asset
{
    /// <summary>Off, nothing interrupts a player who is past the first play.</summary>
    public bool OffersLessons { get; set; } = true;

    /// <summary>The first play begins at this step, with the wallet that the last spin before it leaves. -1: at its beginning.</summary>
    public int DefaultTutorialIndexToStart { get; set; } = -1;

    /// <summary>The lessons on bet and outfits count as not yet shown at each start.</summary>
    public bool ShouldResetMinorTutorialsDataFromPlayerPrefs { get; set; }

    /// <summary>Shown once after the next login, whether it is due or not.</summary>
    public Func<TutorialQueue, Action>? Replay { get; set; }
}
