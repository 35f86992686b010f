using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// The event in which a slot machine is played for coins, mission by mission.
public sealed class MagicalQuestConfig : ConfigWithMissions;
