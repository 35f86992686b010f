using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// The place where features ask for their rewards at the right moment, by a method or an event. Most rewards are shown first. Those that
/// the feature has already shown itself are collected at once.
/// </summary>
public sealed partial class PendingRewardsController : Asset
{
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public ChestRewards PendingChestRewards = null!;
    public IntVariable ContestGameType = null!;
    public BoolVariable IsQueueLeadingToWardrobe = null!, TrailIsFastForwarding = null!;

    [Hears("CheckTournamentEndPendingRewards")]
    public void CheckPendingRewardsTournamentEnd() => Show(Trigger.TournamentEndReward);

    [Hears("CheckTournamentEventMilestonePendingRewards")]
    public void CheckPendingRewardsTournamentMilestone() => Show(Trigger.TournamentMilestone);

    [Hears("CheckLiveEventPendingReward")]
    public void CheckPendingRewardsLiveEvent() => Show(Trigger.EventReward);

    [Hears("AnimationEndRewardCalendarClaim")]
    public void CheckPendingRewardsRewardCalendar() => Show(Trigger.Calendar);

    public void TournamentEnded() => Collect(Trigger.TournamentEndReward);
    public void CheckPendingRewardsWelcome() => Show(Trigger.WelcomeReward);
    public void CheckPendingRewardsKitchenLevelUp() => Show(Trigger.LevelUpReward);
    public void CheckPendingRewardsHeist() => Show(Trigger.HeistReward);

    [Hears("ResponseRedeemCode")]
    public void CheckPendingRewardsRedeemCode() => Show(Trigger.RedeemCode);

    public void CheckPendingRewardsPuzzleCompletion() => Show(Trigger.PuzzleCompleteReward);
    public void CheckPendingRewardsInviteFriend() => Show(Trigger.InviteFriendReward);
    public void CheckPendingRewardsGrandChefArenaEnd() => Show(Trigger.ArenaEndReward);
    public void CheckPendingRewardsShellGame() => Show(Trigger.ShellGameReward);
    public void CheckPendingRewardsRewardedAd() => Show(Trigger.RewardedAdVideoPack);
    public void CheckPendingRewardsRewardedAdVideoMania() => Show(Trigger.RewardedAdVideoMania);

    [Hears("OnClosedLuckySpinPurchase")]
    public void CheckPendingRewardsIAP() => Show(Trigger.IAP);

    [Hears("OnButtonClickedDailySpinCollect")]
    public void CheckPendingRewardsDailySpin() => Collect(Trigger.DailySpin, Trigger.PurchasedDailySpin);

    [Hears("RequestCollectPendingRewardFriendsMania")]
    public void CheckPendingRewardsFriendsMania() => Show(Trigger.FriendMania);

    public void CheckPendingRewardsLadderStep() => Collect(Trigger.LadderStep);
    public void CheckPendingRewardsLadderMilestone() => Collect(Trigger.LadderMilestone);

    [Hears("CheckPendingRewardsCollectibleCardDeckComplete")]
    public void CheckPendingRewardsCardDeckComplete() => Show(Trigger.CardDeckComplete);

    public void CheckPendingRewardsPiggyBank() => Show(Trigger.PiggyBank);

    [Hears("ResponseIAPCoinShopPurchase")]
    public void CheckPendingRewardsCoinShopIAP() => Collect(Trigger.CoinShopIAP);

    public void CheckPendingRewardsPartyGame() => Collect(Trigger.PartyGame, Trigger.PurchasedClaim);

    [Hears("ResponseCardCollectionUseStars")]
    public void CheckPendingRewardsCardExtraStars() => Collect(Trigger.CardExtraStars);

    [Hears("RequestCollectPendingRewardsTrailStepRewards")]
    public void CheckPendingRewardsTrailStepRewards() => Show(Trigger.TrailGameStepReward);

    /// <summary>Shows the prizes of the trail's milestones: one at each stop, but all together after a fast move.</summary>
    [Hears("RequestCollectPendingRewardsTrailMilestoneRewards")]
    public void CheckPendingRewardsOfTrailMove()
    {
        if (TrailIsFastForwarding.Value) CheckPendingRewardsTrailMilestoneRewards();
        else CheckPendingRewardsTrailMilestoneRewardsSingle();
    }

    public void CheckPendingRewardsTrailMilestoneRewards() => Show(Trigger.TrailGameMilestoneReward);

    [Hears("RequestCollectPendingRewardsTeamJoin")]
    public void CheckPendingRewardsTeamJoin() => Show(Trigger.TeamJoin);

    [Hears("RequestCollectPendingRewardsTeamCardHelp")]
    public void CheckPendingRewardsTeamCardHelp() => Show(Trigger.TeamCardHelp);

    public void CheckPendingRewardsPearlGameRewards() => Show(Trigger.PearlGameStep);
    public void CheckPendingRewardsCoinSlotEntryRewards() => Show(Trigger.CoinSlotEntry);
    public void CheckPendingRewardsCoinSlotMissionRewards() => Show(Trigger.CoinSlotMission);

    [Hears("ResponseFreePackClaim")]
    public void CheckPendingRewardsFreePackClaim() => Show(Trigger.DailyFreeOffer);

    public void CheckPendingRewardsTreasureTombRewards() => Show(Trigger.TreasureTombStep);

    [Hears("ResponseTeamTournamentPromotionClaim")]
    public void CheckPendingRewardsTeamChatReward() => Show(Trigger.TeamChatReward);

    public void CheckPendingRewardsRewardHunt() => Collect(Trigger.RewardHunt, Trigger.PurchasedClaim);

    [Hears("CheckPendingRewardsFriendsWheel")]
    public void CheckPendingRewardsFriendsWheel() => Show(Trigger.FriendsWheel);

    public void CheckPendingRewardsFriendsWheelMultiplier() => Collect(Trigger.FriendsWheelMultiplier);
    public void CheckPendingRewardsSeasonalAlbumCompleted() => Show(Trigger.SeasonalAlbumCompleted);
    public void CheckPendingRewardsAchievementColumnReward() => Show(Trigger.AchievementColumnReward);

    public void CheckPendingRewardsPassMilestone() =>
        PendingRewardsStateMachine.Display([Trigger.PassMilestoneReward, Trigger.PurchasedPassMilestone]);

    [Hears("ResponseTeamOfferClaim")]
    public void CheckPendingRewardsTeamOfferClaim() => Show(Trigger.TeamOfferGift);

    [Hears("CheckPendingRewardsTournamentMilestoneSingle")]
    public void CheckPendingRewardsTournamentMilestoneSingle() => ShowFirst(Trigger.TournamentMilestone);

    public void CheckPendingRewardsTrailMilestoneRewardsSingle() => ShowFirst(Trigger.TrailGameMilestoneReward);

    public void CheckPendingRewardsWardrobeRewardSingle() => ShowFirst(Trigger.WardrobeReward);

    /// <summary>Shows the arcade's prizes, and then the energy for the last tokens, if the player has finished the game.</summary>
    public void CheckPendingRewardsArcade()
    {
        PendingRewardsStateMachine.Display([Trigger.ArcadePrize, Trigger.ArcadeMilestone]);
        Show(Trigger.ArcadeTokenToEnergy);
    }

    public void CheckPendingRewardsContestEnd()
    {
        if (ContestGameType.Value == ContestConfig.CoinRace) Show(Trigger.ContestReward);
        else if (ContestGameType.Value == ContestConfig.ArenaOfPower) Show(Trigger.ContestReward2);
    }

    /// <summary>Shows all waiting rewards together, except those from the merchant.</summary>
    public void CheckAllTypesOfPendingRewards() =>
        PendingRewardsStateMachine.Display(Array.FindAll(Enum.GetValues<Trigger>(), static trigger => trigger != Trigger.Merchant));

    public void CheckAndQueuePendingRewardsForType(Trigger trigger) =>
        PendingRewardsStateMachine.AddPendingRewardsOfTypeToCollectionList(trigger);

    public bool HasKitchenAndShellgameReward() =>
        PlayerPendingRewards.Has(Trigger.LevelUpReward) && PlayerPendingRewards.Has(Trigger.ShellGameReward);

    public bool ContainsChestForPendingRewardType(Trigger trigger) =>
        PendingChestRewards.ChestRewardsList.Values.Any(chest => chest.RewardTrigger == (int)trigger);

    private void Show(Trigger trigger) => PendingRewardsStateMachine.ClearCheckListAndDisplayPendingRewardsForType(trigger);

    private void ShowFirst(Trigger trigger) => PendingRewardsStateMachine.Display([trigger], countOfEach: 1);

    private void Collect(params Trigger[] triggers) =>
        PendingRewardsStateMachine.ClearCheckListAndAutoCollectPendingRewardsForType(triggers);
}
