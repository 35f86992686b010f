using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.World;

public enum BuildButtonState
{
    Upgrade, CantUpgrade, Repair, CantRepair,
}

/// <summary>The button below an item of the restaurant. It shows the item's stars, and the price of the next star or the repair.</summary>
public sealed class MetaBuildButton : ClickableObject
{
    private const int StarPlaces = 5;
    private const float StarOffset = 31, MissingCrownAlpha = 0.5f;
    private static readonly SKColor BrokenStar = new(0xFFC2402F);

    private readonly Panel background = new()
    {
        Color = PanelColor.Night, Size = new(176, 54), Position = new(0, -30), Radius = 20, EdgeDepth = 4, HasShadow = false,
    };

    private readonly Panel plate = new() { Size = new(204, 66), Position = new(0, 14), Radius = 24, EdgeDepth = 8 };
    private readonly Picture upgradeButtonIcon = new() { Size = new(58, 58), Position = new(98, 6) };
    private readonly Text priceText = new() { Name = "Price", Size = new(112, 44), Position = new(9, 10), FontSize = 31, MaxLines = 1 };
    private readonly Picture[] metaStars = new Picture[StarPlaces];

    private readonly Text discountText = new()
    {
        RelativeSize = new(0.86f), Position = new(0, -2), FontSize = 24, MaxLines = 1, Style = ButtonColor.Red.TextStyle,
    };

    private readonly Panel discountObject = new()
    {
        Color = ButtonColor.Red, Size = new(78, 42), Position = new(-114, -18), Rotation = -14, EdgeDepth = 4, IsActive = false,
    };

    public MetaBuildButton()
    {
        // A build locks the screen, but the next item may be tapped meanwhile.
        ObeysScreenChangeLock = false;
        Size = new(224, 116);
        ObjectToScale = new SceneObject { Children = { background } };
        for (int i = 0; i < StarPlaces; i++) ObjectToScale.Children.Add(metaStars[i] = new Picture { Size = new(33, 33) });
        discountObject.Children.Add(discountText);
        var coinIcon = new Picture { Source = "Coin", Size = new(46, 46), Position = new(-72, 11) };
        ObjectToScale.Children.Add(plate, coinIcon, priceText, upgradeButtonIcon, discountObject);
        Children.Add(ObjectToScale);
        CalculateAndSetButtonStarPlaces(StarPlaces);
    }

    public ObjectAnimationState CurrentButtonAnimationState { get; set; }

    public BuildButtonState State
    {
        get;
        set
        {
            field = value;
            plate.Color = value switch
            {
                BuildButtonState.Upgrade => ButtonColor.Green,
                BuildButtonState.Repair => ButtonColor.Gold,
                _ => ButtonColor.Grey,
            };
            priceText.Style = plate.Color.TextStyle;
            upgradeButtonIcon.Source = value >= BuildButtonState.Repair ? "restaurant/Wrench" : "restaurant/Hammer";
            upgradeButtonIcon.IsGray = plate.Color == ButtonColor.Grey;
        }
    }

    public void CanEitherUpgradeOrRepair(bool isRepair) => State = isRepair ? BuildButtonState.Repair : BuildButtonState.Upgrade;

    public void CantEitherUpgradeOrRepair(bool isRepair) => State = isRepair ? BuildButtonState.CantRepair : BuildButtonState.CantUpgrade;

    /// <summary>Shows how many stars the item has. In the arena's restaurants they are crowns.</summary>
    public void UpdateMetaBuildingStars(int level, bool isDamaged, bool isOnArena)
    {
        background.Color = isOnArena ? PanelColor.Plum : PanelColor.Night;
        for (int i = 0; i < StarPlaces; i++)
        {
            bool isMissing = i >= level;
            metaStars[i].Source = isOnArena ? "Rewards_crown" : isMissing ? "StarEmpty" : "Star";
            (metaStars[i].IsGray, metaStars[i].Alpha) = isOnArena && isMissing ? (true, MissingCrownAlpha) : (false, 1);
            bool isBroken = isDamaged && i == level - 1;
            (metaStars[i].Tint, metaStars[i].Rotation) = isBroken ? (BrokenStar, 20) : (SKColors.White, 0);
        }
    }

    public void SetPrice(long price) => priceText.Value = price.ToKMBOneFraction();

    public void CalculateAndSetButtonStarPlaces(int count)
    {
        background.Size = background.Size with { X = count * StarOffset + 21 };
        for (int i = 0; i < StarPlaces; i++)
            (metaStars[i].IsActive, metaStars[i].Position) = (i < count, new Vector2((i - (count - 1) / 2f) * StarOffset, -37));
    }

    public void SetClickable(bool isClickable) => IsInteractable = isClickable;

    public void SetDiscount(bool condition, float amount) =>
        (discountObject.IsActive, discountText.Value) = (condition, $"-{amount.ToPercent()}");
}
