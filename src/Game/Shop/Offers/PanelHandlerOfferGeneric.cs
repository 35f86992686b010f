using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>A popup that sells one pack of several rewards.</summary>
public sealed class PanelHandlerOfferGeneric : PanelHandlerOffer
{
    private const int LevelStep = 5;

    public IntVariable PlayerLevelActualWhenOnArena = null!;

    private readonly UIRewardBackground rewards = new() { Size = new(490, 190) };
    private readonly Picture banner = new() { Position = new(0, -190), Size = new(620, 96) };
    private readonly Text textBody = OfferFrame.Label("Body", -198), textAvailable = OfferFrame.Label("Available", 122, 26);
    private readonly Sticker percent = new() { Name = "Percent", Position = new(-216, -420) };
    private readonly Title textLevel = new() { Name = "Level", Position = new(0, 6), Size = new(110, 70), FontSize = 60 };
    private readonly Picture levelStar = new() { Source = "Star", Position = new(-186, -206), Size = new(150) };
    private readonly PriceButton buyButton = new() { Position = new(0, 214), Size = new(380, 116) };
    private readonly TimeLeft timer = new() { Anchor = Place.Bottom };
    private OfferFrame frame = null!;
    private Panel tray = null!;

    protected override void Fill()
    {
        var design = Design<DesignConfigOffers>().GetCurrentDesignConfig();
        frame.Show(design.Look, OfferTitle);
        // The tray has room for one row.
        rewards.ColumnCount = Math.Max(design.RewardColumnCount, Offer.Rewards.ContainedRewards.Count);
        rewards.SetRewardGridCellSizesAutomatically(rewards.ColumnCount, 20, 15);
        OfferFrame.Fill(rewards, Offer.Rewards);
        buyButton.ShowPrice(Offer);
        (banner.IsActive, banner.Source) = (design.BannerAddress != "", design.BannerAddress);
        (timer.IsActive, timer.Countdown) = (design.IsTimerEnabled, Offer.CountdownData);
        SetTexts(design);
        MakeRoom(hasWords: banner.IsActive || textBody.IsActive || textAvailable.IsActive);
    }

    protected override SceneObject CreatePanel()
    {
        tray = OfferFrame.Tray(default, new(530, 230), rewards);
        frame = new("Offer", 640, HidePanel);
        levelStar.Children.Add(textLevel);
        frame.Content.Children.Add(tray, banner, textBody, levelStar, percent, textAvailable, buyButton, timer);
        return frame;
    }

    /// <summary>Sets the height of the offer's plate. Without words it is lower, so that no part of it is empty.</summary>
    private void MakeRoom(bool hasWords) => (frame.Size, tray.Position, buyButton.Position) =
        hasWords ? (new(590, 640), new(0, -26), new(0, 214)) : (new Vector2(590, 560), new Vector2(0, -62), new Vector2(0, 150));

    private void SetTexts(DesignConfigOffers design)
    {
        percent.IsActive = design.IsPercentTextEnabled && Offer.PlayerProductOffer.AddPercent > 0;
        textBody.IsActive = design.IsBodyTextEnabled;
        levelStar.IsActive = design.IsLevelTextEnabled;
        percent.Words = LocalizationManager.PopupGeneralDiscount(Offer.PlayerProductOffer.AddPercent.ToPercent());
        (textBody.Position, textBody.Size, textBody.FontSize) =
            levelStar.IsActive ? (new(62, -198), new(350, 60), 38) : (new Vector2(0, -198), new Vector2(520, 42), 28);
        if (design.IsBodyTextEnabled) textBody.Value = LocalizationManager.PopupOfferBody(PopupTypeID!.Value);
        textLevel.Value = $"{PlayerLevelActualWhenOnArena.Value / LevelStep * LevelStep}";
        (textAvailable.IsActive, textAvailable.Value) = (Offer.Limit != 0, AvailableText);
    }
}
