using System.Runtime.InteropServices;

namespace Bistro.Desktop;

/// <summary>
/// Lets the program write to the console from which it was started. On Windows, a program with a window doesn't do so by itself.
/// </summary>
internal static partial class ParentConsole
{
    private const int ParentProcess = -1;

    /// <summary>The numbers of Windows for input, output and errors.</summary>
    private static readonly int[] Streams = [-10, -11, -12];

    /// <summary>Connects to the console. This must happen before anything is written.</summary>
    public static void Join()
    {
        if (!OperatingSystem.IsWindows()) return;
        nint[] given = Array.ConvertAll(Streams, GetStdHandle);
        if (!AttachConsole(ParentProcess)) return;
        // Streams that go to a file or another program stay as they are.
        foreach (var (stream, handle) in Streams.Zip(given))
            if (GetFileType(handle) != 0) SetStdHandle(stream, handle);
    }

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int processId);

    [LibraryImport("kernel32.dll")]
    private static partial nint GetStdHandle(int stream);

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool SetStdHandle(int stream, nint handle);

    [LibraryImport("kernel32.dll")]
    private static partial int GetFileType(nint handle);
}
