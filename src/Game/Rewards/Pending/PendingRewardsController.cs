using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.Rewards;

/// <summary>
/// Where features ask for their rewards when the moment has come: they call their entry, or it hears their event.
/// Most rewards are shown first; those that the feature has shown by itself are collected at once.
/// </summary>
public sealed partial class PendingRewardsController : Asset
{
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public ChestRewards PendingChestRewards = null!;
    public IntVariable PvPGameType = null!;
    public BoolVariable IsQueueLeadingToWardrobe = null!;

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
    public void CheckPendingRewardsDailySpin() => Collect(Trigger.DailySpin);

    [Hears("RequestCollectPendingRewardFriendsMania")]
    public void CheckPendingRewardsFriendsMania() => Show(Trigger.FriendMania);

    public void CheckPendingRewardsLadderStep() => Collect(Trigger.LadderStep);
    public void CheckPendingRewardsLadderMilestone() => Collect(Trigger.LadderMilestone);

    [Hears("CheckPendingRewardsCollectibleCardDeckComplete")]
    public void CheckPendingRewardsCardDeckComplete() => Show(Trigger.CardDeckComplete);

    public void CheckPendingRewardsPiggyBank() => Show(Trigger.PiggyBank);

    [Hears("ResponseIAPCoinShopPurchase")]
    public void CheckPendingRewardsCoinShopIAP() => Collect(Trigger.CoinShopIAP);

    public void CheckPendingRewardsTamberlyParty() => Collect(Trigger.TamberlyParty);

    [Hears("ResponseCardCollectionUseStars")]
    public void CheckPendingRewardsCardExtraStars() => Collect(Trigger.CardExtraStars);

    [Hears("RequestCollectPendingRewardsVizivUrizStepRewards")]
    public void CheckPendingRewardsVizivUrizStepRewards() => Show(Trigger.TrailGameStepReward);

    public void CheckPendingRewardsVizivUrizMilestoneRewards() => Show(Trigger.TrailGameMilestoneReward);

    [Hears("RequestCollectPendingRewardsTeamJoin")]
    public void CheckPendingRewardsTeamJoin() => Show(Trigger.TeamJoin);

    [Hears("RequestCollectPendingRewardsTeamCardHelp")]
    public void CheckPendingRewardsTeamCardHelp() => Show(Trigger.TeamCardHelp);

    public void CheckPendingRewardsPearlGameRewards() => Show(Trigger.PearlGameStep);
    public void CheckPendingRewardsMagicalSlotEntryRewards() => Show(Trigger.MagicalSlotEntry);
    public void CheckPendingRewardsMagicalSlotMissionRewards() => Show(Trigger.MagicalSlotMission);

    [Hears("ResponseFreePackClaim")]
    public void CheckPendingRewardsFreePackClaim() => Show(Trigger.DailyFreeOffer);

    public void CheckPendingRewardsEgyptianTreasureRewards() => Show(Trigger.EgyptianTreasureStep);

    [Hears("ResponseTeamTournamentPromotionClaim")]
    public void CheckPendingRewardsTeamChatReward() => Show(Trigger.TeamChatReward);

    public void CheckPendingRewardsRirodoDodi() => Collect(Trigger.RewardHunt);

    [Hears("CheckPendingRewardsCollectWithFriends")]
    public void CheckPendingRewardsCollectWithFriends() => Show(Trigger.CollectWithFriends);

    public void CheckPendingRewardsCollectWithFriendsMultiplier() => Collect(Trigger.CollectWithFriendsMultiplier);
    public void CheckPendingRewardsSeasonalAlbumCompleted() => Show(Trigger.SeasonalAlbumCompleted);
    public void CheckPendingRewardsAchievementColumnReward() => Show(Trigger.AchievementColumnReward);

    public void CheckPendingRewardsPassMilestone() =>
        PendingRewardsStateMachine.Display([Trigger.PassMilestoneReward, Trigger.PurchasedPassMilestone]);

    [Hears("ResponseTeamOfferClaim")]
    public void CheckPendingRewardsTeamOfferClaim() => Show(Trigger.TeamOfferGift);

    [Hears("CheckPendingRewardsTournamentMilestoneSingle")]
    public void CheckPendingRewardsTournamentMilestoneSingle() => ShowFirst(Trigger.TournamentMilestone);

    [Hears("RequestCollectPendingRewardsVizivUrizMilestoneRewards")]
    public void CheckPendingRewardsVizivUrizMilestoneRewardsSingle() => ShowFirst(Trigger.TrailGameMilestoneReward);

    public void CheckPendingRewardsWardrobeRewardSingle() => ShowFirst(Trigger.WardrobeReward);

    public void CheckPendingRewardsVivediDodovu() =>
        PendingRewardsStateMachine.Display([Trigger.VivediDodovuReward, Trigger.VivediDodovuMilestone]);

    public void CheckPendingRewardsPvPEnd()
    {
        if (PvPGameType.Value == PvPConfig.CoinRace) Show(Trigger.PvPReward);
        else if (PvPGameType.Value == PvPConfig.ArenaOfPower) Show(Trigger.PvPReward2);
    }

    /// <summary>Everything in one batch, except the merchant's.</summary>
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

    private void Collect(Trigger trigger) => PendingRewardsStateMachine.ClearCheckListAndAutoCollectPendingRewardsForType(trigger);
}
