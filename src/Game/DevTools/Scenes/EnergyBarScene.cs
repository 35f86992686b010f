/*
 * Lets a developer type an amount of energy, see the bar take it with or without animation, and
 * log a verdict on the result.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.DevTools;

public sealed class EnergyBarScene : FeatureScene
{
    protected override SceneObject[] Compose()
    {
        Ground.IsActive = false;
        var test = Script(new TestAnimationEnergyBar());
        // SetEnergy stands first in both combined actions, so that PlayerEnergy holds the new
        // amount before the event tells the bar about it.
        return
        [
            Controls.Framed(test.InputField), Controls.Button("Animate", test.SetEnergy + Raises("EnergyLanding")),
            Controls.Button("At once", test.SetEnergy + Raises("UpdateEnergyBarSilent")),
            Controls.Button("Passed", test.TestPassed), Controls.Button("Failed", test.TestFailed),
        ];
    }
}

/// <summary>Writes into the log whether the developer found that a test passed or failed.</summary>
public class TestGeneral : Component
{
    public void TestPassed() => Log.Write(nameof(TestPassed), "Watch");

    public void TestFailed() => Log.Write(nameof(TestFailed), "Watch");
}

public sealed class TestAnimationEnergyBar : TestGeneral
{
    private const int MostEnergy = 1_000_000;

    public IntVariable PlayerEnergy = null!;

    public TextField InputField { get; } = Controls.Field("Energy", "75");

    /// <summary>
    /// If Number returns null for the typed text, the energy stays as it was, though the button's
    /// event is still raised afterwards.
    /// </summary>
    public void SetEnergy()
    {
        if (InputField.Number(0, MostEnergy) is { } energy) PlayerEnergy.Value = energy;
    }
}
