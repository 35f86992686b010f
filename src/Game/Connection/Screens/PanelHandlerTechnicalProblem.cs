using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// <summary>The error screen for problems with which the game can't continue. Its only button restarts the game.</summary>
public sealed class PanelHandlerTechnicalProblem : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public SceneLoader SceneLoader = null!;
    public ServerConnection ServerConnection = null!;

    protected internal override bool IsBackButtonFunctional => false;

    private bool IsDiskFull => SceneLoader.IsDiskFull || WholeFile.IsDiskFull(Game.Options.DataFolder);

    /// <summary>Closes all other popups, because they would lie above this one.</summary>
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
            : !ServerConnection.HasAnswered ? LocalizationManager.TechnicalProblemAddress(ServerConnection.Settings.ApiBaseUrl)
            : LocalizationManager.TechnicalProblemInfo(),
        Button = { Text = LocalizationManager.TechnicalProblemReload(), Clicked = SceneLoader.Restart },
    };
}
