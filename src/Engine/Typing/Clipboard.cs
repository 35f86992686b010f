namespace Bistro.Engine;

/// <summary>The text that the player has copied within the game. The window replaces this by the system's clipboard.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
