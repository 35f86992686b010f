using Bistro.Game.Analytics;

namespace Bistro.Game.Tutorial;

/// <summary>Reports to analytics how far players get in each tutorial.</summary>
public sealed class TutorialAnalytics : AnalyticsEvents
{
    private const int FirstTutorial = 1;

    public void TutorialStarted(int tutorialId) => Send("tutorial_begin", () => [NameOf(tutorialId)]);

    public void TutorialStepCompleted(int tutorialId, int stepIndex, string stepName) =>
        Send("tutorial_step", () => [NameOf(tutorialId), ("step_id", stepIndex), ("step", stepName)]);

    public void TutorialCompleted(int tutorialId)
    {
        Send("tutorial_complete", () => [NameOf(tutorialId)]);
        if (tutorialId == FirstTutorial) Attribute("af_tutorial_completion");
    }

    private static (string, EventValue) NameOf(int tutorialId) => ("name", tutorialId switch
    {
        FirstTutorial => "first_tutorial",
        2 or 4 => "chef_tutorial",
        3 => "bet_tutorial",
        5 => "card_tutorial",
        _ => "unknown",
    });
}
