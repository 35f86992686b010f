using Bistro.Engine;

namespace Bistro.Game.Framework;

/// Why the player can't act just now. Each type blocks its own set of things; see LockStateController.
public enum LockTypes
{
    Tutorial,
    Popup,
    ScreenChangePvP,
    Button,
    Animation,
    WebRequest,
    WebRequestUpgrade,
    AnimationPopup,
    SlotMachineSpin,
    Map,
    Minigame,
    Ad,
    ScrollRect,
    Queue,
    Transition,
}

/// Decides what the player can touch: whoever runs something holds a lock and releases it afterwards.
/// Buttons, swipes and menus obey the flags, which are the union of all locks held. It also shows the waiting circle.
public sealed class LockStateController : Asset
{
    private static readonly Flags[] FlagsOfType = BuildFlagsOfType();

    public BoolVariable IsUIBlockingWorldObjects = null!, IsUIClickBlocked = null!, IsSwipeLocked = null!, IsScreenChangeLocked = null!;
    public BoolVariable IsScreenChangeLockedByButtonPress = null!, IsAnyAnimationPlaying = null!, IsBottomMenuLocked = null!;
    public BoolVariable IsPlayButtonLocked = null!;

    /// Set by others; every change of the locks ends them.
    public BoolVariable IsScreenChanging = null!, IsScreenChangingTransitionOngoing = null!;

    /// Only read here.
    public BoolVariable IsAutoSpinEnabled = null!, IsSlotSpinning = null!, IsPanelsMovingBySwipe = null!, IsTutorialActive = null!;

    public GameEvent ShowWaitingCircle = null!, ShowWaitingCircleCorgi = null!, HideWaitingCircle = null!;

    private readonly Dictionary<string, Locker> lockers = [];

    /// Takes a lock. With requestWaitingCircle the waiting circle shows until the lock is released, with typeDefault in its usual look.
    public void PreserveCurrentLockStates(
        BaseObjectID baseObjectID, LockTypes lockType, bool requestWaitingCircle = false, bool typeDefault = true)
    {
        string id = baseObjectID.ID;
        if (id == "") return;
        var locker = lockers.GetValueOrDefault(id);
        if (locker.Types.Has(lockType)) return;

        bool isCircleNew = requestWaitingCircle && !IsWaitingCircleRequested();
        lockers[id] = new Locker(locker.Types.With(lockType), requestWaitingCircle ? locker.Circles.With(lockType) : locker.Circles);
        if (isCircleNew) (typeDefault ? ShowWaitingCircle : ShowWaitingCircleCorgi).Raise();
        UpdateLockStates();
    }

    /// Releases all locks of that holder.
    public void RestorePreservedLockStates(BaseObjectID baseObjectID) => Keep(baseObjectID.ID, default);

    /// Releases one lock of that holder.
    public void RestorePreservedLockType(BaseObjectID baseObjectID, LockTypes lockType)
    {
        var locker = lockers.GetValueOrDefault(baseObjectID.ID);
        Keep(baseObjectID.ID, new Locker(locker.Types.Without(lockType), locker.Circles.Without(lockType)));
    }

    public bool ContainsId(string baseObjectID) => lockers.ContainsKey(baseObjectID);

    public bool IsAnyObjectIdLocking() => lockers.Count > 0;

    public bool IsWaitingCircleRequested()
    {
        foreach (var locker in lockers.Values)
            if (!locker.Circles.IsEmpty) return true;
        return false;
    }

    public bool IsPlayerInteractionLocked() =>
        IsSlotSpinning.Value || IsAnyAnimationPlaying.Value || IsScreenChangeLocked.Value || IsAutoSpinEnabled.Value;

    public bool IsOnButtonClickLocked() =>
        (IsScreenChangeLocked.Value || IsAutoSpinEnabled.Value || IsPanelsMovingBySwipe.Value || IsScreenChanging.Value)
        && !IsTutorialActive.Value;

    private void Keep(string id, Locker remaining)
    {
        if (!lockers.ContainsKey(id)) return;
        bool wasCircleRequested = IsWaitingCircleRequested();
        if (remaining.Types.IsEmpty) lockers.Remove(id);
        else lockers[id] = remaining;
        UpdateLockStates();
        if (wasCircleRequested && !IsWaitingCircleRequested()) HideWaitingCircle.Raise();
    }

    private void UpdateLockStates()
    {
        var flags = Flags.None;
        foreach (var locker in lockers.Values)
            for (int type = 0; type < FlagsOfType.Length; type++)
                if (locker.Types.Has((LockTypes)type)) flags |= FlagsOfType[type];

        IsUIBlockingWorldObjects.Value = (flags & Flags.UIBlockingWorldObjects) != 0;
        IsUIClickBlocked.Value = (flags & Flags.UIClickBlocked) != 0;
        IsSwipeLocked.Value = (flags & Flags.SwipeLocked) != 0;
        IsScreenChangeLocked.Value = (flags & Flags.ScreenChangeLocked) != 0;
        IsScreenChangeLockedByButtonPress.Value = (flags & Flags.ScreenChangeLockedByButtonPress) != 0;
        IsAnyAnimationPlaying.Value = (flags & Flags.AnyAnimationPlaying) != 0;
        IsBottomMenuLocked.Value = (flags & Flags.BottomMenuLocked) != 0;
        IsPlayButtonLocked.Value = (flags & Flags.PlayButtonLocked) != 0;
        IsScreenChanging.Value = false;
        IsScreenChangingTransitionOngoing.Value = false;
    }

    private static Flags[] BuildFlagsOfType()
    {
        // Every lock keeps the player on the screen he is on.
        var flags = new Flags[Enum.GetValues<LockTypes>().Length];
        Array.Fill(flags, Flags.ScreenChangeLocked);
        flags[(int)LockTypes.Tutorial] |= Flags.UIClickBlocked | Flags.SwipeLocked | Flags.BottomMenuLocked | Flags.PlayButtonLocked;
        flags[(int)LockTypes.Popup] |= Flags.UIBlockingWorldObjects;
        flags[(int)LockTypes.Animation] |= Flags.AnyAnimationPlaying;
        flags[(int)LockTypes.WebRequest] |= Flags.UIBlockingWorldObjects;
        flags[(int)LockTypes.AnimationPopup] |= Flags.UIBlockingWorldObjects | Flags.ScreenChangeLockedByButtonPress;
        flags[(int)LockTypes.Map] |= Flags.SwipeLocked;
        flags[(int)LockTypes.Minigame] |= Flags.SwipeLocked;
        flags[(int)LockTypes.Ad] |= Flags.UIClickBlocked | Flags.SwipeLocked | Flags.PlayButtonLocked;
        flags[(int)LockTypes.ScrollRect] |= Flags.SwipeLocked;
        flags[(int)LockTypes.Transition] |= Flags.UIBlockingWorldObjects | Flags.ScreenChangeLockedByButtonPress;
        return flags;
    }

    [Flags]
    private enum Flags
    {
        None = 0, UIBlockingWorldObjects = 1, UIClickBlocked = 2, SwipeLocked = 4, ScreenChangeLocked = 8,
        ScreenChangeLockedByButtonPress = 16, AnyAnimationPlaying = 32, BottomMenuLocked = 64, PlayButtonLocked = 128,
    }

    /// What one holder holds, and for which of it the waiting circle shows.
    private readonly record struct Locker(TypeSet Types, TypeSet Circles);

    private readonly record struct TypeSet(int Bits)
    {
        public bool IsEmpty => Bits == 0;
        public bool Has(LockTypes type) => (Bits & 1 << (int)type) != 0;
        public TypeSet With(LockTypes type) => new(Bits | 1 << (int)type);
        public TypeSet Without(LockTypes type) => new(Bits & ~(1 << (int)type));
    }
}
