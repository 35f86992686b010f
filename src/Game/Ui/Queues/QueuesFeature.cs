namespace Bistro.Game.Ui;

/// <summary>Popups that show by themselves. Which ones, the server says.</summary>
public sealed class QueuesFeature : Feature
{
    protected override void Declare() => InMainScene<PopupPriorityQueueManager>();
}
