using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>
    /// Adds an icon that is shown while the config is available. A tap raises the config's OnButtonClickEvent, and opens the popup if
    /// variableName is that of a popup.
    /// </summary>
    protected FloatingIconRow Icon(string variableName, Config config, DesignConfigFloatingIcon design, GamePage page = GamePage.Slot)
    {
        var id = Assets.Get<StringVariable>(variableName);
        if (id.Value == "") id.Value = variableName;
        var row = new FloatingIconRow(id, config, design, page);
        Assets.Get<FloatingIcons>().Rows.Add(row);
        return row;
    }
}
