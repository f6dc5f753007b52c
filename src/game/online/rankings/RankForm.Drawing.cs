/*
 * Draws the two screens of the form: the player's own places, and one page of a ranking. Both are
 * laid out in a square of 240 units that Draw centres by moving the origin. Drawing also registers
 * the touch areas, which act as the select, up and down keys, so input by touch depends on what
 * was drawn last. While a request runs, a notice takes the place of the results.
 */
using system;

namespace form;

public sealed partial class RankForm
{
    private const int Area = 240, Row = 13, Centre = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, TopLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;

    private static readonly int frame_ = Graphics.GetColorOfRGB(223, 220, 220), label_ = Graphics.GetColorOfRGB(60, 100, 200),
        score_ = Graphics.GetColorOfRGB(200, 100, 60),
        blue_ = Graphics.GetColorOfRGB(0, 89, 255), rise_ = Graphics.GetColorOfRGB(60, 100, 200), fall_ = Graphics.GetColorOfRGB(200, 60, 60),
        own_ = Graphics.GetColorOfRGB(255, 187, 76),
        red_ = Graphics.GetColorOfRGB(255, 0, 0), name_ = Graphics.GetColorOfRGB(0, 90, 255);

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        // With a dialog set, only the base class draws, and no touch areas of this form are added.
        if (dialog_ != null) return;
        try
        {
            // A screen of 320 by 480 gives the origin (40, 120). The finally block sets it back
            // even if drawing throws, since the Graphics object is the caller's.
            g.SetOrigin((GetGameWidth() - Area) / 2, (GetGameHeight() - Area) / 2);
            if (state_ == STATE_TOP) DrawTop(g);
            else DrawRanking(g);
            // Comes last so that the filter lies over the finished screen.
            if (darken_) Lib.DrawScreenFilter(g, Lib.BLACK, 128);
        }
        finally
        {
            g.SetOrigin(0, 0);
        }
    }

    private void DrawTop(Graphics g)
    {
        int[] window = DrawWindow(g, 216, 172, LT("ランキング"), 6, 4, 6, WNDFLAG_BOX);
        int top = window[WNDRET_BOX_TOP] + 4;
        g.SetColor(AppData.DEF_COLOR_BLACK);
        string title = apdat_.sysSave.strs![AppData.SYSSAVES_HIGHSCORE_NAME] ?? "";
        // The title is marked as unregistered while the high score kept here is above the one
        // known from the server.
        if (apdat_.GetNetHighScore() < apdat_.GetHighScore()) title += (Jp() ? "" : " ") + LT("(未登録)");
        g.DrawText(title, 26, top, 188, Graphics.ANCHOR_CENTER);
        g.DrawRect(26, top + 15, 188, 26, frame_);
        g.SetColor(label_);
        g.DrawText(LT("ﾊｲｽｺｱ"), 36, top + 22, 70, TopLeft);
        g.SetColor(score_);
        g.DrawText(LT("<0>pt", Comma(apdat_.GetHighScore())), 106, top + 22, 98, Graphics.ANCHOR_RIGHT);
        g.SetColor(Lib.BLACK);
        g.DrawText(LT("順位"), 26, top + 48, 188, Graphics.ANCHOR_CENTER);
        g.DrawLine(28, top + 64, 212, top + 64, 1, blue_);
        if (IsConnecting) g.DrawString(LT("通信中"), 120, top + 100, Centre, Lib.BLACK);
        else
            for (int i = 0; i < RANK_MENU.Length; i++) DrawPlace(g, i, top + 70 + 34 * i);
        GameView.AddTouch(g, GameView.ID_KEYCLICK, window[WNDRET_LEFT], window[WNDRET_TOP], window[WNDRET_WIDTH], window[WNDRET_HEIGHT],
            GameView.VALUE_KEY | GameView.KEYID_SELECT);
    }

    private void DrawPlace(Graphics g, int ranking, int y)
    {
        g.SetColor(blue_);
        g.DrawText(LT(RANK_MENU[ranking]), 30, y, 62, TopLeft);
        g.SetColor(Lib.BLACK);
        int kind = shown_[ranking].Kind;
        // myRank_ is indexed by the server's number of the ranking, not by the row: row 1 reads
        // entry 3. The placeholder covers an array that is too short, as it is before Init.
        g.DrawText(kind < myRank_.Length ? myRank_[kind] : LT("---位/---位"), 94, y, 116, Graphics.ANCHOR_RIGHT);
        long change = rankChanges_[ranking];
        if (change == 0) return;
        g.SetColor(change > 0 ? rise_ : fall_);
        // A fall is stored as a negative number and shown without its sign: -3 is drawn as 3
        // places down.
        g.DrawText(change > 0 ? LT("前回から <0> ｱｯﾌﾟ!", change) : LT("前回から <0> ﾀﾞｳﾝ!", -change), 94, y + 15, 116, Graphics.ANCHOR_RIGHT);
    }

    private void DrawRanking(Graphics g)
    {
        int[] window = DrawWindow(g, 228, 220, LumetText.LT("<0>のﾗﾝｷﾝｸﾞ", LT(RANK_MENU[rankMenuSelect_])), 8, 8, 8, WNDFLAG_BOX);
        int top = window[WNDRET_BOX_TOP], height = window[WNDRET_BOX_HEIGHT];
        if (IsConnecting)
        {
            g.DrawString(LT("通信中"), 120, top + height / 2, Centre, Lib.BLACK);
            return;
        }
        // The strips reach beyond the window to the screen's edges, hence the origin is
        // subtracted: at an origin of 120, the upper one starts at -120. A strip exists only if
        // there is a page in its direction.
        if (rankPage_ > 0) AddPage(g, -g.GetOriginY(), window[WNDRET_TOP] + 40, GameView.KEYID_UP);
        if (rankPageNext_ != NoPage) AddPage(g, window[WNDRET_BOTTOM] - 40, GetGameHeight() - g.GetOriginY(), GameView.KEYID_DOWN);
        string best = Comma(apdat_.GetHighScore());
        for (int i = 0; i < rankData_.Length; i++)
        {
            int y = top + 6 + Row * i;
            string[] row = rankData_[i];
            // Both texts were made by Comma, which is why they can be compared as strings. A row
            // is marked by its score, not by who holds it.
            if (row[1] == best) g.FillRect(20, y - 1, 200, Row, own_);
            string place = LT("<0>位", row[0]);
            g.SetColor(red_);
            g.DrawText(place, 23, y, 46, TopLeft);
            g.SetColor(name_);
            g.DrawText(row[2], 72, y, 78, TopLeft);
            g.SetColor(Lib.BLACK);
            g.DrawText(LT("<0>pt", row[1]), 150, y, 68, Graphics.ANCHOR_RIGHT);
        }
    }

    /// <summary>The screen's upper and lower parts turn the pages.</summary>
    private void AddPage(Graphics g, int top, int bottom, int key) =>
        GameView.AddTouch(g, GameView.ID_KEYCLICK, -g.GetOriginX(), top, GetGameWidth(), bottom - top, GameView.VALUE_KEY | key);
}
