using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bistro.Engine;

public static partial class BackgroundWork
{
    /// <summary>On Linux: such a thread gets a third of what the game's own gets, where both want the same processor.</summary>
    private const int Niceness = 5;

    /// <summary>Then the next frame is due, even on a slow machine.</summary>
    public static readonly TimeSpan LongestSteps = TimeSpan.FromMilliseconds(30);

    [ThreadStatic]
    private static bool givesWay;

    /// <summary>From now on the calling thread leaves the processor to the game's own thread wherever both want it.</summary>
    public static void GiveWay()
    {
        if (givesWay || !OperatingSystem.IsLinux()) return;
        givesWay = true;
        _ = SetPriority(0, 0, Niceness);
    }

    /// <summary>
    /// Works something out beside the game, so the work must touch nothing of it.
    /// The result, or the word that there is none, comes at the start of a later frame, unless the owner is gone by then.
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
    /// Does on the game's own thread what takes longer than a frame, some steps in each, so that the picture goes on moving. Where nothing works
    /// beside the game, all of it is done at once. After a step that fails there are no more.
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

    /// <summary>With two zeros, that of the calling thread. It can always be lowered.</summary>
    [LibraryImport("libc", EntryPoint = "setpriority")]
    private static partial int SetPriority(int which, uint who, int niceness);
}
