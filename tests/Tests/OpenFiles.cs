using System.Diagnostics;

namespace Bistro.Tests;

/// <summary>Copies files of a game that is running.</summary>
internal static class OpenFiles
{
    /// <summary>
    /// Copies a file, also from or over one that the game has open. There .NET asks for a lock, which SQLite's own lock refuses on a Mac.
    /// "cp" asks for none.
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
