namespace Bistro.Game.Ui;

/// <summary>Popups that open by themselves. The server decides which ones.</summary>
public sealed class QueuesFeature : Feature
{
    protected override void Declare() => InMainScene<PopupPriorityQueueManager>();
}
