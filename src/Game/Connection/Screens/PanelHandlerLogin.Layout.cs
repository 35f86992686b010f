using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

public sealed partial class PanelHandlerLogin
{
    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(panel = new Group
        {
            Name = "LoginPanel", RelativeSize = Vector2.One, IsActive = false,
            Children =
            {
                new Picture { Source = "LoginBackground", Fit = PictureFit.Cover, RelativeSize = Vector2.One },
                (emblem = new Picture { Source = "Emblem", Position = new(0, -210), Size = new(440, 440) }),
                new PushButton
                {
                    Name = "GuestButton", Text = LocalizationManager.LoginGuest(), Position = new(0, 240), Size = new(420, 126),
                    Clicked = GuestLoginConfirmed.Raise,
                },
            },
        });
    }
}
