namespace form;

// Buttons.
public abstract partial class SubForm
{
    private static readonly int barText_ = Graphics.GetColorOfRGB(50, 50, 50), barBorder_ = Graphics.GetColorOfRGB(215, 215, 215);

    /// <summary>
    /// A button with a label. A label that isn't bold may have markup. An "&amp;" in it parts two texts; each is placed as if it were alone in the button.
    /// </summary>
    /// <param name="key">The key that it clicks, or −1 for a button with a value.</param>
    /// <param name="id">The kind of touch area. ID_KEYCLICK with neither a key nor a value only draws the button: it can't be touched.</param>
    public static void DrawButton2(Graphics g, string text, int x, int y, int key, int fontColor = 0, bool enabled = true, int anchorX = Graphics.ANCHOR_CENTER,
        int seb = ResCom.ButtonStandard, int fontSize = 12, bool bold = true, int id = GameView.ID_KEYCLICK, int value = -1,
        int boldColor = 0, int textOffsetY = 0, int paddingWidth = 10, TouchOption? option = null)
    {
        var apdat = AppData.GetInstance();
        ResourceManager res = apdat.resCom;
        short[] rect = res.seb[seb].GetBoundingRect(0);
        int width = rect[2], height = rect[3];
        if (!enabled) g.PushRenderMode(Graphics.OP_REPL, 128, 255);
        if (!enabled || key == -1 && value == -1 && id == GameView.ID_KEYCLICK) res.DrawSebEx(g, x, y, seb, frame: -1);
        else
            res.DrawTouchButton(g, id, x, y, seb, 0, value != -1 ? value : GameView.VALUE_KEY | System.Numerics.BitOperations.Log2((uint)key), TopLeft,
                option: option);
        g.PushFont(fontSize);
        g.SetColor(fontColor == 0 ? Lib.BLACK : fontColor);
        if (bold)
        {
            int left = x + ((anchorX & Graphics.ANCHOR_CENTER) != 0 ? width / 2 : (anchorX & Graphics.ANCHOR_RIGHT) != 0 ? width - 8 : 0);
            g.DrawStringBold2(text, left, y + textOffsetY + height / 2, boldColor == 0 ? Lib.WHITE : boldColor, anchorX | Graphics.ANCHOR_MIDDLE);
        }
        else
            foreach (string piece in text.Split('&'))
            {
                int anchor = !piece.Contains("<po") ? anchorX | Graphics.ANCHOR_MIDDLE : Ko() ? Graphics.ANCHOR_MIDDLE : 0;
                TextLayout.Draw(g, piece, x + paddingWidth, y + textOffsetY, width - 2 * paddingWidth, height, g.GetColor(), 4, anchor: anchor);
            }
        g.PopFont();
        if (!enabled) g.PopRenderMode();
    }

    /// <summary>A bold, centred label on the common button, which clicks a key.</summary>
    public static void DrawKeyButton(Graphics g, string text, int x, int y, int key) =>
        DrawButton2(g, text, x, y, key);

    /// <summary>Draws a sprite with a label as a button of the view. A touch on it brings the number that is given as "button".</summary>
    public void DrawButtonEx(Graphics g, int button, string text, int x, int y, int resId, int sebId, int[] margin)
    {
        ResourceManager res = apdat_.GetResourceManager(resId)!;
        if (res.seb[sebId].GetSprite(0, 0) is not { } sprite) return;
        int w = sprite[Seb.SP_W], h = sprite[Seb.SP_H];
        res.DrawSebEx(g, x, y, sebId, frame: -1);
        g.DrawText(text, x + 1, y + h / 2, w - 4, Centre);
        GameView.AddButton(g, button, x, y, w, h, resId, sebId, frame: 0, layer: 0, key: -1, margin: margin, args: null, anchor: TopLeft);
    }

    /// <param name="keyId">Has no effect.</param>
    public void DrawRequestButton(Graphics g, string text, int x, int y, int keyId)
    {
        apdat_.resCom.DrawSeb(g, x, y, ResCom.RequestTag, 1);
        g.PushFont(10);
        g.DrawString2(text, x + 29, y + 9, Centre, Lib.WHITE);
        g.PopFont();
    }

    /// <summary>
    /// Lets a button that is drawn in a line of a list be pressed: a touch on it chooses the line and presses the select key at once. A first touch
    /// on the rest of the line only marks it.
    /// </summary>
    protected static void AddRowButton(Graphics g, int index, int x, int y, int width, int height) =>
        GameView.AddTouch(g, GameView.ID_DLGSEL2, x, y, width, height, GameView.VALUE_SELECT | index, TouchOption.Create().Margin(0, 0, 0, 0));

    /// <summary>A touch anywhere presses the select key.</summary>
    public void AddScreenTouch(Graphics g, int id = GameView.ID_DLGCMD, TouchOption? option = null)
    {
        g.PushOrigin(0, 0, concat: false);
        GameView.AddTouch(g, id, 0, 0, GetGameWidth(), GetGameHeight(), id == GameView.ID_KEYPRESS ? GameView.KEYID_SELECT : 0, option);
        g.PopOrigin();
    }
}
