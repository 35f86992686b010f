using System.Diagnostics;

namespace Bistro.Tests;

/// <summary>Copies files that a running game has open.</summary>
internal static class OpenFiles
{
    /// <summary>
    /// Copies a file, even if the game has one of the two open. SQLite's lock on a Mac refuses a copy by .NET, which asks for a lock of its
    /// own. The program "cp" asks for none.
    /// </summary>
    public static void Copy(string from, string to)
    {
        if (OperatingSystem.IsWindows())
        {
            using var source = new FileStream(from, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            using var target = new FileStream(to, FileMode.Create, FileAccess.Write, FileShare.ReadWrite);
            source.CopyTo(target);
            return;
        }
        using var copying = Process.Start("cp", [from, to]);
        copying.WaitForExit();
        Assert.Equal(0, copying.ExitCode);
    }
}
