using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

/// <summary>
/// Draws from boards and wheels very often. Players pay for their turns, and all fields of a board look equally likely, as do all slices of
/// a wheel. So each must come about as often as the others.
/// </summary>
public class EvenOddsTests
{
    private const int DrawsPerField = 100;

    [Theory]
    [InlineData(EventKind.PartyGrid, 9)]
    [InlineData(EventKind.RewardHunt, 8)]
    [InlineData(EventKind.Arcade, 16)]
    [InlineData(EventKind.TokenWheel, 12)]
    [InlineData(EventKind.TokenWheel, 12, 11)]
    [InlineData(EventKind.Trail, 12)]
    public void EveryFieldIsAsLikelyAsItLooks(EventKind game, int fields, int day = 0)
    {
        using var player = new ServerPlayer(new() { Level = 12, Days = day, Events = [game] });
        int[] hits = new int[fields];
        for (int draw = 0; draw < fields * DrawsPerField; draw++)
        {
            player.Act(BeginAnew);
            hits[Draw(player, game)]++;
        }
        Assert.All(hits, count => Assert.InRange(count, DrawsPerField * 0.65, DrawsPerField * 1.35));
    }

    /// <summary>Removes the player from all events. With his next request he joins them as if they were new.</summary>
    private static void BeginAnew(Turn turn)
    {
        turn.Player.Events.Clear();
        turn.Player.Rewards = new();
    }

    private static int Draw(ServerPlayer player, EventKind game)
    {
        switch (game)
        {
            case EventKind.Arcade:
                var play = player.Get<ArcadeClaimResult>("arcade/claim", 1);
                return play.PickedRowIndex * 4 + play.PickedItemIndex;
            case EventKind.TokenWheel:
                return player.Post<TokenWheelSpinResponse>("token-wheel/spin", 1, "").RewardIndex!.Value;
            case EventKind.Trail:
                var spin = player.Post<TrailSpinResponse>("trail/spin", 1, new TrailSpinRequestBody(1));
                return spin.BonusHit?.Index ?? spin.OutcomeIndex;
            default:
                return player.Get<PlayerPartyGameClaimResult>("tamberly-party/claim", 1).PickedItemIndex;
        }
    }
}
