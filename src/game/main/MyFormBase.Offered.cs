/*
 * Fits texts to a width, words numbers with their units and registers touch areas for menus.
 * Camera fills an array that the calls share, AddTouch turns such a command into a registration by
 * its kind, and FillCommandArea first clips the rectangle and then hands what is left to AddTouch.
 * Commands and rectangles come back in reused arrays, so a caller has to read or copy them before
 * the next call.
 */
namespace form;

// Offered, but not used by this game.
public partial class MyFormBase
{
    private const int SmallestFont = 2;
    private const int FontCentre = 13;

    /// <summary>
    /// Compares the whole code, so "en-GB" answers false.
    /// </summary>
    public static bool En() => Language.GetLanguageCode() == "en-US";
    public static bool Ch() => Zh() || ZhCN();
    public static string Replace(string text, string oldStr, string newStr) => StringUtil.Replace(text, oldStr, newStr);

    /// <summary>A smaller font when the text is too wide, as texts of other languages often are; null to leave it as it is.</summary>
    public static TextFormat? LF(string? format, Graphics g, string text, int width)
    {
        // Japanese texts keep their font, however wide they are.
        if (Jp()) return null;
        int size = g.GetFont(null).GetSize();
        string x = "";
        if (format != null)
        {
            var own = TextFormat.Create(format);
            if (g.StringWidth(own, text) <= width) return own;
            // The format's own size has just proved too wide, so the search begins one below: from
            // 10 it goes on at 9. Without a format it begins at the current font's size.
            if (own.GetFont() > 0) size = own.GetFont() - 1;
            // Keeps the format's second field, so that only size and offset change.
            x = format.Split(',') is [_, var second, ..] ? second : "";
        }
        if (size < SmallestFont) return null;
        while (true)
        {
            // The offset grows as the font shrinks, which keeps small text near the middle of the
            // line: size 9 gives (13 - 9) / 2 = 2, size 5 gives 4.
            var smaller = TextFormat.Create($"{size},{x},+{(FontCentre - size) / 2}");
            // The smallest size is answered even when the text is still too wide; that ends the
            // loop.
            if (size == SmallestFont || g.StringWidth(smaller, text) <= width) return smaller;
            size--;
        }
    }

    public static string Format(string str, int len) => StringUtil.FormatString(str, len);
    public static string Format(string str, int len, char padding) => StringUtil.FormatString(str, len, padding);
    public static string Format(long value, int len) => StringUtil.FormatString(value, len);
    public static string Format(long value, int len, char padding) => StringUtil.FormatString(value, len, padding);
    /// <summary>
    /// The cast picks another overload; without it the method would call itself endlessly.
    /// </summary>
    public static string YEN(int value) => YEN((long)value);
    public static string YEN(string text, long value) => YEN(text, value, comma: true);
    public static string YEN(long value, string text) => YEN(text, value, comma: true);
    public static string YEN(long value, string text, bool comma) => YEN(text, value, comma);

    public static string UNI(string text, long value) => UNI(text, value, comma: true);

    public static string UNI(string text, long value, bool comma)
    {
        if (Jp()) return Unit(value, comma) + text;
        // Outside Japanese, ten thousands become thousands: 3 with 万 is 30,000, hence "30k". Other
        // units are dropped, and the number stands alone.
        return text.Contains(LT("万")) ? Unit(value * 10, comma) + "k" : Unit(value, comma);
    }

    public static int GetBoxHeaderY(int boxTop) => boxTop - 16;

    /// <summary>A touch command that leaves the touch to the camera as well. The next call uses the array again.</summary>
    public static int[] Camera(int value, bool marker)
    {
        (touchCommand[0], touchCommand[1], touchCommand[2]) = (GameView.ID_DRUG_CLICK, value, marker ? 1 : 0);
        return touchCommand;
    }

    /// <summary>
    /// The four numbers are read before the call, so the array that an earlier AddTouch answered
    /// may be passed in.
    /// </summary>
    public int[] AddTouch(Graphics g, int[] area, int[] command) => AddTouch(g, area[0], area[1], area[2], area[3], command);

    /// <summary>Registers a command {kind, value, flag} for a rectangle. Answers the rectangle, in an array that the next call uses again.</summary>
    public int[] AddTouch(Graphics g, int x, int y, int w, int h, int[] command)
    {
        (touchArea_[0], touchArea_[1], touchArea_[2], touchArea_[3]) = (x, y, w, h);
        bool isFlagged = command[2] == Lib.YES;
        // A kind without a case registers nothing, yet its rectangle is still answered.
        switch (command[0])
        {
            case GameView.ID_DLGSEL:
                GameView.AddTouch(g, GameView.ID_DLGSEL, x, y, w, h, command[1], Wide(isFlagged ? TouchOption.FLAG_TOUCH_F_RECT : 0));
                break;
            case GameView.ID_KEYCLICK:
                // Passes 0, so the command's value has no effect for this kind.
                GameView.AddTouch(g, GameView.ID_KEYCLICK, x, y, w, h, 0, Wide(TouchOption.FLAG_TOUCH_F_RECT));
                break;
            case GameView.ID_SLIST:
                TouchOption? marker = touchCommand[2] == Lib.YES ? TouchOption.Create(TouchOption.FLAG_MARKER) : null;
                GameView.AddTouch(g, GameView.ID_SLIST, x, y, w, h, command[1], marker);
                break;
            case GameView.ID_ENTER:
                GameView.AddTouch(g, GameView.ID_ENTER, x, y, w, h, command[1]);
                break;
            // Registers nothing while this form or its parent has cancelled touch commands; a form
            // without a parent depends on its own flag alone.
            case GameView.ID_DRUG_CLICK when !touchCommandCnacel_ && parent_ is not { touchCommandCnacel_: true }:
                int flags = TouchOption.FLAG_THROUGH | (isFlagged ? TouchOption.FLAG_MARKER : 0);
                GameView.AddTouch(g, GameView.ID_DRUG_CLICK, x, y, w, h, command[1], TouchOption.Create(flags));
                break;
        }
        return touchArea_;

        static TouchOption Wide(int flag) => TouchOption.Create(flag).Margin(20, 20, 10, 10);
    }

    /// <summary>Makes the part of a command's rectangle that isn't clipped a touch area, and draws the bar of a chosen command.</summary>
    public void FillCommandArea(Graphics g, bool focus, int x, int y, int w, int h, int[] touch)
    {
        // With nothing left after clipping, neither touch area nor bar is made.
        if (Lib.ClipArea(g, x, y, w, h) is not { } seen) return;
        AddTouch(g, seen, touch);
        if (focus) g.FillRect(x, y, w, h, AppData.DEF_CURSOR_COLOR);
    }

    /// <summary>
    /// The last argument changes nothing.
    /// </summary>
    public void FillCommandArea(Graphics g, bool focus, int x, int y, int w, int h, int[] touch, bool finger) =>
        FillCommandArea(g, focus, x, y, w, h, touch);

    public bool Push(MyFormBase form, OnPopMethod? onPop)
    {
        // Set before the push, so the callback is in place once the form is on the stack. It
        // replaces an earlier one, also when null is passed.
        form.OnPop = onPop;
        return base.Push(form);
    }
}
