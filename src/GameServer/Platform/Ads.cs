using Bistro.Wire;

namespace Bistro.GameServer.Platform;

public sealed class AdRecord
{
    public int Total { get; set; }

    /// <summary>The day for which WatchedThatDay counts the ads of each placement.</summary>
    public int Day { get; set; }
    public Dictionary<string, int> WatchedThatDay { get; set; } = [];
}

/// <summary>An ad that the player can watch for a reward: when it is offered, and what the player gets.</summary>
public sealed class AdOffer
{
    /// <summary>Whether the ad is offered now. The limit of ads in a day is checked separately.</summary>
    public Func<Turn, bool> IsOnOffer { get; init; } = static _ => true;

    /// <summary>
    /// Adds the prize and other details to what the client learns about this ad. Its name and availability are already there.
    /// </summary>
    public Action<Turn, AdConfigV2Dto>? Describe { get; init; }

    /// <summary>Gives the reward and returns the reply, or null to refuse. The string is the data that the request contains.</summary>
    public required Func<Turn, string?, AdWatchResponse?> Pay { get; init; }
}

/// <summary>
/// The ads that pay a reward. The server can't check that one was watched, so it pays only for those on offer, up to a daily limit.
/// </summary>
public static class Ads
{
    /// <summary>How many ads a day pays for at each placement. Others are limited only by their feature's condition.</summary>
    private static readonly Dictionary<string, int> DailyLimits = new()
    {
        [AdPlacements.VideoPack] = 5,
        [AdPlacements.CoinShop] = 1,
        [AdPlacements.DailySpin] = 1,
        [AdPlacements.DailyChefFood] = 1,
    };

    public static void Register(Rulebook rules)
    {
        rules.Get("ad/config", 2, Describe);
        rules.Post<PostWatchRequestBody>("ad/{placement}/watch", 1, Watch);
        rules.OnInit += (turn, init) => init.Player.Ads = Describe(turn);
        rules.OnLogin += (turn, reply) => reply.TotalRewardedAds = turn.Player.Ads.Total;
    }

    public static int WatchedToday(Turn turn, string placement) =>
        turn.Player.Ads.Day == turn.Today ? turn.Player.Ads.WatchedThatDay.GetValueOrDefault(placement) : 0;

    public static bool IsAvailable(Turn turn, string placement) =>
        turn.Rules.AdOffers.TryGetValue(placement, out var offer)
        && WatchedToday(turn, placement) < DailyLimits.GetValueOrDefault(placement, int.MaxValue)
        && offer.IsOnOffer(turn);

    public static AdConfigV2Dto Describe(Turn turn)
    {
        var config = new AdConfigV2Dto
        {
            CountTotal = turn.Player.Ads.Total,
            EndOfDay = turn.EndOfDay,
            VideoPackConfig =
            {
                PlacementId = AdPlacements.VideoPack, IsAvailable = Has(AdPlacements.VideoPack),
                Count = WatchedToday(turn, AdPlacements.VideoPack), MaxCount = DailyLimits[AdPlacements.VideoPack],
            },
            HeistRecoverConfig = { PlacementId = AdPlacements.HeistRecover, IsAvailable = Has(AdPlacements.HeistRecover) },
            SabotageRecoverConfig = { PlacementId = AdPlacements.SabotageRecover, IsAvailable = Has(AdPlacements.SabotageRecover) },
            DailySpinConfig = { PlacementId = AdPlacements.DailySpin, IsAvailable = Has(AdPlacements.DailySpin) },
            DailyChefFoodConfig = { PlacementId = AdPlacements.DailyChefFood, IsAvailable = Has(AdPlacements.DailyChefFood) },
            EnergyGrindConfig = { PlacementId = AdPlacements.EnergyGrind, Count = WatchedToday(turn, AdPlacements.EnergyGrind) },
            CoinShopPlacementConfig = { PlacementId = AdPlacements.CoinShop, IsAvailable = Has(AdPlacements.CoinShop) },
            EagleGameConfig = { IsAvailable = Has(AdPlacements.EagleGameSnake) },
            ShellGameConfig = { IsAvailable = Has(AdPlacements.ShellGameBomb) },
        };
        foreach (var offer in turn.Rules.AdOffers.Values) offer.Describe?.Invoke(turn, config);
        return config;

        bool Has(string placement) => IsAvailable(turn, placement);
    }

    private static AdWatchResponse Watch(Turn turn, string placement, PostWatchRequestBody body)
    {
        var paid = IsAvailable(turn, placement) ? turn.Rules.AdOffers[placement].Pay(turn, body.Data) : null;
        if (paid != null) Count(turn, placement);
        var reply = paid ?? new AdWatchResponse();
        reply.IsCallbackSuccess = reply.IsSuccess = reply.IsPaid = paid != null;
        (reply.AdConfig, reply.State) = (Describe(turn), States.Of(turn));
        return reply;
    }

    private static void Count(Turn turn, string placement)
    {
        var ads = turn.Player.Ads;
        if (ads.Day != turn.Today) (ads.Day, ads.WatchedThatDay) = (turn.Today, []);
        ads.WatchedThatDay[placement] = WatchedToday(turn, placement) + 1;
        ads.Total++;
        turn.Count(PlayerAction.WatchAd);
    }
}
