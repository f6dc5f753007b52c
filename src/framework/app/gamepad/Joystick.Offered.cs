/*
 * Draws gamepad hints beside what they do and answers whether a button is held or repeating. Hints
 * shown once share a list with UpdateOnceButtons: drawing here stamps each with the current frame,
 * and the update ends a hint whose stamp falls behind or whose form has closed. Fading hints are
 * handed to the canvas instead.
 */
using lumet.tarn.form;
using lumet.tarn.io;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public static partial class Joystick
{
    private const int ShoulderGap = 12;

    public static void ShowOnceButton(Graphics g, Buttons button, float x, float y, string key, int scaleRatio)
    {
        if (button == Buttons.None || !IsShown() || FormManagerBase.GetInstance()?.GetCurrentForm() is not { } form) return;
        // The form's type name keeps equal keys on two screens apart. Entries are saved separated
        // by commas and line breaks, so a key must contain neither.
        key = form.GetTypeName() + "_" + key;
        OnceButton? once = GetOnceButtons().Find(b => b.Key == key && b.Button == button);
        if (once == null)
        {
            GetOnceButtons().Add(once = new OnceButton(button, key, visible: true));
            SaveOnceButtons();
        }
        // Entries loaded from the preferences have no form, and the update skips them until the
        // first draw sets it here.
        once.Form ??= form;
        if (!once.Visible) return;
        ShowButton(g, button, x, y, scaleRatio);
        once.LastDrawFrame = IApplication.TotalFrames;
    }

    /// <summary>Shows the hints of both triggers, at the left and at the right of something of this width.</summary>
    public static void ShowOnceButtonZLZR(Graphics g, float x, float y, float width, string key, int scaleRatio)
    {
        ShowOnceButton(g, Buttons.ZL, x - ShoulderGap, y, key, scaleRatio);
        ShowOnceButton(g, Buttons.ZR, x + width + ShoulderGap, y, key, scaleRatio);
    }

    public static void ResetOnceButtons()
    {
        PlayerPrefs.DeleteKey(ONCEBUTTON_PREF_KEY);
        PlayerPrefs.Save();
        onceButtons_?.Clear();
    }

    /// <summary>A hint that fades as the button is used.</summary>
    public static void ShowFadeButton(Graphics g, Buttons button, float x, float y, int registerID, int scaleRatio)
    {
        if (button == Buttons.None || !IsShown()) return;
        // Turns percent into a factor: at 200, origin 10 and x 5 give 30.
        float scale = g.GetScale() / 100;
        Canvas.GetInstance().SetJoystickButtonDraw((int)button, (int)(scale * (g.GetOriginX() + x)), (int)(scale * (g.GetOriginY() + y)), registerID,
            scaleRatio,
            Canvas.GUIDEDRAW_DISP_COUNT);
    }

    /// <summary>
    /// None is answered first because GetKey throws for it.
    /// </summary>
    public static bool CheckKeyState(Buttons button) => button != Buttons.None && Canvas.GetInstance().CheckKeyState(GetKey(button));

    public static bool CheckKeyRepeat(Buttons button) => button != Buttons.None && Canvas.GetInstance().CheckKeyRepeat(GetKey(button));
}
