namespace Bistro.Game.Ui;

/// <summary>The red button that closes a popup or leaves a screen.</summary>
public sealed class CrossButton : PushButton
{
    public CrossButton() => (Name, Text, Color, Size, FontSize) = ("CloseButton", "X", ButtonColor.Red, new(70, 76), 46);
}
