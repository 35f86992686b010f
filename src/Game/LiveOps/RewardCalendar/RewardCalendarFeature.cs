/*
 * Connects the reward calendar to the game: its manager, its popup, its menu button and its
 * seasonal look. At the calendar's init step, the config is filled from the init data, and the
 * response event then tells its listeners. The design class holds the usual look in its defaults,
 * and the "Winter" entry replaces them.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

public sealed class RewardCalendarFeature : Feature
{
    public RewardCalendarConfig RewardCalendarConfig = null!;
    public DesignConfigRewardCalendar DesignConfigRewardCalendar = null!;
    public GameEvent ResponseConfigRewardCalendar = null!;

    protected override void Declare()
    {
        InMainScene<WebRewardCalendarManager>();
        Popup<PanelHandlerRewardCalendar>("ID_Popup_RewardCalendar", "reward_calendar").Config = RewardCalendarConfig;
        // The dot is a function, so it can follow CanClaim as claims and new days change it.
        Menu(MenuButton.Calendar, "ID_Popup_RewardCalendar").HasDot = () => RewardCalendarConfig.CanClaim;
        OnInit(InitStep.Calendar, init =>
        {
            RewardCalendarConfig.CheckAndParseRewardCalendarConfig(init.Config.Calendar, init.Player.Calendar);
            // Raised after parsing, so that listeners read the new values. It is raised even if
            // the calendar turned out to be unavailable.
            ResponseConfigRewardCalendar.Raise();
        });

        DesignConfigRewardCalendar.SeasonalDesignConfigs["Winter"] = new()
        {
            Header = "liveops/CalendarHeaderWinter", Ribbon = ButtonColor.Blue, BigCell = ButtonColor.Purple,
            SmallCell = new(new(0xFFF2FBFF), new(0xFFBFE3FA), PaletteColors.BlueEdge),
        };
    }
}

public sealed class DesignConfigRewardCalendar : SeasonalDesignConfig<DesignConfigRewardCalendar>
{
    public string Header { get; init; } = "liveops/CalendarHeader";
    public SurfaceColor Ribbon { get; init; } = ButtonColor.Red;
    public SurfaceColor SmallCell { get; init; } = PanelColor.Cream;
    public SurfaceColor BigCell { get; init; } = PanelColor.Orange;
}
