using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>A popup that praises the player.</summary>
public sealed class PanelHandlerBravo : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.BravoTitle(), Info = LocalizationManager.BravoInfo(), Picture = "MenuLeaderboard",
        Button = { Text = LocalizationManager.PopupGeneralOk(), Clicked = HidePanel },
    };
}
