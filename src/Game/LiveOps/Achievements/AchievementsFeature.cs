using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;
using static Bistro.Wire.AchievementGameTypes;

namespace Bistro.Game.LiveOps;

public sealed class AchievementsFeature : Feature
{
    private static readonly SurfaceColor Teal = new(new(0xFF5BE3CF), new(0xFF12998C), new(0xFF0A4D4A));
    private static readonly SurfaceColor Pink = new(new(0xFFFF8FC4), new(0xFFDB2C80), new(0xFF7A1048));

    private static readonly Trigger[] Prizes =
    [
        Trigger.Achievement, Trigger.AchievementMilestone, Trigger.PassMilestoneReward, Trigger.AchievementMerchantOffer,
        Trigger.AchievementColumnReward, Trigger.PurchasedMission, Trigger.PurchasedPassMilestone,
    ];

    public Table<int, AchievementConfig> AchievementConfigs = null!;
    public AchievementConfigReader AchievementConfigReader = null!;
    public InGameNotification InGameNotification = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupMerchantMadness = null!;
    public GameEvent RequestAchievementConfigs = null!, StartAchievementPendingRewardQueue = null!;

    [Hears("PlayerAchievementCompleted")]
    public void ShowBanner() => InGameNotification.InGameNotificationQueued.Raise();

    /// <summary>Opens the next daily mission. It may already be completed, as all actions of the day count for it.</summary>
    [Hears("PlayerAchievementCompleted")]
    public void OpenNextDailyMissions() => AchievementConfigs.Elements[Daily].OpenCompletedMissions();

    [Hears("OnClosedAchievementsPanel")]
    public void ShowWhatWasClaimed()
    {
        if (Prizes.Any(PlayerPendingRewards.Has)) StartAchievementPendingRewardQueue.Raise();
    }

    protected override void Declare()
    {
        InMainScene<GameActionsTracker>();
        InMainScene<WebAchievementManager>();
        OnInit(InitStep.Achievements,
            init => AchievementConfigReader.CheckAndParseAchievementsConfig(init.Player.AchievementGames, init.Config.AchievementGames));
        for (int type = 1; type <= Wire.EnumVariablesAchievements.Count; type++)
            InGameNotification.AchievementTypeSpriteDictionary[type] = MissionPictures.OfAction(type);
        DesignConfigGenericInfoPopupMerchantMadness.Icons = ["Rewards_merchant_token", "Rewards_merchant", "GiftBox"];

        Add<PanelHandlerDailyAchievement>(Daily, "DailyAchievement", "daily_achievement", ButtonColor.Blue);
        Add<PanelHandlerWeeklyAchievement>(Weekly, "WeeklyAchievement", "weekly_achievement", ButtonColor.Purple);
        Add<PanelHandlerMerchantMadness>(Merchant, "MerchantMadness", "merchant_madness", Teal);
        Add<PanelHandlerProgressPack>(InviteMadness, "InviteMadness", "invite_madness", Pink,
            new DesignConfigProgressPack("InviteMadness") { HasInfo = true, HasRewardInfoText = true, IsForInviting = true });
        Add<PanelHandlerTokensForTokens>(Tokens, "TokensForTokens", "tokens_for_tokens", ButtonColor.Blue,
            new() { TitleFontType = FontConfig.FontType.Special_3D_Blue }).IsCloseable = true;
        var packDesign = new DesignConfigProgressPack("ProgressPack") { HasDiscountIcon = true, HasRewardInfoText = true };
        Sell(Add<PanelHandlerProgressPack>(ProgressPack, "ProgressPack", "progress_pack", PanelColor.Orange, packDesign),
            Product("ProgressPack", StoreProductLabel.OfferProgressPack));
        var passDesign = new DesignConfigAchievements
        {
            TitleFontType = FontConfig.FontType.Special_Texture_Yellow, IsTitleHasWarp = true, TitleWarpAmount = 90,
        };
        Sell(Add<PanelHandlerGoldenPass>(GoldenPass, "GoldenPass", "golden_pass", ButtonColor.Gold, passDesign),
            Product("GoldenPass", StoreProductLabel.SeasonPassGoldenPass));

        var multipack = Add<PanelHandlerProgressMultipack>(Multipack, "ProgressMultipack", "progress_multipack", ButtonColor.Red);
        multipack.IsPurchasable = true;
        foreach (string id in Enumerable.Range(1, ProgressMultipackRow.Columns).Select(column => $"ProgressMultipack{column}"))
            multipack.MultiProducts[id] = Product(id, StoreProductLabel.OfferProgressMultipack);
    }

    private static void Sell(AchievementConfig game, PlayerProduct product) =>
        (game.IsPurchasable, game.AchievementProduct) = (true, product);

    /// <summary>Declares a mission game. The names of its config, popup and pictures contain "name".</summary>
    private AchievementConfig Add<T>(
        int gameType, string name, string identifier, SurfaceColor color, DesignConfigAchievements? design = null)
        where T : PanelHandler, new()
    {
        var game = AchievementConfigs.Elements[gameType] = Assets.Get<AchievementConfig>($"{name}Config");
        (game.GameType, game.HasInGameNotification) = (gameType, true);
        game.CountdownData.CountdownEndEvents.Add(RequestAchievementConfigs);
        game.CountdownDataEndOfTheDay.CountdownEndEvents.Add(RequestAchievementConfigs);

        string popup = $"ID_Achievement_{name}", icon = $"achievements/Icon{name}";
        InGameNotification.AchievementGameTypeSpriteDictionary[gameType] = icon;
        design ??= new();
        (design.Header, design.Icon, design.Color) = ($"achievements/Header{name}", icon, color);
        Popup<T>(popup, identifier).With(game, design);
        Icon(popup, game, new() { SpriteBackground = icon, HasTimer = true, NotificationVariable = game.GetClaimableAmount });
        return game;
    }
}

/// <summary>The look of the popup of one mission game.</summary>
public class DesignConfigAchievements : DesignConfig
{
    public string Header { get; set; } = "";
    public string Icon { get; set; } = "";
    public SurfaceColor Color { get; set; } = ButtonColor.Blue;

    /// <summary>The look of the title's letters. Null for a title like in most popups.</summary>
    public FontConfig.FontType? TitleFontType { get; init; }
    public bool IsTitleHasWarp { get; init; }
    public float TitleWarpAmount { get; init; }
}
