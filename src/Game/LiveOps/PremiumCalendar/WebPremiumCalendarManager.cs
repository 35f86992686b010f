/*
 * Loads the premium calendars from the server and claims their gifts. Replies end in ParseConfig,
 * which hands the data to the config of the same GameType; that config works out its own state.
 * The shared variables GetPremiumCalendarType and ClaimedPremiumCalendarType say which calendar a
 * request is about, so they must be set before the request event is raised. A granted claim leads
 * straight to a request for that one calendar.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public sealed class WebPremiumCalendarManager : HttpClientBase
{
    private const string ApiPath = "pcal";
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public PurchaseDetails PurchaseDetails = null!;

    /// <summary>All premium calendars, by their GameType.</summary>
    public Table<int, PremiumCalendarConfig> PremiumCalendarConfigs = null!;
    public IntVariable ClaimedPremiumCalendarType = null!, GetPremiumCalendarType = null!;
    public GameEvent ResponseAllPremiumCalendarConfigs = null!, ResponsePremiumCalendarConfig = null!, ResponsePremiumCalendarClaim = null!;

    [Hears("RequestAllPremiumCalendarConfigs")]
    public void RequestAllPremiumCalendarConfigs() => SendGetRequest(ApiPath, ApiVersion, isSequential: true,
        LockUntilTaken<PremiumCalendars>(
            LockTypes.WebRequest, reply => ParsePremiumCalendarConfigs(reply.PCalendarGames ?? []), ResponseAllPremiumCalendarConfigs));

    /// <summary>Asks for the premium calendars when the payment for one has come late, so that its icon shows the first gift.</summary>
    [Hears("DeferredPurchaseValidationSucceeded")]
    public void ObserveLatePurchase()
    {
        // Without a product the comparison is false, so nothing is requested.
        if (PurchaseDetails.PlayerProduct?.StoreProductLabel == StoreProductLabel.OfferPremiumCalendar) RequestAllPremiumCalendarConfigs();
    }

    [Hears("RequestPremiumCalendarConfig")]
    public void RequestPremiumCalendarConfig() => SendGetRequest(
        $"{ApiPath}/{GetPremiumCalendarType.Value}", ApiVersion, isSequential: true,
        LockUntilTaken<PremiumCalendarConfigDTO>(LockTypes.WebRequest, ParseConfig, ResponsePremiumCalendarConfig, showsCircle: true));

    [Hears("RequestPremiumCalendarClaim")]
    public void RequestPremiumCalendarClaim()
    {
        // The config is looked up before sending and kept for the reply, so the answer reaches the
        // claimed calendar even if the variable has changed by then.
        var config = PremiumCalendarConfigs.Elements[ClaimedPremiumCalendarType.Value];
        SendPostRequest($"{ApiPath}/{config.GameType}/claim", ApiVersion, WireJson.Write(""), isSequential: true,
            LockUntilReply<PremiumCalendarClaimDTO>(
                LockTypes.WebRequest, claim => TakeClaim(config, claim), ResponsePremiumCalendarClaim, showsCircle: true));
    }

    public void ParsePremiumCalendarConfigs(List<PremiumCalendarConfigDTO>? calendars)
    {
        // Null means no news and leaves the calendars as they are. An empty list makes them
        // unavailable, since a calendar comes back only through its own entry in the list.
        if (calendars == null) return;
        foreach (var config in PremiumCalendarConfigs.Elements.Values) config.IsAvailable = false;
        calendars.ForEach(ParseConfig);
    }

    private void ParseConfig(PremiumCalendarConfigDTO calendar) =>
        PremiumCalendarConfigs.Elements.GetValueOrDefault(calendar.GameType)?.ParseConfig(calendar);

    /// <summary>Takes the reply to a claim in a premium calendar. If the claim was granted, asks at once for the next day.</summary>
    private void TakeClaim(PremiumCalendarConfig config, PremiumCalendarClaimDTO claim)
    {
        config.IsClaimSuccess = claim.IsSuccess;
        // A granted claim clears the flag, which also removes the icon's notification. A refusal
        // leaves it as it was, so the day can be claimed again.
        config.IsCurrentMissionClaimable &= !claim.IsSuccess;
        PlayerStateHandler.Apply(claim.State);
        if (!claim.IsSuccess) return;
        // The index moves on at once and doesn't wait for the next reply, which then sets it to
        // the server's value.
        config.CurrentMissionIndex++;
        // The request below builds its path from this variable, so it has to be set first.
        GetPremiumCalendarType.Value = config.GameType;
        RequestPremiumCalendarConfig();
    }
}
