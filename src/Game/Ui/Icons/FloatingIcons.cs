using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>A feature's icon on one page. It is there while the config is available.</summary>
public sealed class FloatingIconRow(StringVariable id, Config config, DesignConfigFloatingIcon design, GamePage page)
{
    public StringVariable Id => id;
    public Config Config => config;
    public DesignConfigFloatingIcon Design => design;
    public GamePage Page => page;

    /// <summary>Raised by a tap, after the config's own event: the name of what starts a transition, say.</summary>
    public string? Raises { get; set; }

    /// <summary>Never shows the dot of what wasn't looked at today.</summary>
    public bool IsAlwaysSeen { get; set; }

    /// <summary>Null until the feature has been available once.</summary>
    public FloatingIcon? Icon { get; internal set; }

    /// <summary>An icon whose time has run out leaves, whether or not its feature has heard from the server.</summary>
    public bool IsAvailable => config.GetAvailability()
        && !(design.HasTimer && config.CountdownData is { EndTime: not 0, RemainingTimeCountdown: <= 0 });
}

/// <summary>All icons that the features have declared, and who attends to them.</summary>
public sealed class FloatingIcons : Asset
{
    public List<FloatingIconRow> Rows { get; } = [];

    /// <summary>The identifiers that the developers' panel lists.</summary>
    public List<StringVariable> AllFloatingIconIds { get; set; } = [];

    internal List<FloatingIconsUpdateHandler> Handlers { get; } = [];

    public FloatingIconRow? GetRow(StringVariable id, GamePage page = GamePage.Slot) => Rows.Find(row => row.Id == id && row.Page == page);

    public FloatingIcon? GetFloatingIconWithId(StringVariable id, GamePage page = GamePage.Slot) => GetRow(id, page)?.Icon;

    public FloatingIcon? GetFloatingIconWithName(string name, GamePage page = GamePage.Slot) =>
        Rows.Find(row => row.Id.Value == name && row.Page == page)?.Icon;
}
