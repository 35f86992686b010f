/*
 * Plugs the live event into the game: its looks, the manager that reads it, the bar on the slot
 * page, the popup and the floating icon. Declare registers them all, and the popup and the icon
 * share one LiveEventConfig, which the manager fills from the first reply. Later,
 * UpdateLiveEventIcon swaps the icon's picture when the sprites change.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

public sealed class LiveEventsFeature : Feature
{
    private const string PopupName = "ID_Popup_LiveEventProgressInfo";

    private static readonly SurfaceColor Pink = new(new(0xFFFF8FC4), new(0xFFDB2C80), new(0xFF7A1048));
    private static readonly SurfaceColor Teal = new(new(0xFF5BE3CF), new(0xFF12998C), new(0xFF0A4D4A));

    /// <summary>The looks of the live events, in the order of the server's numbers.</summary>
    private static readonly (string Name, SurfaceColor Color)[] Looks =
    [
        ("Star", ButtonColor.Purple), ("Pizza", ButtonColor.Red), ("Burger", PanelColor.Orange), ("Sushi", ButtonColor.Blue),
        ("Donut", Pink), ("Taco", ButtonColor.Green), ("Cupcake", Teal), ("Food", ButtonColor.Gold),
    ];

    public LiveEventConfig LiveEventConfig = null!;
    public LiveEventAnalytics LiveEventAnalytics = null!;
    public LiveEventSpriteDataHolder LiveEventSpriteDataHolder = null!;
    public DesignConfigHolder DesignConfigHolderLiveEvent = null!;

    /// <summary>
    /// Null until Declare has run, and UpdateLiveEventIcon needs it.
    /// </summary>
    private FloatingIconRow icon = null!;

    [Hears("LiveEventSpritesUpdated")]
    public void UpdateLiveEventIcon()
    {
        // The design keeps the new picture even while the icon has no Icon object yet. If there is
        // one, it is changed at once.
        icon.Design.SpriteBackground = LiveEventSpriteDataHolder.IconBig;
        icon.Icon?.SetSpriteDirectly(icon.Design.SpriteBackground);
    }

    protected override void Declare()
    {
        // The position in Looks becomes the key, "0" to "7", under which the look is found by
        // EventIndex. A new look goes at the end: moving "Food" away from 7 would break
        // FoodItemEventIndex.
        foreach (var (index, (name, color)) in Looks.Index())
        {
            DesignConfigHolderLiveEvent.DesignConfigs[$"{index}"] = new DesignConfigLiveEvent
            {
                Item = $"liveops/Event{name}", AssetReferenceHeader = $"liveops/Header{name}", Color = color,
            };
        }
        InMainScene<WebLiveEventManager>();
        OnInit<WebLiveEventManager>(InitStep.LiveEvent,
            static (manager, init) => manager.CheckAndParseLiveEventConfig(init.Config.LiveEvent, init.Player.LiveEvent));
        OnPage(GamePage.Slot, static () => new LiveEventBarController { Object = { Anchor = Place.Top, Position = new(0, 771) } });
        Popup<PanelHandlerLiveEventProgressInfo>(PopupName, "live_event_progress_info").Config = LiveEventConfig;
        icon = Icon(PopupName, LiveEventConfig, new() { AlignmentType = Alignment.TopRight, HasTimer = true });
    }
}
