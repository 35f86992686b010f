using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public enum AchievementRowState { Normal, Collectible, Collected, Locked }

/// One mission: what it asks for, how far the player is, and what it pays. A tap on a completed one claims it.
public sealed partial class AchievementRowObject : Component
{
    private const float PressSeconds = 0.1f;

    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public TieredRewardConfig TieredRewardConfig = null!;
    public IntVariable ClaimedAchievementGameType = null!;
    public GameEvent RequestAchievementClaim = null!;

    private AchievementConfig game = null!;
    private Sequence? press;

    public long Id { get; private set; }
    public AchievementRowState State { get; private set; }
    public RewardData Prize { get; private set; } = new();

    public static AchievementRowState StateOf(AchievementConfig.Achievement mission) => mission switch
    {
        { IsClaimed: true } => AchievementRowState.Collected,
        { IsLocked: true } => AchievementRowState.Locked,
        { IsCompleted: true } => AchievementRowState.Collectible,
        _ => AchievementRowState.Normal,
    };

    public static string TextOf(AchievementConfig.Achievement mission, LocalizationManager texts) =>
        texts.AchievementType($"{(EnumVariablesAchievements.Enums)mission.Type}", mission.VarX.ToKMB(), mission.VarY.ToKMB());

    public void SetData(AchievementConfig.Achievement mission, AchievementConfig config)
    {
        (Id, game, Prize) = (mission.Id, config, TieredRewardConfig.GetTieredReward(mission.TieredRewards, mission.Rewards));
        (textMission.Value, leftIcon.Source) = (TextOf(mission, LocalizationManager), MissionPictures.OfAction(mission.Type));
        var (current, goal) = config.GetAchievementProgress(Id);
        SetProgressBar(current, goal, isWithCompletedText: IsCard);

        // The merchant's tokens stand where other games have their points.
        bool paysTokens = config.GameType == AchievementGameTypes.Merchant;
        long points = paysTokens ? Prize.ContainedRewards.FirstOrDefault()?.Value ?? 0 : mission.Points + mission.PassPoints;
        (RightIcon.Source, rightIconAmountText.Value) = (MissionPictures.OfPoints(config.GameType), points.ToKMB());
        PlacePrizes(hasRightSideIcon: points > 0, hasReward: !paysTokens);
        lockedText.Value = LocalizationManager.DailyAchievementComplete($"{config.GetAchievementOrder(Id)}");
        SetState(StateOf(mission));
        lockIcon.IsActive = State == AchievementRowState.Collectible && (IsOfLaterDay(mission) || NeedsPurchase);
    }

    public void SetProgressBar(float current, float total, bool isWithCompletedText)
    {
        progressBar.Value = total > 0 ? current / total : 0;
        progressBar.Text =
            isWithCompletedText && current >= total ? LocalizationManager.PopupGeneralCompleted() : $"{(long)current}/{(long)total}";
    }

    public void SetNotificationNew()
    {
        if (State == AchievementRowState.Normal) ShowBadge(LocalizationManager.PopupGeneralNew(), ButtonColor.Red);
    }

    public void OnButtonClickedClaim()
    {
        if (press is { IsEnded: false } || game.Find(Id) is not { IsCompleted: true } mission) return;
        press = NewSequence()
            .Append(button.ScaleTo(0.8f, PressSeconds))
            .AppendCall(() => Claim(mission))
            .Append(button.ScaleTo(1, PressSeconds));
    }

    /// The free track of the pass is open to all.
    private bool NeedsPurchase => game.IsBuyable && game.GameType != AchievementGameTypes.GoldenPass;

    private bool IsOfLaterDay(AchievementConfig.Achievement mission) =>
        game.GameType == AchievementGameTypes.Weekly && mission.Day > game.CurrentDay;

    private void Claim(AchievementConfig.Achievement mission)
    {
        var toasts = NotificationControllerLocator.ObjectHeld;
        if (IsOfLaterDay(mission)) toasts?.DisplayNotificationWeeklyAchievementClaim(mission.Day);
        else if (NeedsPurchase)
        {
            toasts?.DisplayNotificationProgressPackPurchase();
            lockIcon.ShakeLock();
        }
        else if (!mission.IsClaimed)
        {
            (ClaimedAchievementGameType.Value, game.ClaimedAchievementId) = (game.GameType, mission.Id);
            RequestAchievementClaim.Raise();
        }
    }
}
