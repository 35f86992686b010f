/*
 * Provides the wording of the shop, its offers, progress packs, coupons and purchase results.
 * Several methods take an id or type that is part of the key or the whole key, so the names used
 * by offers and the entries in the tables must match. Others insert amounts, times or counts
 * through Fill, mostly as text the caller has already formatted. Offer texts are spread over
 * several tables, and some general ones, such as the video offers, come from TablePopupGeneral.
 */
namespace Bistro.Game.Localization;

/// <summary>Texts about the shop, its offers and the results of purchases.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TablePopupProgressPack => Tables[nameof(TablePopupProgressPack)];

    /// <summary>
    /// Builds the same key as AchievementTitle from the same table, so the ids of token swaps and
    /// achievements share one set of names and must not collide.
    /// </summary>
    public string TokensForTokensTitle(string id) => TablePopupProgressPack[id + "_Title"];
    public string AchievementTitle(string id) => TablePopupProgressPack[id + "_Title"];
    /// <summary>
    /// Here the fixed part comes first, unlike in AchievementTitle: name "X" asks for
    /// "Achievement_X", while id "X" there asks for "X_Title".
    /// </summary>
    public string AchievementText(string name) => TablePopupProgressPack["Achievement_" + name];
    /// <summary>
    /// Number and sprite go in as one value, joined by a no-break space so that a line break cannot
    /// part them. For 5 and "X" the value is "5", that space and the sprite Rewards_X. Replacing it
    /// with an ordinary space would allow the icon to wrap onto the next line.
    /// </summary>
    public string TokensForTokensDescription(int amount, string reward) =>
        TablePopupProgressPack.Fill("TokensForTokens_Get", ("AMOUNT", $"{amount}\u00a0{Sprite($"Rewards_{reward}")}"));
    /// <summary>
    /// The parameters come as type, then amount, the reverse of the order in which they are handed
    /// to Fill. The pairs are matched by name, so only the order at the call site matters.
    /// </summary>
    public string ProgressPackReward(string type, string amount) =>
        TablePopupProgressPack.Fill("ProgressPack_Reward", ("AMOUNT", amount), ("TYPE", type));
    /// <summary>
    /// This method and the two below look up the key exactly as given. The caller must therefore
    /// pass a different full key for title, top description and bottom info.
    /// </summary>
    public string ProgressPackTitle(string key) => TablePopupProgressPack[key];
    public string ProgressPackTopDescription(string key) => TablePopupProgressPack[key];
    public string ProgressPackBottomInfo(string key) => TablePopupProgressPack[key];
    public string ProgressPackNotification() => TablePopupProgressPack["ProgressPack_Notification"];

    private StringTable TablePopupMerchantMadness => Tables[nameof(TablePopupMerchantMadness)];

    public string MerchantMadnessNotification() => TablePopupMerchantMadness["MerchantMadness_Notification"];
    public string MerchantMadnessPurchased() => TablePopupMerchantMadness["MerchantMadness_Purchased"];
    /// <summary>
    /// Numbered entries start with MerchantMadness_Info_, so index 1 asks for
    /// "MerchantMadness_Info_1"; no range is checked here.
    /// </summary>
    public string MerchantMadnessInfo(int index) => TablePopupMerchantMadness[$"MerchantMadness_Info_{index}"];
    public string MerchantMadnessTitle() => TablePopupMerchantMadness["MerchantMadness_Title_2"];
    public string MerchantMadnessBottomInfo() => TablePopupMerchantMadness["MerchantMadness_BottomInfo"];

    public string PopupOfferPackPercentMore(string percent) => TablePopupGeneral.Fill("OfferPack_PercentMore", ("AMOUNT", percent));
    /// <summary>
    /// Joins the prefix and the type directly, so a type that can run out of offers needs its own
    /// entry: "X" asks for "OutOfOfferTitle_X".
    /// </summary>
    public string PopupOutOfOfferTitle(string type) => TablePopupGeneral["OutOfOfferTitle_" + type];
    public string PopupShopWatch() => TablePopupGeneral["Shop_Watch"];
    public string PopupShopFood(string amount) => TablePopupGeneral.Fill("Shop_Food", ("AMOUNT", amount));
    public string PopupShopExp() => TablePopupGeneral["Shop_Exp"];
    public string PopupShopFreePackAvailable() => TablePopupGeneral["FreePack_Available"];
    public string PopupShopAvailableIn(string remainingTime) => TablePopupGeneral.Fill("Shop_AvailableIn", ("TIME", remainingTime));
    public string PopupShopLoading() => TablePopupGeneral["Shop_Loading"];
    public string PopupVideoManiaCompleted() => TablePopupGeneral["VideoMania_Completed"];
    /// <summary>
    /// The count is text, and the translation gets only that; a language with different plural
    /// forms has to word the sentence so that it fits any number.
    /// </summary>
    public string PopupVideoManiaRemainingAds(string remainingAdCount) =>
        TablePopupGeneral.Fill("VideoMania_RemainingAds", ("COUNT", remainingAdCount));
    public string PopupVideoManiaWatch() => TablePopupGeneral["VideoMania_Watch"];
    public string PopupVideoManiaLoading() => TablePopupGeneral["VideoMania_Loading"];
    public string PopupVideoPackWatch() => TablePopupGeneral["VideoPack_Watch"];
    public string PopupVideoPackLoading() => TablePopupGeneral["VideoPack_Loading"];

    /// <summary>
    /// Outcomes are described by a title and a body that are fetched separately, and the caller has
    /// to combine the ones that belong together.
    /// </summary>
    private StringTable TablePopupPurchaseResultInfo => Tables[nameof(TablePopupPurchaseResultInfo)];

    public string PopupPurchaseResultInfoTitleSuccess() => TablePopupPurchaseResultInfo["Title_Success"];
    public string PopupPurchaseResultInfoBodySuccess() => TablePopupPurchaseResultInfo["Info_Success"];
    public string PopupPurchaseResultInfoTitlePending() => TablePopupPurchaseResultInfo["Title_Pending"];
    public string PopupPurchaseResultInfoBodyPending() => TablePopupPurchaseResultInfo["Info_Pending"];
    /// <summary>
    /// One title serves the several error bodies below, which explain the particular cause.
    /// Success, pending and cancelled each have a title of their own.
    /// </summary>
    public string PopupPurchaseResultInfoTitleError() => TablePopupPurchaseResultInfo["Title_Error"];
    public string PopupPurchaseResultInfoBodyPurchasingUnavailable() => TablePopupPurchaseResultInfo["Info_Error_Purchasing_Unavailable"];
    public string PopupPurchaseResultInfoBodyProductUnavailable() => TablePopupPurchaseResultInfo["Info_Error_Product_Unavailable"];
    public string PopupPurchaseResultInfoBodyPaymentDeclined() => TablePopupPurchaseResultInfo["Info_Error_Payment_Declined"];
    /// <summary>
    /// Not the same as the body for a pending result: this one is listed among the errors, under
    /// "Info_Error_Pending_Purchase", and the other is "Info_Pending".
    /// </summary>
    public string PopupPurchaseResultInfoBodyPendingPurchase() => TablePopupPurchaseResultInfo["Info_Error_Pending_Purchase"];
    public string PopupPurchaseResultInfoTitleUserCancelled() => TablePopupPurchaseResultInfo["Title_User_Cancelled"];
    /// <summary>
    /// The key carries the Error prefix although the matching title, "Title_User_Cancelled", does
    /// not.
    /// </summary>
    public string PopupPurchaseResultInfoBodyUserCancelled() => TablePopupPurchaseResultInfo["Info_Error_User_Cancelled"];

    private StringTable TablePopupLadderTitle => Tables[nameof(TablePopupLadderTitle)];

    /// <summary>
    /// D2 pads the number to two digits, so 3 asks for "LadderTitle_03" and 12 for
    /// "LadderTitle_12". Entries must be named with the leading zero.
    /// </summary>
    public string PopupLadderTitle(int type) => TablePopupLadderTitle[$"LadderTitle_{type:D2}"];

    private StringTable TablePopupGenericOfferTitle => Tables[nameof(TablePopupGenericOfferTitle)];

    /// <summary>
    /// The type is the whole key. PopupOfferBody works the same way on another table, so an offer
    /// shown with both needs an entry in each.
    /// </summary>
    public string PopupGenericOfferTitle(string type) => TablePopupGenericOfferTitle[type];

    private StringTable TablePopupShop => Tables[nameof(TablePopupShop)];

    public string PopupShopTitle() => TablePopupShop["Title"];
    public string PopupShopFirstPurchaseInfo() => TablePopupShop["FirstPurchaseInfo"];
    public string PopupShopVideoPackInfo() => TablePopupShop["VideoPackInfo"];
    public string PopupShopCouponSmallPrint() => TablePopupShop["CouponSmallPrint"];
    public string PopupShopCouponBannerOnce() => TablePopupShop["CouponBannerOnce"];
    public string PopupShopToTheShop() => TablePopupShop["ToTheShop"];
    public string PopupShopLuckySpinTitle() => TablePopupShop["LuckySpinTitle"];
    public string PopupShopLuckySpinInfo() => TablePopupShop["LuckySpinInfo"];
    public string PopupShopMerchantTitle() => TablePopupShop["MerchantTitle"];
    public string PopupShopMerchantInfo() => TablePopupShop["MerchantInfo"];
    public string PopupShopMerchantRefuse() => TablePopupShop["MerchantRefuse"];
    public string PopupShopSectionEnergy() => TablePopupShop["Section_Energy"];
    public string PopupShopSectionCoin() => TablePopupShop["Section_Coin"];
    public string PopupShopSectionDiamond() => TablePopupShop["Section_Diamond"];
    public string PopupShopSectionChef() => TablePopupShop["Section_Chef"];
    public string PopupShopSectionChest() => TablePopupShop["Section_Chest"];
    /// <summary>
    /// Numbered packs use the plain number, so 3 asks for "Pack_3" without padding. The video and
    /// free packs have no number and get their own methods.
    /// </summary>
    public string PopupShopPack(int number) => TablePopupShop[$"Pack_{number}"];
    public string PopupShopPackVideo() => TablePopupShop["Pack_Video"];
    public string PopupShopPackFree() => TablePopupShop["Pack_Free"];
    /// <summary>
    /// The season's name completes the key, so a new season needs a new "CouponTitle_" entry before
    /// its coupon is shown.
    /// </summary>
    public string PopupShopCouponTitle(string season) => TablePopupShop["CouponTitle_" + season];
    public string PopupShopCouponInfoPopup(string amount) => TablePopupShop.Fill("CouponInfoPopup", ("AMOUNT", amount));
    /// <summary>
    /// Spins, coins and diamonds each have a whole sentence of their own instead of one with the
    /// currency inserted, which leaves translators free to inflect the words around the amount.
    /// </summary>
    public string PopupShopCouponBannerSpin(string amount) => TablePopupShop.Fill("CouponBannerSpin", ("AMOUNT", amount));
    public string PopupShopCouponBannerCoin(string amount) => TablePopupShop.Fill("CouponBannerCoin", ("AMOUNT", amount));
    public string PopupShopCouponBannerDiamond(string amount) => TablePopupShop.Fill("CouponBannerDiamond", ("AMOUNT", amount));
    public string PopupShopFiNotification(string amount) => TablePopupShop.Fill("FloatingIconNotification", ("AMOUNT", amount));
    public string PiggyBankFull() => TablePopupShop["PiggyFull"];
    public string PopupShopFirstPurchaseBonus(string value) => TablePopupShop.Fill("FirstPurchaseBonus", ("VALUE", value));

    private StringTable TablePopupOfferBody => Tables[nameof(TablePopupOfferBody)];

    public string PopupOfferBody(string type) => TablePopupOfferBody[type];

    private StringTable TablePopupOnePlusMany => Tables[nameof(TablePopupOnePlusMany)];

    /// <summary>
    /// The id is the full key and shares the table with "Ladder_Promotion_Message", so that name
    /// cannot serve as an id.
    /// </summary>
    public string PopupOnePlusManyTitleTitle(string id) => TablePopupOnePlusMany[id];
    public string PopupOnePlusManyPromotionTitle(string stepCount) =>
        TablePopupOnePlusMany.Fill("Ladder_Promotion_Message", ("COUNT", stepCount));
}
