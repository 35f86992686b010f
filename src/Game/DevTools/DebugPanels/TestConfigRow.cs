using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>
/// The row of a feature in the developers' panel of icons. Its fields change whether the feature is available, the order of its icon, its
/// remaining time and its end.
/// </summary>
public sealed class TestConfigRow : Component
{
    /// <summary>The latest time that can be entered, in server milliseconds: the end of the year 9999. Later ones can't be shown.</summary>
    public const long LatestTime = 253_402_300_799_999;

    public GameEvent DetermineEnabledFloatingIcons = null!;

    private readonly Text Text_Id = Controls.Label(width: 372), Text_Order = Controls.Label(width: 120);
    private readonly Text Text_RemainingTime = Controls.Label(width: 220), Text_EndTime = Controls.Label(width: 244);
    private bool isAvailable;
    private int floatingIconOrder;
    private long remainingTime, endTime;

    public Config? Config { get; private set; }

    public TestFloatingIconDebugController.FloatingIconType Type { get; private set; }

    public ToggleSwitch Toggle_Availability { get; } = new() { Name = "Available", Size = new(84, 44) };

    public TextField InputField_Order { get; } = Controls.Field("Order", width: 120);

    public TextField InputField_RemainingTime { get; } = Controls.Field("Seconds left", width: 220);

    public TextField InputField_EndTime { get; } = Controls.Field("End time", width: 244);

    public void SetRow(Config config, string id, TestFloatingIconDebugController.FloatingIconType type)
    {
        Config = config;
        Type = type;
        Text_Id.Value = id;
        Object.Name = id;
        ShowValues(config);
    }

    public void SetConfigAvailableCondition() => isAvailable = Toggle_Availability.IsOn;

    public void SetOrder() => floatingIconOrder = InputField_Order.Number(int.MinValue, int.MaxValue) ?? floatingIconOrder;

    public void SetRemainingTime() => remainingTime = InputField_RemainingTime.Number(0, LatestTime / 1000) ?? remainingTime;

    public void SetEndTime() => endTime = InputField_EndTime.Number(0, LatestTime) ?? endTime;

    public void ApplyChanges()
    {
        if (Config is not { } config) return;
        // If the fields were read at every key, the beginning of a number that gets too long would count.
        SetOrder();
        SetRemainingTime();
        SetEndTime();
        (config.IsAvailable, config.FloatingIconOrder) = (isAvailable, floatingIconOrder);
        (config.CountdownData.RemainingTimeCountdown, config.CountdownData.EndTime) = (remainingTime, endTime);
        ShowValues(config);
        DetermineEnabledFloatingIcons.Raise();
    }

    [Hears("CountdownTimerTicked")]
    public void SetTime()
    {
        if (Config?.CountdownData is not { } countdown) return;
        Text_RemainingTime.Value = $"Remaining Time:{countdown.RemainingTimeCountdown}";
        Text_EndTime.Value = $"End Time:{countdown.EndTime}";
    }

    protected override void Layout()
    {
        Toggle_Availability.Clicked = SetConfigAvailableCondition;
        Text_Id.Style = PanelColor.Night.TextStyle;
        Object.Size = new(604, 176);
        Object.Children.Add(
            Line(-52, Toggle_Availability, Text_Id, Controls.Button("Apply", ApplyChanges, new(128, 50))),
            Line(-6, Text_Order, Text_RemainingTime, Text_EndTime),
            Line(40, Controls.Framed(InputField_Order), Controls.Framed(InputField_RemainingTime), Controls.Framed(InputField_EndTime)));
    }

    private static Row Line(float y, params SceneObject[] cells)
    {
        var line = new Row { Size = new(604, 56), Position = new(0, y), Spacing = 8 };
        line.Children.Add(cells);
        return line;
    }

    private void ShowValues(Config config)
    {
        (Toggle_Availability.IsOn, Text_Order.Value) = (config.IsAvailable, $"Order:{config.FloatingIconOrder}");
        SetTime();
    }
}
