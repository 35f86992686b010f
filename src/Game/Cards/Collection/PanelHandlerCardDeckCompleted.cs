using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Celebrates a completed deck: its cover, its prize and the button slide in from three sides.</summary>
public sealed class PanelHandlerCardDeckCompleted : PanelHandlerRewardCompletion
{
    private const float ScreenWidth = 1200, SlideSeconds = 0.5f, FadeSeconds = 1, CountSeconds = 1.5f;

    public CollectibleCardsDeckConfig CollectibleCardsDeckConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public AudioClip WinPopupSFX = null!;

    private readonly Picture imageCardDeck = new() { Name = "Cover", Size = new(340) };
    private readonly Title textCardDeckName = new() { Name = "DeckName", Position = new(0, 196), Size = new(560, 76), FontSize = 56 };
    private readonly SceneObject deck = new(), words = new();
    private readonly UIRewardBackground rewards = new() { Name = "DeckPrize", Size = new(560, 190), CellSpacing = new(70, 20) };
    private readonly PushButton collect = new() { Name = "CollectDeckPrize", Size = new(380, 112), Components = { new BackTap() } };
    private readonly Particles confetti = Confetti.New();
    private Sequence? entrance;

    protected override bool ScaleAnimation => false;
    protected override bool FadeAnimation => true;

    /// <summary>How dark the screen behind gets. It gets very dark, because the album may be there.</summary>
    protected override byte BackgroundImageMaxAlphaValue => Dark;

    public override void SetRewardData(RewardData rewardData)
    {
        rewards.SetCellSize(CellSizeFor(rewardData.ContainedRewards.Count));
        rewards.ColumnCount = Math.Max(1, rewardData.ContainedRewards.Count);
        rewards.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        rewards.SetRewards(rewardData);
    }

    public override void ShowPanel()
    {
        SetDeckData();
        base.ShowPanel();
        PlayCustomMoveInAnimation();
    }

    protected override SceneObject CreatePanel()
    {
        (collect.Text, collect.Clicked) = (LocalizationManager.CollectibleCardsCollect(), () => Claim());
        confetti.Position = new Vector2(0, -180);
        deck.Children.Add(new Skeleton("Halo") { Size = new(660), Skin = "Yellow", Animation = "Loop" }, imageCardDeck, textCardDeckName);
        words.Children.Add(
            new Picture { Source = "RewardBanner", Position = new(0, -470), Size = new(620, 175) },
            new Title
            {
                Value = LocalizationManager.CardsDeckCompleted(), Position = new(0, -490), Size = new(450, 76), FontSize = 54, Arch = 20,
            },
            Line(LocalizationManager.CardsDeckCompletedInfo(), 80),
            Line(LocalizationManager.CardsYourPrize(), 160));
        return new SceneObject { RelativeSize = Vector2.One, Children = { deck, words, rewards, collect, confetti } };

        static Text Line(string text, float y) =>
            new() { Value = text, Position = new(0, y), Size = new(560, 46), FontSize = 32, Style = PanelColor.Night.TextStyle };
    }

    /// <summary>Shows the name and the cover of the completed deck. If it isn't known, any deck of the catalogue is shown.</summary>
    private void SetDeckData()
    {
        string key = Game.Preferences.Get(CardNews.CompletedDeckKey, "");
        if (!int.TryParse(key, out int number)) number = Game.Random.Next(Math.Max(1, CollectibleCardsDeckConfig.GetTotalDeckCount())) + 1;
        textCardDeckName.Value = LocalizationManager.DeckNames($"Deck_{CardId.CreateDeckName(number)}");
        imageCardDeck.Show(CollectibleCardsDeckConfig.IsDeckSeasonal(number)
            ? CardAddresses.GetCollectibleCardSeasonalDeckResourceAddress(number)
            : CardAddresses.GetCollectibleCardDeckResourceAddress(number));
    }

    private void PlayCustomMoveInAnimation()
    {
        entrance?.Kill();
        (words.Alpha, confetti.IsActive) = (0, false);
        entrance = NewSequence()
            .Insert(0, words.FadeTo(1, FadeSeconds))
            .Insert(0, Slide(deck, new(0, -190), new(-ScreenWidth, 0)))
            .Insert(0, Slide(rewards, new(0, 290), new(ScreenWidth, 0)))
            .Insert(0, Slide(collect, new(0, 500), new(0, ScreenWidth / 2)))
            .Call(SlideSeconds, () => confetti.IsActive = true);
        rewards.ScrambleAllRewards(CountSeconds);
        AudioSourceHolder.PlaySFX(WinPopupSFX);
    }

    private static Tween Slide(SceneObject part, Vector2 place, Vector2 away)
    {
        part.Position = place + away;
        return part.MoveTo(place, SlideSeconds).Ease(SoftOutBack);
    }

    private static float SoftOutBack(float t) => 1 + (t - 1) * (t - 1) * (2 * (t - 1) + 1);
}
