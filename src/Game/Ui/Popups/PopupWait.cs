using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// Everything that a popup waits for before it opens, such as pictures and prices. Each opening has its own PopupWait, so that late answers
/// to an earlier one are ignored. See PanelHandler.ShowWhenReady.
/// </summary>
public sealed class PopupWait
{
    /// <summary>Seconds after which the popup gives up. This is longer than a request takes with all its retries.</summary>
    private const float LongestWait = 30;

    private readonly PanelHandler popup;
    private readonly Action open;
    private readonly List<GameEventListener> listeners = [];
    private Routine? timeout;
    private int missing;
    private bool isOver;

    internal PopupWait(PanelHandler popup, Action open) => (this.popup, this.open) = (popup, open);

    /// <summary>Whether a waiting circle is shown until the popup can open. The player can't act in any case.</summary>
    public bool ShowsCircle { get; set; } = true;

    internal GameHost Game => popup.Game;

    /// <summary>Returns a callback for which the popup waits. Give it to whoever calls back.</summary>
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

    /// <summary>Returns a callback with a value, for which the popup waits. "take" is called with the value.</summary>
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

    /// <summary>Waits for the event "response", and gives up if "failure" is raised. Call this before the request is sent.</summary>
    public void For(GameEvent response, Action? then = null, GameEvent? failure = null)
    {
        Hear(response, Callback(then));
        if (failure != null) Hear(failure, GiveUp);
    }

    /// <summary>Waits for a download, and gives up if it fails.</summary>
    public void For(ContentDownload download, Action? then = null) => download.Then(Callback(() =>
    {
        if (download.Error == "") then?.Invoke();
        else GiveUp();
    }));

    /// <summary>Waits for a picture. If the picture can't be had, the popup opens without it.</summary>
    public void For(Picture picture, string address) =>
        popup.Game.Assets.Get<ContentStore>()
            .LoadAssetAsync(address, Callback<string>(source => picture.Source = source));

    /// <summary>Ends the opening because something has failed. The popup doesn't open, and the player is told.</summary>
    public void GiveUp()
    {
        if (!isOver) popup.GiveUpOpening();
    }

    internal void Begin(Action<PopupWait> request)
    {
        // This call counts as a step, too. Otherwise an immediate answer would open the popup before everything has been asked for.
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
