/*
 * Runs the pass popup: three mission cards, a progress bar, the list of milestones and two
 * sub-popups for help and purchase. CreateContent builds the parts, and Fill sets them from the
 * config through SetPanelContent, which also serves as the refresh after a purchase or a claim.
 * When a mission claim is granted, the config is already ahead of the screen. OnAchievementClaim
 * therefore animates from the remembered previous progress to the config's, and only then
 * refreshes the rest.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>
/// The season's pass: three missions at a time give points, and each milestone has a free prize and one for those who bought it.
/// </summary>
public sealed class PanelHandlerGoldenPass : PanelHandlerAchievements
{
    private const int Columns = 3, PrizeColumns = 4;
    /// <summary>
    /// RowStep equals the height of a milestone row, so the rows follow without a gap. FillStep
    /// leaves 0.1 seconds between two fillings of the bar.
    /// </summary>
    private const float RowStep = 126, DurationProgressBar = 0.5f, FillStep = DurationProgressBar + 0.1f;
    /// <summary>
    /// A claimed card turns away from 0.8 to 1.1 seconds. FillAt is the moment when it has no
    /// width, and its mission can be swapped unseen.
    /// </summary>
    private const float FlipAt = 0.8f, FlipSeconds = 0.3f, FillAt = FlipAt + FlipSeconds;

    private readonly AchievementRowObject[] achievementMissions =
        [new() { IsCard = true }, new() { IsCard = true }, new() { IsCard = true }];

    /// <summary>The signs in the columns of the golden pass whose missions are all finished.</summary>
    private readonly Panel[] finishedMissions = [FinishedMission(), FinishedMission(), FinishedMission()];
    private readonly RowList<SeasonPassRowObject> achievementMilestones = new(RowStep) { Size = new(552, 460) };
    private readonly TimeLeft panelHandlerTimerMissions = new(type: TimerType.NewMissions) { Size = new(400, 44) };
    private readonly ProgressBar bar = new() { Size = new(420, 40) };
    private readonly Picture imageTokenTarget = new() { Source = "achievements/IconGoldenPass", Size = new(76) };
    private readonly Title milestoneNumber = new() { Size = new(70, 56), FontSize = 42 };
    private readonly PushButton unlockButton = new() { Name = "Unlock", Color = ButtonColor.Green, Size = new(230, 62) };
    private readonly Title paidTitle = new() { Size = new(230, 50), FontSize = 32 };
    private readonly PriceButton purchaseButton = new() { Anchor = Place.Bottom, Position = new(0, -96) };

    private readonly TimeLeft offerTimer = new(type: TimerType.EndsIn) { Anchor = Place.Top, Position = new(0, 206) };

    /// <summary>The prizes of the pass for a buyer: those that he gets at once, and those that he can still earn.</summary>
    private readonly UIRewardBackground paidPrizes = NewPrizes(), prizesInReach = NewPrizes();
    /// <summary>
    /// Created in CreateContent, so they must not be used before it has run.
    /// </summary>
    private SubPopup panelBaseInfoPopup = null!, panelBasePurchasePopup = null!;

    /// <summary>The progress that the golden pass's bar shows. While a claim is animated, it is still the progress from before.</summary>
    private int previousPoints, previousMilestoneIndex;

    protected override float Height => 1170;
    /// <summary>
    /// Opening the pass is enough to mark it as seen, even with missions left to claim.
    /// </summary>
    protected override bool CountsAsSeen => true;
    protected override bool ShowsCircle => true;

    /// <summary>
    /// The rows are read again from the config, so a button hidden by the tap comes back if the
    /// prize is still not listed as collected. With the popup out of sight, the closing event is
    /// raised instead, as for mission claims.
    /// </summary>
    [Hears("ResponsePassMilestoneClaim")]
    public void ObserveResponseMilestoneClaim()
    {
        if (IsVisible) SetMilestoneRows();
        else OnClosedAchievementsPanel.Raise();
    }

    [Hears("ResponseIAPPurchaseGoldenPass")]
    public void ObservePurchaseSuccess()
    {
        // The event alone is not enough: the config must say that the pass is paid before the paid
        // side is opened.
        if (!IsVisible || !Config.IsPaid) return;
        SetPanelContent();
        panelBasePurchasePopup.Hide();
    }

    protected override void CreateContent()
    {
        var texts = LocalizationManager;
        string title = paidTitle.Value = texts.AchievementTitle("golden_pass");
        var paidLine = ("achievements/IconGoldenPass", texts.AchievementText("PassInfo3"));
        panelBaseInfoPopup = new(title, [("achievements/IconDailyAchievement", texts.AchievementText("PassInfo1")),
            ("GiftBox", texts.AchievementText("PassInfo2")), paidLine]);
        panelBasePurchasePopup = new(title, 980, new Picture
        {
            Source = "achievements/IconGoldenPass", Anchor = Place.Top, Position = new(0, 112), Size = new(140),
        }, offerTimer, new Column
        {
            Position = new(0, -14), Size = new(460, 460), Spacing = 12,
            Children =
            {
                Tray(texts.AchievementText("PassReached"), paidPrizes), Tray(texts.AchievementText("PassInReach"), prizesInReach),
            },
        }, new Text
        {
            Value = texts.AchievementText("PassInfo3"), Anchor = Place.Bottom, Position = new(0, -204), Size = new(450, 90), FontSize = 26,
            Style = AchievementRowObject.Ink,
        }, purchaseButton);
        // They belong to PanelBase and not to the frame's content, because the base class looks
        // there for an open SubPopup when the back key is pressed.
        PanelBase.Children.Add(panelBaseInfoPopup, panelBasePurchasePopup);
        (unlockButton.Text, unlockButton.Clicked) = (texts.AchievementText("Unlock"), panelBasePurchasePopup.Show);
        Put(NewInfoButton(panelBaseInfoPopup.Show), 56, -234);
        // The columns are centred at -182, 0 and 182. Each card shares its place with a sign, and
        // SetAchievementMissionList shows at most one of the two.
        foreach (var (i, card) in achievementMissions.Index())
        {
            Put(finishedMissions[i], 374, (i - 1) * 182);
            Put(card, 374, (i - 1) * 182);
        }
        Put(panelHandlerTimerMissions, 526);
        Put(bar, 588);
        Put(imageTokenTarget, 586, -226);
        Put(milestoneNumber, 586, 244);
        var freeTitle = new Title { Value = texts.PopupGeneralFree(), Size = new(230, 50), FontSize = 32 };
        Put(freeTitle, 650, -152);
        Put(paidTitle, 650, 152);
        // Lies in the same place as paidTitle. SetPanelContent shows the button while the pass can
        // be bought, and the title otherwise.
        Put(unlockButton, 650, 152);
        Put(achievementMilestones, 916);
    }

    protected override void Fill()
    {
        (panelBaseInfoPopup.IsActive, panelBasePurchasePopup.IsActive) = (false, false);
        offerTimer.Countdown = Config.CountdownData;
        panelHandlerTimerMissions.Countdown = Config.CountdownDataEndOfTheDay;
        // After the last day no new missions come.
        panelHandlerTimerMissions.IsActive = Config.CountdownData.EndTime > Config.CountdownDataEndOfTheDay.EndTime;
        SetPanelContent();
        // Needs the rows filled by SetPanelContent, whose buttons tell where a prize waits. With 5
        // milestones reached and the first prize in row 2, the list starts at row 2, offset 252.
        // Without a prize it starts at the last reached row, 4. With none reached, the -1 is
        // clamped to the top.
        achievementMilestones.Offset = OffsetOf(Math.Min(FirstWithPrize(), Config.PassMilestoneIndex - 1));
    }

    protected override void CreateRowAnimation(Sequence show)
    {
        foreach (var (i, card) in achievementMissions.Index())
        {
            // No width but full height: the card starts edge-on, and Flip opens it.
            card.Object.Scale = Vector2.UnitY;
            show.Insert(EntranceDelay + 0.1 * i, Flip(card, isFaceUp: true));
        }
    }

    protected override void OnAchievementClaim(Sequence show)
    {
        // Falls back to the first card if none shows the claimed mission, so that the animation
        // still has a card to turn.
        var card = Array.Find(achievementMissions, card => card.Id == Config.ClaimedAchievementId) ?? achievementMissions[0];
        int current = Config.PassMilestoneIndex, advanced = current - previousMilestoneIndex;
        // The moment after the last filling. One new milestone means two fillings, at 1.1 and 1.7
        // seconds, so this is 1.1 + 0.6 * 2 = 2.3.
        float filledAt = FillAt + FillStep * (1 + advanced);
        // The new mission is set between the two flips, while the card is edge-on. The other order
        // would show the change.
        show.FlyPoints(card.RightIcon, imageTokenTarget, FlipAt, height: 1)
            .Insert(FlipAt, Flip(card, isFaceUp: false))
            .Call(FillAt, SetAchievementMissionList)
            .Insert(FillAt, Flip(card, isFaceUp: true));
        SetProgressBarValueAfterClaim(show);
        if (advanced > 0)
        {
            // Brings the milestone just reached to the top, then highlights the one below it once
            // the scrolling of 0.25 seconds is over.
            show.Call(filledAt, () => ScrollToMilestone(current - 1, 0.25f)).Call(filledAt + 0.25, () => FadeInMilestone(current));
        }
        // The full refresh must wait, because it opens the new claim buttons and overwrites the
        // previous progress. After a new milestone it comes later, to leave time for the scrolling
        // and the highlight.
        show.Call(filledAt + (advanced > 0 ? 0.9 : 0.4), SetPanelContent).AppendCall(card.SetNotificationNew);
    }

    private static Tween Flip(AchievementRowObject card, bool isFaceUp) =>
        card.Object.ScaleTo(isFaceUp ? Vector2.One : Vector2.UnitY, FlipSeconds).Ease(Ease.OutCirc);

    private static UIRewardBackground NewPrizes()
    {
        var grid = new UIRewardBackground { Position = new(0, 16), ColumnCount = PrizeColumns, CellSize = new(92), CellSpacing = new(16, 26) };
        grid.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        return grid;
    }

    /// <summary>
    /// ShowPaidPrizes later hides or resizes this tray as the parent of its grid.
    /// </summary>
    private static Panel Tray(string words, UIRewardBackground prizes)
    {
        var tray = OfferFrame.Tray(default, new(460, 170), prizes);
        tray.Children.Add(new Title { Value = words, Anchor = Place.Top, Position = new(0, 30), Size = new(430, 44), FontSize = 30 });
        return tray;
    }

    private static Panel FinishedMission() => new()
    {
        Color = AchievementRowObject.Done, Size = AchievementRowObject.CardSize, Radius = 22, EdgeDepth = 7, HasShadow = false, Alpha = 0.6f,
        Children = { new Picture { Source = "Check", Size = new(92) } },
    };

    /// <summary>
    /// Keeps the list within its ends. MaxOffset must not be negative, since Math.Clamp throws if
    /// the upper limit is below the lower one.
    /// </summary>
    private float OffsetOf(int milestone) => Math.Clamp(milestone * RowStep, 0, achievementMilestones.MaxOffset);

    private void ScrollToMilestone(int index, float duration) => achievementMilestones.ScrollTo(OffsetOf(index), duration);

    /// <summary>Highlights the next milestone, if there is one.</summary>
    private void FadeInMilestone(int index) => achievementMilestones.Rows.ElementAtOrDefault(index)?.UnlockRow();

    /// <summary>
    /// Counting the rows before the first prize gives its index, or the number of rows if no prize
    /// waits.
    /// </summary>
    private int FirstWithPrize() => achievementMilestones.Rows.TakeWhile(row => !row.HasPrizeToClaim).Count();

    private void SetPanelContent()
    {
        (unlockButton.IsActive, paidTitle.IsActive) = (Config.IsBuyable, !Config.IsBuyable);
        foreach (var product in UnboughtProducts) purchaseButton.ShowPrice(product);
        // The first tray covers the milestones already reached, which a buyer gets at once.
        ShowPaidPrizes(paidPrizes, ..Config.PassMilestoneIndex);
        // Math.Max keeps the end from falling before the start: with 5 reached and 4 in reach, the
        // range is 5..5 and the tray is hidden as empty.
        ShowPaidPrizes(prizesInReach, Config.PassMilestoneIndex..Math.Max(Config.PassMilestoneIndex, Config.PassMilestonesInReach));
        SetProgressBar();
        SetAchievementMissionList();
        SetMilestoneRows();
    }

    private void ShowPaidPrizes(UIRewardBackground grid, Range milestones)
    {
        // Milestones without a paid prize add nothing. More than four combined rewards need a
        // second line, so the tray grows from 170 to 290.
        var rewards = RewardRules.CombineRewards(
            Config.Milestones.Take(milestones).SelectMany(milestone => milestone.IAPRewards?.ContainedRewards ?? []));
        (grid.Parent!.IsActive, grid.Parent.Size) = (rewards.Count > 0, new(460, rewards.Count > PrizeColumns ? 290 : 170));
        grid.SetRewards(new(Config.ConfigId, null, rewards));
    }

    /// <summary>
    /// Makes the config's progress the starting point for the next claim. Run before a claim's
    /// animation is composed, it would leave that animation nothing to count.
    /// </summary>
    private void SetProgressBar()
    {
        bar.Color = Config.IsPaid ? ButtonColor.Gold : ButtonColor.Blue;
        (previousPoints, previousMilestoneIndex) = (Config.PassMilestonePoints, Config.PassMilestoneIndex);
        ShowPoints(previousMilestoneIndex, previousPoints);
    }

    private void SetAchievementMissionList()
    {
        bool isAllDone = Config.IsClaimedAllAchievements();
        // The config counts columns from 1, the arrays from 0.
        for (int column = 1; column <= Columns; column++)
        {
            var mission = Config.GetOpenPassAchievement(column);
            achievementMissions[column - 1].Object.IsActive = mission != null;
            // The sign marks a finished column only while another mission is still unclaimed. When
            // all are claimed, the signs go too and the timer moves up into their place.
            finishedMissions[column - 1].IsActive = mission == null && !isAllDone;
            if (mission != null) achievementMissions[column - 1].SetData(mission, Config);
        }
        panelHandlerTimerMissions.Position = new(0, isAllDone ? 390 : 526);
    }

    private void SetMilestoneRows()
    {
        // Comes first, because it creates missing rows and sets which ones Rows holds.
        achievementMilestones.SetCount(Config.Milestones.Count);
        foreach (var (i, row) in achievementMilestones.Rows.Index()) row.SetData(i);
    }

    /// <summary>Fills the golden pass's bar once for every milestone that was reached, and then up to the present points.</summary>
    private void SetProgressBarValueAfterClaim(Sequence show)
    {
        // Runs at least once, even without a new milestone. From milestone index 2 with 80 of 100
        // points to index 3 with 20, step 0 counts from 80 to 100 and step 1 from 0 to 20.
        for (int step = 0; previousMilestoneIndex + step <= Config.PassMilestoneIndex; step++)
        {
            int index = previousMilestoneIndex + step;
            long to = index < Config.PassMilestoneIndex ? Config.Milestones[index].PointGoal : Config.PassMilestonePoints;
            show.Insert(FillAt + FillStep * step, AnimateProgressBarWithDuration(from: step == 0 ? previousPoints : 0, to, index));
        }
    }

    /// <summary>
    /// The index is fixed for each filling, so the number and goal on screen belong to the
    /// milestone being filled, not to the config's present one.
    /// </summary>
    private Tween AnimateProgressBarWithDuration(long from, long to, int milestoneIndex) =>
        bar.Count(from, to, DurationProgressBar, points => ShowPoints(milestoneIndex, points));

    private void ShowPoints(int index, long points)
    {
        // Past the last milestone the number stays at the count: with 30 milestones, index 30
        // shows 30, not 31. No goal is found there, so the bar is full and has no text.
        milestoneNumber.Value = $"{Math.Min(index + 1, Config.Milestones.Count)}";
        (bar.Value, bar.Text) = Config.Milestones.ElementAtOrDefault(index) is { PointGoal: var goal }
            ? (FillShaping.Ratio(points, goal), $"{points}/{goal}")
            : (1, "");
    }
}
