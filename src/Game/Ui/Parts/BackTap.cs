using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// Belongs to a button that leads back: the back key presses it where no popup is open, or one that a tap beside it doesn't close.
/// </summary>
public sealed class BackTap : Component
{
    internal void Press() => ((Button)Object).Click();
}
