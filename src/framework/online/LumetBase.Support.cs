/*
 * Exchanges data with the support's script over Http, in parts of limited size. SpOut lets
 * MakeSendDataTask build the report's text and the slices of the data, then sends them one by one.
 * SpIn goes the other way: it asks for the size, then for one range after another until all bytes
 * are there, and IsRefusal tells a refusal from data. Both write a percentage into the caller's
 * Progress. DescribeError reads the last request kept by Http, so it must run before the same
 * thread makes another.
 */
using System.Globalization;
using System.Text;
using java.net;
using java.util;
using lumet.tarn.io;

namespace lumet.tarn.system;

// Reports to the support, and data that it leaves for a player.
public abstract partial class LumetBase
{
    /// <summary>
    /// SupportPart is the most bytes that one upload slice holds or one download request asks for.
    /// NO_DATA is the refusal that SpIn turns into an empty result instead of an exception.
    /// </summary>
    private const int SupportPart = 1048576, NO_DATA = -200;
    private const string TaskInfo = "info", TaskSave = "save";

    /// <summary>One part of an upload: the report's text, or a slice of the data.</summary>
    public readonly record struct SpTask(string File, byte[] Data, int Position);

    public static string URL_SP => GetSupportFolder() + (IsDevelopment ? "save_debug.php" : "save.php") + "?pid=" + Config.PID;

    public static string GetSupportFolder() => NormalizeHost(Deployment.SupportHost) + Deployment.SecretPath + "/";

    /// <summary>
    /// The query has already begun here, so callers append further parameters with an ampersand.
    /// </summary>
    private static string SupportScript => URL_SP + "&ver=" + Config.APPLI_VERSION;

    public static SpTask[] MakeSendDataTask(byte[]? data, string? infomation, Exception? error)
    {
        var text = new StringBuilder();
        text.Append("dev=").Append(Config.GetPlatform()).Append('[').Append(Config.TARN_EDITOR ? "Editor" : native.LumetPlugin.GetModel()).Append("]\n");
        text.Append("ver=").Append(Config.APPLI_VERSION).Append('\n');
        if (GetInstance().GetUserId() is { Length: > 0 } id) text.Append("userid=").Append(id).Append('\n');
        text.Append("locale=").Append(JLocale.GetDefault()).Append('\n');
        if (!string.IsNullOrEmpty(infomation)) text.Append(infomation).Append(infomation.EndsWith('\n') ? "" : "\n");
        if (error != null) text.Append("error=").Append(DescribeError(error));

        // The text is always the first task, even when there's no data to send.
        List<SpTask> tasks = [new(TaskInfo, Encoding.UTF8.GetBytes(text.ToString()), 0)];
        // Position counts slices, not bytes: 2,500,000 bytes become slices 0 and 1 of 1,048,576
        // bytes and slice 2 of 402,848. Null or empty data gives no slice, as the comparison is
        // false at once.
        for (int at = 0; at < data?.Length; at += SupportPart)
            tasks.Add(new SpTask(TaskSave, data[at..Math.Min(at + SupportPart, data.Length)], at / SupportPart));
        return [.. tasks];
    }

    /// <summary>Names the server's script whose request failed last, and its error code, then what the exception says.</summary>
    public static string DescribeError(Exception error)
    {
        string text = "";
        if (Http.GetErrorUrl() is { Length: > 0 } url)
        {
            // The text names only the script: the rest of the address can hold the player's codes.
            string script = url.Split('?')[0];
            // Leaves the bare file name, and the next line cuts its extension: a path ending in
            // cgi/coin.php becomes "coin".
            script = script[(script.LastIndexOf('/') + 1)..];
            text = (script.LastIndexOf('.') is var dot and >= 0 ? script[..dot] : script) + "," + Http.GetErrorCode() + "\n";
        }
        string description = error.ToString();
        // Cuts the namespace before the type's name, so System.IO.IOException starts at
        // IOException. If the name isn't found, -1 is raised to 0 and the whole description stays.
        int name = description.IndexOf(error.GetType().Name, StringComparison.Ordinal);
        text += description[Math.Max(name, 0)..];
        return error switch
        {
            ConnectionException failure => text + "," + failure.GetStatus(),
            UIException failure => text + "," + failure.GetStatus(),
            _ => text,
        };
    }

    /// <summary>Sends a report, with data if there is any.</summary>
    public static void SpOut(Progress progress, byte[]? data, string? name, string? infomation, Exception? error)
    {
        progress.Value = 0;
        string package = GetPackageName();
        string sender = $"({DateTime.Now.ToString("yyyy.MM.dd_HH.mm.ss", CultureInfo.InvariantCulture)})";
        // Control characters are removed before trimming, so a name made only of them ends up
        // empty and only the time is sent as the sender.
        name = name?.Replace("\b", "").Replace("\r", "").Replace("\n", "").Replace("\t", "").Trim();
        if (!string.IsNullOrEmpty(name)) sender += URLEncoder.Encode(" " + name);
        string script = SupportScript + (error != null ? "&err=1" : "") + "&pkg=" + package;
        // Built before the loop, because the first upload replaces this thread's last request,
        // from which DescribeError takes the script and error code.
        SpTask[] tasks = MakeSendDataTask(data, "pkg=" + package + (infomation == null ? "" : "\n" + infomation), error);
        for (int i = 0; i < tasks.Length; i++)
        {
            Http.Connect($"{script}&file={tasks[i].File}&index={tasks[i].Position}&name={sender}", tasks[i].Data, check: true);
            // With three tasks the progress goes 33, 66, 100.
            progress.Value = (i + 1) * 100 / tasks.Length;
        }
    }

    public static byte[] SpIn(string? code) => SpIn(new Progress(), code);

    /// <summary>Fetches the file that the support has left on the server under a code; it's deleted there afterwards. Empty when there's none.</summary>
    public static byte[] SpIn(Progress progress, string? code)
    {
        progress.Value = 0;
        string file = string.IsNullOrEmpty(code) ? "save.bin" : URLEncoder.Encode(code) + ".bin", script = SupportScript + "&load=" + file;
        byte[] reply = Http.Connect(script + "&size=1", null, check: false);
        // Only NO_DATA means that nothing was left for the player; any other refusal is a failure.
        if (IsRefusal(reply, out int error, out _)) return error == NO_DATA ? [] : throw new IOException();
        int total = int.Parse(Encoding.UTF8.GetString(reply), CultureInfo.InvariantCulture);
        var data = new MemoryStream();
        while (data.Length < total)
        {
            // Each request starts at the number of bytes received so far, so a part shorter than
            // requested is simply continued.
            byte[] part = Http.Connect($"{script}&pos={data.Length}&len={Math.Min(SupportPart, total - (int)data.Length)}", null, check: false);
            // An empty part would leave the length unchanged and the loop without an end.
            if (part.Length == 0 || IsRefusal(part, out _, out _)) throw new IOException();
            data.Write(part);
            progress.Value = (int)(data.Length * 100 / total);
        }
        if (data.Length > total) throw new IOException();
        // Deleted only after the length has been checked, so a fetch that broke off can be
        // repeated. Debug versions, and the default file used without a code, skip this.
        if (!Config.DEBUG && !string.IsNullOrEmpty(code)) Http.Connect(SupportScript + "&delete=" + file, null, check: true);
        return data.ToArray();
    }

    /// <summary>The support's script refuses with "NG", a number and a text, line by line.</summary>
    public static bool IsRefusal(byte[] reply, out int error, out string text)
    {
        (error, text) = (0, "");
        if (!reply.AsSpan().StartsWith("NG"u8)) return false;
        string[] lines = Encoding.UTF8.GetString(reply).Split('\n');
        // A missing or unreadable number leaves the error at 0, and the reply still counts as a
        // refusal.
        if (lines.Length > 1) _ = int.TryParse(lines[1], out error);
        if (lines.Length > 2) text = lines[2];
        return true;
    }
}
