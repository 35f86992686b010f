namespace Bistro.Engine;

/// <summary>Reads and writes files in such a way that a file always has its whole content, whatever happens while it is written.</summary>
public static class WholeFile
{
    private const long LeastSpace = 1_000_000;

    /// <summary>Whether the disk with this folder is full. For a network folder, Windows can't tell, and the answer is false.</summary>
    public static bool IsDiskFull(string folder)
    {
        try { return Directory.Exists(folder) && new DriveInfo(folder).AvailableFreeSpace < LeastSpace; }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException) { return false; }
    }

    /// <summary>
    /// Writes a file: all of it, or nothing if that fails. Only the user can read a private file. With isReplaceable, nobody waits for the
    /// disk: the file can be made again if it is damaged.
    /// </summary>
    public static void Write(string path, byte[] content, bool isPrivate = false, bool isReplaceable = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string temporaryPath = $"{path}.{Guid.NewGuid():N}";
        try
        {
            using (var file = isPrivate ? FileTools.CreatePrivate(temporaryPath) : File.Create(temporaryPath))
            {
                file.Write(content);
                // Otherwise a power cut could leave the file's name without its content.
                file.Flush(flushToDisk: !isReplaceable);
            }
            Replace(path, temporaryPath);
        }
        catch
        {
            // On a full disk, the unfinished file would take the last room.
            Delete(temporaryPath);
            throw;
        }
    }

    /// <summary>The whole content of a file. Null if there is no such file.</summary>
    public static byte[]? Read(string path)
    {
        byte[]? content = null;
        if (File.Exists(path)) Patiently(() => content = File.ReadAllBytes(path));
        return content;
    }

    /// <summary>Moves a finished draft to the place of the file.</summary>
    public static void Replace(string path, string draft) => Patiently(() => File.Move(draft, path, overwrite: true));

    public static void MoveFolder(string path, string newPath) => Patiently(() => Directory.Move(path, newPath));

    /// <summary>Renames a file that can't be read, so that it isn't lost. Somebody may still find in it what the game has missed.</summary>
    public static void SetAside(string path)
    {
        if (File.Exists(path)) Replace($"{path}.damaged", path);
    }

    public static void Delete(string path)
    {
        if (File.Exists(path)) Patiently(() => File.Delete(path));
    }

    /// <summary>Makes a change, and repeats it on Windows if it fails. Elsewhere no other program can hold a file.</summary>
    private static void Patiently(Action change)
    {
        if (OperatingSystem.IsWindows()) FileTools.Patiently(change);
        else change();
    }
}
