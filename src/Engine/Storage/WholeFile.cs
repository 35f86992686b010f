namespace Bistro.Engine;

/// <summary>Files that have their whole content or aren't there, whatever happens while they are written.</summary>
public static class WholeFile
{
    private const int Attempts = 40, MillisecondsBetween = 50;
    private const long LeastSpace = 1_000_000;

    /// <summary>What fails then says so in many ways. Windows can't tell it of a network folder.</summary>
    public static bool IsDiskFull(string folder)
    {
        try { return Directory.Exists(folder) && new DriveInfo(folder).AvailableFreeSpace < LeastSpace; }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException) { return false; }
    }

    /// <summary>
    /// Nobody but the user can read a private one. A replaceable one doesn't wait for the disk:
    /// who reads it checks it, and can have it again.
    /// </summary>
    public static void Write(string path, byte[] content, bool isPrivate = false, bool isReplaceable = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string temporaryPath = $"{path}.{Guid.NewGuid():N}";
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (isPrivate && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var file = new FileStream(temporaryPath, options))
            {
                file.Write(content);
                // A power cut would else leave the name and not the content.
                file.Flush(flushToDisk: !isReplaceable);
            }
            Replace(path, temporaryPath);
        }
        catch
        {
            // On a full disk, what is left of it would take the last room.
            Delete(temporaryPath);
            throw;
        }
    }

    /// <summary>Null when there is no such file.</summary>
    public static byte[]? Read(string path)
    {
        byte[]? content = null;
        if (File.Exists(path)) Patiently(() => content = File.ReadAllBytes(path));
        return content;
    }

    /// <summary>The finished draft takes the file's place.</summary>
    public static void Replace(string path, string draft) => Patiently(() => File.Move(draft, path, overwrite: true));

    public static void MoveFolder(string path, string newPath) => Patiently(() => Directory.Move(path, newPath));

    /// <summary>For one that can't be read: whoever mends it may find in it what the game has missed.</summary>
    public static void SetAside(string path)
    {
        if (File.Exists(path)) Replace($"{path}.damaged", path);
    }

    public static void Delete(string path)
    {
        if (File.Exists(path)) Patiently(() => File.Delete(path));
    }

    /// <summary>A backup may bring a file back that everybody can read.</summary>
    public static void MakePrivate(string path)
    {
        const UnixFileMode ownerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        if (OperatingSystem.IsWindows() || !File.Exists(path) || File.GetUnixFileMode(path) == ownerOnly) return;
        try
        {
            File.SetUnixFileMode(path, ownerOnly);
        }
        catch (UnauthorizedAccessException)
        {
            // It is another user's, or the disk knows no permissions.
        }
    }

    /// <summary>On Windows a virus scanner looks at every new file, and holds it for a moment.</summary>
    private static void Patiently(Action change)
    {
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                change();
                return;
            }
            catch (Exception held) when (
                held is IOException or UnauthorizedAccessException && OperatingSystem.IsWindows() && attempt < Attempts)
            {
                Thread.Sleep(MillisecondsBetween);
            }
        }
    }
}
