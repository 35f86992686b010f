using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Where popups appear: shows the one that PopupOpener was asked for.</summary>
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

    /// <summary>Shows a popup that has never been built; does nothing to one that has.</summary>
    public static void ShopPopup(PanelHandlerRegistry registry)
    {
        if (!registry.HasPanelHandler) registry.GetPanelHandler().ShowPanel();
    }

    /// <summary>Builds a popup that isn't there yet, so that it can catch up on the event that called for it.</summary>
    public void InitializePopup(PanelHandlerRegistry registry)
    {
        panelHandlerRegistryCurrent = registry.HasPanelHandler ? null : registry;
        panelHandlerRegistryCurrent?.GetPanelHandler();
    }

    /// <summary>Runs only when the last InitializePopup has built its popup: one that was there has heard the event itself.</summary>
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
