using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// A feature's icon on one page. It is there while the config is available.
public sealed class FloatingIconRow(StringVariable id, Config config, DesignConfigFloatingIcon design, GamePage page)
{
    public StringVariable Id => id;
    public Config Config => config;
    public DesignConfigFloatingIcon Design => design;
    public GamePage Page => page;

    /// Raised by a tap, after the config's own event: the name of what starts a transition, say.
    public string? Raises { get; set; }

    /// Never shows the dot of what wasn't looked at today.
    public bool IsAlwaysSeen { get; set; }

    /// Null until the feature has been available once.
    public FloatingIcon? Icon { get; internal set; }

    /// An icon whose time has run out leaves, whether or not its feature has heard from the server.
    public bool IsAvailable => config.GetAvailability()
        && !(design.HasTimer && config.CountdownData is { EndTime: not 0, RemainingTimeCountdown: <= 0 });
}

/// All icons that the features have declared, and who attends to them.
public sealed class FloatingIcons : Asset
{
    public List<FloatingIconRow> Rows { get; } = [];

    /// The identifiers that the developers' panel lists.
    public List<StringVariable> AllFloatingIconIds { get; set; } = [];

    internal List<FloatingIconsUpdateHandler> Handlers { get; } = [];

    public FloatingIconRow? GetRow(StringVariable id, GamePage page = GamePage.Slot) => Rows.Find(row => row.Id == id && row.Page == page);

    public FloatingIcon? GetFloatingIconWithId(StringVariable id, GamePage page = GamePage.Slot) => GetRow(id, page)?.Icon;

    public FloatingIcon? GetFloatingIconWithName(string name, GamePage page = GamePage.Slot) =>
        Rows.Find(row => row.Id.Value == name && row.Page == page)?.Icon;
}
