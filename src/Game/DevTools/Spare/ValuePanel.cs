using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.DevTools;

/// <summary>Lets the developer choose a level by steps or by typing. A step beyond one end leads to the other.</summary>
public sealed class ValuePanel : Component
{
    public IntVariable MaxMetaCount = null!;

    public int Min { get; init; }
    public int Current { get; private set; }

    /// <summary>The text that shows the number. If this is null, InputField shows it.</summary>
    public Text? TextCount { get; init; }
    public TextField? InputField { get; init; }

    public void Increment() => SetAndUpdateValue(Current >= MaxMetaCount.Value ? 0 : Current + 1);

    public void Decrement() => SetAndUpdateValue(Current <= Min ? MaxMetaCount.Value : Current - 1);

    public void SetAndUpdateValue(int current)
    {
        Current = current;
        UpdateValue();
    }

    public void InputFieldUpdateCurrent()
    {
        if (int.TryParse(InputField?.Value, CultureInfo.InvariantCulture, out int typed)) Current = typed;
    }

    public void UpdateValue()
    {
        string number = Current.ToString(CultureInfo.InvariantCulture);
        if (TextCount != null) TextCount.Value = number;
        else InputField?.Value = number;
    }
}
