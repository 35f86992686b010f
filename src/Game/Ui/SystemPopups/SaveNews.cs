using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>Something has happened to the save, and the player doesn't know it yet.</summary>
[Lasting]
public sealed class SaveNews : Asset
{
    public SaveRepair? Unread { get; set; }

    /// <summary>Tells it in the middle of the game.</summary>
    public void Tell(SaveRepair news)
    {
        Unread = news;
        Game.Scenes.Persistent.Children.Add(new PanelHandlerSaveMended());
    }
}
