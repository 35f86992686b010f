namespace Bistro.Engine;

/// Where every line goes that the program says about itself. Each line carries the tag of the area it belongs to.
public static class Log
{
    /// Receives the finished lines. The program sets the console or a file here; without a sink nothing is written.
    public static Action<string>? Sink { get; set; }

    public static void Write(string text, string filter = "Game") => Sink?.Invoke($"[{filter}] {text}");

    public static void Error(Exception exception, string filter = "Error") => Write(exception.ToString(), filter);
}
