using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Platform;

/// <summary>
/// Asks whether the game may send notifications. Only the two buttons answer. The back key presses "no", and no key presses "yes". Neither
/// button is at the place where players tap SPIN.
/// </summary>
public sealed class PermissionSheet(Action<bool> answered) : ServiceSheet
{
    private bool isAllowed;

    protected internal override bool IsBackButtonFunctional => false;

    protected override void OnPanelPostClose() => answered(isAllowed);

    protected override SceneObject CreatePanel()
    {
        var refusal = Answer("DenyNotifications", LocalizationManager.PushDeny(), ButtonColor.Grey);
        refusal.Components.Add(new BackTap());
        var sheet = Sheet(
            LocalizationManager.PushPermissionTitle(),
            new Picture { Source = "Bell", Size = new(170) },
            Paragraph(LocalizationManager.PushPermissionInfo(), height: 90),
            Answer("AllowNotifications", LocalizationManager.PushAllow(), ButtonColor.Green, () => isAllowed = true, costs: true),
            refusal);
        sheet.Position += new Vector2(0, SpinPlace.Top + GameHost.CanvasSize.Y / 2 - RowsEnd);
        return sheet;
    }
}
