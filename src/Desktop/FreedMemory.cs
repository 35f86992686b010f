using System.Runtime.InteropServices;

namespace Bistro.Desktop;

/// <summary>The usual C library of Linux keeps the memory of dropped pictures for itself, unless it is asked to hand it back.</summary>
internal static class FreedMemory
{
    private static readonly TimeSpan Interval = TimeSpan.FromSeconds(5);

    /// <summary>Asks every few seconds, until the result is disposed. Null on systems that need no asking.</summary>
    public static unsafe IDisposable? KeepReturning() =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out nint trim)
            ? new Timer(_ => ((delegate* unmanaged<nuint, int>)trim)(0), null, Interval, Interval)
            : null;
}
