namespace Bistro.Engine;

/// <summary>
/// Creates files that only the user can read, and repeats a change to a file that another program, such as a virus scanner, has prevented.
/// The server compiles this file, too.
/// </summary>
internal static class FileTools
{
    public const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    private const int Attempts = 40, MillisecondsBetween = 50;

    /// <summary>
    /// Repeats the work with a file until it succeeds, for two seconds at most. On Windows a virus scanner looks at every new file, and
    /// holds it for a moment.
    /// </summary>
    public static T Patiently<T>(Func<T> work)
    {
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                return work();
            }
            catch (Exception held) when (attempt < Attempts && held is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(MillisecondsBetween);
            }
        }
    }

    /// <summary>Repeats a change to a file until it succeeds, for two seconds at most.</summary>
    public static void Patiently(Action change) => Patiently(() =>
    {
        change();
        return true;
    });

    /// <summary>Creates or empties a file that only the user can read. No other program can open it until the result is closed.</summary>
    public static FileStream CreatePrivate(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        return new FileStream(path, options);
    }

    /// <summary>Lets only the user open this file or folder. A backup may have restored it with other permissions.</summary>
    public static void MakePrivate(string path, UnixFileMode mode = OwnerOnly)
    {
        if (OperatingSystem.IsWindows() || !Path.Exists(path) || File.GetUnixFileMode(path) == mode) return;
        try
        {
            File.SetUnixFileMode(path, mode);
        }
        catch (UnauthorizedAccessException)
        {
            // The file belongs to another user, or the disk knows no permissions.
        }
    }
}
