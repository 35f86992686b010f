using Bistro.Engine;

namespace Bistro.Game.Slot;

/// The page of the main screen on which the player spins: the slot machine before his restaurant, and places for what stands around it.
public sealed partial class SlotScreen : Component;
