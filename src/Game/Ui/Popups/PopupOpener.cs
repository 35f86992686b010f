using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Opens popups from anywhere by their identifiers. Which popup that is stands in the Feature classes.</summary>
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
