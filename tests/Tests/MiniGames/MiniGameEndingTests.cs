using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Tests.Rewards;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

public sealed class MiniGameEndingTests : IDisposable
{
    private readonly RewardGame game = new(new() { Level = 5 });

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheCompletedPopupShowsEveryGameItsOwnWordsAndTreasureAndCanOnlyBeLeftByItsButton()
    {
        game.Asset<TrailConfig>().CurrentTrailType = 1;
        HashSet<string> words = [], treasures = [];
        foreach (string id in MiniGameIds.All.Append("unknown"))
        {
            game.Asset<StringVariable>("CompletedMiniGameId").Value = id;
            game.Open("ID_Popup_MiniGameCompleted");
            Assert.True(words.Add(game.TextOf("CompletedGame")));
            Assert.Equal(id is MiniGameIds.Arcade or MiniGameIds.TokenWheel or "unknown", game.TryFind("FinalRewards") != null);
            if (game.TryFind("Treasure") is Picture treasure) Assert.True(treasures.Add(treasure.Source));
            game.Popup<PanelHandlerMiniGameCompleted>().HidePanelInstant();
        }
        game.Open("ID_Popup_MiniGameCompleted");
        game.Tap("LeaveCompletedGame");
        game.Advance(0.5);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void EveryKindOfTokenIsRefundedUnderItsOwnPictureAndRate()
    {
        game.Asset<TrailConfig>("TrailConfig").CurrentTrailType = 2;
        (Trigger, string, string)[] kinds =
        [
            (Trigger.TridentToEnergy, "trident", ""), (Trigger.EgyptKeyToEnergy, "egypt_key", ""),
            (Trigger.ArcadeTokenToEnergy, "arcade_token", ""), (Trigger.TrailItemToEnergy, "trail_item", "_PR_2"),
            (Trigger.WheelTokenToEnergy, "wheel_token", ""),
        ];
        foreach (var (trigger, token, look) in kinds)
        {
            int energy = game.Asset<IntVariable>("PlayerEnergy").Value;
            int rate = Array.Find(Bistro.GameServer.Rewards.GameTokens.All, each => each.Name == token)!.Energy;
            game.Grant(trigger, new Bistro.Wire.RewardDataObject("energy", 14));
            game.Machine.ClearCheckListAndDisplayPendingRewardsForType(trigger);
            game.Advance(1);
            Assert.Contains($"Rewards_{token}{look}\"> = {rate} ", game.TextOf("RefundRate"));
            game.Claim();
            Assert.Equal(energy + 14, game.Asset<IntVariable>("PlayerEnergy").Value);
            Assert.False(game.IsLocked);
        }
    }
}
