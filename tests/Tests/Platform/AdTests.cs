using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.Tests.GameServer;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Platform;

public sealed class AdTests : IDisposable
{
    private readonly ServicesGame game = new();
    private readonly List<string> ends = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void AnAdThatIsWatchedCountsAndOneThatIsClosedOrBrokenDoesNot()
    {
        var button = Offer(AdPlacements.IapLadder);
        game.Asset<IntVariable>("CurrentLadderType").Value = 3;
        Assert.Equal((false, "Loading…"), (button.IsInteractable, button.Text));
        game.Advance(1.2);

        game.Choose("WatchAd");
        game.Advance(4);
        game.PressKey(Key.Back);
        Assert.Null(game.Asset<AdInfoVariable>("AdInfoInternal").Value);
        game.Advance(1);
        Assert.Contains("No video, no reward!", game.Asset<NotificationControllerLocator>().ObjectHeld!.Object.Words());
        game.Advance(1);

        game.Faults.Add(ServiceFault.AdShow);
        game.Choose("WatchAd");
        game.Faults.Clear();
        game.Advance(1);

        game.Choose("WatchAd");
        game.Advance(5);
        Assert.True(game.IsLocked);
        game.Choose("CloseAd");
        game.Advance(1);

        Assert.Equal(["missed", "missed", "watched"], ends);
        Assert.Equal((false, true), (game.IsLocked, button.IsInteractable));
        Assert.Equal("ladder_3", game.Asset<AdInfoVariable>("AdInfoInternal").Value!.Placement);
        Assert.Equal(
            "ad_started ad_failed ad_started ad_failed_display ad_started ad_impression ad_revenue ad_finished rewarded_shown_1".Split(' '),
            game.Journal.Select(entry => entry.Name).Where(name => name.StartsWith("ad_") || name.StartsWith("rewarded")));
    }

    [Fact]
    public void AnAdThatIsBrokenOffIsNotPaid()
    {
        game.StartAsGuest();
        int energy = game.Energy;
        game.Asset<EnumVariableHolderAdUnitPlacement>().SetCurrentVideoPack();
        game.Raise("ShowRewardedAd");
        game.Advance(3);
        Assert.Single(game.Journal, entry => entry.Name == "ad_started");
        game.StartAsGuest();
        Assert.Equal((energy, 0), (game.Energy, game.Asset<VideoPackConfig>().Count));
    }

    [Fact]
    public void WithoutAnAdTheRequestIsRejectedAndLoadsComeEverMoreRarely()
    {
        game.Faults.Add(ServiceFault.AdLoad);
        var starts = new List<double>();
        new GameEventListener(game.Asset<GameEvent>("RewardedAdLoadingStarted"), () => starts.Add(game.Host.Time.Now)).Enable();
        var rejected = game.Hear("RejectedRewardAd");
        game.Put(new MaxManager());
        game.Advance(200);
        game.Raise("ShowRewardedAd");

        Assert.Equal([2, 4, 8, 16, 32, 64, 64], starts.Zip(starts.Skip(1), (first, next) => (int)(next - first) - 1));
        Assert.Equal((1, false), (rejected.Count, game.IsLocked));
        Assert.Single(game.Reported("rewarded_placement_error"));
    }

    [Fact]
    public void TheServerPaysOnlyWhatIsOnOfferAndNoMoreThanADayAllows()
    {
        using var player = new ServerPlayer();
        Assert.False(Watch("no_such_place").IsCallbackSuccess);
        Assert.False(Watch(AdPlacements.EnergyGrind).IsPaid);
        var replies = Enumerable.Range(0, 6).Select(_ => Watch(AdPlacements.VideoPack)).ToList();

        Assert.Equal([true, true, true, true, true, false], replies.Select(reply => reply.IsCallbackSuccess));
        var last = replies[^1];
        var offers = last.AdConfig!;
        Assert.Equal((5, false, true), (offers.CountTotal, offers.VideoPackConfig.IsAvailable, offers.CoinShopPlacementConfig.IsAvailable));
        Assert.Equal(5, last.State!.PendingRewards!.Count(reward => reward.RewardTrigger == 11));

        player.Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal(1, Watch(AdPlacements.VideoPack).AdConfig!.VideoPackConfig.Count);
        Assert.Equal(6, player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "device" }).TotalRewardedAds);

        AdWatchResponse Watch(string placement) =>
            WireJson.Read<AdWatchResponse>(player.Send("POST", AdPlacements.AdWatchUrlForPlacementId(placement), 1, "{}").Body);
    }

    [Fact]
    public void AnOfferThatHasEndedKeepsWhatWasKnownOfIt()
    {
        var reader = game.Asset<AdConfigReader>();
        reader.CheckAndParseAdConfig(new AdConfigV2Dto
        {
            HeistRecoverConfig = { IsAvailable = true, Thief = new() { FullName = "Rex" }, Rewards = [new("coin", 100), new("coin", 300)] },
            SabotageRecoverConfig = { IsAvailable = true, Structure = "farm" },
        });
        reader.CheckAndParseAdConfig(new AdConfigV2Dto
        {
            CoinShopPlacementConfig = { Rewards = [new("coin", 5_000_000_000), new("coin", 1)] },
        });

        var heist = reader.HeistRecoverConfig;
        Assert.Equal((false, "Rex", 300), (heist.IsAvailable, heist.OffensivePlayerFullName, heist.RecoverAmount));
        Assert.Equal("farm", reader.SabotageRecoverConfig.Structure);
        Assert.Equal(5_000_000_000, reader.CoinShopPlacementConfig.Rewards["coin"]);
    }

    [Fact]
    public void AServerThatSwitchesAdsOffOffersNone()
    {
        var button = Offer(AdPlacements.VideoPack);
        game.Advance(2);
        Assert.True(button.IsInteractable);
        game.Asset<RemoteConfigReader>().SetSwitches(new() { IsAdActive = false });
        var reader = game.Asset<AdConfigReader>();
        reader.CheckAndParseAdConfig(new() { VideoPackConfig = { IsAvailable = true }, DailySpinConfig = { IsAvailable = true } });
        game.Advance(0.1);
        Assert.False(button.IsInteractable || reader.VideoPackConfig.IsAvailable || reader.DailySpinData.IsAdSpinAvailable);
    }

    private WatchAdButton Offer(string placement)
    {
        game.Show(new PopupLayer());
        game.Put(new MaxManager());
        return game.Show(new WatchAdButton
        {
            Placement = placement, Size = new(300, 100), Watched = () => ends.Add("watched"), Missed = () => ends.Add("missed"),
        });
    }
}
