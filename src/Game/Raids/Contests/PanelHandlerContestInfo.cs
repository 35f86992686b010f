/*
 * Fills a popup with a contest's title, emblem and text and puts it on the screen. Show writes
 * into parts that are built with the object itself, so it does not depend on CreatePanel having
 * joined them into the frame. ShowPanel comes last, when the content is complete.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The popup that explains a contest, or congratulates the player who has won its last match.</summary>
public sealed class PanelHandlerContestInfo : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;

    private readonly PopupFrame frame = new() { Size = new(540, 640) };
    private readonly Picture emblem = new() { Position = new(0, -158), Size = new(290) };
    private readonly Text words = new()
    {
        Name = "ContestInfo", Position = new(0, 96), Size = new(480, 250), Style = RowLook.Ink, FontSize = 32,
    };

    public void Show(ContestConfig contest)
    {
        (frame.Title, emblem.Source) = (LocalizationManager.ContestTitle(contest.GameType), $"contests/Contest{contest.GameType}");
        string goal = LocalizationManager.ContestGoal(contest.GameType, contest.GetMissionText());
        // Once the last match is won, goal and help no longer matter and the congratulation stands
        // alone; otherwise a blank line parts the goal from the help.
        words.Value = contest.IsOnLastMissionAndCompletedChallenge()
            ? LocalizationManager.ContestCompleted()
            : $"{goal}\n\n{LocalizationManager.ContestHelp(contest.GameType)}";
        ShowPanel();
    }

    protected override SceneObject CreatePanel()
    {
        frame.Closed = HidePanel;
        frame.Content.Children.Add(emblem, words, new PushButton
        {
            Name = "Answer", Text = LocalizationManager.PopupGeneralOk(), Anchor = Place.Bottom, Position = new(0, -8), Size = new(320, 104),
            Clicked = HidePanel,
        });
        return frame;
    }
}
