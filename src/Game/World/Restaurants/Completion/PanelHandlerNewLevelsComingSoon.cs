using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>The last restaurant is built, and no arena is open.</summary>
public sealed class PanelHandlerNewLevelsComingSoon : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.PopupGeneralComingSoonTitle(), Info = LocalizationManager.PopupGeneralComingSoonInfo(),
        Picture = "restaurant/ComingSoon", Closed = HidePanel,
        Button = { Text = LocalizationManager.PopupGeneralComingSoonButton(), Clicked = HidePanel },
    };
}
