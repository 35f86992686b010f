using Bistro.Engine;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Tests.Rewards;

/// <summary>
/// Tests in which order waiting rewards are collected. The tests themselves answer each step, in place of
/// the features that would show the rewards.
/// </summary>
public sealed class StateMachineTests : IDisposable
{
    private const string Done = RewardGame.BatchDone, Shown = "DisplayQueuedPendingRewardsEvent";
    private const string Collect = "RequestCollectPendingRewardsAllSelectedIds", Collected = "ResponseCollectPendingRewards";

    private readonly TestGame game = new();
    private readonly List<string> heard;

    public StateMachineTests()
    {
        // Keeps the popup with the rewards away, as there is no screen for it.
        foreach (var listener in game.Asset<GameEvent>(Shown).EventListeners.ToArray()) listener.Disable();
        heard = game.Hear(Done, Shown, Collect, "PlayRewardParticleAnimationOnPendingRewardsCollected", "RequestChestAsPendingReward",
            "DisplayChefSkinWonPanel", "DisplayCollectibleCardWon", "DisplayCollectibleCardsJokerWon", "RequestRestaurantConfig",
            "RequestBoosterConfig", "StartAnimationCoinCraze", "RequestShellGameAsPendingReward", "RequestEagleGameAsPendingReward",
            "PendingRewardCollectionQueueCompleted");
    }

    private PendingRewardsStateMachine Machine => game.Asset<PendingRewardsStateMachine>();
    private Trigger Current => (Trigger)game.Asset<IntVariable>("TriggeredPendingRewardAnimationType").Value;

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheStepsComeInTheirOrderAndStrayAnswersSkipNone()
    {
        Pend(Trigger.IAP, "bet_blast", "coin_craze", "village_mania", "joker", "card", "skin", "coin");
        Machine.PendingChestRewards.Set([new() { Id = "never opened" }]);
        Machine.ClearCheckListAndAutoCollectPendingRewardsForType(Trigger.IAP);

        (string Asked, string Answer)[] steps =
        [
            (Collect, Collected), ("PlayRewardParticleAnimationOnPendingRewardsCollected", "AnimationEndPendingRewardParticles"),
            ("RequestChestAsPendingReward", "ChestOpeningPhaseEnded"), ("DisplayChefSkinWonPanel", "ChefSkinWonPanelClosed"),
            ("DisplayCollectibleCardWon", "PopupAnimationPhaseEnded"), ("DisplayCollectibleCardsJokerWon", "PopupAnimationPhaseEnded"),
            ("RequestRestaurantConfig", "ResponseRestaurantConfig"), ("RequestBoosterConfig", "ResponseConfigBoosters"),
            ("RequestBoosterConfig", "ResponseConfigBoosters"), ("StartAnimationCoinCraze", "AnimationEndCoinCraze"),
            ("RequestBoosterConfig", "ResponseConfigBoosters"),
        ];
        foreach (var (asked, answer) in steps)
        {
            foreach (var other in steps.Where(step => step.Answer != answer)) game.Raise(other.Answer);
            Expect(asked);
            game.Raise(answer);
        }
        Expect(Done);
        Assert.Equal("5_7", Machine.SelectedCardId.Value);
        Assert.Equal(507, Machine.SelectedSkinId.Value);
    }

    [Fact]
    public void WhatAMiniGameWinsIsCollectedBeforeTheBatchGoesOn()
    {
        Pend(Trigger.EventReward, "shell_game", "eagle_game");
        Machine.ClearCheckListAndAutoCollectPendingRewardsForType(Trigger.EventReward);
        game.Raise(Collected);
        Expect(Collect, "RequestShellGameAsPendingReward");

        // Something is bought within the mini-game.
        Pend(Trigger.IAP, "emote");
        Machine.ClearCheckListAndDisplayPendingRewardsForType(Trigger.IAP);
        Claim();
        Expect(Shown, Collect, Done);

        Pend(Trigger.ShellGameReward, "emote");
        Machine.ReceivedShellGameEnd();
        Claim();
        Expect(Shown, Collect, "RequestEagleGameAsPendingReward");

        game.Raise("MinigameQueueCancellation");
        Expect(Done);
        Assert.True(Machine.IsIdle);
    }

    [Fact]
    public void ACompletedDeckGoesBeforeTheRestOfTheQueue()
    {
        var queue = game.Put(new PendingRewardsQueueManager());
        Pend(Trigger.WelcomeReward, "emote");
        Pend(Trigger.IAP, "emote");
        queue.SetFirstLoginPendingRewardQueue();
        Pend(Trigger.CardDeckComplete, "emote");

        Assert.Equal([Trigger.WelcomeReward, Trigger.CardDeckComplete, Trigger.IAP], ClaimAll(() => queue.IsActive));
        Assert.Single(heard, "PendingRewardCollectionQueueCompleted");
    }

    [Theory]
    [InlineData("StartAchievementPendingRewardQueue", false, 54, 68, 56)]
    [InlineData("CheckTeamTournamentEndPendingRewardsQueue", false, 58, 57)]
    [InlineData("StartLevelUpPendingRewardsQueue", true, 2, 66)]
    [InlineData("FirstTimeSceneOpeningPassedTutorial", true, 2, 54, 56, 66, 1001)]
    public void AQueueShowsItsTriggersInItsOrder(string start, bool announcesEnd, params int[] expected)
    {
        var queue = game.Put(new PendingRewardsQueueManager());
        AssertShown(start, () => queue.IsActive, announcesEnd, expected);
    }

    [Fact]
    public void ThePlainQueueLeavesNothingOut()
    {
        var queue = game.Put(new GenericQueueManager());
        AssertShown("FirstTimeSceneOpeningPassedTutorial", () => queue.IsActive, announcesEnd: true, 0, 2, 54, 56, 57, 58, 66, 68, 1001);
    }

    private void AssertShown(string start, Func<bool> isActive, bool announcesEnd, params int[] expected)
    {
        foreach (int trigger in new[] { 1001, 68, 66, 58, 57, 56, 54, 2, 0 }) Pend((Trigger)trigger, "emote");

        game.Raise(start);
        game.Raise("StartArcadePendingRewardQueue");

        Assert.Equal(expected, ClaimAll(isActive).Select(trigger => (int)trigger));
        Assert.Equal(announcesEnd, heard.Contains("PendingRewardCollectionQueueCompleted"));
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void AQueueWhoseBatchEndsWhileItIsPausedGoesOnAfterwards()
    {
        var queue = game.Put(new PendingRewardsQueueManager());
        Pend(Trigger.LevelUpReward, "emote");
        Pend(Trigger.VillageMasterReward, "emote");
        queue.StartLevelUpPendingRewardsQueue();
        queue.ObserveRewardRelatedPopupDisplayed();
        Claim();
        Assert.Equal(Trigger.LevelUpReward, Current);

        queue.ObserveReturnFromRewardRelatedPopup();
        Assert.Equal(Trigger.VillageMasterReward, Current);
    }

    private void Pend(Trigger trigger, params string[] names) =>
        Machine.PlayerPendingRewards.List.Add(new($"{trigger}", (int)trigger, [.. names.Select(name => new RewardDataObject(name, 507))]));

    private void Claim()
    {
        Machine.StartPendingRewardsCollection();
        Machine.PlayerPendingRewards.List.RemoveAll(Machine.PlayerPendingRewardsToBeCollected.List.Contains);
        game.Raise(Collected);
    }

    private List<Trigger> ClaimAll(Func<bool> isActive)
    {
        var shown = new List<Trigger>();
        while (isActive() && shown.Count < 20)
        {
            shown.Add(Current);
            Claim();
        }
        return shown;
    }

    private void Expect(params string[] events)
    {
        Assert.Equal(events, heard);
        heard.Clear();
    }
}
