using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Holds all popups on the screen, and shows the one that PopupOpener asks for.</summary>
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
        // The popup is already opening, for the identifier with which it was asked for first.
        if (panel.CurrentPanelStatus == PanelStatus.Opening) return;
        panel.SetPopupTypeID(id);
        panel.ShowPanel();
    }

    /// <summary>Shows a popup if it has never been created. Otherwise it does nothing.</summary>
    public static void ShopPopup(PanelHandlerRegistry registry)
    {
        if (!registry.HasPanelHandler) registry.GetPanelHandler().ShowPanel();
    }

    /// <summary>Creates a popup that doesn't exist yet, so that it can react to an event that it has missed.</summary>
    public void InitializePopup(PanelHandlerRegistry registry)
    {
        panelHandlerRegistryCurrent = registry.HasPanelHandler ? null : registry;
        panelHandlerRegistryCurrent?.GetPanelHandler();
    }

    /// <summary>Calls "method" if the last InitializePopup has created the popup, because the popup has missed an event.</summary>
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
