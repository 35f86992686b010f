using System.Globalization;
using System.Text;

namespace Bistro.Desktop;

/// <summary>
/// The error output. Who starts the game by its icon doesn't see it, so what goes there also goes to errors.txt in the data folder.
/// Either may lie on the very disk that is full: what can't be written there doesn't end the game.
/// </summary>
internal sealed class Complaints(TextWriter output) : TextWriter
{
    /// <summary>What went wrong first tells most, so nothing is added to a full file. The next start begins another.</summary>
    private const int LongestFile = 1_000_000;

    private readonly Lock keeping = new();
    private string? file;

    /// <summary>A server's output is a log, which somebody reads days later.</summary>
    public bool HasTimes { get; set; }

    public override Encoding Encoding => output.Encoding;

    private static string Version { get; } = typeof(Complaints).Assembly.GetName().Version!.ToString(3);

    private static string Now => DateTime.UtcNow.ToString("u", CultureInfo.InvariantCulture);

    public static string FileIn(string dataFolder) => Path.Combine(dataFolder, "errors.txt");

    public void KeepIn(string dataFolder)
    {
        file = FileIn(dataFolder);
        Try(() =>
        {
            if (new FileInfo(file) is { Exists: true, Length: > LongestFile / 2 }) File.Delete(file);
        });
    }

    /// <summary>Only for the file: on the screen a sentence says it.</summary>
    public void Keep(string text)
    {
        if (file == null) return;
        lock (keeping)
        {
            Try(() =>
            {
                Directory.CreateDirectory(Path.GetDirectoryName(file)!);
                if (new FileInfo(file) is not { Exists: true, Length: > LongestFile }) File.AppendAllText(file, $"{Now} v{Version} {text}{NewLine}");
            });
        }
    }

    public override void Write(char value) => Write(value.ToString());

    public override void Write(string? value) => Try(() => output.Write(value));

    public override void WriteLine(string? value)
    {
        Write((HasTimes ? $"{Now} " : "") + value + NewLine);
        Keep(value ?? "");
    }

    private static void Try(Action writing)
    {
        try
        {
            writing();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Nobody is left to tell.
        }
    }
}
