using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>
/// Asks the server for everything about chefs: who cooks in which outfit, who is fed or trained. Screens set SelectedChefId or
/// SelectedSkinId and raise the request's event. The response event is raised even if the server refuses or its reply can't be read:
/// IsChefRequestAccepted says whether it agreed.
/// </summary>
public sealed class WebChefManager : HttpClientBase
{
    private const string ChefsApiPath = "chefs";
    private const int ApiVersion = 1, MaxRetryCount = 3;
    private const float RetrySeconds = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public IntVariable SelectedChefId = null!, SelectedSkinId = null!;
    public BoolVariable IsChefRequestAccepted = null!;
    public EnumVariableHolderAdUnitPlacement EnumVariableHolderAdUnitPlacement = null!;
    public AdInfoVariable AdInfoInternal = null!;
    public AdConfigReader AdConfigReader = null!;
    public GameEvent ResponseConfigChefs = null!, ResponseSetChefId = null!, ResponseSetChefSkin = null!;
    public GameEvent ResponseChefFeed = null!, ResponseChefUseExp = null!, RequestConfigShopPrices = null!;

    private PostRequestRecord? lastAdRequestSent;
    private int collectAdRewardRetryCount;

    [Hears("RequestConfigsChefs")]
    public void RequestChefsConfig() => SendGetRequest(ChefsApiPath, ApiVersion, isSequential: true, reply =>
    {
        var chefs = reply.Read<ChefConfigFull>();
        bool wereAllAtTop = ChefSkinPlayer.AreAllAtTop;
        if (chefs.Player != null) ChefSkinPlayer.ParseChefPlayer(chefs.Player);
        if (chefs.Config != null) ChefSkinConfig.ParseChefConfig(chefs.Config);
        RefillShelves(wereAllAtTop);
        ResponseConfigChefs.Raise();
    });

    /// <summary>Makes another chef cook. He wears the outfit that he wore last.</summary>
    [Hears("RequestSetChefId")]
    public void RequestSetChefIdWithoutSkin() =>
        SetChefSkin(SelectedChefId.Value, ChefSkinPlayer.GetChefWithId(SelectedChefId.Value).SelectedSkinId, ResponseSetChefId);

    [Hears("RequestSetChefSkin")]
    public void RequestSetChefSkin()
    {
        var skin = ChefSkinConfig.Skins[SelectedSkinId.Value];
        SetChefSkin(skin.ChefId, skin.SkinId, ResponseSetChefSkin);
    }

    [Hears("RequestChefFeedFree")]
    public void RequestChefFeedFree() => AskForChef<ChefFeedResponse>("feed-free", ResponseChefFeed, response =>
    {
        TakeFreeFood(response);
        return TakeFeeding(response);
    });

    [Hears("RequestChefFeedFood")]
    public void RequestChefFeedFood() => AskForChef<ChefFeedResponse>("feed-food", ResponseChefFeed, TakeFeeding);

    [Hears("RequestChefUseExp")]
    public void RequestChefUseExp() => AskForChef<ChefExpResponse>("use-exp", ResponseChefUseExp, response =>
    {
        bool wereAllAtTop = ChefSkinPlayer.AreAllAtTop;
        if (!response.IsSuccess || !TakeFeeding(response)) return false;
        RefillShelves(wereAllAtTop);
        return true;
    });

    [Hears("AcceptedRewardAd")]
    public void RequestCollectRewardedAdPendingReward()
    {
        if (!EnumVariableHolderAdUnitPlacement.IsCurrentDailyChefFood) return;
        collectAdRewardRetryCount = 0;
        LockStateController.Lock(this, LockTypes.Ad);
        lastAdRequestSent =
            AdInfoInternal.Claim(AdPlacements.DailyChefFood, ResponseCollectRewardedAdPendingReward, $"{SelectedChefId.Value}");
        SendPostRequest(lastAdRequestSent);
    }

    /// <summary>Handles the reply after an ad that feeds a chef. If the server doesn't know of the ad yet, it is asked again.</summary>
    private void ResponseCollectRewardedAdPendingReward(ServerReply reply)
    {
        bool asksAgain = IsChefRequestAccepted.Value = false;
        try
        {
            var response = reply.Read<ChefFeedWithAdResponse>();
            if (response.IsCallbackSuccess) IsChefRequestAccepted.Value = TakeAdFeeding(response);
            else asksAgain = collectAdRewardRetryCount++ < MaxRetryCount;
        }
        finally
        {
            if (asksAgain) Invoke(() => SendPostRequest(lastAdRequestSent!), RetrySeconds);
            else
            {
                LockStateController.Unlock(this, LockTypes.Ad);
                ResponseChefFeed.Raise();
            }
        }
    }

    /// <summary>
    /// Asks for the shop's products if it has changed whether all chefs are at the highest level. The shop sells experience only while a
    /// chef can use it.
    /// </summary>
    private void RefillShelves(bool wereAllAtTop)
    {
        if (ChefSkinPlayer.AreAllAtTop != wereAllAtTop) RequestConfigShopPrices.Raise();
    }

    private void AskForChef<T>(string action, GameEvent responseEvent, Func<T, bool> take) => SendGetRequest(
        $"{ChefsApiPath}/{SelectedChefId.Value}/{action}", ApiVersion, isSequential: true, reply => Answer(reply, responseEvent, take));

    private void SetChefSkin(int chefId, int skinId, GameEvent responseEvent)
    {
        string body = WireJson.Write(new RequestSetChefSkin { ChefId = chefId, SkinId = skinId });
        SendPostRequest($"{ChefsApiPath}/set-chef-skin", ApiVersion, body, isSequential: true,
            reply => Answer<SetChefSkinResponse>(reply, responseEvent, SetChefSkinResponseHandler));
    }

    private void Answer<T>(ServerReply reply, GameEvent responseEvent, Func<T, bool> take)
    {
        IsChefRequestAccepted.Value = false;
        try { IsChefRequestAccepted.Value = take(reply.Read<T>()); }
        finally { responseEvent.Raise(); }
    }

    private bool SetChefSkinResponseHandler(SetChefSkinResponse response)
    {
        if (response is { IsSuccess: true, Config.Player: { } player }) ChefSkinPlayer.ParseChefPlayer(player);
        return response.IsSuccess;
    }

    private void TakeFreeFood(ChefFeedResponse response)
    {
        if (response is { IsSuccess: true, Player: { } player })
            ChefSkinPlayer.SetFreeFood(player.FreeFoodAvailable, player.FreeFoodAvailableAt);
    }

    private bool TakeFeeding(ChefFeedResponse response)
    {
        if (response is { IsSuccess: true, Player.Chef: { } chef }) ChefSkinPlayer.ParseFedChef(chef);
        PlayerStateHandler.Apply(response.State);
        return response.IsSuccess;
    }

    /// <summary>Reads the result of a feeding that the player got for an ad. The fed chef is also the one who cooks from now on.</summary>
    private bool TakeAdFeeding(ChefFeedWithAdResponse response)
    {
        if (response.Feed is { IsSuccess: true, Player.Chef: { } chef })
        {
            ChefSkinPlayer.CurrentChefId = chef.ChefId;
            TakeFreeFood(response.Feed);
            ChefSkinPlayer.ParseFedChef(chef);
        }
        if (response.State != null) PlayerStateHandler.Apply(response.State);
        AdConfigReader.CheckAndParseAdConfig(response.AdConfig);
        return response.Feed is { IsSuccess: true };
    }
}
