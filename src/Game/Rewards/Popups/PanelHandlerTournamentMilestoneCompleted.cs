using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Shows the rewards of a milestone, which rise out of a gift box. Tournaments, the calendar and the coin slot use it.</summary>
public sealed class PanelHandlerTournamentMilestoneCompleted : PanelHandlerRewardCompletion
{
    private const int GiftBoxSkins = 5;
    private const float TournamentSpeed = 1.6f, OpenAt = 0.5f, RewardsAt = 3.2f, ConfettiAt = 3.7f;

    /// <summary>Where the gift boxes are in the popup of the reward calendar.</summary>
    private static readonly float[] CalendarMilestonesX = [-97.5f, 0, 98.1f, 207.8f];

    public RewardCalendarConfig RewardCalendarConfig = null!;
    public TournamentConfig TournamentConfig = null!;
    public DesignConfigHolder DesignConfigHolderTournament = null!;
    public TournamentAnalytics TournamentAnalytics = null!;
    public CoinSlotConfig CoinSlotConfig = null!;
    public IntVariable CurrentGiftBoxSkinId = null!;
    public LocalizationManager LocalizationManager = null!;
    public AudioClip WinPopupSFX = null!, GiftBoxOpen = null!;

    private readonly Skeleton giftBox = new("RewardGiftBox") { Name = "GiftBox", Size = new(300, 300) };
    private readonly UIRewardBackground panelTournamentMilestone = new()
    {
        Position = YUp.Canvas(0, 130), Size = new(600, 400), HaloSkin = "Yellow",
    };
    private readonly Title titleText = new() { FontSize = 54 };
    private readonly Picture popupBanner = new();
    private readonly Particles confetti = Confetti.New();
    private Action animateRewardDisplay = static () => { };
    private Sequence? show;

    protected override bool ScaleAnimation => false;
    protected override bool FadeAnimation => true;

    public override void Prepare(Trigger trigger)
    {
        if (trigger == Trigger.Calendar) ModifyAsRewardCalendarMilestonePopup();
        else if (trigger == Trigger.CoinSlotMission) ModifyAsCoinSlotMilestonePopup();
        else ModifyAsTournamentMilestonePopup();
    }

    public void ModifyAsTournamentMilestonePopup()
    {
        var design = DesignConfigTournament.Of(DesignConfigHolderTournament, TournamentConfig.Type);
        design.SetMilestoneTitle(titleText);
        (popupBanner.Position, popupBanner.Size) = (design.MilestoneBannerAnchoredPosition, design.MilestoneBannerRectSize);
        titleText.Value = LocalizationManager.PopupTournamentName(TournamentConfig.LookOf(TournamentConfig.Type));
        popupBanner.Source = TournamentConfig.PictureOf(TournamentConfig.Type, "GiftboxPopup");
        TournamentAnalytics.TournamentMission();
        (popupBanner.IsActive, CurrentGiftBoxSkinId.Value, animateRewardDisplay) = (true, 2, GrowInPlace);
    }

    public void ModifyAsRewardCalendarMilestonePopup()
    {
        int index = Math.Max(0, RewardCalendarConfig.IndexOfCurrentMilestone);
        var place = YUp.Canvas(CalendarMilestonesX[Math.Min(index, CalendarMilestonesX.Length - 1)], 405.8f);
        (popupBanner.IsActive, CurrentGiftBoxSkinId.Value) = (false, index % GiftBoxSkins + 1);
        animateRewardDisplay = () => BringToMiddle(place, scale: 0.35f);
    }

    public void ModifyAsCoinSlotMilestonePopup()
    {
        // The index has moved on already, even after the last mission. If the event has ended meanwhile, it is 0.
        int finished = Math.Max(0, CoinSlotConfig.CurrentMissionIndex - 1);
        (popupBanner.IsActive, CurrentGiftBoxSkinId.Value) = (false, finished % GiftBoxSkins + 1);
        animateRewardDisplay = () => BringToMiddle(YUp.Canvas(125, -150), scale: 0.27f);
    }

    public override void SetRewardData(RewardData rewardData)
    {
        int count = rewardData.ContainedRewards.Count;
        panelTournamentMilestone.SetCellSize(count > 6 ? 80 : CellSizeFor(count));
        (panelTournamentMilestone.ColumnCount, panelTournamentMilestone.CellSpacing) =
            (count > 6 ? 5 : 3, new Vector2(count > 6 ? 24 : 48, 36));
        panelTournamentMilestone.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        panelTournamentMilestone.SetRewards(rewardData);
    }

    public override void ShowPanel()
    {
        base.ShowPanel();
        show?.Kill();
        (giftBox.Skin, giftBox.Animation) = (RewardLook.GiftBox(CurrentGiftBoxSkinId.Value).Skin, "");
        (panelTournamentMilestone.Scale, confetti.IsActive) = (Vector2.Zero, false);
        animateRewardDisplay();
    }

    public override void HidePanel()
    {
        show?.Kill();
        confetti.IsActive = false;
        base.HidePanel();
    }

    protected override SceneObject CreatePanel()
    {
        popupBanner.Children.Add(titleText);
        confetti.Position = YUp.Canvas(0, -120);
        return new SceneObject { RelativeSize = Vector2.One, Children = { giftBox, panelTournamentMilestone, popupBanner, confetti } };
    }

    private void GrowInPlace()
    {
        (giftBox.Position, giftBox.Scale) = (YUp.Canvas(0, -100), Vector2.One);
        Open(TournamentSpeed).Insert(0, giftBox.ScaleTo(1.5f, 0.5f / TournamentSpeed).Ease(Ease.OutQuad));
    }

    private void BringToMiddle(Vector2 start, float scale)
    {
        (giftBox.Position, giftBox.Scale) = (start, new Vector2(scale));
        Open(speed: 1)
            .Insert(OpenAt, giftBox.ScaleTo(1, 0.5f).Ease(Ease.OutQuad))
            .Insert(OpenAt, giftBox.MoveTo(Vector2.Zero, 0.25f).Ease(Ease.OutQuad))
            .Delay(0.5f);
    }

    private Sequence Open(float speed)
    {
        giftBox.Speed = speed;
        show = NewSequence()
            .Call(OpenAt, () => giftBox.Play("Open"))
            .Call(RewardsAt - 0.3f, () => AudioSourceHolder.PlaySFX(GiftBoxOpen))
            .Insert(RewardsAt, panelTournamentMilestone.ScaleTo(1, 0.5f / speed).Ease(Ease.OutQuad))
            .Insert(RewardsAt, giftBox.MoveTo(YUp.Canvas(0, -245), 0.5f / speed).Ease(Ease.OutQuad))
            .Call(ConfettiAt, Celebrate);
        show.TimeScale = speed;
        return show;
    }

    private void Celebrate()
    {
        giftBox.Animation = "Open_Loop";
        confetti.IsActive = true;
        AudioSourceHolder.PlaySFX(WinPopupSFX);
    }
}
