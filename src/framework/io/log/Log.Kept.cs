using lumet.tarn.io;

namespace lumet.tarn.util;

// A few lines that outlive the run, for people who look into a fault that can't be watched.
public static partial class Log
{
    public const string PREF_LOG = "@PREF_LOG";

    public static void Write(string text)
    {
        UiThread.Run(() =>
        {
            PlayerPrefs.SetString(PREF_LOG, PlayerPrefs.GetString(PREF_LOG) + text + (text.EndsWith('\n') ? "" : "\n"));
            PlayerPrefs.Save();
        });
        Info(text);
    }

    public static string Read() => UiThread.Run(() => PlayerPrefs.GetString(PREF_LOG));

    public static void Delete() => UiThread.Run(() =>
    {
        PlayerPrefs.DeleteKey(PREF_LOG);
        PlayerPrefs.Save();
    });
}
