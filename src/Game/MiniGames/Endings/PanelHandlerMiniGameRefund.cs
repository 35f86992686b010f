/*
 * Fills one popup for every token refund that is waiting, led by the one it was opened for.
 * Prepare passes the trigger to SetMiniGameData, which stores currentType and sets the token
 * pictures and both texts; SetRewardData fills in the reward cells. ShowPanel picks the banner by
 * currentType, so Prepare has to run before it. PictureOf serves both the pictures and the token
 * names in the texts, which keeps them in step.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Says that tokens left from a mini-game have become energy, and how much each gave. Several games can end together.</summary>
public sealed class PanelHandlerMiniGameRefund : PanelHandlerRewardCompletion
{
    /// <summary>
    /// Shown for a token that has no entry in ConversionRateConfig.
    /// </summary>
    private const int UsualRate = 10;
    private const float TokenSize = 170;

    /// <summary>The width that the pictures of tokens may take on the banner, left of its arrow.</summary>
    private const float RoomForTokens = 190;

    /// <summary>
    /// A trigger must be listed here to bring its own banner and to be found among the waiting
    /// refunds.
    /// </summary>
    private static readonly Dictionary<Trigger, (string Token, string Banner)> MiniGameRefundBannerAssets = new()
    {
        [Trigger.TridentToEnergy] = ("trident", "endings/RefundPearl"),
        [Trigger.ArcadeTokenToEnergy] = ("arcade_token", "endings/RefundArcade"),
        [Trigger.TrailItemToEnergy] = ("trail_item", "endings/RefundTrail"),
        [Trigger.WheelTokenToEnergy] = ("wheel_token", "endings/RefundWheel"),
        [Trigger.EgyptKeyToEnergy] = ("egypt_key", "endings/RefundTreasure"),
    };

    public ConversionRateConfig ConversionRateConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public RewardLooks RewardLooks = null!;

    /// <summary>The player's waiting rewards, among them the energy for tokens that were left.</summary>
    public PendingRewards PlayerPendingRewardsToBeCollected = null!;

    private readonly SceneObject tokenPictures = new() { Position = new(-160, -6) };
    /// <summary>
    /// Starts with a type that has an entry in the table, so that the banner lookup in ShowPanel
    /// always finds one.
    /// </summary>
    private Trigger currentType = Trigger.TridentToEnergy;

    private Picture PopupBanner { get; } = new() { Position = new(0, -330), Size = new(600, 260) };
    private Text InfoText1 { get; } =
        new() { Name = "RefundInfo", Position = new(0, -110), Size = new(560, 140), FontSize = 36, Style = PanelColor.Night.TextStyle };
    private Text InfoText2 { get; } =
        new() { Name = "RefundRate", Position = new(0, 10), Size = new(560, 70), FontSize = 48, Style = PanelColor.Night.TextStyle };
    private UIRewardBackground UIRewardBackground { get; } =
        new() { Name = "Refund", Position = new(0, 220), Size = new(600, 260), HaloSkin = "Yellow" };

    public override void Prepare(Trigger trigger) => SetMiniGameData((int)trigger);

    public void SetMiniGameData(int type)
    {
        // A type without an entry falls back to the trident, so the lookups by currentType can't
        // fail.
        currentType = MiniGameRefundBannerAssets.ContainsKey((Trigger)type) ? (Trigger)type : Trigger.TridentToEnergy;
        string first = MiniGameRefundBannerAssets[currentType].Token;
        var waiting = MiniGameRefundBannerAssets.Where(other => PlayerPendingRewardsToBeCollected.Has(other.Key));
        // The token of the current type comes first and is filtered from the rest, so it doesn't
        // appear twice. If wheel_token leads while trident and wheel_token wait, the result is
        // wheel_token, trident.
        string[] tokens = [first, .. waiting.Select(other => other.Value.Token).Where(token => token != first)];
        ShowTokens(tokens);
        InfoText1.Value = LocalizationManager.PopupMiniGameInfo1JoinText(string.Join(' ', tokens.Select(NameInTexts)));
        // Each token gets its own rate, in the same order as the pictures and names.
        InfoText2.Value = string.Join("    ", tokens.Select(token => LocalizationManager.PopupMiniGameInfo2JoinText(
            NameInTexts(token), $"{ConversionRateConfig.Rates.GetValueOrDefault(token, UsualRate)}")));

        // Cuts the first eight characters, the length of "Rewards_", without checking them.
        // PictureOf must therefore return a name with that prefix.
        string NameInTexts(string token) => PictureOf(token)["Rewards_".Length..];
    }

    public override void SetRewardData(RewardData rewards)
    {
        UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: false);
        UIRewardBackground.SetCellSize(CellSizeFor(rewards.ContainedRewards.Count));
        UIRewardBackground.SetRewards(rewards);
    }

    /// <summary>
    /// Waits for the banner that belongs to currentType.
    /// </summary>
    public override void ShowPanel() => ShowWhenReady(wait => wait.For(PopupBanner, MiniGameRefundBannerAssets[currentType].Banner));

    protected override SceneObject CreatePanel()
    {
        var energy = new Picture { Source = RewardPictures.Of("energy", "Energy3"), Position = new(160, -6), Size = new(170) };
        var hint = new Text
        {
            Value = LocalizationManager.PopupGeneralTapToCollect(), Position = new(0, 520), Size = new(560, 60), FontSize = 40,
            MaxLines = 1, Style = PanelColor.Night.TextStyle,
        };
        // As children of the banner, the tokens and the energy are placed relative to it, at -160
        // and 160 on either side of its middle.
        PopupBanner.Children.Add(tokenPictures, energy);
        return new SceneObject { RelativeSize = Vector2.One, Children = { PopupBanner, InfoText1, InfoText2, UIRewardBackground, hint } };
    }

    /// <summary>Shows the pictures of these tokens side by side on the banner. Several of them are smaller.</summary>
    private void ShowTokens(string[] tokens)
    {
        // The popup can be prepared again, and the earlier tokens would otherwise remain.
        tokenPictures.Children.Clear();
        // One token gets 170, since the room of 190 is larger. Two get 95 each, and five get 38.
        float size = Math.Min(TokenSize, RoomForTokens / tokens.Length);
        // The offsets are centred around zero: two tokens of 95 stand at -47.5 and 47.5, and a
        // single one stands at 0.
        foreach (var (i, token) in tokens.Index())
            tokenPictures.Children.Add(new Picture
            {
                Source = PictureOf(token), Size = new(size), Position = new((i - (tokens.Length - 1) / 2f) * size, 0),
            });
    }

    /// <summary>The picture of a token as the player knows it. The trail game's token looks different on each trail.</summary>
    private string PictureOf(string token) => RewardPictures.Of(token, RewardLooks.GetSkinName(new(token, 1), skinTier: 0));
}
