using System.Globalization;
using System.Text;

namespace lumet.tarn.util;

/// <summary>The last failures, in a file that a player can send. Each is written once in a run, however often it happens.</summary>
public sealed class LogFile : IDisposable
{
    public const string Name = "log.txt";

    /// <summary>How many letters the file may have. Beyond that its older half goes.</summary>
    private const int MaxLength = 200_000;
    private const int MaxFailures = 200;

    private readonly string path_, head_;
    private readonly HashSet<string> known_ = [];

    /// <param name="head">Stands behind the time of each failure, and tells the game's version.</param>
    public LogFile(string folder, string head)
    {
        (path_, head_) = (Path.Combine(folder, Name), head);
        Log.Failed += Write;
    }

    private void Write(string? text, Exception? exception)
    {
        string failure = string.Join('\n', new[] { text, exception?.ToString() }.Where(part => part != null));
        lock (known_)
        {
            if (known_.Count >= MaxFailures || !known_.Add(failure)) return;
            try
            {
                string log = File.Exists(path_) ? File.ReadAllText(path_) : "";
                if (log.Length > MaxLength) log = log[(log.IndexOf('\n', log.Length / 2) + 1)..];
                string time = DateTime.UtcNow.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
                File.WriteAllText(path_, $"{log}{time} UTC, {head_}\n{failure}\n\n", Encoding.UTF8);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The disk may be full: that's often the very failure that was to be written.
            }
        }
    }

    public void Dispose() => Log.Failed -= Write;
}
