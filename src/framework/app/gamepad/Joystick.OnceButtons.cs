using lumet.tarn.form;
using lumet.tarn.io;

namespace lumet.tarn.ui;

// Hints that go for good once the player has seen them. They're remembered from run to run.
public static partial class Joystick
{
    private const string ONCEBUTTON_PREF_KEY = "@ONCE_BUTTONS2";

    private sealed class OnceButton(Buttons button, string key, bool visible)
    {
        public readonly Buttons Button = button;
        public readonly string Key = key;
        public bool Visible = visible;
        public FormBase? Form;
        public int LastDrawFrame;

        public string Pack() => $"{(int)Button},{Key},{(Visible ? 1 : 0)}";

        public static OnceButton? Unpack(string text) =>
            text.Split(',') is [var button, var key, var visible] && int.TryParse(button, out int number)
                ? new OnceButton((Buttons)number, key, visible == "1") : null;
    }

    private static List<OnceButton>? onceButtons_;

    /// <summary>Ends a hint for good when its form closes or no longer draws the hint. A form that is covered or waits keeps its hint.</summary>
    public static void UpdateOnceButtons()
    {
        if (onceButtons_ == null || FormManagerBase.GetInstance() is not { } forms) return;
        foreach (OnceButton once in onceButtons_)
        {
            if (!once.Visible || once.Form is not { } form) continue;
            bool seen = form.CheckMainWindow() && form == forms.GetTopForm() && !forms.IsWait() && IApplication.TotalFrames > once.LastDrawFrame;
            if (form.IsAlive() && !seen) continue;
            once.Visible = false;
            SaveOnceButtons();
        }
    }

    private static List<OnceButton> GetOnceButtons()
    {
        if (onceButtons_ != null) return onceButtons_;
        onceButtons_ = [];
        foreach (string line in PlayerPrefs.GetString(ONCEBUTTON_PREF_KEY).Split('\n', StringSplitOptions.RemoveEmptyEntries))
            if (OnceButton.Unpack(line) is { } once) onceButtons_.Add(once);
        return onceButtons_;
    }

    private static void SaveOnceButtons()
    {
        PlayerPrefs.SetString(ONCEBUTTON_PREF_KEY, string.Join('\n', GetOnceButtons().ConvertAll(b => b.Pack())));
        PlayerPrefs.Save();
    }
}
