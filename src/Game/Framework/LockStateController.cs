using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Why the player can't act just now. Each type blocks its own set of things; see LockStateController.</summary>
[Flags]
public enum LockTypes
{
    Tutorial = 1 << 0,
    Popup = 1 << 1,
    ScreenChangeContest = 1 << 2,
    Button = 1 << 3,
    Animation = 1 << 4,
    WebRequest = 1 << 5,
    WebRequestUpgrade = 1 << 6,
    AnimationPopup = 1 << 7,
    SlotMachineSpin = 1 << 8,
    Map = 1 << 9,
    Minigame = 1 << 10,
    Ad = 1 << 11,
    ScrollRect = 1 << 12,
    Queue = 1 << 13,
    Transition = 1 << 14,
}

/// <summary>
/// Decides what the player can touch: whoever runs something holds a lock and releases it afterwards.
/// Buttons, swipes and menus ask here before they act. The flags are the union of all locks held. It also shows the waiting circle.
/// </summary>
public sealed class LockStateController : Asset
{
    public BoolVariable IsUIBlockingWorldObjects = null!, IsUIClickBlocked = null!, IsSwipeLocked = null!, IsScreenChangeLocked = null!;
    public BoolVariable IsScreenChangeLockedByButtonPress = null!, IsAnyAnimationPlaying = null!, IsBottomMenuLocked = null!;
    public BoolVariable IsPlayButtonLocked = null!;

    /// <summary>Set by others; every change of the locks ends them.</summary>
    public BoolVariable IsScreenChanging = null!, IsScreenChangingTransitionOngoing = null!;

    /// <summary>Only read here.</summary>
    public BoolVariable IsAutoSpinEnabled = null!, IsAutoSpinUnlocked = null!, IsSlotSpinning = null!, IsWildActive = null!;
    public BoolVariable IsPanelsMovingBySwipe = null!, IsTutorialActive = null!, IsUISoftBlockWorldObjects = null!;
    public BoolVariable IsAutoSpinPausedAndToBeContinued = null!;

    public GameEvent ShowWaitingCircle = null!, ShowWaitingCircleCorgi = null!, HideWaitingCircle = null!;

    private readonly Dictionary<string, Locker> lockers = [];

    /// <summary>
    /// Takes a lock. With requestWaitingCircle the waiting circle shows until the lock is released, with typeDefault in its usual look.
    /// </summary>
    public void Lock(
        BaseObjectID baseObjectID, LockTypes lockType, bool requestWaitingCircle = false, bool typeDefault = true)
    {
        string id = baseObjectID.ID;
        if (id == "") return;
        var locker = lockers.GetValueOrDefault(id);
        if ((locker.Types & lockType) != 0) return;

        bool isCircleNew = requestWaitingCircle && !IsWaitingCircleRequested();
        lockers[id] = new Locker(locker.Types | lockType, requestWaitingCircle ? locker.Circles | lockType : locker.Circles);
        if (isCircleNew) (typeDefault ? ShowWaitingCircle : ShowWaitingCircleCorgi).Raise();
        UpdateLockStates();
    }

    /// <summary>Releases all locks of that holder.</summary>
    public void Unlock(BaseObjectID baseObjectID) => Keep(baseObjectID.ID, default);

    /// <summary>Releases one lock of that holder.</summary>
    public void Unlock(BaseObjectID baseObjectID, LockTypes lockType)
    {
        var locker = lockers.GetValueOrDefault(baseObjectID.ID);
        Keep(baseObjectID.ID, new Locker(locker.Types & ~lockType, locker.Circles & ~lockType));
    }

    /// <summary>Releases all locks of a holder who is known by name, such as the popup queue.</summary>
    public void Unlock(string baseObjectID) => Keep(baseObjectID, default);

    /// <summary>Releases everybody's locks.</summary>
    public void SetInitialLockStates()
    {
        bool wasCircleRequested = IsWaitingCircleRequested();
        lockers.Clear();
        UpdateLockStates();
        if (wasCircleRequested) HideWaitingCircle.Raise();
    }

    /// <summary>A line for each flag, green where it is set, for developers.</summary>
    public string LockInfoToString()
    {
        BoolVariable[] flags =
        [
            IsUIBlockingWorldObjects, IsUIClickBlocked, IsAutoSpinEnabled, IsSwipeLocked, IsScreenChangeLocked,
            IsScreenChangeLockedByButtonPress, IsScreenChanging, IsScreenChangingTransitionOngoing, IsAnyAnimationPlaying,
            IsBottomMenuLocked, IsPlayButtonLocked, IsAutoSpinPausedAndToBeContinued,
        ];
        return "\n" + string.Concat(flags.Select(flag =>
            flag.Value ? $"\n <color=#00ff00ff>{flag.Name}: +</color>" : $"\n <color=#ff0000ff>{flag.Name}: x</color>"));
    }

    public string LockingIDsToString() => "\n" + string.Concat(lockers.Keys.Select(id => $"\n {id}"));

    public bool ContainsId(string baseObjectID) => lockers.ContainsKey(baseObjectID);

    public bool IsAnyObjectIdLocking() => lockers.Count > 0;

    public bool IsWaitingCircleRequested()
    {
        foreach (var locker in lockers.Values)
            if (locker.Circles != 0) return true;
        return false;
    }

    /// <summary>The reels turn, or something is shown that the player should see to its end.</summary>
    public bool IsShowRunning() => IsSlotSpinning.Value || IsAnyAnimationPlaying.Value;

    /// <summary>The pages of the main screen are being turned.</summary>
    public bool IsPageTurning() => IsScreenChanging.Value || IsPanelsMovingBySwipe.Value;

    public bool IsSpinLocked() => IsShowRunning() || IsScreenChangeLocked.Value || IsWildActive.Value;

    /// <summary>Whether a spin that runs may be the first of automatic ones.</summary>
    public bool IsAutoSpinLocked() => !IsAutoSpinUnlocked.Value || IsAnyAnimationPlaying.Value || IsScreenChanging.Value
        || IsScreenChangingTransitionOngoing.Value;

    /// <summary>For what would disturb the slot machine, such as a new bet or another screen.</summary>
    public bool IsPlayerInteractionLocked() => IsShowRunning() || IsScreenChangeLocked.Value || IsAutoSpinEnabled.Value;

    /// <summary>For buttons that open something. The tutorial needs them whatever is locked.</summary>
    public bool IsOnButtonClickLocked() =>
        (IsScreenChangeLocked.Value || IsAutoSpinEnabled.Value || IsPageTurning()) && !IsTutorialActive.Value;

    private void Keep(string id, Locker remaining)
    {
        if (!lockers.ContainsKey(id)) return;
        bool wasCircleRequested = IsWaitingCircleRequested();
        if (remaining.Types == 0) lockers.Remove(id);
        else lockers[id] = remaining;
        UpdateLockStates();
        if (wasCircleRequested && !IsWaitingCircleRequested()) HideWaitingCircle.Raise();
    }

    private void UpdateLockStates()
    {
        LockTypes held = 0;
        foreach (var locker in lockers.Values) held |= locker.Types;

        // Every lock keeps the player on the screen he is on.
        IsScreenChangeLocked.Value = held != 0;
        IsUIBlockingWorldObjects.Value = HoldsAny(LockTypes.Popup | LockTypes.WebRequest | LockTypes.AnimationPopup | LockTypes.Transition);
        IsScreenChangeLockedByButtonPress.Value = HoldsAny(LockTypes.AnimationPopup | LockTypes.Transition);
        IsSwipeLocked.Value = HoldsAny(LockTypes.Tutorial | LockTypes.Map | LockTypes.Minigame | LockTypes.Ad | LockTypes.ScrollRect);
        IsUIClickBlocked.Value = IsPlayButtonLocked.Value = HoldsAny(LockTypes.Tutorial | LockTypes.Ad);
        IsBottomMenuLocked.Value = HoldsAny(LockTypes.Tutorial);
        IsAnyAnimationPlaying.Value = HoldsAny(LockTypes.Animation);
        IsScreenChanging.Value = IsScreenChangingTransitionOngoing.Value = false;

        bool HoldsAny(LockTypes types) => (held & types) != 0;
    }

    /// <summary>What one holder holds, and for which of it the waiting circle shows.</summary>
    private readonly record struct Locker(LockTypes Types, LockTypes Circles);
}
