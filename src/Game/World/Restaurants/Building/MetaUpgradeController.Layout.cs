/*
 * Plays the visible side of a build. HideItem locks the screen and shrinks an item and its button
 * under rising dust; UpdateMetaBuildingButtonAfterUpgrade later grows the item back, settles the
 * dust and returns the button. PlayBuildParticleAnimationOnIndex sends the star and keeps
 * runningAnimations above zero until the flight has ended, so the lock outlasts it. Dust and stars
 * sit in arrays with the same indexes as MetaItems and Buttons, so one index picks everything that
 * belongs to an item.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>Shows how an item is built: it vanishes in dust, comes back with its new look and sends a star to the bar.</summary>
public sealed partial class MetaUpgradeController
{
    private const float ScaleSeconds = 0.5f, ButtonEnableDelay = 0.5f, DustSettlesAt = 0.65f, DustSeconds = 0.25f;

    public FeatureUnlockController FeatureUnlockController = null!;
    public GameObjectLocator CrownTargetLocator = null!;
    public GameEvent StarFitPlace = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip MetaUpgradeSFX = null!, MetaItemAppearSFX = null!, StarFitSFX = null!;

    private readonly BuildDust[] buildAnimations = [new(), new(), new(), new()];
    private readonly FlyingStar[] starPool = [new(), new(), new(), new()];

    public required MetaProgressBarController ProgressBar { get; init; }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(buildAnimations);
        Object.Children.Add(starPool);
    }

    /// <summary>
    /// Takes the lock on each call but never releases it: that is left to ReleaseWhenDone, once
    /// nothing is queued or running, or to NextLevel.
    /// </summary>
    private void HideItem(int index, Action hidden)
    {
        var (item, button) = (MetaSkinController.MetaItems[index], Buttons[index]);
        LockStateController.Lock(this, LockTypes.Animation);
        item.ChangeAnimationState(button.CurrentButtonAnimationState = ObjectAnimationState.ScalingDown);
        button.SetClickable(false);
        button.CompleteTweens();
        Buttons.UpdateMetaButtonsForPlayer();
        MetaSkinController.DamagedItemAnimations[index].IsActive = false;
        buildAnimations[index].Position =
            MetaSkinController.GetMappedMetaSpriteData(PlayerMetaData.Level).BuildingAnimationPositions[index];
        buildAnimations[index].Rise(size: item.Height / 300, ScaleSeconds);
        AudioSourceHolder.PlaySFXVaried(MetaUpgradeSFX);
        button.ScaleTo(0, ScaleSeconds).Ease(Ease.InBack);
        item.ScaleTo(0, ScaleSeconds).Ease(Ease.InBack).OnComplete(() =>
        {
            // The state must be Hidden before the callback runs, because LoadHeadWhenDue returns
            // early while the head of the queue is in any other state.
            item.ChangeAnimationState(button.CurrentButtonAnimationState = ObjectAnimationState.Hidden);
            hidden();
        });
    }

    /// <summary>
    /// Plans the whole return as one sequence. With a delay of 0.5 the item appears at 0.5 s,
    /// stands idle at 1.0 s, the dust settles from 1.15 s and the button comes back at 1.4 s.
    /// </summary>
    private void UpdateMetaBuildingButtonAfterUpgrade(int index, float delay)
    {
        var item = MetaSkinController.MetaItems[index];
        // Read now and not when the button returns, so a change of PlayerMetaData during the
        // sequence doesn't alter the decision.
        bool isLevelCompleted = PlayerMetaData.IsRestaurantCompleted;
        item.NewSequence()
            .Call(delay, () => Reveal(index))
            .Insert(delay, item.ScaleTo(1, ScaleSeconds).Ease(Ease.OutBack))
            .Call(delay + ScaleSeconds, () => item.ChangeAnimationState(ObjectAnimationState.Idle))
            .Call(delay + DustSettlesAt, () => buildAnimations[index].Settle(DustSeconds))
            .Call(delay + DustSettlesAt + DustSeconds, () => BringButtonBack(index, isLevelCompleted));
    }

    private void Reveal(int index)
    {
        MetaSkinController.MetaItems[index].ChangeAnimationState(ObjectAnimationState.ScalingUp);
        buildAnimations[index].Clear();
        AudioSourceHolder.PlaySFX(MetaItemAppearSFX);
    }

    /// <summary>Shows the item's button again after a build, unless the restaurant is finished and the player moves on.</summary>
    private void BringButtonBack(int index, bool isLevelCompleted) =>
        Buttons.DetermineMetaBuildButtonsVisibilityAfterUpgrade(index, isLevelCompleted || !MetaSkinController.ShowsPlayersLevel);

    /// <summary>
    /// Sets the scale by hand, since an item whose tween is stopped halfway would otherwise keep
    /// the size it had at that moment.
    /// </summary>
    private void ResetItems()
    {
        foreach (var (item, dust) in MetaSkinController.MetaItems.Zip(buildAnimations))
        {
            item.KillTweens();
            item.ChangeAnimationState(ObjectAnimationState.Idle);
            (item.Scale, dust.IsActive) = (Vector2.One, false);
        }
    }

    private void PlayBuildParticleAnimationOnIndex(int index)
    {
        var item = MetaSkinController.MetaItems[index];
        bool isOnArena = FeatureUnlockController.IsOnArena();
        // The star flies to the rank icon only on the arena and while that icon is live; in all
        // other cases it flies to the bar's icon.
        var target = isOnArena && CrownTargetLocator.ObjectHeld is { IsLive: true } rankIcon ? rankIcon : ProgressBar.Icon;
        // Counted before the caller removes the item from the queue or ends its own count, so
        // IsBusy can't turn false between the two.
        runningAnimations++;
        starPool[index].Fly(isOnArena ? "Rewards_crown" : "Star", item.CanvasPosition - new Vector2(0, item.Height / 4),
            target.CanvasPosition);
        Invoke(() =>
        {
            AudioSourceHolder.PlaySFX(StarFitSFX);
            ProgressBar.IncrementProgressBar();
            StarFitPlace.Raise();
        }, FlyingStar.FitsAt);
        Invoke(() =>
        {
            runningAnimations--;
            ReleaseWhenDone();
        }, FlyingStar.EndsAt);
    }
}
