using Bistro.Engine;

namespace Bistro.Game.LiveOps;

/// The look of the live event that runs.
public sealed class LiveEventSpriteDataHolder : Asset
{
    public LiveEventConfig LiveEventConfig = null!;

    /// The item that the player collects.
    public string IconBig { get; set; } = "Reel_Event";

    public int GetIndex() => LiveEventConfig.EventIndex;
}
