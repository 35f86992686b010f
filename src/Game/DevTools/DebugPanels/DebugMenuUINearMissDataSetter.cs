using System.Globalization;
using System.Numerics;
using System.Reflection;
using Bistro.Engine;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Sets how a reel slows down in a near miss. The next near miss uses the new values.</summary>
public sealed class DebugMenuUINearMissDataSetter : Component
{
    /// <summary>The limits for speeds and seconds. With a speed of 0, a reel would never stop.</summary>
    private const float Least = 0.01f, Most = 100;
    private const int MostRestarts = 100;

    private static readonly (string Name, Easing Curve)[] Eases =
    [
        .. typeof(Ease).GetFields(BindingFlags.Public | BindingFlags.Static).Where(static ease => ease.FieldType == typeof(Easing))
            .Select(static ease => (ease.Name, (Easing)ease.GetValue(null)!)),
    ];

    public SlotMachineNearMissConfig SlotMachineNearMissConfig = null!;

    public ToggleSwitch ToggleIsEnabled { get; } = new() { Name = "IsEnabled" };

    public TextField InputFieldStartVal { get; } = Controls.Field("Start speed");

    public TextField InputFieldEndVal { get; } = Controls.Field("End speed");

    public TextField InputFieldDuration { get; } = Controls.Field("Seconds");

    public TextField InputFieldRestartTimes { get; } = Controls.Field("Restarts");

    public Dropdown TextDropdown { get; } = new() { Name = "Ease" };

    public void UpdateFields()
    {
        var (config, invariant) = (SlotMachineNearMissConfig, CultureInfo.InvariantCulture);
        ToggleIsEnabled.IsOn = config.IsEnabled;
        (InputFieldStartVal.Value, InputFieldEndVal.Value) = (config.StartValue.ToString(invariant), config.EndValue.ToString(invariant));
        InputFieldDuration.Value = config.Duration.ToString(invariant);
        InputFieldRestartTimes.Value = config.RestartLimitForNearMiss.ToString(invariant);
        TextDropdown.Value = Math.Max(0, Array.FindIndex(Eases, ease => ease.Curve == config.EaseType));
    }

    /// <summary>Applies all values. If one of them can't be read, nothing changes and the fields show the old values again.</summary>
    public void ApplySelectedValues()
    {
        if (InputFieldStartVal.Number(Least, Most) is { } start && InputFieldEndVal.Number(Least, Most) is { } end
            && InputFieldDuration.Number(Least, Most) is { } duration && InputFieldRestartTimes.Number(0, MostRestarts) is { } restarts)
        {
            var config = SlotMachineNearMissConfig;
            (config.IsEnabled, config.StartValue, config.EndValue, config.Duration) = (ToggleIsEnabled.IsOn, start, end, duration);
            (config.RestartLimitForNearMiss, config.EaseType) = (restarts, Eases[TextDropdown.Value].Curve);
        }
        UpdateFields();
    }

    protected override void Layout()
    {
        var grid = new Grid { RelativeSize = Vector2.One, Columns = 2, CellSize = Controls.Cell, Spacing = 16 };
        grid.Children.Add(Controls.Label("Near miss"), new SceneObject { Size = Controls.Cell, Children = { ToggleIsEnabled } });
        foreach (var field in new[] { InputFieldStartVal, InputFieldEndVal, InputFieldDuration, InputFieldRestartTimes })
            grid.Children.Add(Controls.Label(field.Name), Controls.Framed(field));
        grid.Children.Add(
            Controls.Label("Ease"), TextDropdown, Controls.Button("Revert", UpdateFields), Controls.Button("Apply", ApplySelectedValues));
        Object.Children.Add(grid);
    }

    protected override void OnEnable()
    {
        TextDropdown.Options = Array.ConvertAll(Eases, static ease => ease.Name);
        UpdateFields();
    }
}
