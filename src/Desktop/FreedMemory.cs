using System.Runtime.InteropServices;

namespace Bistro.Desktop;

/// <summary>Asks the C library of Linux to give freed memory back to the system. Otherwise, it keeps the memory of old pictures.</summary>
internal static class FreedMemory
{
    private static readonly TimeSpan Interval = TimeSpan.FromSeconds(5);

    /// <summary>Gives freed memory back to the system every few seconds, until the result is disposed. Null if that isn't needed.</summary>
    public static unsafe IDisposable? KeepReturning() =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out nint trim)
            ? new Timer(_ => ((delegate* unmanaged<nuint, int>)trim)(0), null, Interval, Interval)
            : null;
}
