using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>What has happened to the player's save, if he hasn't read it yet.</summary>
[Lasting]
public sealed class SaveNews : Asset
{
    public SaveRepair? Unread { get; set; }

    /// <summary>Tells the player at once, in the middle of the game, what has happened to his save.</summary>
    public void Tell(SaveRepair news)
    {
        Unread = news;
        Game.Scenes.Persistent.Children.Add(new PanelHandlerSaveMended());
    }
}
