/*
 * Shows a popup by looking up its id in the dictionary of instantiators and asking the registry
 * found there for a panel handler.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Shows one popup, which it gets directly from the list of popups.</summary>
public sealed class PopupScene : ToolScene
{
    protected override SceneObject[] Compose() => [Controls.Button("Show", Script(new DevelopmentScene_Test_Instantiator()).Show)];
}

public sealed class DevelopmentScene_Test_Instantiator : Component
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public StringVariable NewLevelsComingSoonPopup = null!;

    private PanelHandlerRegistry PanelHandlerRegistryNewLevelsPopup => IDToInstantiatorDictionary.Elements[NewLevelsComingSoonPopup];

    public void Show() => PanelHandlerRegistryNewLevelsPopup.GetPanelHandler().ShowPanel();

    /// <summary>
    /// The popup also appears without a click, after a short delay. The button can show it again
    /// later.
    /// </summary>
    protected override void Start() => Invoke(Show, 1);
}
