using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// <summary>The end of every road that the game can't go on from: one button that starts it anew.</summary>
public sealed class PanelHandlerTechnicalProblem : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public SceneLoader SceneLoader = null!;

    protected internal override bool IsBackButtonFunctional => false;

    private bool IsDiskFull => SceneLoader.IsDiskFull || WholeFile.IsDiskFull(Game.Options.DataFolder);

    /// <summary>Other popups would lie above this one, the waiting circle for the lost reply among them.</summary>
    protected override void Start()
    {
        Object.Layer = Layers.Trouble;
        VisiblePanels.HideAll();
        ShowPanel();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.TechnicalProblemTitle(),
        Picture = "TechnicalProblem",
        Info = SceneLoader.IsPasswordWrong ? LocalizationManager.TechnicalProblemPassword(GameSettings.FileIn(Game.Options.WholeFolder))
            : IsDiskFull ? LocalizationManager.TechnicalProblemFullDisk()
            : LocalizationManager.TechnicalProblemInfo(),
        Button = { Text = LocalizationManager.TechnicalProblemReload(), Clicked = SceneLoader.Restart },
    };
}
