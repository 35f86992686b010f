/*
 * Opens a chest by a button, either with made-up content or by asking for a pending chest.
 */
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

public sealed class ChestScene : FeatureScene
{
    protected override SceneObject[] Compose()
    {
        var chest = Canned(new TestChestOpening());
        // The combined action runs in order: the chest is filled before the event announces it.
        // Without canned answers, only the request is raised.
        var open = IsCanned ? chest.FillChestReward + Raises("ResponseGetAllPendingChests") : Raises("RequestChestAsPendingReward");
        return [Controls.Button("Open", WhenFree(open))];
    }
}

/// <summary>Makes up a chest with twelve cards. The first is a joker.</summary>
public sealed class TestChestOpening : Component
{
    private const int Cards = 12;

    public ChestRewards PendingChestRewardsToBeCollected = null!;
    public CardRewards PendingCardRewardsToBeCollected = null!;
    public BoolVariable PendingCardRewardsHasJoker = null!;

    public void FillChestReward()
    {
        // Type is 1 to 4, because Next leaves out 5.
        PendingChestRewardsToBeCollected.Set(
            [new() { Id = TestChestManager.ChestId, Type = Game.Random.Next(1, 5), RewardTrigger = (int)Trigger.IAP }]);
        var cards = PendingCardRewardsToBeCollected.CardRewardsList;
        // This is the shared list itself, so without clearing it, each opening would add to the
        // cards of the last.
        cards.Clear();
        for (int i = 0; i < Cards; i++) PendingCardRewardsToBeCollected.CreateAndAddNewCardReward();
        // The copy made by "with" has to be put back into the list. The flag below must agree with
        // this card.
        cards[0] = cards[0] with { Type = CardType.Joker };
        PendingCardRewardsHasJoker.Value = true;
    }
}
