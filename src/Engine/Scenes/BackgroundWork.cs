using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bistro.Engine;

public static partial class BackgroundWork
{
    /// <summary>The priority of background threads on Linux. They get a third of the processor if the game wants it, too.</summary>
    private const int Niceness = 5;

    /// <summary>How long RunInSteps may work within one frame. After this time the next frame is due, even on a slow machine.</summary>
    public static readonly TimeSpan LongestSteps = TimeSpan.FromMilliseconds(30);

    [ThreadStatic]
    private static bool givesWay;

    /// <summary>Lowers the priority of the calling thread, so that the game's own thread gets the processor first.</summary>
    public static void GiveWay()
    {
        if (givesWay || !OperatingSystem.IsLinux()) return;
        givesWay = true;
        _ = SetPriority(0, 0, Niceness);
    }

    /// <summary>
    /// Runs work on another thread, so it must not touch the game. At the start of a later frame, "done" gets the result, or "failed" is
    /// called. If the owner is destroyed by then, neither is called.
    /// </summary>
    public static void RunBeside<T>(this Component owner, Func<T> work, Action<T> done, Action? failed = null)
    {
        var game = owner.Game;
        if (game.WorksInBackground) Task.Run(RunAside);
        else Run();

        void RunAside()
        {
            GiveWay();
            Run();
        }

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

    /// <summary>
    /// Runs steps on the game's own thread that take longer than a frame. Each frame runs some of them, so that the picture goes on moving.
    /// After a step that fails, no more are run. If the game doesn't work in the background, as in tests, all run at once.
    /// </summary>
    public static void RunInSteps(this GameHost game, IEnumerable<Action> steps, Action failed)
    {
        var left = steps.GetEnumerator();
        RunSome();

        void RunSome()
        {
            try
            {
                long start = Stopwatch.GetTimestamp();
                while (left.MoveNext())
                {
                    left.Current();
                    if (!game.WorksInBackground || Stopwatch.GetElapsedTime(start) < LongestSteps) continue;
                    game.Post(RunSome);
                    return;
                }
            }
            catch (Exception exception)
            {
                left.Dispose();
                game.Report(exception);
                failed();
            }
        }
    }

    /// <summary>Sets the priority of a thread. Two zeros stand for the calling thread, which may always lower its own.</summary>
    [LibraryImport("libc", EntryPoint = "setpriority")]
    private static partial int SetPriority(int which, uint who, int niceness);
}
