/*
 * Fetches the waiting chests and the contents of a chest to open, and shares them through
 * variables and events. Both requests start from an event and go through Ask, which passes the
 * reply to a handler. The list from the first request must be in place before a chest is opened,
 * because the second handler looks up the chest there to fill it.
 */
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Asks the server which chests wait, and lets it open them one by one.</summary>
public sealed class WebChestManager : HttpClientBase
{
    private const string ApiPath = "pending-chests";
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public ChestRewards PendingChestRewards = null!, PendingChestRewardsToBeCollected = null!;
    public CardRewards PendingCardRewardsToBeCollected = null!;
    public CardNews CardNews = null!;
    public BoolVariable PendingCardRewardsHasJoker = null!, PendingRewardsShouldDisplayJokerPopup = null!;
    public StringVariable ChestIdToOpen = null!;
    public IntVariable PlayerEnergy = null!;
    public GameEvent ResponseGetAllPendingChests = null!, ResponseOpenPendingChest = null!;

    [Hears("RequestChestAsPendingReward")]
    public void RequestGetAllPendingChests()
    {
        // Empties the old list first, so that no earlier chests remain to be collected if the
        // reply is broken.
        PendingChestRewardsToBeCollected.Set(null);
        Ask<List<PlayerChestDto>>(ApiPath, ResponseHandlerGetAllPendingChests, ResponseGetAllPendingChests);
    }

    [Hears("RequestOpenPendingChest")]
    public void RequestCollectPendingChestWithId()
    {
        // The id is read once and kept for the reply, as ChestIdToOpen can change while the
        // request is under way.
        string id = ChestIdToOpen.Value;
        // Clears the cards of the chest before, which would otherwise still be there after a
        // broken reply.
        TakeCards([]);
        Ask<ChestOpenResultV1Dto>($"{ApiPath}/{Uri.EscapeDataString(id)}/open",
            result => ResponseHandlerCollectPendingChestWithId(id, result), ResponseOpenPendingChest);
    }

    /// <summary>
    /// Sends a request. After a broken reply the response event is raised too, without chests or contents, as the stage waits for it.
    /// </summary>
    private void Ask<T>(string path, Action<T> take, GameEvent response) =>
        SendGetRequest(path, ApiVersion, isSequential: true, LockUntilTaken(LockTypes.WebRequest, take, response));

    private void ResponseHandlerGetAllPendingChests(List<PlayerChestDto> chests)
    {
        PendingChestRewards.Set(chests);
        PendingChestRewardsToBeCollected.Set(chests);
    }

    private void ResponseHandlerCollectPendingChestWithId(string chestId, ChestOpenResultV1Dto result)
    {
        foreach (var reward in result.Rewards)
            if (reward.Name == "energy") PlayerEnergy.ApplyChange((int)reward.Value);
        // If the chest isn't in the list, only this part is left out. Energy, cards and the
        // player's state are still taken over.
        if (PendingChestRewardsToBeCollected.ChestRewardsList.TryGetValue(chestId, out var chest))
        {
            chest.ContainedRewards.AddRange(result.Rewards);
            PlayerStateHandler.PlayerWallet.Expect(chest.RewardTrigger, result.Rewards);
        }
        TakeCards(result.Cards);
        CardNews.Note(result.Cards, result.CompletedDecks);
        PlayerStateHandler.Apply(result.State);
    }

    private void TakeCards(List<CollectedCardDto> cards)
    {
        PendingCardRewardsToBeCollected.Set(cards);
        PendingCardRewardsHasJoker.Value = cards.Exists(static card => card.Name == CardId.Joker);
        // Once true, this stays true here: a joker in the first chest still counts after a second
        // chest without one, while PendingCardRewardsHasJoker goes back to false.
        PendingRewardsShouldDisplayJokerPopup.Value |= PendingCardRewardsHasJoker.Value;
    }
}
