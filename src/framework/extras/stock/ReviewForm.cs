/*
 * Shows a small window over a shaded screen that asks for a review, and keeps the outcome in
 * result_. FadeIn sets fadeFrame_ to 0, after which Update only counts the shade in and reads no
 * key; with −1 the window is there at once. From then on the select key or the label decides:
 * opening the store sets result_ to RESLUT_REVIEW, which swaps the texts and touch area in
 * DrawWindow and makes the next select close the form. Both outcomes report STATE_FINISH to
 * ReviewManager. FadeIn has to come before Init, since Init picks the label by fadeFrame_.
 */
using lumet.tarn.graph;
using lumet.tarn.surface;
using R.Library;

namespace lumet.tarn.form;

/// <summary>The mascot asks for a review: the first press opens the store, the second says goodbye.</summary>
public class ReviewForm() : LibraryFormBase(FORMID_REVIEW)
{
    public const int FRAME_MAX = 20;
    public const int SELECT_YES = 0, SELECT_NO = 1;
    public const int RESLUT_NONE = -1, RESLUT_CANCEL = 0, RESLUT_REVIEW = 1;

    private const int WIDTH = 200, HEIGHT = 130, Cell = 16, TitleCell = 20, WindowImage = 34, GuardMs = 100, Shade = 128;
    private const int Mascot = 12, BALLOON = 14, HAND = 15, CenterMiddle = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    private readonly int viewW_, viewH_, touchDlgCmd_ = ID_DLGCMD;
    private int frame_, fadeFrame_ = -1, result_ = RESLUT_NONE;
    private string titleMessage_ = "おねがい", fukidashiMessage_ = "よかったらストアでレビューしてね", thanksMessage_ = "レビューありがとう!!",
        writeMessage_ = "レビューする", endMessage_ = "戻る";
    private int titleColor_ = Graphics.WHITE, fukidashiColor_ = Graphics.GetColorOfRGB(30, 30, 30), selectColor_ = Graphics.GetColorOfRGB(87, 248, 251),
        writeColor_ = Graphics.GetColorOfRGB(30, 30, 30);
    private int fukidashiOffsetX_, fukidashiOffsetY_;
    private bool fukidashiVisible_ = true;

    /// <summary>
    /// The view's size gives the window's centre and, after the review, the touch area. The id
    /// marks that area, so that OnTouchEvent can tell it from others.
    /// </summary>
    public ReviewForm(int viewW, int viewH, int touchDlgCmd) : this() => (viewW_, viewH_, touchDlgCmd_) = (viewW, viewH, touchDlgCmd);

    public void SetFukidashiOffset(int offsetX, int offsetY) => (fukidashiOffsetX_, fukidashiOffsetY_) = (offsetX, offsetY);
    public void SetFukidashiText(string text) => fukidashiMessage_ = text;
    public void SetFukidashiVisible(bool visible) => fukidashiVisible_ = visible;
    public void SetFukidashiColor(int color) => fukidashiColor_ = color;
    public void SetFukidashiColor(int red, int green, int blue, int alpha) => fukidashiColor_ = Graphics.GetColorOfRGB(red, green, blue, alpha);
    public void SetTitleText(string text) => titleMessage_ = text;
    public void SetTitleColor(int color) => titleColor_ = color;
    public void SetTitleColor(int red, int green, int blue, int alpha) => titleColor_ = Graphics.GetColorOfRGB(red, green, blue, alpha);
    public void SetSelectColor(int color) => selectColor_ = color;
    public void SetSelectColor(int red, int green, int blue, int alpha) => selectColor_ = Graphics.GetColorOfRGB(red, green, blue, alpha);
    public void SetWriteText(string text) => writeMessage_ = text;
    public void SetWriteColor(int color) => writeColor_ = color;
    public void SetWriteColor(int red, int green, int blue, int alpha) => writeColor_ = Graphics.GetColorOfRGB(red, green, blue, alpha);
    public void SetThankyouText(string text) => thanksMessage_ = text;
    public void SetEndText(string text) => endMessage_ = text;

    /// <summary>The screen darkens before the window appears.</summary>
    public void FadeIn() => fadeFrame_ = 0;

    public override bool Init()
    {
        base.Init();
        (frame_, result_) = (0, RESLUT_NONE);
        // During the fade the label is empty, because Update returns before it would look at it;
        // the end of the fade sets it.
        SetSoftLabel("", fadeFrame_ < 0 ? "戻る" : "", null, null);
        return true;
    }

    public override bool Update()
    {
        base.Update();
        if (fadeFrame_ >= 0)
        {
            // Counts 1 to 19 return here and the 20th update ends the fade. The guard is set in
            // that same update, before the first one that reads keys.
            if (++fadeFrame_ < FRAME_MAX) return true;
            fadeFrame_ = -1;
            canvas_.SetInputGuard(GuardMs);
            SetSoftLabel("", "戻る", null, null);
            return true;
        }
        // Both animations in DrawWindow fit into 20 frames: the mascot changes every 10 and the
        // hand every 5, so nothing jumps when the count wraps to 0.
        frame_ = (frame_ + 1) % FRAME_MAX;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // This must be tested before the store is opened, or each further press would open the
            // browser again.
            if (result_ == RESLUT_REVIEW)
            {
                Pop();
                return true;
            }
            Canvas.OpenBrowser(Config.URL_REVIEW ?? "");
            result_ = RESLUT_REVIEW;
            ReviewManager.ChangeState(ReviewManager.STATE_FINISH, 0);
        }
        else if (IsPushSoftLabel("戻る", 0))
        {
            result_ = RESLUT_CANCEL;
            ReviewManager.ChangeState(ReviewManager.STATE_FINISH, 0);
            Pop();
        }
        return true;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, concat: false);
        // The shade grows from 0 to 128 over 10 frames. Math.Min holds it there for the rest of
        // the fade, so the window appears on a screen that's already dark.
        DrawShade(g, fadeFrame_ < 0 ? Shade : Graph.Easing(0, Shade, 10, Math.Min(fadeFrame_, 10), 0));
        if (fadeFrame_ < 0) DrawWindow(g, viewW_ / 2, viewH_ / 2);
        g.PopOrigin();
    }

    private void DrawWindow(Graphics g, int cx, int cy)
    {
        bool isDone = result_ == RESLUT_REVIEW;
        int left = cx - WIDTH / 2, top = cy - HEIGHT / 2;
        // Without the picture only the frame is left out; texts, button and touch area are still
        // made.
        if (Duzarezu.img.Length > WindowImage && Duzarezu.img[WindowImage] is { } parts) DrawFrame(g, parts, left, top);
        g.DrawString(LT(titleMessage_), cx, cy - 61, Graphics.ANCHOR_CENTER, titleColor_);
        // Cells 12 and 13 take turns: frames 0 to 9 give 12, frames 10 to 19 give 13.
        Duzarezu.Review.Draw(g, cx - 90, cy - 43, Mascot + frame_ / 10 % 2);
        if (fukidashiVisible_)
        {
            int x = cx + fukidashiOffsetX_, y = cy + fukidashiOffsetY_;
            Duzarezu.Review.Draw(g, x - 90, y - 34, BALLOON);
            TextLayout.Draw(g, LT(isDone ? thanksMessage_ : fukidashiMessage_), x - 84, y - 30, 168, 14, fukidashiColor_, 6, anchor: CenterMiddle, ruby: false);
        }
        g.FillRect(cx - 60, cy + 43, 120, 16, selectColor_);
        TextLayout.Draw(g, LT(isDone ? endMessage_ : writeMessage_), cx - 60, cy + 43, 120, 16, writeColor_, 6, anchor: CenterMiddle, ruby: false);
        Duzarezu.Review.Draw(g, cx - 74 + frame_ / 5 % 2, cy + 46, HAND);
        // After the review a touch anywhere in the view counts. Before it only the window does,
        // with 16 more pixels below: 130 + 16 = 146 high.
        if (isDone) AddTouch(touchDlgCmd_, 0, 0, viewW_, viewH_, VALUE_SELECT, null);
        else AddTouch(touchDlgCmd_, left, top, WIDTH, HEIGHT + Cell, VALUE_SELECT, null);
    }

    /// <summary>Draws the window from nine cells of the picture, those in the middle stretched, and the bar for its title over them.</summary>
    private static void DrawFrame(Graphics g, Image parts, int left, int top)
    {
        // Corners keep their 16 pixels, while the middle is stretched to 200 − 32 = 168 across and
        // 130 − 32 = 98 down.
        int[] xs = [left, left + Cell, left + WIDTH - Cell], ws = [Cell, WIDTH - 2 * Cell, Cell], ys = [top, top + Cell, top + HEIGHT - Cell],
            hs = [Cell, HEIGHT - 2 * Cell, Cell];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                g.DrawScaledImage(parts, xs[column], ys[row], ws[column], hs[row], column * Cell, row * Cell, Cell, sheight: Cell);
        // The title bar comes from the picture's row at y = 48 and is 20 high. It must follow the
        // nine cells, as it covers their top row.
        for (int column = 0; column < 3; column++)
            g.DrawScaledImage(parts, xs[column], top, ws[column], TitleCell, column * Cell, 3 * Cell, Cell, sheight: TitleCell);
    }

    protected override bool OnTouchEvent(TouchEvent e)
    {
        // Only touches on the area with this form's id are passed on; an event without a component
        // is passed over. The return value is false in both cases.
        if (e.component is { } component && component.id == touchDlgCmd_) OnTouchDlgCmd(e.type, component.value, e);
        return false;
    }
}
