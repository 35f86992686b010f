namespace Bistro.Game.Ui;

/// Popups that show by themselves. Which ones, the server says.
public sealed class QueuesFeature : Feature
{
    protected override void Declare() => InMainScene<PopupPriorityQueueManager>();
}
