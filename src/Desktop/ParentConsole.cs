using System.Runtime.InteropServices;

namespace Bistro.Desktop;

/// <summary>
/// Windows gives a program with a window no console. Started from one, this program still writes there what it has to say.
/// </summary>
internal static partial class ParentConsole
{
    private const int ParentProcess = -1;

    /// <summary>Input, output and errors.</summary>
    private static readonly int[] Streams = [-10, -11, -12];

    /// <summary>To be called before anything is written.</summary>
    public static void Join()
    {
        if (!OperatingSystem.IsWindows()) return;
        nint[] given = Array.ConvertAll(Streams, GetStdHandle);
        if (!AttachConsole(ParentProcess)) return;
        // What goes to a file or to another program still does.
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
