/*
 * Decides when the live event's popup may open, fills it, and closes it once its content is out of
 * date. ShowPanel waits for the header picture and then lets Fill copy the state of
 * LiveEventConfig into the panel. Fill also remembers the event's id and whether the boost was on,
 * and CloseIfOutdated compares both with the current state after each reply.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>The live event at a glance: its grand prize, the next missions, and what the item pays on the reels.</summary>
public sealed partial class PanelHandlerLiveEventProgressInfo : PanelHandler
{
    private const int RowCount = 4;

    public LocalizationManager LocalizationManager = null!;
    public LiveEventConfig LiveEventConfig = null!;
    public LiveEventSpriteDataHolder LiveEventSpriteDataHolder = null!;
    public BoosterConfig BoosterConfigEventBlast = null!;
    public BoolVariable IsAutoSpinEnabled = null!;

    private string? shownEventId;
    private bool isEventBlastContentSet;
    private UIGenericInfoPanel info = null!;

    public override bool CheckQueueAvailability() => LiveEventConfig.HasCurrentMission;

    public override void ShowPanel()
    {
        // Checks the mission itself too, since Fill reads the last mission of the list and needs
        // at least one.
        if (IsAutoSpinEnabled.Value || LockStateController.IsPageTurning() || !LiveEventConfig.HasCurrentMission) return;
        ShowWhenReady(wait => wait.For(headerImage, LiveEventSpriteDataHolder.CurrentDesignConfigLiveEvent.AssetReferenceHeader), Fill);
    }

    public void OnButtonClickedInfo() => info.OnButtonClickedDisplayInfoPanel();

    public void CloseInfoPanelIfVisible() => info.CloseInfoPanelIfVisible();

    /// <summary>Closes the live event's popup when the prizes in it can't be won any more.</summary>
    [Hears("ResponseConfigBoosters"), Hears("ResponseConfigLiveEvent")]
    public void CloseIfOutdated()
    {
        // Compares with what Fill showed. If the boost ends while the popup is open, for example,
        // its rows still promise boost prizes, so the popup closes.
        bool isOtherEvent = !LiveEventConfig.HasCurrentMission || LiveEventConfig.ConfigId != shownEventId;
        if (IsVisible && (isOtherEvent || BoosterConfigEventBlast.IsAvailable != isEventBlastContentSet)) HidePanel();
    }

    private void Fill()
    {
        (shownEventId, isEventBlastContentSet) = (LiveEventConfig.ConfigId, BoosterConfigEventBlast.IsAvailable);
        // GetIndex turns a number beyond the known looks into 0, so an unknown event gets the
        // title that goes with the fallback look.
        frame.Title = LocalizationManager.PopupLiveEventTitle(LiveEventSpriteDataHolder.GetIndex());
        ShowLook(LiveEventSpriteDataHolder.CurrentDesignConfigLiveEvent, LiveEventSpriteDataHolder.IconBig);
        grandPrizeTitle.Value =
            LiveEventConfig.IsCompleted ? LocalizationManager.CompletedCheer() : LocalizationManager.TrailGameGrandPrize();
        // The grand prize is the last milestone of the last mission, whereas a row shows the first
        // milestone of its mission.
        uiRewardBackgroundGrandPrize.SetRewards(
            LiveEventSpriteDataHolder.FirstOf(LiveEventConfig.Missions[^1].Milestones.LastOrDefault()?.Rewards));
        FillRows();
        info.Hide();
        // A missing entry in SpinRewards shows as 0.
        foreach (var (i, text) in spinRewardTexts.Index()) text.Value = $"{LiveEventConfig.SpinRewards.ElementAtOrDefault(i)}";
    }

    /// <summary>Shows the current mission and the next ones, or the last four. Missions that the player has reached have a crown.</summary>
    private void FillRows()
    {
        var (missions, current) = (LiveEventConfig.Missions, LiveEventConfig.CurrentMissionIndex);
        // Stops early enough to fill all rows. Of 10 missions, current 4 shows 4 to 7, but current
        // 8 shows 6 to 9. With fewer than four missions it starts at 0, and the spare rows are
        // hidden.
        int first = Math.Clamp(current, 0, Math.Max(0, missions.Count - RowCount));
        foreach (var (i, row) in rows.Index())
        {
            row.IsActive = first + i < missions.Count;
            if (row.IsActive)
                row.Show(missions[first + i], isReached: first + i <= current, isEventBlastContentSet, LiveEventSpriteDataHolder.IconBig);
        }
        // Each row above the first adds 0.3, a little less than the distance between two rows.
        // With current 8 and first 6 the track stands at 0.6, and the last mission fills it
        // completely.
        track.Value = current == missions.Count - 1 ? 1 : (current - first) * 0.3f;
    }
}
