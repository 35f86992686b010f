using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Belongs to a button that leads back: where no popup is open, the back key presses it.</summary>
public sealed class BackTap : Component
{
    internal void Press() => ((Button)Object).Click();
}
