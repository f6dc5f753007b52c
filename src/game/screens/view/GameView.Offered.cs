using lumet.tarn.form;

namespace surface;

// Offered, but not used by this game.
public sealed partial class GameView
{
    public static TouchComponent? AddTouch(Graphics? g, int id, Image img, int x, int y, int u, int v, int w, int h, int value, TouchOption? opt)
    {
        g?.DrawImage(img, x, y, u, v, w, h);
        return AddTouch(g, id, x, y, w, h, value, opt);
    }

    public static TouchComponent? AddButtonPress(
        Graphics g, int button, int x, int y, int w, int h, int res, int seb, int frame, int layer, int key, int[]? margin) =>
        AddTouch(g, ID_BUTTON_PRESS, x, y, w, h, button | VALUE_BUTTON, Decorate(res, seb, frame, layer, key, margin));

    /// <summary>Whether any touch area in the last line of a list meets a condition.</summary>
    public static bool CheckTouch(Func<TouchComponent, bool> predicate)
    {
        foreach (TouchComponent area in lastList_)
            if (predicate(area)) return true;
        return false;
    }

    public TouchComponent? GetComponent(int id, int value, int optionKey)
    {
        for (int i = 0; i < GetComponentLength(); i++)
            if (GetComponent(i) is var area && area.id == id && area.value == value && area.option?.keys is [var key, ..] && key == optionKey)
                return area;
        return null;
    }

    public static TouchComponent? AddTouch(int id, TouchOption? opt) => AddTouch(id, 0, opt);

    public static TouchComponent? AddTouch(Graphics? g, int id, int x, int y, int w, int h) => AddTouch(g, id, x, y, w, h, 0, null);

    public static TouchComponent? AddTouch(Graphics g, int id, int x, int y, Seb seb, int frame) => AddTouch(g, id, x, y, seb, frame, 0, null);

    public static TouchComponent? AddTouch(Graphics g, int id, int x, int y, Seb seb, int frame, int value) =>
        AddTouch(g, id, x, y, seb, frame, value, null);

    /// <summary>Joins the type of a value with a number. The type may be given as a constant VALUE_…, or as only the upper half of one.</summary>
    public static int Join(int type, int v) => (type == (short)type ? type : type >> 16) << 16 | (v & 0xFFFF);

    /// <summary>How much of each side the soft keys take while they lie over the view.</summary>
    public int GetSideSoftWidth()
    {
        const int Key = 82;
        var pad = GamePad.GetInstance();
        return pad.GetMode() == GamePad.MODE_OVERLAP ? (int)(pad.GetScaleRatio() * Key / GetScaleRatio() + 0.01f) : 0;
    }

    public static FormBase? GetTouchValueAccessor() => formMan_.GetTopForm();

    public static bool CheckHitRect(int x1, int y1, int w1, int h1, int x2, int y2, int w2, int h2) =>
        lumet.tarn.math.LumetMath.CheckHitRect(x1, y1, w1, h1, x2, y2, w2, h2);
}
