using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>The local server had to mend the save, and the player doesn't know it yet.</summary>
[Lasting]
public sealed class SaveNews : Asset
{
    public SaveRepair? Unread { get; set; }
}
