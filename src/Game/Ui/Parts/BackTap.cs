using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Lets the back key press this button, if no popup is open, or if the popup on top can't be closed by a tap beside it.</summary>
public sealed class BackTap : Component
{
    internal void Press() => ((Button)Object).Click();
}
