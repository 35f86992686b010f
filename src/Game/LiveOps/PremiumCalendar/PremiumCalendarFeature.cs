/*
 * Sets up two kinds of premium calendar, which share their code and differ by gameType in assets,
 * product, colour and title. Declare has the init data parsed by the manager, and Add ties a
 * config to its product, countdown events, popup and icon. The manager later finds the configs in
 * PremiumCalendarConfigs by the same number, so a type that wasn't added here is skipped when its
 * data arrives.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

public sealed class PremiumCalendarFeature : Feature
{
    /// <summary>The position of the premium calendars' icons among the others. The server sends none for them.</summary>
    private const int IconOrder = 80;

    public Table<int, PremiumCalendarConfig> PremiumCalendarConfigs = null!;
    public GameEvent RequestAllPremiumCalendarConfigs = null!, StartPremiumCalendarPendingRewardQueue = null!;

    [Hears("OnClosedPremiumCalendar")]
    public void ShowWhatWasClaimed() => StartPremiumCalendarPendingRewardQueue.Raise();

    protected override void Declare()
    {
        InMainScene<WebPremiumCalendarManager>();
        OnInit<WebPremiumCalendarManager>(InitStep.PremiumCalendars,
            static (manager, init) => manager.ParsePremiumCalendarConfigs(init.Player.PCalendarGames));
        Add(gameType: 1, ButtonColor.Blue, FontConfig.FontType.Special_3D_Blue);
        Add(gameType: 2, ButtonColor.Purple, FontConfig.FontType.Outline_Bold_Purple);
    }

    /// <summary>
    /// The number is part of the asset names and ids, so it must match them: 2 loads
    /// "PremiumCalendarConfig2", opens "ID_Popup_PremiumCalendar2" and puts the icon at 80 + 2 =
    /// 82.
    /// </summary>
    private void Add(int gameType, SurfaceColor color, FontConfig.FontType titleLook)
    {
        var config = PremiumCalendarConfigs.Elements[gameType] = Assets.Get<PremiumCalendarConfig>($"PremiumCalendarConfig{gameType}");
        (config.GameType, config.FloatingIconOrder) = (gameType, IconOrder + gameType);
        config.PlayerProduct = Product($"PremiumCalendar{gameType}", StoreProductLabel.OfferPremiumCalendar);
        // Both countdowns ask the server again when they end, because availability and the
        // claimable day are worked out when a config is parsed, not when time runs out.
        config.CountdownData.CountdownEndEvents.Add(RequestAllPremiumCalendarConfigs);
        config.MissionCountdown.CountdownEndEvents.Add(RequestAllPremiumCalendarConfigs);

        string popup = $"ID_Popup_PremiumCalendar{gameType}";
        var design = new DesignConfigPremiumCalendar
        {
            Background = $"liveops/PremiumCalendar{gameType}", Color = color, TitleFontType = titleLook,
        };
        Popup<PanelHandlerPremiumCalendar>(popup, $"premium_calendar_{gameType}").With(config, design);
        Icon(popup, config, new()
        {
            SpriteBackground = $"liveops/IconPremiumCalendar{gameType}", HasTimer = true,
            NotificationVariable = () => config.NotificationAmount,
        });
    }
}

public sealed class DesignConfigPremiumCalendar : DesignConfig
{
    public required string Background { get; init; }

    /// <summary>The colour of the tabs at the premium calendar's days.</summary>
    public required SurfaceColor Color { get; init; }
    public required FontConfig.FontType TitleFontType { get; init; }
}
