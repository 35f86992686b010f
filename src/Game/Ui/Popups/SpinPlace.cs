namespace Bistro.Game.Ui;

/// <summary>
/// The upper and lower end of SPIN on the slot screen, in units below the middle of the canvas. A player without energy may press there
/// once more, so a popup that opens for want of energy has no button at this place.
/// </summary>
internal static class SpinPlace
{
    public const float Top = 341, Bottom = 507;
}
