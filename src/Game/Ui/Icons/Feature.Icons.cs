using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>
    /// An icon that comes and goes with the config's availability. A tap raises the config's OnButtonClickEvent;
    /// if the variable is that of a popup, it opens that too.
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
