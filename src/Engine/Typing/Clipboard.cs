namespace Bistro.Engine;

/// <summary>What the player has copied. The window puts the system's in its place; without one it stays within the game.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
