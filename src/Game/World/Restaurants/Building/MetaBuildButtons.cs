using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>
/// The build buttons of the four items, and the button that repairs an item for an ad: what they show, where they stand, and when they are
/// there. A button that is hidden for a build is left alone until the build brings it back.
/// </summary>
public sealed class MetaBuildButtons : Component
{
    private const float ReturnSeconds = 0.5f, RepairAdHeight = 88;

    public PlayerMetaData PlayerMetaData = null!;
    public KitchenConfig KitchenConfig = null!;
    public LongVariable PlayerCoin = null!;
    public BoosterConfig BoosterConfigVillageMania = null!;
    public SabotageRecoverConfig SabotageRecoverConfig = null!;
    public MetaSpriteDataCollection MetaSpriteDataCollection = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public LocalizationManager LocalizationManager = null!;

    private readonly MetaBuildButton[] buttons = [new(), new(), new(), new()];

    private readonly WatchAdButton buttonRepairAd = new()
    {
        Name = "RepairAd", Placement = AdPlacements.SabotageRecover, Size = new(250, 66), FontSize = 26, IsActive = false,
        // Who misses this button mustn't pay. So it covers the stars below, which belong to the one that costs coins.
        Children = { new SceneObject { IsTouchable = true, Size = new(224, 36), Position = new(0, 51) } },
    };

    /// <summary>Called with the item's index when the player taps its build button. The tutorial sets its own method here.</summary>
    public Action<int>? Clicked { get; set; }

    public MetaBuildButton this[int index] => buttons[index];

    private static IEnumerable<int> All => Enumerable.Range(0, MetaData.MetaBuildingCount);

    private IEnumerable<int> AtRest => All.Where(index => buttons[index].CurrentButtonAnimationState == ObjectAnimationState.Idle);

    /// <summary>The price of the item's next star or of its repair, in coins. 0 if there is nothing to build.</summary>
    public long RequiredCurrency(int index) =>
        KitchenConfig.PriceListForStructureIndex(index).GetValueOrDefault(PlayerMetaData.LevelMetaAtIndex(index));

    public bool IsFinished(int index) =>
        PlayerMetaData.GetItemLevel(index) >= KitchenConfig.MaxItemLevel && !PlayerMetaData.IsItemConditionDamaged(index);

    public bool HasCurrency(int index) => !IsFinished(index) && PlayerCoin.Value >= RequiredCurrency(index);

    public bool[] CreateButtonAvailabilityArray() => [.. All.Select(HasCurrency)];

    /// <summary>Whether the player can pay all stars that the restaurant still lacks. Repairs aren't counted.</summary>
    public bool HasCurrencyForCompletingMeta() => PlayerCoin.Value >= All.Where(index => !IsFinished(index)).Sum(PriceOfMissingStars);

    public void UpdateButtonInfo(int index)
    {
        var button = buttons[index];
        bool isDamaged = PlayerMetaData.IsItemConditionDamaged(index);
        if (HasCurrency(index)) button.CanEitherUpgradeOrRepair(isDamaged);
        else button.CantEitherUpgradeOrRepair(isDamaged);
        button.UpdateMetaBuildingStars(PlayerMetaData.GetItemLevel(index), isDamaged, FeatureUnlockController.IsOnArena());
        button.SetDiscount(BoosterConfigVillageMania.IsAvailable && KitchenConfig.HasBoostedPrices(),
            BoosterConfigVillageMania.BoostAmount);
        if (!IsFinished(index)) button.SetPrice(RequiredCurrency(index));
    }

    public void UpdateMetaButtonsForPlayer()
    {
        var positions = MetaSpriteDataCollection.GetMappedMetaSpriteData(PlayerMetaData.Level).ButtonPositions;
        foreach (int index in All) buttons[index].Position = positions[index];
        foreach (int index in AtRest) UpdateButtonInfo(index);
        SetButtonRepairAdPosition();
    }

    public void UpdateMetaButtonsForPlayerWithDelay(float delay) => Invoke(UpdateMetaButtonsForPlayer, delay);

    /// <summary>Shows the buttons of all items that aren't finished.</summary>
    public void ShowButtons()
    {
        foreach (int index in AtRest)
        {
            (buttons[index].Scale, buttons[index].IsActive) = (Vector2.One, !IsFinished(index));
            buttons[index].SetClickable(true);
        }
    }

    [Hears("HideMetaUI")]
    public void HideButtons()
    {
        ToggleButtons(false);
        buttonRepairAd.IsActive = false;
    }

    public void ToggleButtons(bool isEnabled) => Array.ForEach(buttons, button => button.IsActive = isEnabled);

    public void ToggleButtonClickability(bool isEnabled) => Array.ForEach(buttons, button => button.SetClickable(isEnabled));

    /// <summary>Sets whether the buttons take taps. If they don't, a tap goes to whatever lies behind them.</summary>
    public void ToggleButtonClickabilityByColliders(bool isEnabled) => Array.ForEach(buttons, button => button.IsTouchable = isEnabled);

    public void SetAllMetaButtonsStarCounts(int starCount) =>
        Array.ForEach(buttons, button => button.CalculateAndSetButtonStarPlaces(starCount));

    public void SetAllMetaButtonsStarCountsToConfigMax() => SetAllMetaButtonsStarCounts(KitchenConfig.MaxItemLevel);

    public void ResetMetaButtonStatuses() => Array.ForEach(buttons, button =>
    {
        button.KillTweens();
        button.CurrentButtonAnimationState = ObjectAnimationState.Idle;
    });

    public void DetermineMetaBuildButtonsVisibilityAfterUpgrade(int index, bool isLevelCompleted)
    {
        var button = buttons[index];
        button.IsActive = !isLevelCompleted && !IsFinished(index);
        button.CurrentButtonAnimationState = button.IsActive ? ObjectAnimationState.ScalingUp : ObjectAnimationState.Idle;
        if (!button.IsActive) return;
        UpdateButtonInfo(index);
        button.ScaleTo(1, ReturnSeconds).Ease(Ease.OutBack).OnComplete(() =>
        {
            button.CurrentButtonAnimationState = ObjectAnimationState.Idle;
            button.SetClickable(true);
            UpdateButtonInfo(index);
        });
    }

    public void SetButtonRepairAdPosition()
    {
        int index = MetaData.IndexOf(SabotageRecoverConfig.Structure);
        buttonRepairAd.IsActive = SabotageRecoverConfig.IsAvailable && AtRest.Contains(index)
            && PlayerMetaData.IsItemConditionDamaged(index);
        if (buttonRepairAd.IsActive) buttonRepairAd.Position = buttons[index].Position - new Vector2(0, RepairAdHeight);
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        buttonRepairAd.Words = LocalizationManager.GeneralMetaRepairNow();
        foreach (int index in All)
        {
            (buttons[index].Name, buttons[index].IsActive) = ($"Build_{MetaData.KitchenItems[index]}", false);
            buttons[index].Clicked = () => Clicked?.Invoke(index);
            Object.Children.Add(buttons[index]);
        }
        Object.Children.Add(buttonRepairAd);
    }

    private long PriceOfMissingStars(int index)
    {
        var prices = KitchenConfig.PriceListForStructureIndex(index);
        int stars = PlayerMetaData.GetItemLevel(index);
        return Enumerable.Range(stars, Math.Max(0, KitchenConfig.RealMaxItemLevel - stars))
            .Sum(level => prices.GetValueOrDefault(MetaData.ConvertIntLevelToStringLevel(level)));
    }
}
