/*
 * Draws keys as caps or pictures and measures them, so that hints can be laid out next to text.
 * Commands are first resolved to key codes, then DrawKey looks up the key's name, whose form
 * decides between a picture, several caps side by side and a single cap. The GetDrawSize methods
 * judge the same names without drawing, so their rules must change together with those of the
 * drawing methods.
 */
using System.Globalization;
using lumet.host;
using lumet.tarn.type;
using R.Library;

namespace lumet.tarn.ui;

// Keys as pictures: caps with their names, and the keyboards to choose from.
public static partial class KeyConfig
{
    private const int COLOR_BLACK = unchecked((int)0xFF1E1E1E), COLOR_WHITE = -1;
    /// <summary>
    /// These are the frames of the cap pictures on layer 0 of KeyboardMapping.
    /// </summary>
    private const int SmallCap = 0, MiddleCap = 1, LargeCap = 2;
    private const int SmallWidth = 12, MiddleWidth = 23, LargeWidth = 44;

    /// <summary>
    /// Up to 1 character gives 12, 2 or 3 give 23, and more give 44. DrawCap picks its cap by the
    /// same limits.
    /// </summary>
    private static int GetWidth(int length) => length > 3 ? LargeWidth : length < 2 ? SmallWidth : MiddleWidth;

    public static void DrawKey(Graphics g, KeyCode key, float dx, float dy, bool noneDraw = false, int alpha = 255, bool centring = true)
    {
        if (key == KeyCode.None || !CheckKeyName(key)) return;
        // The render mode is changed only for a faded key and reset at the end, so what is drawn
        // next isn't faded too.
        if (alpha != 255) g.SetRenderMode(Graphics.OP_ADD, alpha);
        string name = GetKeyName(key);
        if (name.StartsWith(Picture)) DrawPicture(g, name.Split('/'), dx, dy);
        else
        {
            string[] caps = StringUtil.Split(name, SideBySide);
            if (caps.Length > 1) DrawCaps(g, caps, dx, dy, centring);
            else DrawCap(g, name, dx, dy);
        }
        if (alpha != 255) g.SetRenderMode();
    }

    private static void DrawPicture(Graphics g, string[] picture, float dx, float dy)
    {
        // The fields after the marker are layer, frame, scale and cap: 3/7/0.5/1 means frame 7 of
        // layer 3 at half size on a cap. A missing or unreadable number throws.
        int layer = int.Parse(picture[1]), frame = int.Parse(picture[2]);
        // The invariant culture reads 0.5 alike on systems that write a decimal comma.
        float scale = float.Parse(picture[3], CultureInfo.InvariantCulture);
        bool cap = picture[4] == "1";
        // Drawn before the matrix is pushed, so the cap keeps its full size while the picture on
        // it is scaled.
        if (cap) Duzarezu.KeyboardMapping.Draw(g, dx, dy, MiddleCap, 0);
        g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        float shift = cap ? -1 : 0;
        Duzarezu.KeyboardMapping.Draw(g, dx + shift, dy + shift, frame, layer);
        g.PopMatrix();
    }

    private static float DrawCap(Graphics g, string text, float dx, float dy)
    {
        bool japanese = Language.Japanese();
        (int cap, int size, int half) = text.Length switch
        {
            > 3 => (LargeCap, 8, 22),
            > 1 => (MiddleCap, 8, 10),
            _ => (SmallCap, 9, 6),
        };
        // Moves the cap along with its arrow, as both are placed from dx.
        if (japanese && text is "↑" or "↓") dx += 1.2f;
        Duzarezu.KeyboardMapping.Draw(g, dx, dy, cap, 0);
        g.PushFont(size);
        TextLayout.Draw(g, text, dx - half, dy - (japanese ? 6 : 7), half * 2, 12, COLOR_BLACK, 0, anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
        return GetWidth(text.Length);
    }

    private static void DrawCaps(Graphics g, string[] caps, float dx, float dy, bool centring)
    {
        if (centring)
        {
            // Adds up all widths but the first, because dx is the middle of a cap. Two middle caps
            // give 23, so the first moves 11 to the left and the second lands 12 to the right of
            // the given point.
            int width = 0;
            bool first = true;
            foreach (string cap in caps)
            {
                if (cap == "") continue;
                if (!first) width += GetWidth(cap.Length);
                first = false;
            }
            dx -= width / 2;
        }
        foreach (string cap in caps)
            if (cap != "") dx += DrawCap(g, cap, dx, dy);
    }

    public static void DrawKeysLineup(Graphics g, KeyCode[] keys, float dx, float dy, float next)
    {
        // Places are a fixed distance apart whatever the widths, and a key without a name leaves a
        // gap.
        for (int i = 0; i < keys.Length; i++) DrawKey(g, keys[i], dx + i * next, dy);
    }

    public static int GetDrawSizeKeyCode(KeyCode key)
    {
        if (key == KeyCode.None || !CheckKeyName(key)) return SmallWidth;
        string name = GetKeyName(key);
        // The ending is the cap field that DrawPicture reads; a picture without a cap counts as
        // small whatever its scale.
        return !name.StartsWith(Picture) ? GetDrawSizeKeyValue(name) : name.EndsWith("/1") ? MiddleWidth : SmallWidth;
    }

    public static int GetDrawSizeKeyValue(string text) => GetWidth(text.Length);

    public static int GetDrawSizeCommandKey(int commandKey, int layer) => GetDrawSizeKeyCode(GetCommandKeyCode(commandKey, layer));

    public static int GetDrawSizeCommandKeys(int commandKey, int layer)
    {
        if (layer != DRAWKEY_LAYER_ALL) return GetDrawSizeCommandKey(commandKey, layer);
        int width = 0;
        // A command without keys gives null here and so a width of 0.
        foreach (KeyCode key in GetCommandKeyCodes(commandKey, layer) ?? []) width += GetDrawSizeKeyCode(key);
        return width;
    }

    /// <summary>A hint that fades as the player uses the key.</summary>
    public static void DrawCommandKey(Graphics g, int commandKey, float dx, float dy, int layer, int registerID, int dispMode) =>
        DrawKey(g, GetCommandKeyCode(commandKey, layer), dx, dy, alpha: GetCommandKeyPressAlpha(commandKey, registerID, dispMode));

    public static void DrawCommandKeys(Graphics g, int commandKey, float dx, float dy, int layer, int dispMode)
    {
        if (layer != DRAWKEY_LAYER_ALL)
        {
            DrawCommandKey(g, commandKey, dx, dy, layer, dispMode, Canvas.GUIDEDRAW_DISP_COUNT);
            return;
        }
        if (GetCommandKeyCodes(commandKey, layer) is not { Length: > 0 } keys) return;
        // Keys stand closer than their widths: two of width 23 start 15.18 left of dx, and the
        // second follows after 17.94 instead of 23. They are drawn at full strength, without the
        // fading of a single layer.
        float x = dx - 0.66f * (GetDrawSizeCommandKeys(commandKey, layer) / 2);
        for (int i = 0; i < keys.Length; i++)
        {
            if (i > 0) x += 0.78f * GetDrawSizeKeyCode(keys[i]);
            DrawKey(g, keys[i], x, dy);
        }
    }

    public static void DrawKeyboardType(Graphics g, float dx, float dy, int type)
    {
        g.PushMatrix(Matrix.ScaleTemporary(1.25f, 1.25f, 0, 0));
        Duzarezu.KeyboardType.Draw(g, dx, dy - 18, type);
        g.PopMatrix();
    }

    public static void DrawKeyboardNumber(Graphics g, float dx, float dy, Point mousePos)
    {
        // An empty mouse position never counts as over the picture. The enlargement ends before
        // the numbers are drawn, so they keep their size.
        bool under = !mousePos.IsEmpty && mousePos.X > dx - 26 && mousePos.X < dx + 25 && mousePos.Y > dy - 8 && mousePos.Y < dy + 7;
        if (under) g.PushMatrix(Matrix.ScaleTemporary(1.05f, 1.05f, 0, 0));
        Duzarezu.KeyboardMapping.Draw(g, dx, dy, GetKeyboardNumber(), 3);
        if (under) g.PopMatrix();
        g.PushFont(8);
        // The chosen number turns dark and moves 1 towards the middle, here from dx − 12 to dx −
        // 11, hence the opposite shift for the other one.
        DrawNumber(g, "104", dx - 12, 1, dy, KEYBOARD_NUMBER_104);
        DrawNumber(g, "109", dx + 12, shift: -1, dy, KEYBOARD_NUMBER_109);
        g.PopFont();
    }

    private static void DrawNumber(Graphics g, string text, float x, int shift, float y, int number)
    {
        bool chosen = GetKeyboardNumber() == number;
        g.DrawString(text, chosen ? x + shift : x, y, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, chosen ? COLOR_BLACK : COLOR_WHITE);
    }
}
