using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Returns the one popup of a class, and creates it when it is first needed.</summary>
public sealed class PanelHandlerRegistry(GameObjectLocator popupCanvas, Func<PanelHandler> create)
{
    private PanelHandler? panelHandler;

    public bool HasPanelHandler => panelHandler is { IsDestroyed: false };

    public PanelHandler GetPanelHandler()
    {
        if (HasPanelHandler) return panelHandler!;
        var canvas = popupCanvas.ObjectHeld ?? throw new InvalidOperationException("There is no InstantiatorPopup to show popups");
        panelHandler = create();
        canvas.Children.Add(panelHandler);
        return panelHandler;
    }

    /// <summary>Makes a popup known that belongs to a scene, so that no second one is created.</summary>
    internal void Register(PanelHandler panel)
    {
        if (!HasPanelHandler) panelHandler = panel;
    }
}
