using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Belongs to a button that leads back: where no popup is open, the back key presses it.</summary>
public sealed class BackTap : Component
{
    /// <summary>A finger could press the button now.</summary>
    internal bool IsWithinReach =>
        Game.Scenes.Pick(Object.CanvasPosition) is { } touched && (touched == Object || touched.IsBelow(Object));

    internal void Press() => ((Button)Object).Click();
}
