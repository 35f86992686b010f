using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;

namespace Bistro.Game.Shop;

/// <summary>
/// The game's side of the store. This file starts the store and keeps the prices. The others buy, and finish what was paid earlier.
/// </summary>
public sealed partial class StoreManager : Asset, IStoreListener
{
    public StoreService StoreService = null!;
    public ServerConnection ServerConnection = null!;
    public StoreProducts StoreProducts = null!;
    public PriceCache PriceCache = null!;

    /// <summary>Whether the store is ready, and whether the attempt to start it is over, even if it has failed.</summary>
    public BoolVariable IsPurchasingInitialized = null!, IsPurchasingInitializeCompleted = null!;
    public BoolVariable ShouldSkipStoreCache = null!;
    public GameEvent PurchasingInitializationCompleted = null!;
    public GameEvent StoreProductFetchToShowStart = null!, StoreProductFetchToPurchaseStart = null!;
    public GameEvent StoreProductFetchSuccess = null!, StoreProductFetchFail = null!;

    /// <summary>The requests for prices that wait, as the store gets only one at a time.</summary>
    private readonly Queue<Action> waitingFetches = [];
    private bool isFetching;

    /// <summary>Starts the store. The prices of earlier runs are read on another thread during the loading screen.</summary>
    public void Start(Component starter)
    {
        StoreProducts.AddTiers(ServerConnection.Settings.StorePrefix);
        if (ShouldSkipStoreCache.Value) StartService();
        else starter.RunBeside(PriceCache.Read, prices =>
        {
            PriceCache.Take(prices);
            StartService();
        }, failed: StartService);
    }

    /// <summary>Makes sure that these offers have prices to show. While the store isn't there, the prices are in dollars.</summary>
    public void GetStoreProductsDetails(
        IEnumerable<PlayerProduct> requiredProducts, Action? successCallback, Action? failureCallback = null,
        bool isNeedForPurchasing = false)
    {
        var tiers = requiredProducts.Select(offer => offer.StoreProduct).OfType<StoreProduct>().ToList();
        if (!IsPurchasingInitialized.Value) tiers.ForEach(tier => tier.SetPlaceholderDetails());
        tiers.RemoveAll(tier => tier.IsInitialized || (tier.IsCached && !isNeedForPurchasing));
        if (tiers.Count == 0) successCallback?.Invoke();
        else if (isFetching) waitingFetches.Enqueue(() => Fetch(tiers, successCallback, failureCallback, isNeedForPurchasing));
        else Fetch(tiers, successCallback, failureCallback, isNeedForPurchasing);
    }

    private void StartService() =>
        StoreService.Start(StoreProducts.TieredProducts.ConvertAll(tier => tier.ProductId), this, OnInitialized, OnInitializeFailed);

    private void OnInitialized()
    {
        CopyStoreDetails();
        CheckPurchaseDataOnInitialize();
        EndInitialization(isReady: true);
    }

    private void OnInitializeFailed(string message)
    {
        Log.Write($"OnInitializeFailed InitializationFailureReason:PurchasingUnavailable: {message}", "IAP");
        EndInitialization(isReady: false);
    }

    private void EndInitialization(bool isReady)
    {
        (IsPurchasingInitialized.Value, IsPurchasingInitializeCompleted.Value) = (isReady, true);
        PurchasingInitializationCompleted.Raise();
    }

    private void Fetch(List<StoreProduct> tiers, Action? success, Action? failure, bool isForPurchase)
    {
        isFetching = true;
        (isForPurchase ? StoreProductFetchToPurchaseStart : StoreProductFetchToShowStart).Raise();
        StoreService.FetchAdditionalProducts(
            [.. tiers.Select(tier => tier.ProductId).Distinct()], Fetched, _ => End(StoreProductFetchFail, failure));

        void Fetched()
        {
            CopyStoreDetails();
            End(isForPurchase ? null : StoreProductFetchSuccess, success);
        }

        void End(GameEvent? told, Action? callback)
        {
            isFetching = false;
            if (waitingFetches.TryDequeue(out var next)) next();
            told?.Raise();
            callback?.Invoke();
        }
    }

    private void CopyStoreDetails()
    {
        var tiers = StoreProducts.AllProducts.Values.Where(tier => StoreService.Products.ContainsKey(tier.ProductId)).ToList();
        foreach (var tier in tiers)
        {
            var details = StoreService.Products[tier.ProductId];
            tier.SetDetails(details.PriceText, details.Price, details.Currency, details.Title, details.Description);
            tier.IsInitialized = true;
        }
        PriceCache.Update(tiers);
    }
}
