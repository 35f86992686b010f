using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>
/// Looks after the save while requests change it: moves its log, copies it, and reports if another program has replaced it or if it can't be
/// copied. Holds "requests" where no request may run at the same time.
/// </summary>
public sealed class SaveKeeper(PlayerStore store, GameServerOptions options, Lock requests) : IDisposable
{
    private readonly Lock keeping = new();
    private bool hasToldReplaced, hasToldUncopied, isNewWorld = options.IsShared && store.Sketches.Count == 0;

    /// <summary>Called on any thread, once if another program has replaced the save, and once if the save can't be copied.</summary>
    public Action<SaveRepair>? SaveInTrouble { get; set; }

    /// <summary>Whether the save is closed. Only read this while holding "requests".</summary>
    public bool HasEnded { get; private set; }

    /// <summary>
    /// Moves the log's changes into the save. The first part runs at the same time as requests; only the second, short part makes them
    /// wait. Without that, the log of a busy server would never end.
    /// </summary>
    public void MoveLog()
    {
        lock (keeping)
        {
            store.Folder?.MoveLog();
            lock (requests) store.Folder?.MoveLog();
            if (SaveInTrouble == null || hasToldReplaced || store.Folder?.IsReplaced != true) return;
            hasToldReplaced = true;
            try
            {
                // The copy that the player is told about may have disappeared with the folder.
                store.Folder.KeepCopy(options.Clock.GetLocalNow(), isLast: false);
            }
            finally
            {
                SaveInTrouble(new(SaveRest.Replaced));
            }
        }
    }

    /// <summary>
    /// Copies the save, in case it is ever damaged. Requests don't wait for this. The last copy is made even if the folder has just been
    /// deleted.
    /// </summary>
    public void KeepCopy(bool isLast = false)
    {
        var now = options.Clock.GetLocalNow();
        lock (keeping)
        {
            try
            {
                store.Folder?.KeepCopy(now, isLast);
            }
            catch when (SaveInTrouble != null && !hasToldUncopied && store.Folder!.IsLongWithoutCopy(now))
            {
                hasToldUncopied = true;
                SaveInTrouble(new(SaveRest.Uncopied));
                throw;
            }
        }
    }

    /// <summary>Copies the save of a new shared world as soon as it has a player, because a host's archives contain only copies.</summary>
    public void KeepFirstCopy()
    {
        if (!isNewWorld || store.Sketches.Count == 0) return;
        isNewWorld = false;
        KeepCopy();
    }

    public void Dispose()
    {
        lock (keeping)
        {
            lock (requests)
            {
                store.Dispose();
                HasEnded = true;
            }
        }
    }
}
