/*
 * Plays the timed sequences of the daily wheel: the spin, the celebration and the change to the
 * next offer. Each one first enters a phase in which the spin button takes no taps, and ends by
 * entering the phase that waits for the player. PlaySpin ends in Won, and collecting the prize
 * then leads to one of the two changes built on ClearAway. Those end in EndChange, which offers
 * the next spin. The times in a sequence are seconds from its start and depend on each other, so
 * they must be changed together.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed partial class DailySpinController
{
    private static readonly WheelSpin Spin = new(StartSeconds: 1, FastSeconds: 0, StopSeconds: 2.5f)
    {
        StartTurns = 5, FastTurns = 0, StopTurns = 2, SettleSeconds = 0.8f,
    };

    private static readonly Vector2 BaseUp = YUp.World(0, 1.1f), BaseDown = YUp.World(0, -5.5f);
    /// <summary>
    /// ButtonPlace must stay above CollectPlace. Static fields get their values in the order of the
    /// text, so CollectPlace would otherwise be worked out from a zero vector.
    /// </summary>
    private static readonly Vector2 ButtonPlace = YUp.World(0, -3.146f), FountainPlace = YUp.World(0, -5.54f);

    /// <summary>The place of the button that collects the prize. It is lower than the spin button, so a double tap buys no spin.</summary>
    private static readonly Vector2 CollectPlace = ButtonPlace + new Vector2(0, 156);

    private static readonly Vector2 CloseButtonUp = YUp.Canvas(-56, 50), CloseButtonDown = YUp.Canvas(-56, -145);

    public void ShiftUpwardsCloseButton() => closeButton.MoveTo(CloseButtonUp, 0.5f);

    public void ShiftDownwardsCloseButton() => closeButton.MoveTo(CloseButtonDown, 0.5f);

    private void PlaySpin()
    {
        // Entering Spinning also makes the close button ignore taps and keeps the spin button's
        // text as it is.
        Hold(Phase.Spinning);
        wheel.ShowSlice(0);
        wheel.SetLights(true);
        remainingTimeHolder.IsActive = goldenWheelPriceHolder.IsActive = info.IsActive = false;
        ShiftUpwardsCloseButton();
        DailySpinWheelAnimationStarted.Raise();

        // The cast to uint before the remainder keeps the slice between 0 and 7 even for a
        // negative index: 9 becomes 1, and -1 becomes 7, where a signed remainder would stay -1.
        var turn = wheel.SpinTo((int)((uint)DailySpinData.ItemIndexToBeClaimed % TotalIndex), Spin);
        var key = dailySpinButton.Object;
        // The later steps count from the moment the wheel stops. With a turn of 4 seconds, the
        // prize is celebrated at 4, the collect button grows from 5 to 5.5, and Won begins at 5.5.
        // A tap before that is ignored.
        double rest = turn.Duration;
        NewSequence()
            .Insert(0, turn)
            .Insert(0, wheelBase.ScaleTo(1.1f, 4).Ease(Ease.InOutQuad))
            .Insert(0, key.ScaleTo(0, 0.5f).Ease(Ease.InBack))
            .Insert(0, key.MoveTo(YUp.World(0, -3.896f), 4).Ease(Ease.InOutQuad))
            .Call(rest, Celebrate)
            .Insert(rest, key.MoveTo(YUp.World(0, -6.986f), 0.5f).Ease(Ease.InOutQuad))
            .Insert(rest + 1, buttonCollect.ScaleTo(1, 0.5f).Ease(Ease.OutBack))
            .Call(rest + 1, () => LockStateController.Unlock(this))
            .Call(rest + 1.5, () => Enter(Phase.Won));
    }

    private void Celebrate()
    {
        worldRewardHolders[wheel.SliceUnderPointer].Bump(0.4f, 0.5f);
        chef.Animator!.SetTrigger("Happy");
        var (fountain, sound) = DailySpinData.ItemToBeClaimed.Name switch
        {
            "coin" => (coinFountainAnimation, CoinBoilSFX),
            "energy" => (energyFountainAnimation, EnergyBoilSFX),
            _ => (null, WheelWin),
        };
        AudioSourceHolder.PlaySFX(sound);
        // The place is set again for each prize, because ClearAway moves the fountains down after
        // use.
        if (fountain != null) (fountain.Position, fountain.IsActive) = (FountainPlace, true);
    }

    private void PlayChangeToGoldWheel()
    {
        // Must be read before ClearAway, which replaces shownOffer with the due offer. Read later,
        // it would be true on this path, and the change from the basic to the gold wheel would
        // lose its swap.
        bool isWheelChangedToGoldOnce = shownOffer == Offer.Gold;
        var change = ClearAway(newWheelAt: 3.7f);
        if (!isWheelChangedToGoldOnce)
        {
            // The old wheel sinks from 3 to 3.7, when ClearAway's SetWheel changes its pictures.
            // The new one is up at 4.4, and the ribbon then slides out until 4.9, when the change
            // ends.
            SwapWheel(change, at: 3, secondsUp: 0.7f);
            change.Call(3.7, () => bonusPlatform.Position = default)
                .Insert(4.4, bonusPlatform.MoveTo(design.BonusPlatformPosition, 0.5f).Ease(Ease.OutBack));
        }
        change.Call(4.9, EndChange);
    }

    private void PlayChangeToDefaultWheelAfterCollect() =>
        ClearAway(newWheelAt: 2.2f).Call(3.2, () => closeButton.IsInteractable = true).Call(4.2, EndChange);

    /// <summary>Changes to the free wheel, because a new day has begun while the player was on this screen.</summary>
    private void PlayChangeToDefaultWheel()
    {
        // Uses Enter and not Hold, so no lock is taken, and the sequence ends in OfferSpin instead
        // of EndChange, which would release one.
        Enter(Phase.Changing);
        var change = NewSequence().Call(1.7, () =>
        {
            SetOffer(Offer.Free);
            SetWheel();
        });
        SwapWheel(change, at: 1, secondsUp: 1);
        change.Call(3.2, OfferSpin);
    }

    /// <summary>Hides the prize and shows the next offer. The wheel for it appears after newWheelAt seconds.</summary>
    private Sequence ClearAway(float newWheelAt)
    {
        Hold(Phase.Changing);
        // The button gets its new text while it is still shrunk to zero from the spin, and grows
        // back half a second later.
        SetOffer(DueOffer);
        var key = dailySpinButton.Object;
        return NewSequence()
            .Insert(0, coinFountainAnimation.MoveTo(YUp.World(0, -9), 3.7f).Ease(Ease.OutQuad))
            .Insert(0, energyFountainAnimation.MoveTo(YUp.World(0, -9), 3.7f).Ease(Ease.OutQuad))
            .Insert(0.5, key.ScaleTo(1, 0.1f).Ease(Ease.OutQuad))
            .Insert(1, key.MoveTo(ButtonPlace, 0.5f).Ease(Ease.OutQuad))
            .Insert(newWheelAt, wheelBase.ScaleTo(1, 0.5f).Ease(Ease.InOutQuad))
            .Insert(newWheelAt, wheel.Disc.TurnTo(0, 1).Ease(Ease.OutQuad))
            .Call(newWheelAt + 0.5, ShiftDownwardsCloseButton)
            .Call(newWheelAt, () =>
            {
                coinFountainAnimation.IsActive = energyFountainAnimation.IsActive = false;
                SetWheel();
            });
    }

    /// <summary>Changes the wheel at the second "at" of the sequence: the old wheel sinks behind the stage, and a new one rises.</summary>
    private void SwapWheel(Sequence sequence, float at, float secondsUp) => sequence
        .Insert(at, wheelBase.MoveTo(BaseDown, 0.7f).Ease(Ease.InBack))
        .Call(at, () => AudioSourceHolder.PlaySFX(WheelMoveSFX))
        .Insert(at + 0.7, wheelBase.MoveTo(BaseUp, secondsUp).Ease(Ease.OutBack))
        .Call(at + 0.7, () => AudioSourceHolder.PlaySFX(WheelMoveSFX));

    /// <summary>
    /// The lock needs a matching Unlock with the same owner. PlaySpin releases it one second after
    /// the wheel stops, and EndChange does so after a change.
    /// </summary>
    private void Hold(Phase next)
    {
        Enter(next);
        LockStateController.Lock(this, LockTypes.Animation);
    }

    private void EndChange()
    {
        LockStateController.Unlock(this);
        // After a normal collect, the close button works again one second before the change ends.
        // If the player leaves in that second, offering a spin here would reopen a closed screen's
        // phase.
        if (phase != Phase.Closed) OfferSpin();
    }
}
