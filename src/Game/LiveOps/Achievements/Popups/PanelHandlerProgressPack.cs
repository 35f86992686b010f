/*
 * Runs one popup for two games, a pack that is bought once and an invitation game, with Look and
 * Config deciding which parts are active. Before filling, RequestProgress fetches the progress
 * and, for a game that can still be bought, the shop prices too. Fill then switches the parts,
 * writes the texts and lists the missions. A purchase repeats Fill in the open popup, while a
 * claim redraws only the rows once its animation is through.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>
/// The popup of the progress pack. One purchase lets the player collect the prizes of all its missions, and the last mission has the grand
/// prize. The same popup shows invite madness, which is free.
/// </summary>
public sealed class PanelHandlerProgressPack : PanelHandlerAchievements
{
    private const int AnimatedRows = 7;

    public TieredRewardConfig TieredRewardConfig = null!;
    public GameEvent UpdateFloatingIconNotifications = null!, RequestConfigShopPrices = null!, ResponseConfigShopPrices = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_InviteFriends = null!;

    /// <summary>
    /// Hung by its top edge, so that the heights set in SetPanelContents move only the lower edge.
    /// </summary>
    private readonly MissionList missions = new() { Pivot = Place.Top };
    private readonly Text textInfoTop = NewNote(), textInfoBottom = NewNote();
    private readonly Panel grandPrizePlate = new() { Size = new(540, 136), Radius = 24, EdgeDepth = 7, HasShadow = false };
    private readonly UIRewardBackground grandPrize = new() { Name = "GrandPrize", Position = new(140, -16), Size = new(230, 120) };
    private readonly Title textReward = new() { Position = new(-126, 24), Size = new(250, 40), FontSize = 28 };
    private readonly Sticker textMore = new();
    private readonly PriceButton purchaseButton = new();
    private readonly PushButton inviteButton = new() { Name = "Invite", Size = new(300, 100) };
    private Button infoButton = null!;
    private SubPopup info = null!;

    protected override bool CountsAsSeen => true;

    /// <summary>
    /// Throws unless the game's Design is a DesignConfigProgressPack, so each game shown here needs
    /// one.
    /// </summary>
    private DesignConfigProgressPack Look => (DesignConfigProgressPack)Design;

    [Hears("ResponseIAPPurchaseProgressPack")]
    public void OnPurchase()
    {
        // A hidden popup skips all of this, including the recount and the update of the floating
        // icons.
        if (!IsVisible) return;
        // Recounts before the icons are told to update, as paying changes what can be collected.
        Config.SetCollectibleAmount();
        UpdateFloatingIconNotifications.Raise();
        Fill();
        // What can be claimed now stands at the top.
        missions.Offset = 0;
    }

    protected override void CreateContent()
    {
        var texts = LocalizationManager;
        info = new(texts.AchievementTitle("invite_madness"),
        [
            ("MenuInvite", texts.AchievementText("InviteInfo1")), ("MenuFriends", texts.AchievementText("InviteInfo2")),
            ("GiftBox", texts.AchievementText("InviteInfo3")),
        ]);
        PanelBase.Children.Add(info);
        (inviteButton.Text, inviteButton.Clicked) = (texts.PopupInviteButton(), () => PopupOpener.Open(ID_Popup_InviteFriends));
        var title = new Title { Value = texts.TrailGameGrandPrize(), Position = new(-126, -24), Size = new(250, 56), FontSize = 38 };
        grandPrizePlate.Children.Add(title, textReward, grandPrize);
        Put(infoButton = NewInfoButton(OpenInfo), 56, -234);
        Put(textMore, 128, 196);
        Put(textInfoTop, 272);
        Put(grandPrizePlate, 380);
        Put(missions, 458);
        // The price and the invite button share one place, so a design with IsForInviting should
        // go with a game that isn't buyable, or both would show on top of each other.
        Put(purchaseButton, 982);
        Put(inviteButton, 982);
        Put(textInfoBottom, 1064);
    }

    protected override void Fill()
    {
        // Has to come before SetTexts: it switches the discount sticker off, and SetTexts switches
        // it on again if a product has a bonus.
        SetPanelContents();
        SetTexts();
        SetRows();
        SetGrandPrize();
    }

    /// <summary>Fetches the player's progress and the products, as the pack's bonus changes with the time that is left.</summary>
    protected override void RequestProgress(PopupWait wait, Action then) => base.RequestProgress(wait, () =>
    {
        // Prices matter only while there is something to buy. Otherwise no price response is
        // awaited, and the popup goes on at once.
        if (!Config.IsBuyable)
        {
            then();
            return;
        }
        wait.For(ResponseConfigShopPrices, then);
        RequestConfigShopPrices.Raise();
    });

    protected override void CreateRowAnimation(Sequence show) => missions.Enter(show, EntranceDelay, AnimatedRows);

    protected override void OnAchievementClaim(Sequence show) =>
        missions.FlyPrizeAndSink(show, Config.ClaimedAchievementId, PrizeTarget, SetRows);

    private void OpenInfo() => info.Show();

    private void SetRows() => missions.Show(Config, Config.Achievements.Values);

    private RewardData PrizeOf(AchievementConfig.Achievement mission) =>
        TieredRewardConfig.GetTieredReward(mission.TieredRewards, mission.Rewards);

    /// <summary>
    /// The grand prize is that of the last mission in the order of Achievements; with no missions
    /// ShowGoods gets null.
    /// </summary>
    private void SetGrandPrize() => grandPrize.ShowGoods(Config.Achievements.Values.Select(PrizeOf).LastOrDefault());

    private void SetTexts()
    {
        var texts = LocalizationManager;
        // Adds up the energy of all the prizes, at the tier PrizeOf finds for each. A sum of 0,
        // also when the design doesn't want the line, hides it.
        int energy = Look.HasRewardInfoText ? Config.Achievements.Values.Sum(mission => PrizeOf(mission).GetEnergyReward()) : 0;
        textReward.IsActive = energy > 0;
        textReward.Value = texts.ProgressPackReward(texts.AchievementText("EnergyInAll"), energy.ToKMB());
        textInfoTop.Value = texts.ProgressPackTopDescription(Config.IsBuyable ? Look.UnpaidDescriptionKey : Look.PaidDescriptionKey);
        textInfoBottom.Value = texts.ProgressPackBottomInfo(Look.BottomInfoKey);
        // There is one button and one sticker, so with several products the last one would show.
        // With none, the sticker stays off.
        foreach (var product in UnboughtProducts)
        {
            purchaseButton.ShowPrice(product);
            int percent = product.PlayerProductOffer.AddPercent;
            (textMore.IsActive, textMore.Words) = (Look.HasDiscountIcon && percent > 0, texts.PopupGeneralDiscount(percent.ToPercent()));
        }
    }

    private void SetPanelContents()
    {
        (purchaseButton.IsActive, textMore.IsActive) = (Config.IsBuyable, false);
        inviteButton.IsActive = Look.IsForInviting;
        // Hidden only when a game for sale has been paid for; a free game keeps it.
        textInfoBottom.IsActive = Config is not { IsPurchasable: true, IsPaid: true };
        infoButton.IsActive = Look.HasInfo;
        info.IsActive = false;
        grandPrizePlate.Color = Look.Color;
        // The list starts at 458. A height of 466 ends it at 924, above the button at 982; without
        // a button it may reach 1028, above the bottom text at 1064, and without that text 1088.
        missions.Size = new(552, Config.IsBuyable || Look.IsForInviting ? 466 : textInfoBottom.IsActive ? 570 : 630);
    }
}

/// <summary>The look of the progress pack or of invite madness, which share a popup. The keys of their texts begin with "name".</summary>
public sealed class DesignConfigProgressPack(string name) : DesignConfigAchievements
{
    public bool HasDiscountIcon { get; init; }
    public bool HasRewardInfoText { get; init; }
    public bool HasInfo { get; init; }

    /// <summary>Whether a button that leads to the invitations stands in place of the price.</summary>
    public bool IsForInviting { get; init; }
    /// <summary>
    /// The three keys differ only in their ending: the name "abc" gives "abc_Paid", "abc_Unpaid"
    /// and "abc_Bottom". A new design needs texts for the keys it shows.
    /// </summary>
    public string PaidDescriptionKey => $"{name}_Paid";
    public string UnpaidDescriptionKey => $"{name}_Unpaid";
    public string BottomInfoKey => $"{name}_Bottom";
}
