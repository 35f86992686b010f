using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// Where popups appear: shows the one that PopupOpener was asked for.
public sealed class InstantiatorPopup : Component
{
    [Asset("ID_Clicked")]
    public IDVariableHolder IDVariableHolderOpenPanel = null!;

    [Asset("IDToInstantiatorDictionary")]
    public IDToInstantiatorDictionary IDToPanelHandlerLocatorDictionary = null!;

    public GameObjectLocator GameObjectLocatorCanvasPopups = null!;

    private PanelHandlerRegistry? panelHandlerRegistryCurrent;

    [Hears("OpenPanel")]
    public void ObserveOpenPanel()
    {
        if (IDVariableHolderOpenPanel.Value is not { } id) return;
        if (!IDToPanelHandlerLocatorDictionary.Elements.TryGetValue(id, out var registry))
        {
            Log.Write($"There is no popup for {id}", "Panel");
            return;
        }
        var panel = registry.GetPanelHandler();
        // It waits for what its first identifier needs.
        if (panel.CurrentPanelStatus == PanelStatus.Opening) return;
        panel.SetPopupTypeID(id);
        panel.ShowPanel();
    }

    /// Shows a popup that has never been built; does nothing to one that has.
    public static void ShopPopup(PanelHandlerRegistry registry)
    {
        if (!registry.HasPanelHandler) registry.GetPanelHandler().ShowPanel();
    }

    /// Builds a popup that isn't there yet, so that it can catch up on the event that called for it.
    public void InitializePopup(PanelHandlerRegistry registry)
    {
        panelHandlerRegistryCurrent = registry.HasPanelHandler ? null : registry;
        panelHandlerRegistryCurrent?.GetPanelHandler();
    }

    /// Runs only when the last InitializePopup has built its popup: one that was there has heard the event itself.
    public void CallMethodOfInitializedPopup<T>(Action<T> method) where T : PanelHandler
    {
        var registry = panelHandlerRegistryCurrent;
        panelHandlerRegistryCurrent = null;
        if (registry?.GetPanelHandler() is T panel) method(panel);
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        GameObjectLocatorCanvasPopups.ObjectHeld = Object;
    }
}
