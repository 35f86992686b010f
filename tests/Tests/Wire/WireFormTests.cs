using System.Text.Json;
using System.Text.Json.Serialization;
using Bistro.Wire;

namespace Bistro.Tests.Wire;

public class WireFormTests
{
    [Fact]
    public void AbsentAndNullValuesKeepTheirMeaning()
    {
        var spin = WireJson.Read<SpinPlayResponseV6>("""{"isSuccess":true,"reels":[0,1,2],"resultIndex":null,"unknown":5}""");
        Assert.Equal([0, 1, 2], spin.Reels);
        Assert.Equal(-1, spin.ResultIndex);
        Assert.Null(spin.Sabotage);

        var remote = WireJson.Read<RemoteConfig>("{}");
        Assert.True(remote.IsAdActive && remote.IsMetaButtonActive && remote.IsStoreCacheExpireActive);
        Assert.Equal((1, "A", "Default"), (remote.GameSpeed, remote.ShopDesignGroup, remote.Season));

        Assert.Equal(0, new RewardData().RewardTrigger);
        Assert.Null(WireJson.Read<RewardData>("""{"id":"x","rewards":[]}""").RewardTrigger);
    }

    [Fact]
    public void MessagesAreWrittenWithTheServersKeys()
    {
        Assert.Equal("""{"id":"a","rewardTrigger":2,"rewards":[{"name":"coin","value":5}]}""",
            WireJson.Write(new RewardData("a", 2, [new("coin", 5)])));
        Assert.Equal("""{"id":"a","reward_trigger":2,"value":[]}""",
            WireJson.Write(new GetPendingRewardDto { Id = "a", RewardTrigger = 2 }));
        Assert.Contains("\"refreshToken\":null", WireJson.Write(new GuestLoginRequest()));
        Assert.Contains("\"referrerId\":null", WireJson.Write(new TutorialDoneRequest()));
        Assert.Equal("{}", WireJson.Write(new PostWatchRequestBody()));
        Assert.Contains("\"segmentIAA\":\"x\"", WireJson.Write(new InitPlayerV5 { SegmentIAA = "x" }));
    }

    [Fact]
    public async Task NoRequestWaitsWhileAnAnswerIsPrepared()
    {
        var answering = Task.Run(() => WireJson.WriteAnswer(new LargeAnswer(new())));
        SlowConverter.Begun.Wait();
        try
        {
            await Task.Run(() => WireJson.Write(new SmallRequest(1))).WaitAsync(TimeSpan.FromSeconds(20));
        }
        finally
        {
            SlowConverter.MayEnd.Set();
        }
        Assert.Equal("""{"part":null}""", await answering);
    }

    [Theory]
    [InlineData("null")]
    [InlineData("""{"player":{"ads":{}},"state":{}}""")]
    [InlineData("""{"player":{},"config":{"restaurant":{"prices":{}},"chests":[]},"state":{}}""")]
    public void AnInitReplyWithoutItsRequiredSectionsIsRefused(string json) =>
        Assert.Throws<JsonException>(() => WireJson.Read<InitV5Dto>(json));

    [Fact]
    public void ABundleFindsItsRewardsByTheirExactNames()
    {
        var bundle = new RewardData("b", null,
            [new("coin", 100), new("energy", (1L << 32) + 5), new("coin", 50), new("Coin", 9), new("eagle_game", 1)]);
        Assert.Equal((100, 150, 5), (bundle.GetCoinReward(), bundle.GetTotalCoinReward(), bundle.GetEnergyReward()));
        Assert.Equal((1L << 32) + 5, bundle.GetTotalEnergyReward());
        Assert.Equal(1, bundle.GetChestType());
        Assert.Empty(bundle.GetChestRewards());
        Assert.True(bundle.ContainsMiniGameReward);
        Assert.False(bundle.ContainsDoubleMoveReward);
    }

    private sealed record SmallRequest(int Number);

    private sealed record LargeAnswer(SlowPart Part);

    [JsonConverter(typeof(SlowConverter))]
    private sealed class SlowPart;

    private sealed class SlowConverter : JsonConverter<SlowPart>
    {
        public static readonly ManualResetEventSlim Begun = new(), MayEnd = new();

        public SlowConverter()
        {
            Begun.Set();
            MayEnd.Wait();
        }

        public override SlowPart? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => null;

        public override void Write(Utf8JsonWriter writer, SlowPart value, JsonSerializerOptions options) => writer.WriteNullValue();
    }
}
