using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Hands out the one popup of a class, and builds it when it is first needed. It lives until the game starts anew.</summary>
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

    /// <summary>A popup that a scene has brought along is the one to hand out.</summary>
    internal void Register(PanelHandler panel)
    {
        if (!HasPanelHandler) panelHandler = panel;
    }
}
