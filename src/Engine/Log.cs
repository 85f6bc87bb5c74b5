namespace Engine;

public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

/// <summary>One line of the log.</summary>
public readonly record struct LogEntry(string Text, string StackTrace, LogKind Kind)
{
    public bool IsFromMainThread { get; init; } = true;

    /// <summary>What it happened to, where the stack trace is the same for many.</summary>
    public string? Source { get; init; }
}

/// <summary>The program's log. Any thread may write; listeners of <see cref="World.Logged"/> hear it on the main thread.</summary>
public static class Log
{
    /// <summary>For what would flood the log: compiled in only with the symbol DEBUG.</summary>
    [System.Diagnostics.Conditional("DEBUG")]
    public static void Debug(string text) => Info(text);

    public static void Info(string text) => Write(new LogEntry(text, "", LogKind.Log));

    public static void Warning(string text) => Write(new LogEntry(text, "", LogKind.Warning));

    public static void Error(string text) => Write(new LogEntry(text, Environment.StackTrace, LogKind.Error));

    public static void Exception(Exception exception, object? source = null) =>
        Write(new LogEntry($"{exception.GetType().Name}: {exception.Message}", exception.StackTrace ?? "", LogKind.Exception)
        {
            Source = source?.ToString(),
        });

    private static void Write(LogEntry entry)
    {
        // The terminal shows only what needs attention; the program's own console has it all.
        var line = $"{DateTime.Now:HH:mm:ss.fff} {entry.Kind,-9} {entry.Text}";
        if (entry.Kind == LogKind.Warning) Console.Out.WriteLine(line);
        else if (entry.Kind != LogKind.Log) Console.Error.WriteLine(
            line + (entry.Source is { } source ? $" (for {source})" : "") + Environment.NewLine + entry.StackTrace);
        World.CurrentOrNull?.Report(entry);
    }
}
