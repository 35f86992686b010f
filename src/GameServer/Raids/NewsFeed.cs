using System.Text.Json;
using System.Text.Json.Serialization;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Platform;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

/// <summary>An item of the player's news: a raid on him. Coins are those that a heist took.</summary>
public sealed record NewsItem(string RaiderId, string Name, string Image, NewsItemType Type, long At, long Coins)
{
    /// <summary>Whether the server has already told the game of this raid.</summary>
    public bool IsAnnounced { get; set; }
    public bool IsRead { get; set; }
    public bool IsRecovered { get; set; }

    /// <summary>Whether the raid has cost the player coins or a star.</summary>
    [JsonIgnore]
    public bool IsLoss => Type != NewsItemType.SabotageShield;
}

/// <summary>Raids on the player: what each does, how he learns of it, and the ad that brings stolen coins back.</summary>
public static class NewsFeed
{
    private const int MostKept = 30, FirstAttackLevel = 2;
    private const int LeastPercentStolen = 3, MostPercentStolen = 10;
    private const long FirstAttackAfter = 10 * Millis.Minute, RecoverableFor = Millis.Day;

    public static void Register(Rulebook rules)
    {
        rules.Get("news-feed", 3, Describe);
        rules.Get("news-feed/read", 1, MarkRead);
        rules.OnRaided += Suffer;
        rules.OnLevelUp += (turn, _) => PlanFirstAttack(turn);
        rules.OnState += (turn, state) => state.UnreadNews!.AddRange(Announce(turn));
        rules.OnInit += (turn, init) =>
        {
            // After an absence, only the feed tells of the raids, so that there isn't a row of banners.
            if (!turn.Player.Profile.IsPlaying) Announce(turn);
            init.Player.Newsfeed = Describe(turn);
        };
        rules.Ad(AdPlacements.HeistRecover, new AdOffer
        {
            IsOnOffer = turn => Recoverable(turn) != null, Describe = DescribeRecovery, Pay = Recover,
        });
    }

    public static bool HasUnread(Turn turn) => turn.Player.Raids.News.Exists(news => !news.IsRead);

    /// <summary>Whether the player hasn't read about a raid that cost him something. Raids that shields stopped don't count.</summary>
    public static bool HasUnreadLoss(Turn turn) => turn.Player.Raids.News.Exists(news => news is { IsRead: false, IsLoss: true });

    internal static IEnumerable<string> EnemyIds(Turn turn) => turn.Player.Raids.News.Select(news => news.RaiderId).Distinct();

    /// <summary>Adds a raid to the player's news. If the list is full, raids that cost something and that he hasn't seen stay.</summary>
    internal static void Add(Turn turn, Rival raider, NewsItemType type, long at, long coins = 0)
    {
        var news = turn.Player.Raids.News;
        int older = news.FindIndex(other => other.At <= at);
        news.Insert(older < 0 ? news.Count : older, new(raider.Id, raider.Name, raider.Image, type, at, coins));
        if (news.Count <= MostKept) return;
        int known = news.FindLastIndex(other => other.IsRead || !other.IsLoss);
        news.RemoveAt(known < 0 ? MostKept : known);
    }

    /// <summary>Plans an attack on a new player who reaches level 2. He then has news, and somebody to take revenge on.</summary>
    internal static void PlanFirstAttack(Turn turn)
    {
        if (turn.Level == FirstAttackLevel)
            RivalRaids.Plan(turn, new(turn.Now + FirstAttackAfter, Rivals.DrawNear(turn).Id, IsHeist: false));
    }

    /// <summary>
    /// Carries out a raid on the player. If there is nothing to take or to damage, he gets no news of it. Even from a rich player, a thief
    /// takes no more than the player could win in a heist himself.
    /// </summary>
    private static void Suffer(Turn turn, RivalRaid raid)
    {
        if (Rivals.Find(turn, raid.RivalId) is not { } raider) return;
        var (player, dice) = (Rivals.Describe(turn), RivalRaids.DiceFor(turn, raid));
        if (raid.IsHeist)
        {
            long share = player.Coins / 100 * dice.Next(LeastPercentStolen, MostPercentStolen + 1);
            long coins = Math.Min(share, Heists.DrawLoot(turn.Level, dice));
            if (coins == 0) return;
            Rivals.TakeCoins(turn, player, coins);
            Add(turn, raider, NewsItemType.Heist, raid.At, coins);
        }
        else if (player.Structures.ItemsToHit() is { Length: > 0 } items && !RealRaids.KeepsAway(turn))
        {
            bool isHit = Rivals.Hit(turn, player, items[dice.Next(items.Length)]);
            Add(turn, raider, isHit ? NewsItemType.Sabotage : NewsItemType.SabotageShield, raid.At);
        }
    }

    /// <summary>Returns the raids that the game hasn't been told of yet, the oldest first, and marks them as told.</summary>
    private static List<NewsItemDto> Announce(Turn turn)
    {
        var fresh = turn.Player.Raids.News.FindAll(news => !news.IsAnnounced);
        fresh.Reverse();
        foreach (var news in fresh) news.IsAnnounced = true;
        return fresh.ConvertAll(news =>
        {
            var (name, image) = RaiderOf(turn, news);
            return new NewsItemDto
            {
                RelevantPlayer = new() { Name = name, Image = image },
                Type = (int)news.Type,
                ElapsedTime = turn.Now - news.At,
                Data = news.Type == NewsItemType.Heist ? [news.Coins] : [],
            };
        });
    }

    private static NewsFeedDto Describe(Turn turn) => new()
    {
        ShouldOpen = HasUnreadLoss(turn), HasUnread = HasUnread(turn),
        List = turn.Player.Raids.News.FindAll(news => !news.IsRecovered).ConvertAll(news =>
        {
            var (name, image) = RaiderOf(turn, news);
            return new GetNewsFeedDtoV3External
            {
                OffensivePlayer = new() { FullName = name, Image = image },
                Type = news.Type,
                ElapsedTime = turn.Now - news.At,
                Data = news.Type == NewsItemType.Heist ? [JsonSerializer.SerializeToElement(news.Coins)] : [],
            };
        }),
    };

    private static PlayerInternal RaiderOf(Turn turn, NewsItem news) =>
        Rivals.Identify(turn.World, news.RaiderId, new(news.Name, news.Image));

    private static NewsFeedDto MarkRead(Turn turn)
    {
        foreach (var news in turn.Player.Raids.News) news.IsRead = true;
        return new();
    }

    /// <summary>
    /// Returns the latest heist whose coins the player can get back by watching an ad, or null. With an amount, only one that took as much
    /// counts.
    /// </summary>
    private static NewsItem? Recoverable(Turn turn, string? coins = null) => turn.Player.Raids.News.Find(news =>
        news is { Type: NewsItemType.Heist, IsRecovered: false } && turn.Now - news.At < RecoverableFor
            && (coins == null || coins == $"{news.Coins}"));

    private static void DescribeRecovery(Turn turn, AdConfigV2Dto config)
    {
        if (Recoverable(turn) is not { } heist) return;
        var (offer, (name, image)) = (config.HeistRecoverConfig, RaiderOf(turn, heist));
        offer.Thief = new() { Id = heist.RaiderId, FullName = name, Image = image };
        (offer.Rewards, offer.ElapsedTime) = ([new("coin", heist.Coins)], turn.Now - heist.At);
    }

    /// <summary>Gives back the coins that the player was offered for the ad. Meanwhile another thief may have come.</summary>
    private static AdWatchResponse Recover(Turn turn, string? offeredCoins)
    {
        var heist = Recoverable(turn, offeredCoins) ?? Recoverable(turn)!;
        heist.IsRecovered = true;
        PendingRewards.Grant(turn, Trigger.RewardedAdHeistRecover, [new("coin", heist.Coins)]);
        return new();
    }
}
