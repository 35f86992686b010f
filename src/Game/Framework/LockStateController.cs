using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Why the player can't act now. Each type blocks certain actions; LockStateController says which.</summary>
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
/// Decides what the player can touch. Code that runs something takes a lock and releases it afterwards; buttons, swipes and menus ask here
/// before they act. It also shows the waiting circle.
/// </summary>
public sealed class LockStateController : Asset
{
    public BoolVariable IsUIBlockingWorldObjects = null!, IsUIClickBlocked = null!, IsSwipeLocked = null!, IsScreenChangeLocked = null!;
    public BoolVariable IsScreenChangeLockedByButtonPress = null!, IsAnyAnimationPlaying = null!, IsBottomMenuLocked = null!;
    public BoolVariable IsPlayButtonLocked = null!;

    /// <summary>
    /// Flags that other classes set while the main screen moves to another page or a curtain closes. Each change of the locks clears them.
    /// </summary>
    public BoolVariable IsScreenChanging = null!, IsScreenChangingTransitionOngoing = null!;

    /// <summary>Flags of the spins, the tutorial and swipes, which other classes set. LockStateController only reads them.</summary>
    public BoolVariable IsAutoSpinEnabled = null!, IsAutoSpinUnlocked = null!, IsSlotSpinning = null!, IsWildActive = null!;
    public BoolVariable IsPanelsMovingBySwipe = null!, IsTutorialActive = null!, IsUISoftBlockWorldObjects = null!;
    public BoolVariable IsAutoSpinPausedAndToBeContinued = null!;

    public GameEvent ShowWaitingCircle = null!, ShowWaitingCircleCorgi = null!, HideWaitingCircle = null!;

    private readonly Dictionary<string, Locker> lockers = [];

    /// <summary>
    /// Keeps the player from acting until Unlock is called with the same ID. The type says which actions are blocked. With
    /// requestWaitingCircle, a waiting circle is shown meanwhile: the usual one if typeDefault is true.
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

    /// <summary>Releases all locks of this holder, which keep the player from acting.</summary>
    public void Unlock(BaseObjectID baseObjectID) => Keep(baseObjectID.ID, default);

    /// <summary>Releases the lock of this type that the holder has.</summary>
    public void Unlock(BaseObjectID baseObjectID, LockTypes lockType)
    {
        var locker = lockers.GetValueOrDefault(baseObjectID.ID);
        Keep(baseObjectID.ID, new Locker(locker.Types & ~lockType, locker.Circles & ~lockType));
    }

    /// <summary>Releases all locks of the holder with this ID, such as the popup queue.</summary>
    public void Unlock(string baseObjectID) => Keep(baseObjectID, default);

    /// <summary>Releases all locks of all holders, so that the player can act again.</summary>
    public void SetInitialLockStates()
    {
        bool wasCircleRequested = IsWaitingCircleRequested();
        lockers.Clear();
        UpdateLockStates();
        if (wasCircleRequested) HideWaitingCircle.Raise();
    }

    /// <summary>Lists for developers what is locked: one flag in each line, green if it is set.</summary>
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

    /// <summary>Whether the reels turn, or an animation is shown that the player should see to its end.</summary>
    public bool IsShowRunning() => IsSlotSpinning.Value || IsAnyAnimationPlaying.Value;

    /// <summary>Whether the main screen is moving from one page to another.</summary>
    public bool IsPageTurning() => IsScreenChanging.Value || IsPanelsMovingBySwipe.Value;

    public bool IsSpinLocked() => IsShowRunning() || IsScreenChangeLocked.Value || IsWildActive.Value;

    /// <summary>Whether the player can't start automatic spins now. A spin that runs doesn't prevent it.</summary>
    public bool IsAutoSpinLocked() => !IsAutoSpinUnlocked.Value || IsAnyAnimationPlaying.Value || IsScreenChanging.Value
        || IsScreenChangingTransitionOngoing.Value;

    /// <summary>Whether the player can't do anything that would disturb the slot machine, such as changing the bet.</summary>
    public bool IsPlayerInteractionLocked() => IsShowRunning() || IsScreenChangeLocked.Value || IsAutoSpinEnabled.Value;

    /// <summary>Whether buttons that open something are blocked. They never are in the tutorial, which needs them.</summary>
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

        // Every lock keeps the player on his present screen.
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

    /// <summary>The types of lock that one holder has, and for which of them he asked for a waiting circle.</summary>
    private readonly record struct Locker(LockTypes Types, LockTypes Circles);
}
