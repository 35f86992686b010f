using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Declares a feature's icon on one page. The icon is shown while the config is available.</summary>
public sealed class FloatingIconRow(StringVariable id, Config config, DesignConfigFloatingIcon design, GamePage page)
{
    public StringVariable Id => id;
    public Config Config => config;
    public DesignConfigFloatingIcon Design => design;
    public GamePage Page => page;

    /// <summary>The name of a further event that a tap on the icon raises, after the config's own event; null if there is none.</summary>
    public string? Raises { get; set; }

    /// <summary>Whether a tap on the icon during automatic spins is followed when they have ended. On other icons, it only ends them.</summary>
    public bool IsFollowedAfterSpins { get; set; }

    /// <summary>Whether the icon never shows the dot for features that the player hasn't looked at today.</summary>
    public bool IsAlwaysSeen { get; set; }

    /// <summary>The icon on the screen. Null until the feature has been available once.</summary>
    public FloatingIcon? Icon { get; internal set; }

    /// <summary>Whether the icon should be shown. It disappears when its time has run out, even if the server hasn't said so yet.</summary>
    public bool IsAvailable => config.GetAvailability()
        && !(design.HasTimer && config.CountdownData is { EndTime: not 0, RemainingTimeCountdown: <= 0 });
}

/// <summary>All icons that the features have declared, and the handlers that change some of them.</summary>
public sealed class FloatingIcons : Asset
{
    public List<FloatingIconRow> Rows { get; } = [];

    /// <summary>The identifiers of all icons, for the developers' panel.</summary>
    public List<StringVariable> AllFloatingIconIds { get; set; } = [];

    internal List<FloatingIconsUpdateHandler> Handlers { get; } = [];

    public FloatingIconRow? GetRow(StringVariable id, GamePage page = GamePage.Slot) => Rows.Find(row => row.Id == id && row.Page == page);

    public FloatingIcon? GetFloatingIconWithId(StringVariable id, GamePage page = GamePage.Slot) => GetRow(id, page)?.Icon;

    public FloatingIcon? GetFloatingIconWithName(string name, GamePage page = GamePage.Slot) =>
        Rows.Find(row => row.Id.Value == name && row.Page == page)?.Icon;
}
