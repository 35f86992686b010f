using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

public sealed class PanelHandlerAreYouSureToDeleteAccount : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public GameEvent OnButtonClickedAcceptDeleteAccount = null!;

    public void YesButtonClicked()
    {
        OnButtonClickedAcceptDeleteAccount.Raise();
        HidePanel();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.AreYouSureTitle(), Info = LocalizationManager.DeleteAccountInfo(), Picture = "Warning",
        Position = new(0, -70), Closed = HidePanel,
        Button = { Name = "NoButton", Text = LocalizationManager.KeepPlaying(), Clicked = HidePanel },
        Children =
        {
            new PushButton
            {
                Name = "YesButton", Text = LocalizationManager.DeleteAccountButton(), Color = ButtonColor.Red, Anchor = Place.Bottom,
                Position = new(0, 196), Size = new(340, 80), Clicked = YesButtonClicked,
            },
        },
    };
}
