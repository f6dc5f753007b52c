namespace lumet.tarn.util;

/// <summary>
/// The log of framework and game, on the error stream. It writes only while <see cref="Config.PRINT"/> is on. <see cref="Info(string, Exception)"/> is for
/// news, also for what a player may meet, such as a server that doesn't answer; <see cref="Error(string, Exception)"/> for failures: they reach
/// tests and the log file in any case.
/// </summary>
public static partial class Log
{
    private static LogListener? listener_;

    /// <summary>Where the lines go; tests may listen in.</summary>
    public static Action<string> Output { get; set; } = Console.Error.WriteLine;

    public static void Println(string? text)
    {
        if (Config.PRINT) DebugLog(text);
    }

    /// <summary>Writes the text even while <see cref="Config.PRINT"/> is off.</summary>
    public static void DebugLog(string? text) => Output(text ?? "");

    public static void DebugLog(Exception? exception)
    {
        if (exception != null && Config.PRINT) Output(exception.ToString());
    }

    public static string Info(Exception? exception)
    {
        DebugLog(exception);
        return "";
    }

    public static string Info(string? text, Exception? exception = null)
    {
        string? line = GetThrowableLog(text, exception);
        if (line != null) Println(line);
        DebugLog(exception);
        return line ?? "";
    }

    /// <summary>Hears every failure with all that's known about it, on the thread where it happened.</summary>
    public static event Action<string?, Exception?>? Failed;

    /// <summary>Raises <see cref="Failed"/>, except for a thread that was told to stop: it hasn't failed.</summary>
    private static void Fail(string? text, Exception? exception)
    {
        if (exception is not java.lang.ThreadStopException) Failed?.Invoke(text, exception);
    }

    public static string Error(Exception? exception)
    {
        DebugLog(exception);
        listener_?.OnRecvLog(exception?.ToString());
        Fail(null, exception);
        return "";
    }

    public static string Error(string? text, Exception? exception = null)
    {
        string line = Info(text, exception);
        listener_?.OnRecvLog(GetThrowableLog(text, exception));
        Fail(text, exception);
        return line;
    }

    /// <summary>
    /// Logs a failed request. When the server gave no answer or a wrong one, that's only information: nobody can mend it here. Everything else is an error.
    /// </summary>
    public static string Unanswered(string? text, Exception e) => e is IOException or LumetException or FormatException ? Info(text, e) : Error(text, e);

    /// <summary>The short name of the failure in front of the text.</summary>
    public static string? GetThrowableLog(string? text, Exception? exception)
    {
        if (exception == null) return text;
        string name = GetThrowableName(exception);
        return text == null ? name : name + ":" + text;
    }

    public static string GetThrowableName(Exception? exception)
    {
        if (exception == null) return "";
        string name = exception.GetType().Name;
        if (name.EndsWith("Exception", StringComparison.Ordinal)) name = name[..^"Exception".Length];
        return name.EndsWith("Error", StringComparison.Ordinal) ? name[..^"Error".Length] : name;
    }
}
