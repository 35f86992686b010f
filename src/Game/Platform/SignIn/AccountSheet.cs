/*
 * Shows one row for each test account, then a message and a cancel button, and reports the choice
 * through the callback given to the constructor. A tap on a row only stores the account and hides
 * the panel; the answer goes out once the panel has closed.
 */
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>Lets the player pick one of the made-up accounts, to sign in with or to invite.</summary>
public sealed class AccountSheet(string title, string message, Action<TestAccount?> answered) : ServiceSheet
{
    /// <summary>
    /// Stays null unless a row is tapped, so closing in another way answers null, which callers
    /// such as PlatformAccountService take as a cancelled login.
    /// </summary>
    private TestAccount? chosen;

    protected override void OnPanelPostClose() => answered(chosen);

    protected override SceneObject CreatePanel() => Sheet(title,
    [
        .. TestAccount.All.Select(Row),
        Paragraph(message, height: 110),
        Answer("CancelSheet", LocalizationManager.ServiceCancel(), ButtonColor.Grey),
    ]);

    /// <summary>
    /// The account's id names both the row and its portrait, so a new account also needs a picture
    /// under that name.
    /// </summary>
    private FlatButton Row(TestAccount account) => new()
    {
        Name = $"Account_{account.Id}", Size = new(RowWidth, 116),
        Clicked = () =>
        {
            // Stored before the panel is hidden, because OnPanelPostClose reads it.
            chosen = account;
            HidePanel();
        },
        Children =
        {
            new Panel { Color = RowColor, RelativeSize = new(1, 1), Radius = 28, EdgeDepth = 6, HasShadow = false },
            new Mask
            {
                Radius = 44, Anchor = Place.Left, Position = new(64, -2), Size = new(88),
                Children = { new Picture { Source = $"platform/Portrait_{account.Id}", RelativeSize = new(1, 1) } },
            },
            new Text
            {
                Value = account.Name, Style = BoldInk, FontSize = 32, Align = Place.Left, Position = new(30, -3), Size = new(340, 60),
            },
            new Picture { Source = "ArrowRight", Anchor = Place.Right, Position = new(-46, -2), Size = new(44) },
        },
    };
}
