using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Asks the server which rewards wait, and collects them.</summary>
public sealed partial class WebPendingRewardManager : HttpClientBase
{
    public PlayerStateHandler PlayerStateHandler = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PendingRewards PlayerPendingRewards = null!, PlayerPendingRewardsToBeCollected = null!;
    public PendingMerchantRewards PendingMerchantRewards = null!;
    public IntListVariable PendingSkinRewardsToBeCollected = null!;
    public StringArrayVariable PendingRewardTypeListToPlayAnimation = null!;
    public RewardAnalytics RewardAnalytics = null!;
    public GameEvent CardAchievementTrack = null!, ResponseCollectPendingRewards = null!, ResponseGetAllPendingRewards = null!;

    [Hears("RequestGetAllPendingRewards")]
    public void RequestGetAllPendingRewards() => SendGetRequest("pending-rewards", 1, isSequential: true,
        LockUntilTaken<GetAllPendingRewardsResponseDto>(
            LockTypes.WebRequest, reply => PlayerPendingRewards.Set(reply.PendingRewards), ResponseGetAllPendingRewards));

    [Hears("RequestCollectPendingRewardsAllSelectedIds")]
    public void RequestPendingRewardsCollectAll()
    {
        var batch = PlayerPendingRewardsToBeCollected.List;
        if (batch.Count == 0) return;
        string body = WireJson.Write(new CollectManyPendingRewardsBody { RewardIds = batch.ConvertAll(static bundle => bundle.Id ?? "") });
        SendPostRequest("pending-rewards/collect-many", 3, body, isSequential: true,
            LockUntilTaken(LockTypes.WebRequest, PendingRewardsCollectAllResponse, ResponseCollectPendingRewards));
    }

    /// <summary>Gives the tutorial's prize for the first restaurant. The server has no reward for this.</summary>
    public void AddPendingEnergy50Reward()
    {
        RewardData[] prize = [new("TutorialLevelComplete", (int)Trigger.LevelUpReward, [new("energy", 50)])];
        PlayerPendingRewards.Set(prize);
        PlayerPendingRewardsToBeCollected.Set(prize);
        PendingRewardTypeListToPlayAnimation.Value = ["energy"];
        PendingRewardsStateMachine.AwaitLocalCollection(Trigger.LevelUpReward);
        ResponseCollectPendingRewards.Raise();
    }

    private void PendingRewardsCollectAllResponse(ServerReply reply)
    {
        var (names, skins) = (PendingRewardTypeListToPlayAnimation.Value, PendingSkinRewardsToBeCollected.Value);
        names.Clear();
        skins.Clear();
        var response = reply.Read<CollectManyByIdsResponseDto>();
        foreach (var result in response.Collect)
        {
            foreach (var item in result.Rewards)
            {
                if (item.Name != null && !names.Contains(item.Name)) names.Add(item.Name);
                if (item.Name == "skin") skins.Add((int)item.Value);
                if (item.Name == "card" && !CardId.FromRewardValue(item.Value).IsJoker) CardAchievementTrack.Raise();
            }
            foreach (var offer in result.Merchants ?? []) PendingMerchantRewards.Add(offer);
        }
        foreach (var bundle in PlayerPendingRewardsToBeCollected.List)
            PlayerStateHandler.PlayerWallet.Expect(bundle.RewardTrigger, bundle.ContainedRewards);
        PlayerStateHandler.Apply(response.State);
        RewardAnalytics.RewardCollected();
    }
}
