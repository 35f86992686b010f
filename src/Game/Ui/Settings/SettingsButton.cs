using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// The cogwheel in a corner of the main screen.
public sealed class SettingsButton : Component
{
    public LockStateController LockStateController = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_Settings = null!;

    protected override void Layout() => Object.Children.Add(new PushButton
    {
        Name = "Settings", Icon = "Settings", Color = ButtonColor.Purple, Size = new(62, 66), Clicked = OpenSettings,
    });

    private void OpenSettings()
    {
        if (!LockStateController.IsOnButtonClickLocked()) PopupOpener.Open(ID_Popup_Settings);
    }
}
