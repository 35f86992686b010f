using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// All that one opening of a popup waits for, under the waiting circle. Every opening has a wait of its own, so what arrives late
/// for an earlier one counts for nothing. A step may ask for further things before it counts. See PanelHandler.ShowWhenReady.
/// </summary>
public sealed class PopupWait
{
    /// <summary>Longer than a request takes with all its retries.</summary>
    private const float LongestWait = 30;

    private readonly PanelHandler popup;
    private readonly Action open;
    private readonly List<GameEventListener> listeners = [];
    private Routine? timeout;
    private int missing;
    private bool isOver;

    internal PopupWait(PanelHandler popup, Action open) => (this.popup, this.open) = (popup, open);

    /// <summary>Without the waiting circle the player is kept from acting all the same.</summary>
    public bool ShowsCircle { get; set; } = true;

    internal GameHost Game => popup.Game;

    /// <summary>Waits until the result is called: hand it to whoever calls back.</summary>
    public Action Callback(Action? then = null)
    {
        missing++;
        bool hasCome = false;
        return () =>
        {
            if (hasCome) return;
            hasCome = true;
            Arrive(then);
        };
    }

    /// <summary>The same, for a callback that brings something.</summary>
    public Action<T> Callback<T>(Action<T> take)
    {
        T result = default!;
        var arrived = Callback(() => take(result));
        return value =>
        {
            result = value;
            arrived();
        };
    }

    /// <summary>Waits for the event, and gives up at the other one. Call it before the request goes out.</summary>
    public void For(GameEvent response, Action? then = null, GameEvent? failure = null)
    {
        Hear(response, Callback(then));
        if (failure != null) Hear(failure, GiveUp);
    }

    /// <summary>Waits for the content, and gives up when it can't be had.</summary>
    public void For(ContentDownload download, Action? then = null) => download.Then(Callback(() =>
    {
        if (download.Error == "") then?.Invoke();
        else GiveUp();
    }));

    /// <summary>Waits for a picture. One that can't be had stays empty, and the popup opens without it.</summary>
    public void For(Picture picture, string address) =>
        popup.Game.Assets.Get<ContentStore>()
            .LoadAssetAsync(address, Callback<string>(source => picture.Source = source));

    /// <summary>The callback for a failure: the popup stays away, and the player is told.</summary>
    public void GiveUp()
    {
        if (!isOver) popup.GiveUpOpening();
    }

    internal void Begin(Action<PopupWait> request)
    {
        // The asking counts as a step, so that an answer that comes at once doesn't open the popup before all is asked for.
        Callback(() => request(this))();
        if (isOver) return;
        popup.LockStateController.Lock(popup, LockTypes.WebRequest, requestWaitingCircle: ShowsCircle);
        timeout = popup.Invoke(GiveUp, LongestWait);
    }

    internal void End()
    {
        if (isOver) return;
        isOver = true;
        timeout?.Stop();
        foreach (var listener in listeners) listener.Disable();
        popup.LockStateController.Unlock(popup, LockTypes.WebRequest);
    }

    private void Arrive(Action? then)
    {
        if (isOver) return;
        try
        {
            then?.Invoke();
            if (--missing == 0 && !isOver) open();
        }
        catch (Exception exception)
        {
            popup.Game.Report(exception);
            GiveUp();
        }
    }

    private void Hear(GameEvent gameEvent, Action response)
    {
        if (isOver) return;
        listeners.Add(new GameEventListener(gameEvent, response));
        listeners[^1].Enable();
    }
}
