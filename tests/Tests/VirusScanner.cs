using System.Collections.Concurrent;

namespace Bistro.Tests;

/// <summary>Looks at every new file in a folder as soon as nobody writes it, and holds it for a moment. Only Windows lets it.</summary>
internal sealed class VirusScanner : IDisposable
{
    private readonly ConcurrentDictionary<(string, DateTime), FileStream> seen = [];
    private readonly CancellationTokenSource end = new();
    private readonly Task looking;

    public VirusScanner(string folder) => looking = Task.Run(async () =>
    {
        while (!end.IsCancellationRequested)
        {
            foreach (var file in new DirectoryInfo(folder).GetFiles("*", SearchOption.AllDirectories)) _ = Hold(file);
            await Task.Delay(1);
        }
    });

    public int FilesHeld => seen.Count;

    public void Dispose()
    {
        end.Cancel();
        looking.Wait();
        foreach (var file in seen.Values) file.Dispose();
    }

    private async Task Hold(FileInfo file)
    {
        var name = (file.FullName, file.CreationTimeUtc);
        if (seen.ContainsKey(name)) return;
        try
        {
            var held = file.Open(FileMode.Open, FileAccess.Read, FileShare.Read);
            seen[name] = held;
            await Task.Delay(200);
            await held.DisposeAsync();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Somebody still writes it, or it is gone.
        }
    }
}

/// <summary>A test of what only Windows does. ".ci/windows tests" runs it too.</summary>
internal sealed class WindowsFactAttribute : FactAttribute
{
    public WindowsFactAttribute()
    {
        if (!OperatingSystem.IsWindows()) Skip = "Only Windows does this";
    }
}
