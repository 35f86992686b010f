namespace Bistro.Desktop;

/// <summary>A data folder that lasts as long as the program.</summary>
internal sealed class ThrowAwayFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("bistro-scene-").FullName;

    public void Dispose()
    {
        // A file that is still open stays, for the system to clear away.
        try { Directory.Delete(Path, recursive: true); }
        catch (IOException) { }
    }
}
