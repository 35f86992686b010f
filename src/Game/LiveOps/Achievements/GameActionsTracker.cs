using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Raids;
using Bistro.Game.Slot;
using Bistro.Game.World;
using Bistro.Wire;
using static Bistro.Wire.EnumVariablesAchievements;
using static Bistro.Wire.EnumVariablesAchievements.Enums;

namespace Bistro.Game.LiveOps;

/// <summary>
/// Counts at once what the player does for missions and contests. The server counts the same, and its totals replace these. An event whose
/// name ends in "AchievementTrack" is raised only for an action that the server has granted.
/// </summary>
public sealed class GameActionsTracker : Component
{
    public Table<int, AchievementConfig> AchievementConfigs = null!;
    public Table<StringVariable, ContestConfig> ContestConfigs = null!;
    public CardRewards PendingCardRewardsToBeCollected = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public DailySpinData DailySpinData = null!;
    public CoinSlotConfig CoinSlotConfig = null!;
    public TournamentConfig TournamentConfig = null!;
    public BoolVariable IsPlayerSpinSuccess = null!, IsRequestedChestIsDefault = null!, PendingCardRewardsHasJoker = null!;
    public IntVariable BetMultiplier = null!, LateSpinBet = null!, TrailBetMultiplier = null!, PlayerDiamond = null!;
    public PlayerWallet PlayerWallet = null!;
    public GameEvent UpdateFloatingIconNotifications = null!, PlayerAchievementCompleted = null!;

    /// <summary>The step, from 1, on which the last run of the shell game or the eagle game has ended.</summary>
    public IntVariable TrackedRunResult = null!;

    private int CardCount => PendingCardRewardsToBeCollected.CardRewardsList.Count;

    [Hears("ResponseOpenPendingChest")]
    public void ReceivedCollectCardAction() => Count(Collect_X_Cards, CardCount - (PendingCardRewardsHasJoker.Value ? 1 : 0));

    /// <summary>Counts a card that comes without a chest: as a prize, from a friend or from the team.</summary>
    [Hears("CardAchievementTrack")]
    public void ReceivedCollectSingleCardAction() => Count(Collect_X_Cards);

    [Hears("ResponseJokerCardUsed")]
    public void ReceivedUseJokerCardAction() => Count(Collect_X_Cards, CardCount);

    [Hears("ResponseOpenPendingChest")]
    public void ReceivedOpenChestAction() => Count(Open_X_Chests, when: IsRequestedChestIsDefault.Value);

    [Hears("BuildActionAchievementTrack")]
    public void ReceivedBuildAction() => Count(Build_X_Times);

    [Hears("ResponseSpin")]
    public void ReceivedSpendEnergyAction() => Count(Spend_X_Energy, BetMultiplier.Value, when: IsPlayerSpinSuccess.Value);

    /// <summary>Counts a spin whose reply came so late that the reels had already stopped.</summary>
    [Hears("LateSpinAchievementTrack")]
    public void ReceivedLateSpinAction() => Count(Spend_X_Energy, LateSpinBet.Value);

    [Hears("ArcadeTokenAchievementTrack")]
    public void ReceivedSpendArcadeTokenAction() => Count(Spend_X_ArcadeToken);

    [Hears("WheelTokenAchievementTrack")]
    public void ReceivedSpendTokenWheelTokenAction() => Count(Spend_X_WheelToken);

    [Hears("TridentAchievementTrack")]
    public void ReceivedSpendTridentAction() => Count(Spend_X_Trident);

    [Hears("EgyptKeyAchievementTrack")]
    public void ReceivedSpendEgyptKeyAction() => Count(Spend_X_EgyptKey);

    [Hears("TrailItemAchievementTrack")]
    public void ReceivedSpendTrailItemAction() => Count(Spend_X_TrailItem, TrailBetMultiplier.Value);

    [Hears("PlantTokenAchievementTrack")]
    public void ReceivedPlantTokenSpentAction() => Count(Spend_X_PlantToken);

    [Hears("PlayerDiamondSpent")]
    public void ReceivedDiamondChange() => Count(Spend_X_Diamond, Math.Abs(PlayerDiamond.Value - PlayerDiamond.PreviousValue));

    [Hears("IAPValidationSucceeded")]
    public void ReceivedMakePurchaseAction() => Count(Make_X_Purchase);

    [Hears("AcceptedRewardAd")]
    public void ReceivedWatchAdAction() => Count(Watch_X_Ads);

    [Hears("DailyWheelAchievementTrack")]
    public void ReceivedSpinDailyWheelAction() => Count(SpinDailyWheel_X_Times, when: DailySpinData.IsClaimSuccess);

    [Hears("TournamentEndActionAchievementTrack")]
    public void ReceivedCompleteTournamentAction()
    {
        if (TournamentConfig.TypeOld != TournamentConfig.NoEndedTournament)
            RecordRun(TournamentTop_X_Repeat_Y, TournamentConfig.OldPlayerRank);
    }

    [Hears("EagleGameStepAchievementTrack")]
    public void ReceivedReachEagleGameStepAction() => RecordRun(EagleGameReachStep_X_Repeat_Y, TrackedRunResult.Value);

    [Hears("EagleGameCompletionAchievementTrack")]
    public void ReceivedCompleteEagleGameAction() => Count(CompleteEagleGame_X_Times);

    [Hears("ShellGameStepAchievementTrack")]
    public void ReceivedReachShellGameStepAction() => RecordRun(ShellGameReachStep_X_Repeat_Y, TrackedRunResult.Value);

    [Hears("ShellGameCompletionAchievementTrack")]
    public void ReceivedCompleteShellGameAction() => Count(CompleteShellGame_X_Times);

    [Hears("CoinSlotMissionAchievementTrack")]
    public void ReceivedReachCoinSlotMissionAction()
    {
        int missions = CoinSlotConfig.CurrentMissionIndex - CoinSlotConfig.PreviousMissionIndex;
        Count(CoinSlotReachMission_X, missions, when: missions > 0);
    }

    [Hears("CoinSlotCompletionAchievementTrack")]
    public void ReceivedCompleteCoinSlotAction() => Count(CompleteCoinSlot_X_Times);

    [Hears("TeamEnergyRequestAchievementTrack")]
    public void ReceivedTeamEnergyRequestSentAction() => Count(TeamAskEnergy_X_Times);

    [Hears("TeamCardRequestAchievementTrack")]
    public void ReceivedTeamCardRequestSentAction() => Count(TeamAskCard_X_Times);

    [Hears("SabotageActionAchievementTrack")]
    public void ReceivedMakeSabotageAction()
    {
        CountRaid(Sabotage_X_Times, isBoosted: ChefSkinPlayer.IsCurrentChefEagleAndBoostActive);
        foreach (var contest in ContestConfigs.Elements.Values)
            ContestProgressCheckOperation(contest, contest.GamePoints.Sabotage, PlayerWallet.CoinChange);
    }

    [Hears("HeistActionAchievementTrack")]
    public void ReceivedMakeHeistAction()
    {
        CountRaid(Heist_X_Times, isBoosted: ChefSkinPlayer.IsCurrentChefMonkeyAndBoostActive);
        foreach (var contest in ContestConfigs.Elements.Values)
            ContestProgressCheckOperation(contest, contest.GamePoints.Heist, PlayerWallet.CoinChange);
    }

    [Hears("PlayerCoinGained")]
    public void ReceivedCoinChange()
    {
        foreach (var contest in ContestConfigs.Elements.Values)
            ContestProgressCheckOperation(contest, contest.GamePoints.Coin, PlayerWallet.CoinChange);
    }

    public void CheckNotification(AchievementConfig game)
    {
        if (!game.HasPendingNotification) return;
        game.HasPendingNotification = false;
        PlayerAchievementCompleted.Raise();
    }

    public static void ContestProgressCheckOperation(ContestConfig contest, long multiplier, long coinChange)
    {
        if (contest is not { IsAvailable: true, Status: PlayerContestStatus.Playing, AwaitsSpin: false }) return;
        contest.Points += multiplier * coinChange;
        contest.HasProgression = true;
        if (contest.Points <= contest.CurrentPointGoalContest()) return;
        contest.HasCompletion = true;
        contest.SetWaitingStatus(false);
    }

    private void Count(Enums type, long amount = 1, bool when = true)
    {
        if (when) Track(game => game.IncrementAchievementAmountX(type, amount));
    }

    private void RecordRun(Enums type, long result) => Track(game => game.IncrementAchievementAmountY(type, result));

    private void CountRaid(Enums type, bool isBoosted) => Track(game =>
    {
        if (isBoosted) game.IncrementAchievementAmountX((Enums)TwinOf((int)type), BetMultiplier.Value);
        game.IncrementAchievementAmountX(type, BetMultiplier.Value);
    });

    private void Track(Action<AchievementConfig> advance)
    {
        foreach (var game in AchievementConfigs.Elements.Values)
        {
            if (game.IsAvailable) advance(game);
            CheckNotification(game);
        }
        UpdateFloatingIconNotifications.Raise();
    }
}
