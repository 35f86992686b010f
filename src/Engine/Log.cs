namespace Bistro.Engine;

/// <summary>The lines that the program writes about what it does. Each line carries the tag of the area that it belongs to.</summary>
public static class Log
{
    /// <summary>Receives the finished lines of the log. If this is null, only errors are written.</summary>
    public static Action<string>? Sink { get; set; }

    /// <summary>Receives the errors. If this is null, they go to Sink.</summary>
    public static Action<string>? ErrorSink { get; set; }

    public static void Write(string text, string filter = "Game") => Sink?.Invoke($"[{filter}] {text}");

    public static void Error(Exception exception, string filter = "Error") => Error(exception.ToString(), filter);

    /// <summary>Writes what went wrong without an exception that would help, such as a damaged file.</summary>
    public static void Error(string text, string filter) => (ErrorSink ?? Sink)?.Invoke($"[{filter}] {text}");
}
