namespace Bistro.Engine;

/// <summary>Where every line goes that the program says about itself. Each line carries the tag of the area it belongs to.</summary>
public static class Log
{
    /// <summary>Receives the finished lines. Without a sink nothing is written but errors.</summary>
    public static Action<string>? Sink { get; set; }

    /// <summary>Receives the errors. Without it they go to the other sink.</summary>
    public static Action<string>? ErrorSink { get; set; }

    public static void Write(string text, string filter = "Game") => Sink?.Invoke($"[{filter}] {text}");

    public static void Error(Exception exception, string filter = "Error") => (ErrorSink ?? Sink)?.Invoke($"[{filter}] {exception}");
}
