namespace Bistro.Engine;

public static class BackgroundWork
{
    /// <summary>
    /// Works something out beside the game, so the work must touch nothing of it.
    /// The result, or the word that there is none, comes at the start of a later frame, unless the owner is gone by then.
    /// </summary>
    public static void RunBeside<T>(this Component owner, Func<T> work, Action<T> done, Action? failed = null)
    {
        var game = owner.Game;
        if (game.WorksInBackground) Task.Run(Run);
        else Run();

        void Run()
        {
            try
            {
                var result = work();
                Tell(() => done(result));
            }
            catch (Exception exception)
            {
                Tell(() =>
                {
                    game.Report(exception);
                    failed?.Invoke();
                });
            }
        }

        void Tell(Action action) => game.Post(() =>
        {
            if (!owner.IsDestroyed) action();
        });
    }
}
