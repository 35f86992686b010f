using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>Hides the open popups during a visit to another player, and shows them again when the player comes back.</summary>
public sealed class WayBackFromVisit : Component
{
    public VisiblePanels VisiblePanels = null!;
    public LockStateController LockStateController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;

    private PanelHandler[] panelsLeft = [];

    /// <summary>Hides the open popups before a visit, as they would otherwise lie over the closing curtain.</summary>
    [Hears("MapLocationClickedOldMetaVisiting")]
    public void MakeWay()
    {
        panelsLeft = VisiblePanels.Open;
        foreach (var panel in panelsLeft) panel.PutAside();
        StartRoutine(ReturnUnlessVisiting());
    }

    [Hears(nameof(TransitionType.SceneTransitionToReturnFromMetaVisitingClosed) + "Covered")]
    public void ComeBack()
    {
        if (panelsLeft.Length > 0) StartRoutine(BringPanelsBack());
    }

    /// <summary>Shows the popups again if the visit didn't begin, because another curtain was still opening.</summary>
    private IEnumerator<Wait> ReturnUnlessVisiting()
    {
        yield return Wait.Frame;
        if (!TransitionStateMachine.IsTransitionVisiting) ComeBack();
    }

    /// <summary>Shows the popups again when the curtain has opened. Until then, no other popup can open.</summary>
    private IEnumerator<Wait> BringPanelsBack()
    {
        LockStateController.Lock(this, LockTypes.Popup);
        while (TransitionStateMachine.Current != null) yield return Wait.Frame;
        foreach (var panel in panelsLeft) panel.BringBack();
        panelsLeft = [];
        LockStateController.Unlock(this);
    }
}
