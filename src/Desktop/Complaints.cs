using System.Globalization;
using System.Text;

namespace Bistro.Desktop;

/// <summary>
/// The error output. Players who start the game from its icon don't see it, so it is also written to errors.txt in the data folder. If
/// either can't be written, for example because the disk is full, the game goes on. An error that comes again and again is written once a
/// minute, as it would otherwise fill the disk of a server.
/// </summary>
internal sealed class Complaints(TextWriter output) : TextWriter
{
    /// <summary>How long errors.txt may get. Nothing is added to a full file, as the first errors are the most useful ones.</summary>
    private const int LongestFile = 1_000_000;

    private readonly Lock keeping = new();

    /// <summary>The texts that were written in the present minute.</summary>
    private readonly HashSet<string> recent = [];
    private long minute;
    private string? file;

    /// <summary>Whether each line begins with the time. This is for a server, whose output is often read days later.</summary>
    public bool HasTimes { get; set; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    public override Encoding Encoding => output.Encoding;

    private static string Version { get; } = typeof(Complaints).Assembly.GetName().Version!.ToString(3);

    private string Now => Clock.GetUtcNow().ToString("u", CultureInfo.InvariantCulture);

    public static string FileIn(string dataFolder) => Path.Combine(dataFolder, "errors.txt");

    public void KeepIn(string dataFolder)
    {
        file = FileIn(dataFolder);
        Try(() =>
        {
            if (new FileInfo(file) is { Exists: true, Length: > LongestFile / 2 }) File.Delete(file);
        });
    }

    /// <summary>Writes details that only help developers into errors.txt. The player sees a sentence in his language instead.</summary>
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
        if (!IsNew(value ?? "")) return;
        Write((HasTimes ? $"{Now} " : "") + value + NewLine);
        Keep(value ?? "");
    }

    /// <summary>Whether this text wasn't written in the present minute yet.</summary>
    private bool IsNew(string text)
    {
        lock (keeping)
        {
            long now = Clock.GetUtcNow().Ticks / TimeSpan.TicksPerMinute;
            if (now != minute) recent.Clear();
            minute = now;
            return recent.Add(text);
        }
    }

    private static void Try(Action writing)
    {
        try
        {
            writing();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Nobody can be told of this.
        }
    }
}
