using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>
/// The lamps around the reels. Light runs along them, faster during a spin. For three equal symbols, all lamps blink. No lamp ever lights up
/// more than three times a second, because some players can't bear that.
/// </summary>
public sealed partial class SlotMachineLights : Component
{
    private const float IdleStep = 0.55f, SpinStep = 0.12f, PartyStep = 0.2f, PartySeconds = 1.6f;

    public BoolVariable IsSlotSpinning = null!;

    private float secondsToStep, partySecondsLeft;
    private int step;

    [Hears("SpinResultsAllSame")]
    public void Celebrate() => partySecondsLeft = PartySeconds;

    [Hears("SpinStartEvent")]
    public void StopCelebrating() => partySecondsLeft = 0;

    protected override void Update()
    {
        bool isParty = (partySecondsLeft -= Game.Time.Delta) > 0;
        if ((secondsToStep -= Game.Time.Delta) > 0) return;
        secondsToStep = isParty ? PartyStep : IsSlotSpinning.Value ? SpinStep : IdleStep;
        step++;
        for (int i = 0; i < lamps.Length; i++) lamps[i].IsActive = isParty ? step % 2 == 0 : (i + step) % 3 == 0;
    }
}
