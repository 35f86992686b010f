using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Game.Cards;

/// One deck on its shelf: its cover and name, how far the player is, and the best of its prize.
public sealed class UIPanelCollectibleCardDeck : Component
{
    private static readonly SKColor LockedTint = new(26, 26, 26);

    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public CardNews CardNews = null!;

    private readonly Picture cover = new() { Position = new(0, -36), Size = new(160) };
    private readonly Picture ribbon = new() { Source = "cards/CardRibbon", Position = new(0, 44), Size = new(182, 54) };
    private readonly Text deckName = new() { Position = new(0, -4), Size = new(152, 34), FontSize = 23, MaxLines = 1 };
    private readonly Picture padlock = new() { Source = "Lock", Position = new(0, -38), Size = new(78) };
    private readonly Text unlocksAt = new() { Name = "UnlocksAt", Position = new(0, 80), Size = new(140, 62), FontSize = 22 };
    private readonly ProgressBar progress = new() { Position = new(-14, 92), Size = new(132, 38) };
    private readonly Title completed = new() { Position = new(0, 92), Size = new(172, 38), FontSize = 28 };

    private readonly UIRewardBackground prize = new()
    {
        Anchor = Place.Right, Position = new(4, -6), Size = new(68), ShouldEnableHalo = false,
    };

    private readonly CardTag newMark = new() { Name = "NewMark", Position = new(48, -98), Size = new(84, 38), Rotation = 12 };
    private CollectibleCardsDeckConfig.Deck? deck;

    /// Gets the deck's key.
    public required Action<string> Opened { get; init; }

    public void SetPanelData(CollectibleCardsDeckConfig.Deck itsDeck)
    {
        deck = itsDeck;
        int collected = CollectibleCardsPlayerConfig.GetCollectedCardNumberInDeckIndex(deck.NameDeck);
        Object.Name = $"Deck_{deck.NameDeck}";
        cover.Show(CardAddresses.GetCollectibleCardDeckResourceAddress(deck.NumberDeck));
        cover.Tint = deck.IsUnlocked ? SKColors.White : LockedTint;
        ribbon.Tint = DeckColors.Of(deck.NumberDeck);
        deckName.Value = deck.IsUnlocked ? LocalizationManager.DeckNames(Object.Name) : "";
        unlocksAt.Value = deck.IsUnlocked ? "" : LocalizationManager.PopupCollectibleCardsUnlocksAt($"{deck.MinLevel}");
        (ribbon.IsActive, padlock.IsActive) = (deck.IsUnlocked, !deck.IsUnlocked);
        completed.IsActive = deck.IsUnlocked && collected == deck.Cards.Count;
        progress.IsActive = deck.IsUnlocked && !completed.IsActive;
        if (progress.IsActive) ShowProgress(collected);
        ShowNewMark();
    }

    public void ShowNewMark() =>
        newMark.Show(deck != null && CardNews.HasNewCards(deck.NumberDeck) ? LocalizationManager.PopupGeneralNew() : "", ButtonColor.Red);

    protected override void Layout()
    {
        deckName.Style = unlocksAt.Style = PanelColor.Night.TextStyle;
        completed.Value = $"{LocalizationManager.PopupGeneralCompleted().TrimEnd('!', ' ')}!";
        (deckName.Position, Object.Size) = (ribbon.Position + deckName.Position, new(178, 236));
        prize.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        progress.Children.Add(prize);
        Object.Children.Add(new Button
        {
            Size = Object.Size, Clicked = OnClicked, Children = { cover, padlock, ribbon, deckName, unlocksAt, progress, completed,
                newMark },
        });
    }

    private void ShowProgress(int collected)
    {
        (progress.Value, progress.Text) = (FillShaping.Ratio(collected, deck!.Cards.Count), $"{collected}/{deck.Cards.Count}");
        prize.SetRewards(new RewardData($"CardDeck{deck.NameDeck}", (int)EnumVariablesRewardTriggers.Enums.CardDeckComplete,
            RewardRules.GetMostValuableReward(deck.Rewards) is { } best ? [best] : []));
        prize.SetRewardGridCellSizesAutomatically();
    }

    private void OnClicked()
    {
        if (deck is { IsUnlocked: true }) Opened(deck.NameDeck);
        else padlock.ShakeLock();
    }
}
