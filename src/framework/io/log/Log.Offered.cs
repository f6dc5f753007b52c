/*
 * Keeps log lines in PlayerPrefs under PREF_LOG, where Write appends, Read fetches and Delete
 * clears them. These three reach the store through UiThread.Run.
 */
using lumet.tarn.io;

namespace lumet.tarn.util;

// Offered, but not used by this game.
public static partial class Log
{
    public static void AddLogMesh(Image? image, float x, float y, float z) => AddLogMesh(NameOf(image), x, y, z);

    public static void Write(string text)
    {
        UiThread.Run(() =>
        {
            // Adds a line break only where the text lacks one, so the next text starts on its own
            // line.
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

    public static void Print(string? text) => Println(text);

    public static void SetListener(LogListener? listener) => listener_ = listener;
}
