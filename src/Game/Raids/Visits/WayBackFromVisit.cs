using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The list in which the player has chosen whom to visit makes way, and is there again when he comes back.</summary>
public sealed class WayBackFromVisit : Component
{
    public VisiblePanels VisiblePanels = null!;
    public LockStateController LockStateController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;

    private PanelHandler[] panelsLeft = [];

    /// <summary>As popups they would lie over the clouds that close.</summary>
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

    /// <summary>A visit that is asked for while another curtain still opens doesn't begin.</summary>
    private IEnumerator<Wait> ReturnUnlessVisiting()
    {
        yield return Wait.Frame;
        if (!TransitionStateMachine.IsTransitionVisiting) ComeBack();
    }

    /// <summary>Nothing else opens before them.</summary>
    private IEnumerator<Wait> BringPanelsBack()
    {
        LockStateController.Lock(this, LockTypes.Popup);
        while (TransitionStateMachine.Current != null) yield return Wait.Frame;
        foreach (var panel in panelsLeft) panel.BringBack();
        panelsLeft = [];
        LockStateController.Unlock(this);
    }
}
