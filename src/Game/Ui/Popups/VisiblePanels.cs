using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>The popups on the screen. The one that was opened last is at the end.</summary>
public sealed class VisiblePanels : Asset
{
    private readonly List<PanelHandler> panels = [];

    public PanelHandler? Top => panels.Count == 0 ? null : panels[^1];

    public bool Contains(StringVariable popup) => panels.Exists(panel => panel.PopupTypeID == popup);

    /// <summary>The popups on the screen, without those that are moving out.</summary>
    public PanelHandler[] Open => [.. panels.Where(static panel => panel.CurrentPanelStatus == PanelStatus.Visible)];

    /// <summary>Whether another popup is open below this one. Popups that are moving out don't count.</summary>
    public bool HasOneBelow(PanelHandler panel) =>
        panels.TakeWhile(other => other != panel).Any(other => other.CurrentPanelStatus == PanelStatus.Visible);

    /// <summary>Whether another popup lies over this one and stays open.</summary>
    public bool HasOneAbove(PanelHandler panel) =>
        panels.SkipWhile(other => other != panel).Skip(1).Any(static other => other.CurrentPanelStatus == PanelStatus.Visible);

    /// <summary>Whether a popup is moving out with a sound. The next popup then opens without a sound of its own.</summary>
    public bool IsOneLeaving => panels.Exists(static panel => panel.CurrentPanelStatus == PanelStatus.Hidden && !panel.IsSilent);

    public void HideAll()
    {
        foreach (var panel in panels.ToArray()) panel.HidePanel();
    }

    internal void Add(PanelHandler panel)
    {
        panels.Remove(panel);
        panels.Add(panel);
    }

    internal void Remove(PanelHandler panel) => panels.Remove(panel);
}
