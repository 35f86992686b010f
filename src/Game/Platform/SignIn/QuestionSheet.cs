using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Platform;

/// <summary>Asks a question before a new game begins although the player may have one already. Only the two buttons answer it.</summary>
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
