using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// Missions whose prizes open with one purchase; the last one's is the grand prize. The same popup shows invite madness, which is free.
public sealed class PanelHandlerProgressPack : PanelHandlerAchievements
{
    private const int AnimatedRows = 7;

    public TieredRewardConfig TieredRewardConfig = null!;
    public GameEvent UpdateFloatingIconNotifications = null!;

    private readonly MissionList missions = new() { Pivot = Place.Top };
    private readonly Text textInfoTop = NewNote(), textInfoBottom = NewNote();
    private readonly Panel grandPrizePlate = new() { Size = new(540, 136), Radius = 24, EdgeDepth = 7, HasShadow = false };
    private readonly UIRewardBackground grandPrize = new() { Name = "GrandPrize", Position = new(140, -16), Size = new(230, 120) };
    private readonly Title textReward = new() { Position = new(-126, 24), Size = new(250, 40), FontSize = 28 };
    private readonly Title textMore = new() { Size = new(150, 100), FontSize = 36, MaxLines = 2, Rotation = 10 };
    private readonly PriceButton purchaseButton = new();
    private Button infoButton = null!;
    private SubPopup info = null!;

    protected override bool CountsAsSeen => true;

    private bool IsInviteMadness => Config.GameType == AchievementGameTypes.InviteMadness;

    [Hears("ResponseIAPPurchaseProgressPack")]
    public void OnPurchase()
    {
        if (!IsVisible) return;
        Config.SetCollectibleAmount();
        UpdateFloatingIconNotifications.Raise();
        Fill();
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
        var title = new Title { Value = texts.VizivUrizGameGrandPrize(), Position = new(-126, -24), Size = new(250, 56), FontSize = 38 };
        grandPrizePlate.Children.Add(title, textReward, grandPrize);
        Put(infoButton = NewInfoButton(OpenInfo), 56, -234);
        Put(textMore, 110, 186);
        Put(textInfoTop, 272);
        Put(grandPrizePlate, 380);
        Put(missions, 458);
        Put(purchaseButton, 982);
        Put(textInfoBottom, 1064);
    }

    protected override void Fill()
    {
        string game = IsInviteMadness ? "InviteMadness" : "ProgressPack";
        textInfoTop.Value = LocalizationManager.ProgressPackTopDescription(Config.IsBuyable ? $"{game}_Unpaid" : $"{game}_Paid");
        textInfoBottom.Value = LocalizationManager.ProgressPackBottomInfo($"{game}_Bottom");
        textInfoBottom.IsActive = Config is not { IsPurchasable: true, IsPaid: true };
        (infoButton.IsActive, info.IsActive, grandPrizePlate.Color) = (IsInviteMadness, false, Design.Color);
        missions.Size = new(552, Config.IsBuyable ? 466 : textInfoBottom.IsActive ? 570 : 630);
        SetPurchase();
        SetGrandPrize();
        SetRows();
    }

    protected override void CreateRowAnimation(Sequence show) => missions.Enter(show, EntranceDelay, AnimatedRows);

    protected override void OnAchievementClaim(Sequence show) =>
        missions.FlyPrizeAndSink(show, Config.ClaimedAchievementId, PrizeTarget).AppendCall(SetRows);

    private void OpenInfo() => info.Show();

    private void SetRows() => missions.Show(Config, Config.Achievements.Values);

    private void SetPurchase()
    {
        var product = UnboughtProducts.FirstOrDefault();
        purchaseButton.IsActive = textMore.IsActive = product != null;
        if (product == null) return;
        purchaseButton.ShowPrice(product);
        textMore.Value = LocalizationManager.PopupGeneralDiscount($"{product.PlayerProductOffer.AddPercent}%");
    }

    private void SetGrandPrize()
    {
        var prizes = Config.Achievements.Values.Select(one => TieredRewardConfig.GetTieredReward(one.TieredRewards, one.Rewards)).ToList();
        int energy = prizes.Sum(prize => prize.GetEnergyReward());
        textReward.IsActive = energy > 0;
        textReward.Value = LocalizationManager.ProgressPackReward(LocalizationManager.AchievementText("EnergyInAll"), energy.ToKMB());
        grandPrize.ShowPrize(prizes.LastOrDefault());
    }
}
