using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

public sealed partial class TestFloatingIconDebugController
{
    public Dropdown Dropdown { get; } = new() { Name = "Group", Options = [All, .. Groups.Select(static group => group.Caption)] };

    public Scroll ScrollView { get; } = new() { Size = new(604, 600) };

    public TextField InputField_ServerTime { get; } = Controls.Field("Server time");

    public PushButton Text_TickButton { get; } = Controls.Button("Tick", static () => { });

    private SceneObject ContentParent => ScrollView.Content;

    protected override void Layout()
    {
        (Dropdown.Changed, Text_TickButton.Clicked) = (ShowConfigs, SetCountdownCondition);
        var head = Controls.Cells(
        [
            Controls.Framed(InputField_ServerTime), Controls.Button("Set clock", SetServerTime), Text_TickButton,
            Dropdown, Controls.Button("Fetch again", GetInit),
        ]);
        Object.Children.Add(new Column { RelativeSize = Vector2.One, Children = { head, ScrollView } });
    }
}
