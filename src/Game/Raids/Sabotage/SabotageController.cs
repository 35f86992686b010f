/*
 * Plays an attack from tap to finish, with one request to the server at a time.
 * SabotageRequestAtIndex queues a tapped item, ResponseSabotage takes it out again, plays the
 * answer and sends the next one. A hit first waits in a second queue until the damaged picture is
 * ready, then a timed sequence brings the rocket down, and SabotageAnimationCompleted is raised at
 * its end. ResetSabotage has to come before the first tap, as it sets the counters, the crosshairs
 * and the ultra attack's state.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Platform;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>
/// The attack on a victim's restaurant, with a crosshair on each item. After a tap the server is asked, and a rocket hits the item or a
/// shield. The ultra attack sends more rockets.
/// </summary>
public sealed partial class SabotageController : Component
{
    /// <summary>
    /// Seconds from the start of a sequence. A rocket comes down at 1 and strikes at 1 + 0.7 = 1.7,
    /// and a shield's animation is over at 1 + 1.333 = 2.333.
    /// </summary>
    private const float ComesDownAt = 1, FallSeconds = 0.7f, ShieldSeconds = 1.333f, CrosshairReturnsAt = 3.9f;
    private const float ExtraShieldStep = 0.5f, ExtraHitStep = 0.45f;

    public ChefSkinPlayer ChefSkinPlayer = null!;
    public MetaData SabotagePlayerMeta = null!;
    public IntVariable SabotageItemIndex = null!, SabotageAvailableNumberOfAttacks = null!;
    public BoolVariable IsSabotageSuccessful = null!, IsHapticEnabled = null!;
    public BoosterConfig BoosterConfigUltraAttack = null!;
    public HapticController HapticController = null!;
    public GameEvent RequestSabotage = null!, SabotageAnimationCompleted = null!, RequestBoosterConfig = null!, ShakeCamera = null!;

    /// <summary>The victim's items that the player has tapped. The first is the one whose answer is awaited.</summary>
    private readonly Queue<int> requestedSabotageIndicesQueue = [];

    /// <summary>The actions that wait until the restaurant has loaded the next picture of a damaged item.</summary>
    private readonly Queue<Action> waitingForPictures = [];
    /// <summary>
    /// The first counts taps, the second counts rockets launched by answers. While answers are
    /// awaited, the first is ahead.
    /// </summary>
    private int usedNumberOfAttacks, fireworkIndexToLaunch;

    /// <summary>Whether this is an ultra attack. It is decided at the start, as the booster may count as used before the end.</summary>
    private bool isUltraAttack;
    private int ultraAttacksBefore;

    public required MetaSkinController MetaSkinController { get; init; }

    private bool HasShotsLeft => usedNumberOfAttacks < SabotageAvailableNumberOfAttacks.Value;

    public void ResetSabotage()
    {
        // This hides the crosshairs and rockets and empties both queues, so it must come before
        // the steps below that show them again.
        Clear();
        new RaidAmounts(Game, PanelType.Sabotage).Clear();
        (usedNumberOfAttacks, fireworkIndexToLaunch) = (0, 0);
        isUltraAttack = BoosterConfigUltraAttack.PreviousStatus = BoosterConfigUltraAttack.CurrentStatus;
        // Kept so that EndUltraAttack can write this amount plus one, whatever the amount has
        // become in the meantime.
        ultraAttacksBefore = BoosterConfigUltraAttack.UsedEffectAmount;
        var places = MetaSkinController.GetMappedMetaSpriteData(SabotagePlayerMeta.Level).CrosshairPositions;
        foreach (var (item, crosshair) in Crosshairs.Index())
        {
            crosshair.Position = places[item];
            crosshair.ResetColor();
            // This depends on the count of used attacks having been set to zero above. With no
            // attacks available, the crosshairs stay hidden.
            EnableCrosshair(item);
        }
        foreach (var firework in FireworkControllers) firework.SetSkin(BoosterConfigUltraAttack);
        ReadyNextFirework();
    }

    public void ResetSabotageWithDelay(float delay) => Invoke(ResetSabotage, delay);

    public void Clear()
    {
        Object.KillTweens();
        requestedSabotageIndicesQueue.Clear();
        waitingForPictures.Clear();
        HideCrosshairs();
        shotsLeft.Value = "";
        ShowEagle(false);
        foreach (var firework in FireworkControllers) firework.DisableGameObject();
    }

    public void SabotageRequestAtIndex(int item)
    {
        // An item can be in the queue only once, so a second tap on it before its answer costs no
        // shot.
        if (requestedSabotageIndicesQueue.Contains(item) || !HasShotsLeft) return;
        usedNumberOfAttacks++;
        requestedSabotageIndicesQueue.Enqueue(item);
        Crosshairs[item].IsInteractable = false;
        if (!HasShotsLeft) HideCrosshairsWithDelay(0.7f);
        // A count of one means that no earlier answer is awaited. After quick taps on items 2 and
        // 4, item 2 is sent now and item 4 by ResponseSabotage.
        if (requestedSabotageIndicesQueue.Count == 1) Send(item);
    }

    [Hears("ResponseSabotage")]
    public void ResponseSabotage()
    {
        // An answer that arrives after Clear finds an empty queue and is dropped.
        if (!requestedSabotageIndicesQueue.TryDequeue(out int item)) return;
        // The answer must be played before the next request goes out, since the next reply
        // overwrites the success flag and the extra targets that PlayAnswer reads.
        PlayAnswer(SabotageItemIndex.Value = item);
        if (requestedSabotageIndicesQueue.TryPeek(out int next)) Send(next);
    }

    /// <summary>Hits an item of the victim's restaurant without a request to the server.</summary>
    public void SabotageMetaAtIndexTutorial(int item)
    {
        usedNumberOfAttacks++;
        SabotagePlayerMeta.DamageItemLevelAtIndex(item);
        PlayAnswer(SabotageItemIndex.Value = item);
        HideCrosshairs();
    }

    [Hears("AddressablePrepareMetaSkinSetOperationCompleted")]
    public void SabotageMetaAtIndexAfterAddressableSet()
    {
        // Each event releases one action, in the order in which WithDamagedPictures asked for the
        // pictures.
        if (waitingForPictures.TryDequeue(out var goOn)) goOn();
    }

    public void HideCrosshairs() => Array.ForEach(Crosshairs, crosshair => crosshair.IsActive = false);

    public void HideCrosshairsWithDelay(float delay) => NewSequence().Call(delay, HideCrosshairs);

    public void ToggleCrosshairClickability(bool isClickable) =>
        Array.ForEach(Crosshairs, crosshair => crosshair.IsInteractable = isClickable);

    private void Send(int item)
    {
        SabotageItemIndex.Value = item;
        RequestSabotage.Raise();
    }

    private void PlayAnswer(int item)
    {
        if (fireworkIndexToLaunch >= SabotageAvailableNumberOfAttacks.Value) return;
        int firework = fireworkIndexToLaunch++;
        Firework(firework).Anim00();
        takeOffAnimation.Restart();
        Crosshairs[item].IsActive = false;
        ReadyNextFirework();
        // The targets are copied because the next reply replaces them while this attack is still
        // playing. Null marks an ordinary attack; an empty list still ends as an ultra attack.
        List<string>? extras = isUltraAttack ? [.. BoosterConfigUltraAttack.UltraAttackTargets] : null;
        if (IsSabotageSuccessful.Value) WithDamagedPictures([item], () => PlayHit(item, firework, extras));
        else PlayBlocked(item, firework, extras);
    }

    /// <summary>
    /// Runs once the damaged picture is ready, so its times count from then and not from the
    /// answer. An ordinary hit strikes at 1.7, when the crosshair may return, and completes at 2.
    /// </summary>
    private void PlayHit(int item, int firework, List<string>? extras)
    {
        var steps = NewSequence();
        AddHit(steps, ComesDownAt, firework, item);
        steps.Call(ComesDownAt + FallSeconds, () => EnableCrosshair(item));
        if (extras == null) steps.Call(2, SabotageAnimationCompleted.Raise);
        else AddExtraRockets(steps, item, firework + 1, extras, hitsAt: 1.45f);
    }

    /// <summary>
    /// Needs no new picture, so it starts at once. An ordinary blocked shot completes at 2.333, but
    /// its crosshair returns only at 3.9. In an ultra attack with one more shield, the extra hits
    /// are prepared at 1 + 0.5 × 2 = 2.
    /// </summary>
    private void PlayBlocked(int item, int firework, List<string>? extras)
    {
        var steps = NewSequence();
        AddShield(steps, ComesDownAt, firework);
        if (extras == null)
            steps.Call(ComesDownAt + ShieldSeconds, SabotageAnimationCompleted.Raise).Call(CrosshairReturnsAt, () => EnableCrosshair(item));
        else AddExtraRockets(steps, item, firework + 1, extras, hitsAt: ComesDownAt + ExtraShieldStep * (extras.Count(IsShield) + 1));
    }

    private void AddExtraRockets(Sequence steps, int mainItem, int firework, List<string> extras, float hitsAt)
    {
        // The place counts the hits in the list too, so shields leave gaps for them: in shield,
        // item, shield, the shields start at 1.5 and 2.5.
        foreach (var (place, _) in extras.Index().Where(extra => IsShield(extra.Item)))
            AddShield(steps, ComesDownAt + ExtraShieldStep * (place + 1), firework++);

        // A negative index becomes 0, because the index is used for the crosshairs and the
        // restaurant's pictures.
        int[] items = [.. extras.Where(extra => !IsShield(extra)).Select(name => Math.Max(0, MetaData.IndexOf(name)))];
        float shieldsEndAt = ExtraShieldStep * (extras.Count + 1);
        // By the time this action runs, the loop above has moved firework past the rockets used
        // for shields, so the hits go on with the next one. Without items, three shields give 0.5
        // × 4 = 2, so the attack ends at 4 and the crosshair returns at 5.9.
        if (items.Length > 0) steps.Call(hitsAt, () => WithDamagedPictures(items, () => PlayExtraHits(items, firework)));
        else steps.Call(shieldsEndAt + 2, EndUltraAttack).Call(shieldsEndAt + CrosshairReturnsAt, () => EnableCrosshair(mainItem));
    }

    private void PlayExtraHits(int[] items, int firstFirework)
    {
        var steps = NewSequence();
        // With two items and a first rocket of 1, the starts are 0.45 and 0.9. The last strike is
        // at 1.6, and the attack ends at 3 × 0.45 + 0.7 = 2.05.
        foreach (var (place, item) in items.Index()) AddHit(steps, (firstFirework + place) * ExtraHitStep, firstFirework + place, item);
        steps.Call((items.Length + 1) * ExtraHitStep + FallSeconds, EndUltraAttack);
    }

    /// <summary>
    /// The picture of the item must have been prepared before, as the strike only applies it, in
    /// the same step as the explosion.
    /// </summary>
    private void AddHit(Sequence steps, float at, int firework, int item) => steps
        .Call(at, () => Firework(firework).Anim25Success(Crosshairs[item].Position))
        .Call(at + FallSeconds, () =>
        {
            HapticController.PlayHeavyHaptic();
            Firework(firework).DisableGameObject();
            Explode(Crosshairs[item].Position);
            MetaSkinController.ApplyPreparedMetaSkinForIndex(item);
        });

    private void AddShield(Sequence steps, float at, int firework) => steps
        .Call(at, Firework(firework).Anim25Fail)
        .Call(at + FallSeconds, HapticController.PlayHeavyHaptic)
        .Call(at + FallSeconds, ShakeCamera.Raise)
        .Call(at + ShieldSeconds, Firework(firework).DisableGameObject);

    /// <summary>
    /// Queues one action per picture, because each picture's event takes one out. Only the last
    /// carries goOn: for items 1 and 3 the first event does nothing and the second goes on. The
    /// damage must already be in SabotagePlayerMeta, and items must not be empty, or goOn would
    /// never be queued.
    /// </summary>
    private void WithDamagedPictures(int[] items, Action goOn)
    {
        foreach (var (place, item) in items.Index())
        {
            // Queued before the picture is requested, so that an event raised at once still finds
            // its action.
            waitingForPictures.Enqueue(place == items.Length - 1 ? goOn : static () => { });
            MetaSkinController.SetMetaSkinForIndex(item, SabotagePlayerMeta, prepareSpriteToSet: true);
        }
    }

    private void EndUltraAttack()
    {
        isUltraAttack = BoosterConfigUltraAttack.CurrentStatus = false;
        BoosterConfigUltraAttack.UsedEffectAmount = ultraAttacksBefore + 1;
        if (BoosterConfigUltraAttack.RemainingEffectAmount <= 0) RequestBoosterConfig.Raise();
        SabotageAnimationCompleted.Raise();
    }

    private void ReadyNextFirework()
    {
        int left = SabotageAvailableNumberOfAttacks.Value - fireworkIndexToLaunch;
        // Of three attacks, "×2" is shown after the first launch. A single attack shows no number.
        shotsLeft.Value = SabotageAvailableNumberOfAttacks.Value > 1 && left > 0 ? $"×{left}" : "";
        if (left > 0) Firework(fireworkIndexToLaunch).IdleAnimation();
        // Index 0 means that nothing has been launched yet, so the eagle is shown or hidden here.
        // Later calls follow a launch and let him send the rocket off.
        if (fireworkIndexToLaunch == 0) ShowEagle(ChefSkinPlayer.IsCurrentChefEagleAndBoostActive);
        else if (eagle is { IsActive: true }) eagle.Animator!.SetTrigger("Sabotage");
    }

    private void EnableCrosshair(int item)
    {
        // With no shots left the crosshair stays as it is, so a late call cannot bring back one
        // that was hidden.
        if (HasShotsLeft) Crosshairs[item].IsActive = Crosshairs[item].IsInteractable = SabotagePlayerMeta.CanBeHit(item);
    }

    /// <summary>
    /// The rockets are used in turn. With four of them, index 5 is rocket 1 again.
    /// </summary>
    private SabotageFireworkController Firework(int index) => FireworkControllers[index % FireworkControllers.Length];

    private static bool IsShield(string target) => target == SabotageResultDto.Shield;
}
