namespace Bistro.Desktop;

/// <summary>A data folder that is deleted when the program ends.</summary>
internal sealed class ThrowAwayFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("bistro-scene-").FullName;

    public void Dispose()
    {
        // If a file is still open, it stays, and the system deletes it later.
        try { Directory.Delete(Path, recursive: true); }
        catch (IOException) { }
    }
}
