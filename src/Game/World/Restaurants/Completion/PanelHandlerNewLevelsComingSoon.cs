using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>Tells the player that he has built all restaurants. While a season of the arena runs, it says when the next begins.</summary>
public sealed class PanelHandlerNewLevelsComingSoon : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public ArenaConfig ArenaConfig = null!;
    public CountdownData CountdownDataGrandChef = null!;
    public GameEvent NewLevelsComingSoonClosed = null!;

    private readonly TimeLeft nextSeason = new() { Anchor = Place.Top, Position = new(0, 290) };
    private Notice notice = null!;

    public override void ShowPanel()
    {
        nextSeason.IsActive = ArenaConfig.IsActive;
        notice.Info = ArenaConfig.IsActive
            ? LocalizationManager.PopupGeneralSeasonBuiltInfo()
            : LocalizationManager.PopupGeneralComingSoonInfo();
        base.ShowPanel();
    }

    protected override void OnPanelPostClose() => NewLevelsComingSoonClosed.Raise();

    protected override SceneObject CreatePanel()
    {
        nextSeason.Countdown = CountdownDataGrandChef;
        notice = NewNotice();
        notice.Content.Children.Add(nextSeason);
        return notice;
    }

    private Notice NewNotice() => new()
    {
        Title = LocalizationManager.PopupGeneralComingSoonTitle(), Picture = "restaurant/ComingSoon", Closed = HidePanel,
        Button = { Text = LocalizationManager.PopupGeneralComingSoonButton(), Clicked = HidePanel },
    };
}
