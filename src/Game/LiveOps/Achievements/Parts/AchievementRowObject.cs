using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public enum AchievementRowState { Normal, Collectible, Collected, Locked }

/// <summary>One mission: what it asks for, how far the player is, and what it pays. A tap on a completed one claims it.</summary>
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
    public AchievementRowState CurrentState { get; private set; }
    public RewardData Prize { get; private set; } = new();

    public static AchievementRowState StateOf(AchievementConfig.Achievement mission) => mission switch
    {
        { IsClaimed: true } => AchievementRowState.Collected,
        { IsLocked: true } => AchievementRowState.Locked,
        { IsCompleted: true } => AchievementRowState.Collectible,
        _ => AchievementRowState.Normal,
    };

    public static string TextOf(AchievementConfig.Achievement mission, LocalizationManager texts) =>
        TextOf(mission.Type, mission.VarX, mission.VarY, texts);

    public static string TextOf(int type, long varX, long varY, LocalizationManager texts) =>
        texts.AchievementType($"{(EnumVariablesAchievements.Enums)type}", varX.ToKMB(), varY.ToKMB());

    public void SetData(AchievementConfig.Achievement mission, AchievementConfig config)
    {
        (Id, game) = (mission.Id, config);
        SetMissionText(mission);
        SetLeftIcon(mission.Type);
        SetReward(mission.Rewards, mission.TieredRewards);
        var (current, goal) = config.GetAchievementProgress(Id);
        SetProgressBar(current, goal, isWithCompletedText: IsCard);

        // The merchant's tokens stand where other games have their points.
        bool paysTokens = config.GameType == AchievementGameTypes.Merchant;
        long points = paysTokens ? Prize.ContainedRewards.FirstOrDefault()?.Value ?? 0 : mission.Points + mission.PassPoints;
        SetRightIcon(config.GameType);
        SetRightIconAmountText(points);
        PlacePrizes(hasRightSideIcon: points > 0, hasReward: !paysTokens);
        SetLockedText(config.GetAchievementOrder(Id), mission.IsCompleted);
        SetState(StateOf(mission));
        SetLockIcon(CurrentState == AchievementRowState.Collectible && (IsOfLaterDay(mission) || game.NeedsPurchase), IsOfLaterDay(mission));
    }

    public void SetProgressBar(float current, float total, bool isWithCompletedText)
    {
        progressBar.Value = total > 0 ? current / total : 0;
        progressBar.Text =
            isWithCompletedText && current >= total ? LocalizationManager.PopupGeneralCompleted() : $"{(long)current}/{(long)total}";
    }

    public void SetNotificationNew()
    {
        if (CurrentState == AchievementRowState.Normal) ShowBadge(LocalizationManager.PopupGeneralNew(), ButtonColor.Red);
    }

    public void OnButtonClickedClaim()
    {
        if (press is { IsEnded: false } || game.Find(Id) is not { IsCompleted: true } mission) return;
        Press(() => Claim(mission));
    }

    /// <summary>
    /// Accepts a tap while another claim is still shown. Returns an action that claims the tapped mission later, if it is still completed
    /// then. Null if the mission can't be claimed.
    /// </summary>
    public Action? ClaimLater()
    {
        if (CurrentState != AchievementRowState.Collectible || game.Find(Id) is not { IsClaimed: false, Id: var id }) return null;
        if (press is not { IsEnded: false }) Press(static () => { });
        return () =>
        {
            if (game.Find(id) is { IsCompleted: true } mission) Claim(mission);
        };
    }

    private void Press(Action atBottom) => press = NewSequence()
        .Append(button.ScaleTo(0.8f, PressSeconds))
        .AppendCall(atBottom)
        .Append(button.ScaleTo(1, PressSeconds));

    private void SetMissionText(AchievementConfig.Achievement mission) => textMission.Value = TextOf(mission, LocalizationManager);

    private void SetLeftIcon(int type) => leftIcon.Show(type, LocalizationManager);

    private void SetRightIcon(int gameType) => RightIcon.Source = MissionPictures.OfPoints(gameType);

    private void SetRightIconAmountText(long amount) => rightIconAmountText.Value = amount.ToKMB();

    private void SetReward(RewardData normal, RewardData tiered) => Prize = TieredRewardConfig.GetTieredReward(tiered, normal);

    /// <summary>
    /// Shows or hides a lock and a grey "Collect". If isPale is true, the prize is pale, because its day hasn't come. A prize that the
    /// player would have to buy first stays bright.
    /// </summary>
    private void SetLockIcon(bool isEnabled, bool isPale)
    {
        lockIcon.IsActive = isEnabled;
        if (isEnabled) ShowBadge(LocalizationManager.CollectibleCardsCollect(), ButtonColor.Grey);
        if (isEnabled && isPale) normalBackground.Alpha = UIRewardBackground.Alpha = notificationIcon.Alpha = Pale;
    }

    /// <summary>Names the mission to complete before this one opens or, with isCompleted, before its prize can be collected.</summary>
    private void SetLockedText(int number, bool isCompleted) => lockedText.Value = isCompleted
        ? LocalizationManager.DailyAchievementCollectAfter($"{number}")
        : LocalizationManager.DailyAchievementComplete($"{number}");

    private bool IsOfLaterDay(AchievementConfig.Achievement mission) =>
        game.GameType == AchievementGameTypes.Weekly && mission.Day > game.CurrentDay;

    private void Claim(AchievementConfig.Achievement mission)
    {
        var toasts = NotificationControllerLocator.ObjectHeld;
        if (IsOfLaterDay(mission)) toasts?.DisplayNotificationWeeklyAchievementClaim(mission.Day);
        else if (game.NeedsPurchase)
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
