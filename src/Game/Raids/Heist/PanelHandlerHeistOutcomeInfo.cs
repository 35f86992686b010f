/*
 * Shows the victim card enlarged, in two ways. After a spin it appears and leaves by itself with
 * the back button disabled, and its closing raises HeistOutcomeInfoPanelClosed. After a tap it
 * opens at once with the back button enabled, and closes without the event. The flag leadsToHeist
 * tells the two apart.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>
/// The large card of the next heist's victim. It appears for a moment when a spin wins a heist, or when the player taps the small card.
/// </summary>
public sealed class PanelHandlerHeistOutcomeInfo : PanelHandler
{
    private const float ShowsAt = 0.5f, HidesAt = 2.4f;

    public LocalizationManager LocalizationManager = null!;
    public BoolVariable IsPriorityQueueActive = null!;
    public GameEvent HeistOutcomeInfoPanelClosed = null!;

    private readonly VictimCard card = new() { Object = { Scale = new(3.2f) } };
    /// <summary>
    /// Set only by the spin's path and cleared on closing.
    /// </summary>
    private bool leadsToHeist;

    protected override bool IsPanelSolid => false;

    public void ObserveHeistOutcomeSlotResult()
    {
        leadsToHeist = true;
        ToggleBackButtonClickability(false);
        ShowPanel(ShowsAt);
        HideWithDelay(HidesAt);
    }

    public void ObserveOnButtonClickHeistOutcomeInfoPanel()
    {
        // A tap does nothing while the priority queue is active.
        if (IsPriorityQueueActive.Value) return;
        ToggleBackButtonClickability(true);
        ShowPanel();
    }

    public override void ShowPanel()
    {
        base.ShowPanel();
        // Refilled at each showing, since the victim may have changed since the last one.
        card.Fill();
    }

    protected override void OnPanelPostClose()
    {
        if (!leadsToHeist) return;
        // Cleared before the event is raised, so a later closing of a tapped card does not
        // announce a heist again.
        leadsToHeist = false;
        HeistOutcomeInfoPanelClosed.Raise();
    }

    protected override SceneObject CreatePanel() => new()
    {
        Children =
        {
            new Picture { Source = "Glow", Size = new(900) },
            card,
            new Title { Value = LocalizationManager.RaidNextVictim(), Position = new(0, -330), Size = new(580, 100), Arch = 18 },
            new Picture { Source = "Reel_Heist", Position = new(190, -190), Size = new(170), Rotation = 14 },
        },
    };
}
