/*
 * Turns game events into web requests for missions and claims, and writes the replies into the
 * shared AchievementConfig objects before the popups hear the response event. Fetches go through
 * ParseAchievementConfig, or for a single game through AchievementsPlayerResponseHandler. The
 * three kinds of claim all pass through Claim, which lets one run at a time and fetches everything
 * again after a refusal. Each claim clears its success flag before sending, and only a granted
 * reply sets it.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>
/// Fetches the mission games and sends the player's claims. The events for a response are raised even if the reply can't be read.
/// </summary>
public sealed class WebAchievementManager : HttpClientBase
{
    private const string ApiPath = "achievements";
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public AchievementConfigReader AchievementConfigReader = null!;
    public Table<int, AchievementConfig> AchievementConfigs = null!;
    public AchievementConfig MerchantMadnessConfig = null!;
    public IntVariable AchievementGetGameType = null!, ClaimedAchievementGameType = null!, ClaimedMilestoneType = null!;
    public LongVariable ClaimedMilestoneId = null!;
    public GameEvent ResponseConfigAchievements = null!, ResponsePlayerProgressMultipack = null!;
    public GameEvent ResponseAchievementClaim = null!, ResponsePassMilestoneClaim = null!, ResponseMerchantMadnessOfferClaim = null!;
    public GameEvent UpdateFloatingIconNotifications = null!, DetermineEnabledFloatingIcons = null!, RequestConfigShopPrices = null!;

    /// <summary>
    /// The first belongs to RequestAchievementConfigs alone, the second is shared by all the
    /// claims.
    /// </summary>
    private bool isFetching, isClaiming;

    /// <summary>
    /// Null if no game of the claimed type is known; the claim is then dropped without a response
    /// event.
    /// </summary>
    private AchievementConfig? ClaimedGame => AchievementConfigs.Elements.GetValueOrDefault(ClaimedAchievementGameType.Value);

    /// <summary>
    /// Fetches all mission games: when one of them ends, and when the player has finished a mini-game, as missions that ask for it then
    /// change. One request is enough when several games end together.
    /// </summary>
    [Hears("RequestAchievementConfigs"), Hears("OnArcadeCompleted"), Hears("RequestConfigTrail")]
    public void RequestAchievementConfigs()
    {
        if (isFetching) return;
        isFetching = true;
        SendGetRequest(ApiPath, ApiVersion, isSequential: true, LockUntilReply(LockTypes.WebRequest, reply =>
        {
            // Cleared before the reply is read: if Read threw first, the flag would stay set and
            // block each later fetch.
            isFetching = false;
            ParseAchievementConfig(reply.Read<AchievementGameFullConfig>());
        }, ResponseConfigAchievements, showsCircle: true));
    }

    /// <summary>Fetches the multipack, also after a purchase, because the reply to that doesn't say which column is open now.</summary>
    [Hears("RequestConfigProgressMultipack"), Hears("ResponseIAPPurchaseProgressMultipack")]
    public void RequestPlayerProgressMultipack()
    {
        // Doesn't look at isFetching, so a refresh after a purchase goes out even during another
        // fetch. It raises its own response event, the one the multipack's popup waits for.
        SendGetRequest(ApiPath, ApiVersion, isSequential: true,
            LockUntilReply<AchievementGameFullConfig>(LockTypes.WebRequest, ParseAchievementConfig, ResponsePlayerProgressMultipack));
    }

    [Hears("RequestAchievementPlayer")]
    public void RequestAchievementPlayer()
    {
        // For an unknown game type nothing is sent, and no response event follows.
        if (!AchievementConfigs.Elements.TryGetValue(AchievementGetGameType.Value, out var game)) return;
        SendGetRequest($"{ApiPath}/{AchievementGetGameType.Value}", ApiVersion, isSequential: true,
            LockUntilReply<AchievementGameFullConfig>(LockTypes.WebRequest,
                reply => AchievementsPlayerResponseHandler(game, reply.Player), ResponseConfigAchievements));
    }

    [Hears("RequestAchievementClaim")]
    public void RequestAchievementClaim()
    {
        if (ClaimedGame is not { } game) return;
        // Kept in a local because the game's field can change before the reply arrives; the
        // handler writes this id back, so that listeners see the mission that was really claimed.
        long id = game.ClaimedAchievementId;
        game.IsAchievementClaimSuccess = false;
        Claim(ApiPath, new ClaimedAchievement(id), ResponseAchievementClaim, () => ResponseHandlerAchievementClaim(game, id));
    }

    [Hears("RequestPassMilestoneClaim")]
    public void RequestPassMilestoneClaim()
    {
        if (ClaimedGame is not { } game) return;
        // Holds the id and type as they are now, so the reply marks the milestone that was sent
        // even if the variables have changed since.
        var claim = new ClaimedPassMilestone(ClaimedMilestoneId.Value, ClaimedMilestoneType.Value);
        game.IsAchievementClaimSuccess = false;
        Claim($"{ApiPath}/claim-pass-milestone", claim, ResponsePassMilestoneClaim, () => ResponseHandlerPassMilestoneClaim(game, claim),
            showsCircle: true);
    }

    [Hears("RequestMerchantMadnessOfferClaim")]
    public void RequestMerchantMadnessOfferClaim()
    {
        // Takes the merchant's game directly, as ClaimedAchievementGameType plays no part in
        // purchases.
        var game = MerchantMadnessConfig;
        long id = game.PurchasedMerchantOfferId;
        game.IsOfferClaimSuccess = false;
        Claim($"{ApiPath}/merchant", new RequestMerchantMadnessOfferClaim(id), ResponseMerchantMadnessOfferClaim,
            () => ClaimMerchantMadnessOfferResponseHandler(game, id));
    }

    private void ResponseHandlerAchievementClaim(AchievementConfig game, long id)
    {
        (game.IsAchievementClaimSuccess, game.ClaimedAchievementId) = (true, id);
        game.MarkClaimed(id);
        UpdateFloatingIconNotifications.Raise();
    }

    private void ResponseHandlerPassMilestoneClaim(AchievementConfig game, ClaimedPassMilestone claim)
    {
        game.IsAchievementClaimSuccess = true;
        game.MarkClaimed(claim);
        game.SetCollectibleAmount();
        UpdateFloatingIconNotifications.Raise();
    }

    private static void ClaimMerchantMadnessOfferResponseHandler(AchievementConfig game, long id)
    {
        (game.IsOfferClaimSuccess, game.PurchasedMerchantOfferId) = (true, id);
        // If the offer can't be found, no use is counted, but the claim still stands as granted.
        game.GetClaimedMerchantOffer()?.UsedCount += 1;
    }

    private void ParseAchievementConfig(AchievementGameFullConfig reply)
    {
        // Has to be taken before parsing, which updates the games. Prices are requested only for
        // newcomers: going from A and B to B and C requests them for C, while going from A and B
        // to B requests nothing.
        string?[] soldBefore = SoldGames();
        AchievementConfigReader.CheckAndParseAchievementsConfig(reply.Player, reply.Config);
        if (SoldGames().Except(soldBefore).Any()) RequestConfigShopPrices.Raise();
        DetermineEnabledFloatingIcons.Raise();
        UpdateFloatingIconNotifications.Raise();
    }

    /// <summary>
    /// Builds an array at once. A lazy query would be run only after parsing, and the comparison
    /// would then find no difference.
    /// </summary>
    private string?[] SoldGames() =>
        [.. AchievementConfigs.Elements.Values.Where(game => game is { IsAvailable: true, IsPurchasable: true })
            .Select(game => game.ConfigId)];

    private void AchievementsPlayerResponseHandler(AchievementConfig game, PlayerAchievementGame? player)
    {
        // Claims and progress are read in first, as SetAchievementValues then brings the game's
        // own values up to date. Unlike a full fetch, this raises no icon events and requests no
        // prices.
        AchievementConfigReader.ParsePlayerAchievements(player);
        AchievementConfigReader.ParseClaims(player);
        game.SetAchievementValues();
    }

    /// <summary>
    /// Sends a claim, unless another one still waits for its reply. If the server doesn't grant it, or the reply can't be read, all games
    /// are fetched again: they may be outdated.
    /// </summary>
    private void Claim<T>(string path, T body, GameEvent response, Action granted, bool showsCircle = false)
    {
        // A claim made while another waits is dropped, not queued, and gets no response event of
        // its own.
        if (isClaiming) return;
        isClaiming = true;
        SendPostRequest(path, ApiVersion, WireJson.Write(body), isSequential: true, LockUntilReply(LockTypes.WebRequest, reply =>
        {
            (isClaiming, bool isGranted) = (false, false);
            // Both flags are reset before anything can throw, so a bad reply neither blocks later
            // claims nor passes for granted.
            try
            {
                var claim = reply.Read<ClaimAchievementResponse>();
                // Assigns and tests in one step. The flag is set before granted runs, so an
                // exception in there doesn't cause a new fetch.
                if (isGranted = claim.IsSuccess) granted();
                // The player's state is applied after a refusal too, and after granted has updated
                // the game.
                PlayerStateHandler.Apply(claim.State);
            }
            finally
            {
                // Runs for a refusal and for an unreadable reply, whose exception then travels on.
                // If a fetch is already under way, no second one is sent.
                if (!isGranted) RequestAchievementConfigs();
            }
        }, response, showsCircle));
    }
}
