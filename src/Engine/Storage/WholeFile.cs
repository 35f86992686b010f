namespace Bistro.Engine;

/// Files that have their whole content or aren't there, whatever happens while they are written.
public static class WholeFile
{
    public static void Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string temporaryPath = $"{path}.{Guid.NewGuid():N}";
        try
        {
            File.WriteAllBytes(temporaryPath, content);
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
