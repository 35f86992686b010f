using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Platform;

/// <summary>Asks before a new game begins where the player may have one already. It takes no other answer than its two buttons.</summary>
public sealed class QuestionSheet(string title, string question, (string Yes, string No) answers, Action<bool> answered) : ServiceSheet
{
    private bool isYes;

    protected internal override bool IsBackButtonFunctional => false;

    protected override bool IsMakeBelieve => false;

    protected override void OnPanelPostClose() => answered(isYes);

    protected override SceneObject CreatePanel() => Sheet(title,
    [
        Paragraph(question, 260),
        Answer("Yes", answers.Yes, ButtonColor.Green, () => isYes = true),
        Answer("No", answers.No, ButtonColor.Blue),
    ]);
}
