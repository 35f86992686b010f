/*
 * Shows one pass milestone and turns taps on its claim buttons into requests. Layout joins the
 * parts and the click handlers, and SetData, called by the pass popup for each row, then sets what
 * is visible from the config. A tap goes through Claim, which hides the button, flies the prizes,
 * writes the milestone, side and game into shared variables and raises the request event. The row
 * doesn't store the result: the next SetData reads it from the config.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>One milestone of the golden pass: its number, with the free prize on the left and the paid one on the right.</summary>
public sealed class SeasonPassRowObject : Component
{
    public LocalizationManager LocalizationManager = null!;
    public AchievementConfig GoldenPassConfig = null!;
    public LongVariable ClaimedMilestoneId = null!;
    public IntVariable ClaimedMilestoneType = null!, ClaimedAchievementGameType = null!;
    public GameEvent RequestPassMilestoneClaim = null!;

    /// <summary>
    /// The centres at -152 and 152 leave a gap of 72 between the tracks, since each is 232 wide
    /// (152 - 116 = 36 on each side). The medal, 58 wide, sits in that gap.
    /// </summary>
    private readonly Track free = new("ClaimFree", ButtonColor.Blue, x: -152), paid = new("ClaimPaid", ButtonColor.Gold, x: 152);
    private readonly Panel backgroundImageFront =
        new() { Color = AchievementRowObject.Ready, Size = new(550, 126), Radius = 26, EdgeDepth = 0, HasShadow = false };
    private readonly Panel medal = new() { Size = new(58, 62), Radius = 28, EdgeDepth = 5, HasShadow = false };
    private readonly Text textMilestoneNumber = new() { Position = new(0, -3), Size = new(46, 44), FontSize = 28, MaxLines = 1 };
    private readonly Picture imageLock = new() { Name = "Lock", Source = "Lock", Position = new(236, -30), Size = new(46) };
    /// <summary>
    /// Set by SetData and sent by Claim, so a tap refers to the milestone that the row showed last.
    /// </summary>
    private long milestoneId;

    /// <summary>
    /// Read from the buttons, so it holds only after SetData, and it loses a side as soon as that
    /// side is tapped.
    /// </summary>
    public bool HasPrizeToClaim => free.Claim.IsActive || paid.Claim.IsActive;

    public void SetData(int index)
    {
        var (pass, milestone) = (GoldenPassConfig, GoldenPassConfig.Milestones[index]);
        // A milestone without an entry matches neither pattern below, so both of its sides count
        // as not collected.
        var claimed = pass.PlayerClaimedPassMilestones.GetValueOrDefault(milestoneId = milestone.Id);
        // PassMilestoneIndex is the number of milestones reached: at 3, rows 0 to 2 are reached
        // and row 3 is the next one, which gets the highlight.
        bool isReached = index < pass.PassMilestoneIndex;
        free.Show(milestone.Rewards, isReached, claimed is { IsFreeCollected: true });
        paid.Show(milestone.IAPRewards, isReached && pass.IsPaid, claimed is { IsPaidCollected: true });
        (imageLock.IsActive, backgroundImageFront.IsActive) = (!pass.IsPaid, index == pass.PassMilestoneIndex);
        // Reads the highlight that was set just above, so the two steps must keep this order.
        medal.Color = isReached ? ButtonColor.Green : backgroundImageFront.IsActive ? PanelColor.Orange : ButtonColor.Grey;
        (textMilestoneNumber.Value, textMilestoneNumber.Style) = ($"{index + 1}", medal.Color.TextStyle);
    }

    /// <summary>Highlights this milestone as the next one to reach.</summary>
    public void UnlockRow()
    {
        (backgroundImageFront.IsActive, backgroundImageFront.Alpha) = (true, 0);
        // Fades in from the zero alpha set above. The medal keeps its colour until SetData runs
        // again.
        backgroundImageFront.FadeTo(1, 0.25f);
    }

    public void OnButtonClickedFree() => Claim(free, ClaimedPassMilestone.Free);

    public void OnButtonClickedPaid() => Claim(paid, ClaimedPassMilestone.Paid);

    protected override void Layout()
    {
        Object.Size = backgroundImageFront.Size;
        free.Claim.Text = paid.Claim.Text = LocalizationManager.PopupClaimButton();
        (free.Claim.Clicked, paid.Claim.Clicked) = (OnButtonClickedFree, OnButtonClickedPaid);
        medal.Children.Add(textMilestoneNumber);
        Object.Children.Add(backgroundImageFront, free, paid, medal, imageLock);
    }

    private void Claim(Track track, int rewardType)
    {
        // Hidden before the request goes out, so that a second tap cannot claim the same prize
        // while the reply is pending.
        track.Claim.IsActive = false;
        track.PlaySound("AchievementClaim");

        // The copies fly outside the list, which would cut them off at its edge.
        foreach (var item in track.Prize.Items) item.CloneRewardAndAnimate(Object.Parent!.Parent!.Parent!);
        // The event carries no arguments, so all three variables must be written before it is
        // raised.
        ClaimedMilestoneId.Value = milestoneId;
        ClaimedMilestoneType.Value = rewardType;
        ClaimedAchievementGameType.Value = GoldenPassConfig.GameType;
        RequestPassMilestoneClaim.Raise();
    }

    private sealed class Track : Panel
    {
        private readonly Picture tick = new() { Source = "Check", Position = new(56, -6), Size = new(58) };

        public Track(string name, SurfaceColor color, float x)
        {
            Color = color;
            Position = new(x, 0);
            Size = new(232, 114);
            Radius = 22;
            EdgeDepth = 7;
            HasShadow = false;
            Claim.Name = name;
            Children.Add(Prize, tick, Claim);
        }

        public UIRewardBackground Prize { get; } = new() { Size = new(134) };
        public PushButton Claim { get; } = new() { Position = new(50, -4), Size = new(116, 58) };

        /// <summary>
        /// A closed side shows its prize alone in the middle. An open one moves it to -60 and shows
        /// the button, or the tick over a faded prize once it is collected. A collected prize on a
        /// closed side gets no tick.
        /// </summary>
        public void Show(RewardData? prize, bool isOpen, bool isCollected)
        {
            Prize.ShowPrize(prize);
            (Claim.IsActive, tick.IsActive) = (isOpen && !isCollected, isOpen && isCollected);
            (Prize.Position, Prize.Alpha) = (new(isOpen ? -60 : 0, -8), tick.IsActive ? 0.55f : 1);
        }
    }
}
