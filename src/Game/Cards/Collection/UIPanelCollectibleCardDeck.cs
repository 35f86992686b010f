using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Game.Cards;

/// <summary>A deck on its shelf, with its cover and name, the player's progress, and the best part of its prize.</summary>
public sealed class UIPanelCollectibleCardDeck : Component
{
    private static readonly SKColor LockedTint = new(26, 26, 26);

    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public CardNews CardNews = null!;

    private readonly Picture imageBackgroundCardDeck = new() { Position = new(0, -36), Size = new(160) };
    private readonly Picture ribbon = new() { Source = "cards/CardRibbon", Position = new(0, 44), Size = new(182, 54) };
    private readonly Text textDeckName = new() { Position = new(0, -4), Size = new(152, 34), FontSize = 23, MaxLines = 1 };
    private readonly Picture panelUnlock = new() { Source = "Lock", Position = new(0, -38), Size = new(78) };
    private readonly Text textDeckUnlocksAt = new() { Name = "UnlocksAt", Position = new(0, 80), Size = new(140, 62), FontSize = 22 };
    private readonly ProgressBar panelProgress = new() { Position = new(-14, 92), Size = new(132, 38) };
    private readonly Title completed = new() { Position = new(0, 92), Size = new(172, 38), FontSize = 28 };

    private readonly UIRewardBackground uiRewardHolder = new()
    {
        Anchor = Place.Right, Position = new(4, -6), Size = new(68), ShouldEnableHalo = false,
    };

    private readonly CardTag panelNewCardNotificationBase = new()
    {
        // A longer word makes it grow to the left, because the shelf ends on the right.
        Name = "NewMark", Pivot = Place.Right, Position = new(88, -90), Rotation = 12,
    };
    private CollectibleCardsDeckConfig.Deck? deck;

    /// <summary>Called with the deck's key when the player taps a deck that is unlocked.</summary>
    public required Action<string> Opened { get; init; }

    public void SetPanelData(CollectibleCardsDeckConfig.Deck itsDeck)
    {
        deck = itsDeck;
        int collected = CollectibleCardsPlayerConfig.GetCollectedCardNumberInDeckIndex(deck.NameDeck);
        Object.Name = $"Deck_{deck.NameDeck}";
        imageBackgroundCardDeck.Show(CardAddresses.GetCollectibleCardDeckResourceAddress(deck.NumberDeck));
        imageBackgroundCardDeck.Tint = deck.IsUnlocked ? SKColors.White : LockedTint;
        ribbon.Tint = DeckColors.Of(deck.NumberDeck);
        textDeckName.Value = deck.IsUnlocked ? LocalizationManager.DeckNames(Object.Name) : "";
        textDeckUnlocksAt.Value = deck.IsUnlocked ? "" : LocalizationManager.PopupCollectibleCardsUnlocksAt($"{deck.MinLevel}");
        (ribbon.IsActive, panelUnlock.IsActive) = (deck.IsUnlocked, !deck.IsUnlocked);
        completed.IsActive = deck.IsUnlocked && collected == deck.Cards.Count;
        panelProgress.IsActive = deck.IsUnlocked && !completed.IsActive;
        if (panelProgress.IsActive) ShowProgress(collected);
        ShowNewMark();
    }

    public void ShowNewMark() =>
        panelNewCardNotificationBase.Show(
            deck != null && CardNews.HasNewCards(deck.NumberDeck) ? LocalizationManager.PopupGeneralNew() : "", ButtonColor.Red);

    protected override void Layout()
    {
        textDeckName.Style = textDeckUnlocksAt.Style = PanelColor.Night.TextStyle;
        completed.Value = LocalizationManager.CompletedCheer();
        (textDeckName.Position, Object.Size) = (ribbon.Position + textDeckName.Position, new(178, 236));
        uiRewardHolder.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        panelProgress.Children.Add(uiRewardHolder);
        Object.Children.Add(new Button
        {
            Size = Object.Size, Clicked = OnClicked,
            Children =
            {
                imageBackgroundCardDeck, panelUnlock, ribbon, textDeckName, textDeckUnlocksAt, panelProgress, completed,
                panelNewCardNotificationBase,
            },
        });
    }

    private void ShowProgress(int collected)
    {
        (panelProgress.Value, panelProgress.Text) = (FillShaping.Ratio(collected, deck!.Cards.Count), $"{collected}/{deck.Cards.Count}");
        uiRewardHolder.SetRewards(new RewardData($"CardDeck{deck.NameDeck}", (int)Trigger.CardDeckComplete,
            RewardRules.GetMostValuableReward(deck.Rewards) is { } best ? [best] : []));
        uiRewardHolder.SetRewardGridCellSizesAutomatically();
    }

    private void OnClicked()
    {
        if (deck is { IsUnlocked: true }) Opened(deck.NameDeck);
        else panelUnlock.ShakeLock();
    }
}
