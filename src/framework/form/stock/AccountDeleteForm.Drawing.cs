/*
 * Draws the account deletion dialog, a window centred on a darkened screen, and registers its
 * touch areas in the same pass. ResizeWindow makes the text layout, and ChangePage fills it
 * through SetText; Draw then adds what page_ calls for: the support code, the locks, the
 * connecting animation or the buttons. It shares page_, select_, lock_ and the button texts with
 * the form's logic, and Finish disposes the layout.
 */
using lumet.tarn.system;
using R.Library;

namespace lumet.tarn.form;

// How the pages look.
public partial class AccountDeleteForm
{
    public const int TITLE_H = 21, BUTTON_H = 21, DEFAULT_WINDOW_W = 212, BUTTON_PADING = 6;

    private const int WindowW = DEFAULT_WINDOW_W, WindowH = 200, LineSpace = 4, LockSize = 64, Veil = 150;

    private TextLayout? textLay_;
    private readonly int[] windowSize_ = new int[2], messageSize_ = new int[2];

    public void ResizeWindow(int windowW, int windowH, int lineSpace)
    {
        (windowSize_[0], windowSize_[1]) = (windowW, windowH);
        (messageSize_[0], messageSize_[1]) = (windowW - 8, windowH - 62);
        // The old layout is disposed before its replacement is made, so this can be called again.
        // A window of 212 by 200 leaves 204 by 138 for the message.
        textLay_?.Dispose();
        textLay_ = new TextLayout(autoScale: true, localizeFontEnable: true);
        textLay_.SetSize(messageSize_[0], messageSize_[1]);
        textLay_.SetLineSpace(LineSpace);
        textLay_.SetColor(ColorText);
        SetText(PAGE_0_MESSAGE);
    }

    public void SetText(string message)
    {
        if (textLay_ == null) return;
        textLay_.SetText(LT(message));
        textLay_.Flush();
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, concat: false);
        (int screenW, int screenH) = GetScreenSize();
        g.SetRenderMode(Graphics.OP_ADD, Veil, 255 - Veil);
        g.FillRect(0, 0, screenW, screenH, Graphics.BLACK);
        g.SetRenderMode();
        int x = (screenW - windowSize_[0]) / 2, y = (screenH - windowSize_[1]) / 2;
        DrawWindow(g, x, y, windowSize_[0], windowSize_[1], LT(TITLE_MESSAGE));
        textLay_?.Draw(g, x + 4, y + 28);
        switch (page_)
        {
            case PAGE_0_SELECT when LumetBase.GetInstance().CheckUserId():
                g.SetColor(ColorText);
                g.DrawString2(GetCode(), x + 4, y + 4 + messageSize_[1]);
                break;
            case PAGE_1_FOURCORNERS:
                DrawLocks(g, x, y);
                DrawDeleteButton(g, x + (windowSize_[0] - buttonWidth_) / 2, y + 128);
                break;
            case PAGE_3_DELETE:
                Duzarezu.DrawConnectingAnim(g, bg: false);
                break;
        }
        if (page_ is PAGE_0_SELECT or PAGE_2_FINALANSWER or PAGE_4_EXIT) DrawButtons(g, x, y + windowSize_[1] + BUTTON_PADING - 28);
        g.PopOrigin();
    }

    /// <summary>The code and the number that the support asks the player for.</summary>
    private string GetCode() =>
        $"{LT(PAGE_0_MESSAGE_PASSWORD)}<co=0000ff>{MakePassword()}</co><br>{LT(PAGE_0_MESSAGE_DELETE_ID)}<co=0000ff>{LumetBase.GetInstance().GetUserId()}</co>";

    private void DrawLocks(Graphics g, int x, int y)
    {
        for (int i = 0; i < Locks; i++)
        {
            // The locks stand at x + 16 and x + 197, y + 100 and y + 180, so i = 3 is the lower
            // right one. Its touch square of 64 is centred on it and carries i in the low bits of
            // the value.
            int cx = x + 16 + 181 * (i % 2), cy = y + 100 + 80 * (i / 2);
            g.PushMatrix(Matrix.ScaleTemporary(0.5f, 0.5f, 0, 0));
            (lock_[i] ? Duzarezu.Linked : Duzarezu.Unlinked).Draw(g, cx, cy);
            g.PopMatrix();
            AddTouch(TOUCH_ID_SWITCH, cx - LockSize / 2, cy - LockSize / 2, LockSize, LockSize, VALUE_BOOL | i);
        }
    }

    private void DrawDeleteButton(Graphics g, int x, int y)
    {
        DrawCommand(g, x, y, buttonWidth_, LT(TITLE_MESSAGE), isChosen: !IsLocked);
        // While any lock is closed the button has no touch area, so it can't be tapped.
        if (!IsLocked) AddTouch(TOUCH_ID_DLGCMD, x, y - 12, buttonWidth_, 40, VALUE_SELECT | SELECT_YES);
    }

    private void DrawButtons(Graphics g, int x, int y)
    {
        // Two buttons of 99 with gaps of 6 start at x + (212 - 210 + 6) / 2 = x + 4; one gap is
        // added back since nothing follows the last button. A single button of 100 starts at x +
        // 56.
        int count = buttonTexts_.Length, left = x + (windowSize_[0] - count * (buttonWidth_ + BUTTON_PADING) + BUTTON_PADING) / 2;
        // "No" stands on the left, as in the game's own questions.
        for (int i = count - 1; i >= 0; i--, left += buttonWidth_ + BUTTON_PADING)
        {
            DrawCommand(g, left, y, buttonWidth_, buttonTexts_[i], i == select_);
            if (count > 1) AddTouch(TOUCH_ID_DLGCMD, left, y - 12, buttonWidth_, 40, VALUE_SELECT | i);
        }
        if (count == 1) AddTouch(TOUCH_ID_DLGCMD, null);
    }
}
