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

    protected override void Layout() => Object.RelativeSize = Vector2.One;

    [Hears("OpenPanel")]
    public void ObserveOpenPanel()
    {
        if (IDVariableHolderOpenPanel.Value is not { } id) return;
        if (!IDToPanelHandlerLocatorDictionary.Elements.TryGetValue(id, out var registry))
        {
            Log.Write($"There is no popup for {id}", "Panel");
            return;
        }
        var panel = registry.GetPanelHandler(Object);
        panel.SetPopupTypeID(id);
        panel.ShowPanel();
    }
}
