using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Opens a popup by its identifier. The Feature classes declare which identifier belongs to which popup.</summary>
public sealed class PopupOpener : Asset
{
    public IDVariableHolder ID_Clicked = null!;
    public GameEvent OpenPanel = null!;

    public void Open(StringVariable popup)
    {
        ID_Clicked.Value = popup;
        OpenPanel.Raise();
    }
}
