using Bistro.Engine;

namespace Bistro.Game.Tutorial;

/// <summary>The main tutorial for new players, and the short lessons that introduce features later.</summary>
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

/// <summary>Settings of the tutorial for developers and tests. They survive a restart of the game.</summary>
[Lasting]
public sealed class TutorialOptions : Asset
{
    /// <summary>Whether the short lessons are shown after the main tutorial.</summary>
    public bool OffersLessons { get; set; } = true;

    /// <summary>The step at which the main tutorial begins, with the coins and energy of that moment. -1 for the first step.</summary>
    public int DefaultTutorialIndexToStart { get; set; } = -1;

    /// <summary>Whether the lessons on bet and outfits are shown again after each start.</summary>
    public bool ShouldResetMinorTutorialsDataFromPlayerPrefs { get; set; }

    /// <summary>Chooses a lesson that is shown once after the next login, even if it isn't due. Null for none.</summary>
    public Func<TutorialQueue, Action>? Replay { get; set; }
}
