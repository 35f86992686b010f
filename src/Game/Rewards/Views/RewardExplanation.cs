/*
 * Fills a panel that explains one booster or mini-game. Layout builds the tree of pictures and
 * texts, and Show then sets their contents from the reward's name and value. BoosterDataDictionary
 * supplies the numbers; without an entry there, the panel falls back to a general text and hides
 * the time.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Explains a booster or a mini-game, with its name, some pictures, what it does, and how long it lasts.</summary>
internal sealed class RewardExplanation : Component
{
    public static readonly TextStyle OnPaper = TextStyle.Plain(PaletteColors.Night, isBold: true);

    public LocalizationManager LocalizationManager = null!;
    public BoosterDataDictionary BoosterDataDictionary = null!;
    public RewardLooks RewardLooks = null!;
    public CoreSpriteData CurrentCoreSpriteData = null!;

    private readonly Panel rewardContentPanelImage = new()
    {
        Anchor = Place.Top, Position = new(0, 122), Size = new(402, 216), Radius = 18, EdgeDepth = 5, HasShadow = false,
    };
    private readonly Title title = new() { Position = new(0, -72), Size = new(370, 54), FontSize = 40 };
    private readonly RewardFigure figure = new() { Position = new(0, 28), Size = new(146, 146) };
    /// <summary>
    /// The two side pictures mirror each other, with the same size and opposite offsets and tilts.
    /// </summary>
    private readonly Picture left = new() { Position = new(-130, 36), Size = new(92, 92), Rotation = -12 };
    private readonly Picture right = new() { Position = new(130, 36), Size = new(92, 92), Rotation = 12 };
    private readonly Text valueText = new() { Name = "Value", Size = new(390, 78), FontSize = 26, Style = OnPaper };
    private readonly Text timeText = new()
    {
        Name = "Time", Size = new(390, 36), FontSize = 26, MaxLines = 1, Style = TextStyle.Plain(PaletteColors.Red, isBold: true),
    };

    /// <summary>
    /// Can be called again for another reward, because it sets the colour, pictures and texts anew
    /// and switches the time on or off.
    /// </summary>
    public void Show(string name, long value)
    {
        // Null if there is no data for this name and value. Describe and the time below both
        // depend on that.
        var booster = BoosterDataDictionary.GetBoosterData(name, value);
        (rewardContentPanelImage.Color, left.Source, right.Source) = SceneOf(name, value);
        figure.Show(RewardLooks.Of(new RewardDataObject(name, value)));
        title.Value = LocalizationManager.RewardTitle(name);
        valueText.Value = Describe(name, booster);
        timeText.IsActive = booster != null;
        if (booster == null) return;
        // A bet blast keeps its length in seconds in Value, while the other boosters keep it in
        // Duration.
        long seconds = booster.Type == BoosterType.BetBlast ? booster.Value : booster.Duration;
        timeText.Value = $"{LocalizationManager.PopupGeneralLimitedTime()}: {LocalizationManager.ToDHMS(seconds)}";
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        rewardContentPanelImage.Children.Add(left, right, figure, title);
        Object.Children.Add(rewardContentPanelImage,
            new Column { Anchor = Place.Bottom, Position = new(0, -84), Size = new(400, 130), Children = { valueText, timeText } });
    }

    /// <summary>The text that says what the reward does. If the server hasn't described a booster, the text has no numbers.</summary>
    private string Describe(string name, BoosterData? booster) => booster?.Type switch
    {
        BoosterType.CoinCraze => LocalizationManager.BoosterCoinCrazeDescription($"{booster.Value}"),
        BoosterType.CardsBoom => LocalizationManager.BoosterCardsBoomChestMore($"+{booster.Value}"),
        BoosterType.VillageMania => LocalizationManager.BoosterVillageManiaDescription($"{booster.Value}"),
        BoosterType.UltraAttack => LocalizationManager.BoosterUltraAttackDescription($"{booster.Repeat}"),
        _ => LocalizationManager.RewardInfo(name),
    };

    /// <summary>
    /// Chooses the colour of the panel and the pictures on both sides of the figure. The value
    /// counts only in the last case, which takes ultra_attack and any name not listed above it.
    /// </summary>
    private (SurfaceColor Color, string Left, string Right) SceneOf(string name, long value) => name switch
    {
        "shell_game" => (ButtonColor.Blue, "Rewards_card", "GiftBox"),
        "eagle_game" => (ButtonColor.Green, "GiftBox", "Chest"),
        "bet_blast" => (ButtonColor.Purple, "Energy", "Reel_CoinSack"),
        "cards_boom" => (ButtonColor.Blue, "Chest", "Rewards_card_Gold"),
        "coin_craze" => (PanelColor.Orange, "Reel_CoinSack", CurrentCoreSpriteData.WildFoodIcon),
        "village_mania" => (PanelColor.Plum, "Farm", "Coin"),
        _ => (UltraAttackColor(value / 10), "Reel_Attack", "Reel_MegaAttack"),
    };

    /// <summary>
    /// The variant is the value divided by 10 without the remainder: 25 gives 2 and so gold, 31
    /// gives 3 and so night, and 15 gives 1 and so grey.
    /// </summary>
    private static SurfaceColor UltraAttackColor(long variant) =>
        variant switch { 2 => ButtonColor.Gold, 3 => PanelColor.Night, _ => ButtonColor.Grey };
}
