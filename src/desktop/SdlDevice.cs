/*
 * Gives the game what it needs from the computer besides pictures and sound: a folder for saves,
 * language, clipboard, battery, links, mail and message boxes. At the start, Program calls
 * CheckDataFolder and then LockDataFolder, before any window exists. Both report failure as
 * InvalidOperationException, which Program catches and shows through the static Show.
 */
using System.Runtime.InteropServices;
using lumet.host;
using SDL;
using static SDL.SDL3;

namespace desktop;

internal sealed unsafe class SdlDevice(SdlWindow window) : IDevice
{
    public string DataFolder => MakeDataFolder();

    /// <summary>A folder for what developers try out, so that it touches no saves.</summary>
    private static readonly Lazy<string> trial_ = new(TemporaryFolder.Create);

    /// <summary>
    /// Trial runs share one temporary folder, made on first use. Otherwise the folder is created if
    /// it's missing, so callers can write to the path at once.
    /// </summary>
    internal static string MakeDataFolder()
    {
        if (main.Developer.IsTrial) return trial_.Value;
        // Without the Create option, GetFolderPath returns an empty path where the system's folder
        // is missing, and the saves would go to a path relative to the working directory.
        string folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.Create), "Velmoria");
        Directory.CreateDirectory(folder);
        return folder;
    }

    /// <summary>Throws when nothing can be written where the saves go: better no game than one that is lost.</summary>
    public static void CheckDataFolder()
    {
        try
        {
            // Only a real write shows whether the folder takes files; that it exists proves
            // little.
            string trial = Path.Combine(MakeDataFolder(), "trial");
            File.WriteAllText(trial, "saves go here");
            File.Delete(trial);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new InvalidOperationException("The game can't keep its saves: " + e.Message, e);
        }
    }

    /// <summary>
    /// Holds the open file for as long as the program runs. Were it only a local variable, the
    /// garbage collector could close the stream and so free the lock.
    /// </summary>
    private static FileStream? lock_;

    /// <summary>Two games at once would overwrite each other's saves. The system frees the folder when the program ends, however it ends.</summary>
    public static void LockDataFolder()
    {
        // A file that belongs to another user, as after a restored backup, can't be opened. Then the second name serves as well.
        foreach (string name in (string[])["running", "running-too"])
        {
            string path = Path.Combine(MakeDataFolder(), name);
            try
            {
                // FileShare.None makes this fail with an IOException while another game has the
                // file open.
                lock_ = new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                return;
            }
            catch (IOException e) when (File.Exists(path))
            {
                throw new InvalidOperationException("Velmoria is already running.", e);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // Denied access is no IOException, so it lands here and the next name is tried. If
                // both names fail this way, the game starts without a lock.
                lumet.tarn.util.Log.Info("The saves can't be guarded by " + name + ".", e);
            }
        }
    }

    public string Locale
    {
        get
        {
            using var locales = SDL_GetPreferredLocales();
            if (locales == null || locales.Count == 0) return "en-US";
            string language = Marshal.PtrToStringUTF8((nint)locales[0].language) ?? "en";
            // "de" with the country "AT" gives "de-AT"; without a country it's just "de".
            return Marshal.PtrToStringUTF8((nint)locales[0].country) is { } country ? language + "-" + country : language;
        }
    }

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public (int Percent, bool Charging) Battery
    {
        get
        {
            int seconds, percent;
            SDL_PowerState state = SDL_GetPowerInfo(&seconds, &percent);
            // SDL reports −1 when it can't tell the charge, as on a computer without a battery;
            // that counts as full.
            return (percent < 0 ? 100 : percent, state is SDL_PowerState.SDL_POWERSTATE_CHARGING or SDL_PowerState.SDL_POWERSTATE_CHARGED);
        }
    }

    /// <summary>
    /// Passes on only absolute web addresses with a host. Anything else, such as a file path, gives
    /// false and never reaches the system.
    /// </summary>
    public bool OpenUrl(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https" && address.Host != "" && SDL_OpenURL(address.AbsoluteUri);

    /// <summary>
    /// Escaping keeps the text from breaking up the address: "A &amp; B" becomes "A%20%26%20B",
    /// where a bare &amp; would begin a new field.
    /// </summary>
    public bool WriteMail(string subject, string text) => SDL_OpenURL($"mailto:?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(text)}");

    public int Message(string title, string text, params string[] buttons) => Show(window.Handle, title, text, buttons);

    /// <summary>The window may be null, for when the start has failed.</summary>
    public static int Show(SDL_Window* window, string title, string text, params string[] buttons)
    {
        // SDL reads these UTF-8 copies while the box is open, so they are freed only after the
        // call has returned.
        nint nativeTitle = Marshal.StringToCoTaskMemUTF8(title), nativeText = Marshal.StringToCoTaskMemUTF8(text);
        SDL_MessageBoxButtonData* data = stackalloc SDL_MessageBoxButtonData[buttons.Length];
        for (int i = 0; i < buttons.Length; i++)
            data[i] = new SDL_MessageBoxButtonData { buttonID = i, text = (byte*)Marshal.StringToCoTaskMemUTF8(buttons[i]) };
        var box = new SDL_MessageBoxData
        {
            window = window,
            title = (byte*)nativeTitle,
            message = (byte*)nativeText,
            numbuttons = buttons.Length,
            buttons = data,
        };
        // A button's ID is its index, so the first one gives 0. The result is −1 when the box
        // couldn't be shown or no button was chosen.
        int pressed = -1;
        bool shown = SDL_ShowMessageBox(&box, &pressed);
        for (int i = 0; i < buttons.Length; i++) Marshal.FreeCoTaskMem((nint)data[i].text);
        Marshal.FreeCoTaskMem(nativeTitle);
        Marshal.FreeCoTaskMem(nativeText);
        return shown ? pressed : -1;
    }
}
