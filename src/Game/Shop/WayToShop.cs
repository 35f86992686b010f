using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>
/// Leads to the shop from a popup that has just closed. The shop takes the popup's place in the queue, so that no other opens over it.
/// </summary>
public sealed class WayToShop : Asset
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public GameEvent OnButtonClickedShop = null!;

    public void GoFrom(PanelHandler popup)
    {
        OnButtonClickedShop.Raise();
        if (IDToInstantiatorDictionary.Get<PanelHandlerShop>() is { IsPanelActive: true } shop)
            (shop.PanelPostCloseQueueAction, popup.PanelPostCloseQueueAction) = (popup.PanelPostCloseQueueAction, null);
    }
}
