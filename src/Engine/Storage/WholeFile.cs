namespace Bistro.Engine;

/// <summary>Files that have their whole content or aren't there, whatever happens while they are written.</summary>
public static class WholeFile
{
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
            File.Move(temporaryPath, path, overwrite: true);
        }
        catch
        {
            // On a full disk, what is left of it would take the last room.
            File.Delete(temporaryPath);
            throw;
        }
    }
}
