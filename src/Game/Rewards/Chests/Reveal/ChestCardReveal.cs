using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;

namespace Bistro.Game.Rewards;

/// <summary>
/// Shows the cards of a chest. A joker comes first and alone. A tap skips to the end, and the next one clears the cards away.
/// </summary>
public sealed partial class ChestCardReveal : Component
{
    private const float SecondsBetweenCards = 0.25f, SecondsBetweenBoostedCards = 0.66f, JokerSeconds = 3.5f, SecondsToLook = 2;
    private const float FlightSeconds = 0.33f / ChestStage.BaseAnimationSpeed;
    private const string BoomPercent = "50";

    private static readonly Vector2 ChestMouth = YUp.World(0, -2), JokerPlace = YUp.World(0, 1.5f);

    public CardRewards PendingCardRewardsToBeCollected = null!;
    public BoolVariable PendingCardRewardsHasJoker = null!;
    public BoosterConfig BoosterConfigCardsBoom = null!;
    public BoolVariable IsAutoSpinEnabled = null!, IsTrailGameAutoSpinEnabled = null!;
    public LocalizationManager LocalizationManager = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CardShiftSFX = null!, JokerWinSFX = null!;
    public IntVariable ParticleCountToAnimate = null!;
    public ListVariable<Vector2> ParticleStartPositions = null!;
    public GameEvent PlayStarParticleAnimation = null!, SpeedUpStarParticleAnimation = null!;

    private Sequence? dealing, waiting;
    private Action? ended;
    private int shownCount;
    private bool canSkipCardAnimation, canMoveCardsOut, wasSkipped;

    /// <summary>Whether a card lies on the stage that the player didn't have before.</summary>
    public bool ShowsNewCard => ended != null && PendingCardRewardsToBeCollected.CardRewardsList.Exists(static card => card.IsNew);

    /// <summary>Whether cards have come out of this chest, even if they have already been cleared away. Some chests have none.</summary>
    public bool AreOut => shownCount > 0;

    /// <summary>Whether all cards lie face up, so that a tap clears them away.</summary>
    public bool AreOpen => canMoveCardsOut;

    public void DisplayCardRewards(bool isCounted, Action whenMovedOut)
    {
        var cards = PendingCardRewardsToBeCollected.CardRewardsList;
        ended = whenMovedOut;
        shownCount = Math.Min(cards.Count, CardLayouts.MostCards);
        iconChestCardNumber.IsActive = isCounted;
        canSkipCardAnimation = canMoveCardsOut = wasSkipped = false;
        Count(cards.Count);
        if (BoosterConfigCardsBoom.IsAvailable) cardsBoom.FadeTo(1, 0.5f).Ease(Ease.OutCubic);
        StartCardsAnimation(cards, BoosterConfigCardsBoom.IsAvailable ? SecondsBetweenBoostedCards : SecondsBetweenCards);
    }

    public void OnPointerDown()
    {
        if (canMoveCardsOut) MoveAllCardsOut();
        else if (canSkipCardAnimation) SkipCardAnimations();
    }

    public void HideLabels()
    {
        iconChestCardNumber.IsActive = false;
        cardsBoom.FadeTo(0, 0.4f);
    }

    public void Hide()
    {
        shownCount = 0;
        cardPoolBase.HideAll();
    }

    private void StartCardsAnimation(List<CardData> cards, float step)
    {
        bool startsWithJoker = PendingCardRewardsHasJoker.Value;
        PendingCardRewardsHasJoker.Value = false;
        float start = startsWithJoker ? JokerSeconds : 0;
        var places = CardLayouts.InChest(cards.Count);
        dealing = NewSequence();
        for (int i = 0; i < shownCount; i++)
        {
            var (data, place, left) = (cards[i], places[i], cards.Count - i - 1);
            var card = cardPoolBase.Deal(i, data, ChestMouth);
            float at = start + i * step, scale = CardPool.ScaleOf(data, cards.Count);
            if (i == 0 && startsWithJoker) PresentJoker(card, scale);
            else if (!card.IsSeasonal) dealing.Call(at + FlightSeconds, () => Flip(card, data, place));
            dealing.Call(at, () => TakeOut(left))
                .Insert(at, card.Object.ScaleTo(scale, 0.2f))
                .Insert(at, card.Object.MoveTo(YUp.World(place.X, place.Y), FlightSeconds).Ease(Ease.OutQuad));
        }
        waiting = NewSequence()
            .Call(start + 0.2, () => canSkipCardAnimation = true)
            .Call(start + shownCount * step + 1, () => canMoveCardsOut = true);
        // If the game spins by itself, it doesn't wait for a tap.
        if (IsAutoSpinEnabled.Value || IsTrailGameAutoSpinEnabled.Value)
            waiting.Call(start + shownCount * step + 1 + SecondsToLook, MoveAllCardsOut);
    }

    private void PresentJoker(CardCollectibleController joker, float scaleInRow)
    {
        joker.Object.Position = JokerPlace;
        joker.StartJoker();
        AudioSourceHolder.PlaySFX(CardShiftSFX);
        AudioSourceHolder.PlaySFX(JokerWinSFX);
        dealing!.Insert(0.1, joker.Object.ScaleTo(1, 0.2f).Ease(Ease.OutBack))
            .Insert(JokerSeconds - 0.3, joker.Object.ScaleTo(scaleInRow, 0.3f));
    }

    private void TakeOut(int left)
    {
        Count(left);
        if (!wasSkipped) AudioSourceHolder.PlaySFX(CardShiftSFX);
    }

    private void Count(int left) => (textChestCardNumber.Value, iconChestCardNumber.Alpha) = ($"{left}", left > 0 ? 1 : 0);

    private void Flip(CardCollectibleController card, CardData data, Vector2 place)
    {
        card.FlipCard(isSilent: wasSkipped);
        if (data is { IsNew: true, Star: > 0 }) Invoke(() => SendStars(data.Star, place), 0.3f);
    }

    private void SendStars(int count, Vector2 from)
    {
        ParticleCountToAnimate.Value = count;
        ParticleStartPositions.SetValue([from]);
        PlayStarParticleAnimation.Raise();
        if (wasSkipped) SpeedUpStarParticleAnimation.Raise();
    }

    /// <summary>Shows all cards at once. They leave by themselves soon after, so that the player needn't tap again.</summary>
    private void SkipCardAnimations()
    {
        (canSkipCardAnimation, wasSkipped) = (false, true);
        AudioSourceHolder.PlaySFX(CardShiftSFX);
        dealing!.Complete(withCalls: true);
        cardsBoom.CompleteTweens();
        waiting!.Kill();
        waiting = NewSequence().Call(0.29 * shownCount, () => canMoveCardsOut = true).Call(0.9 * shownCount, MoveAllCardsOut);
    }

    private void MoveAllCardsOut()
    {
        canSkipCardAnimation = canMoveCardsOut = false;
        waiting!.Kill();
        AudioSourceHolder.PlaySFX(CardShiftSFX);
        cardPoolBase.MoveAllOut();
        var goOn = ended!;
        ended = null;
        goOn();
    }
}
