/*
 * Draws the two online screens about other players' inns: a choice of inns to visit, and a ranking
 * by visitors. Draw centres the area and picks the screen by type_, and the other methods place
 * boxes, texts and touch areas inside it. Touch areas are added only while no request is running,
 * so the lists can stay visible during one without being used. The methods read the selection and
 * the user lists but don't change them.
 */
namespace system.form;

public sealed partial class MatchForm
{
    /// <summary>
    /// Row and RankRow are the distances between entries in dots, for the inns and for the ranking.
    /// </summary>
    private const int Area = 240, Row = 51, RankRow = 21, TopLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;

    private static readonly int blue_ = Graphics.GetColorOfRGB(60, 100, 200), green_ = Graphics.GetColorOfRGB(60, 160, 80),
        brown_ = Graphics.GetColorOfRGB(146, 112, 66),
        beige_ = Graphics.GetColorOfRGB(238, 206, 149), paper_ = Graphics.GetColorOfRGB(254, 246, 230);

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (untilActiveHide_ || !Active()) return;
        try
        {
            g.SetOrigin((GetGameWidth() - Area) / 2, (GetGameHeight() - Area) / 2 + (formMan_.GetForm(0) == apdat_.frmGame_ ? OFFSET : 0));
            // During the first request there is nothing to show but the connection sign. Once the
            // screen has been drawn, drawn_ keeps it visible behind the sign in later requests.
            if (th_ == null || drawn_)
            {
                drawn_ = true;
                if (type_ == TYPE_MATCHING) DrawMatching(g);
                else DrawRanking(g);
            }
            if (th_ != null) ConnectForm.DrawConnect(g, ConnectForm.DISP_TYPE_LOAD, rate: -1);
        }
        finally
        {
            g.SetOrigin(0, 0);
        }
    }

    /// <summary>
    /// Writes one line of text, not a stroke; the anchor places the text within the given width.
    /// </summary>
    private static void DrawLine(Graphics g, string text, int x, int y, int width, int anchor, int color)
    {
        g.SetColor(color);
        g.DrawText(text, x, y, width, anchor);
    }

    private void DrawMatching(Graphics g)
    {
        int[] window = DrawWindow(g, 226, 220, LT("全国の旅館"), 4, 4, 4, 0);
        int top = window[WNDRET_TOP];
        DrawLine(g, LT("訪問する旅館を選びましょう"), 12, top + 6, 216, Graphics.ANCHOR_CENTER, blue_);
        // Rows begin at top + 22 and top + 73, and a third ends at top + 175. A fourth would run
        // over the commands at top + 184.
        for (int i = 0; i < USER_MAX; i++) DrawPlayer(g, i, 11, top + 22 + Row * i);
        DrawCommand(g, LT("リストを更新"), 65, top + 184, Refresh);
        DrawCommand(g, LT("ランキング"), 175, top + 184, RANKING);
    }

    private void DrawCommand(Graphics g, string text, int x, int y, int index)
    {
        // A select_ just past the last player stands for the command row, and command_ then tells
        // which button is meant.
        bool chosen = select_ == USER_MAX && command_ == index;
        g.SetColor(Lib.BLACK);
        int[] bar = apdat_.DrawCommand(g, text, x, y, Graphics.ANCHOR_CENTER, chosen, 8, chosen, form: this);
        // The button's real bounds come back from DrawCommand, so the touch area follows the
        // length of the text.
        if (th_ == null) GameView.AddTouch(g, GameView.ID_DLGSEL, bar[0], bar[1], bar[2], bar[3], GameView.VALUE_SELMENU | index,
            TouchOption.Create().Margin(10, 10, 6, 10));
    }

    private void DrawPlayer(Graphics g, int index, int x, int y)
    {
        // With fewer users than rows, this is null, and the row stays an empty beige box without a
        // touch area.
        UserRecord? user = userList_.ElementAtOrDefault(index);
        Lib.FillBox2(g, x, y, 218, Row, brown_, user == null ? beige_ : paper_);
        if (user == null) return;
        Lib.FillBox2(g, x, y, 50, Row, brown_, beige_);
        // The picture is stretched to 48 by 49 dots, which leaves the one-dot border of its 50 by
        // 51 box free.
        if (user.image_ is { } image) g.DrawScaledImage(image, x + 1, y + 1, 48, Row - 2, 0, 0, image.GetWidth(), sheight: image.GetHeight());
        DrawLine(g, user.innName_, x + 54, y + 3, 160, TopLeft, blue_);
        DrawLine(g, user.name_, x + 54, y + 15, 104, TopLeft, Lib.BLACK);
        DrawLine(g, user.country_, x + 160, y + 15, 54, Graphics.ANCHOR_RIGHT, green_);
        // Year and month count from 0, so a player in the very first month is shown with 01 and
        // 01.
        string date = $"{user.year_ + 1:00}{LT("年")}{user.month_ + 1:00}{(Jp() ? LT("月") : "")}";
        DrawLine(g, date, x + 54, y + 27, 70, TopLeft, Lib.BLACK);
        DrawLine(g, YEN(user.money_), x + 126, y + 27, 88, Graphics.ANCHOR_RIGHT, Lib.BLACK);
        DrawLine(g, LT("訪問者"), x + 54, y + 38, 80, TopLeft, Lib.BLACK);
        DrawLine(g, user.visitor_ + LT(" 人"), x + 136, y + 38, 78, Graphics.ANCHOR_RIGHT, Lib.BLACK);
        if (th_ == null) GameView.AddTouch(g, GameView.ID_LIST, x, y, 218, Row, GameView.VALUE_SELECT | index, TouchOption.Create().Margin(0));
    }

    private void DrawRanking(Graphics g)
    {
        int[] window = DrawWindow(g, 226, 220, LT("訪問者ランキング"), 4, 16, 20, WNDFLAG_BOX);
        int left = window[WNDRET_BOX_LEFT], top = window[WNDRET_BOX_TOP];
        DrawLine(g, LT("人気の旅館TOP") + (Jp() ? "" : " ") + TOPRANK_MAX, left + 4, top - 13, 92, TopLeft, blue_);
        DrawLine(g, LT("女将"), left + 104, top - 13, 50, TopLeft, Lib.BLACK);
        DrawLine(g, LT("訪問者"), left + 154, top - 13, 60, Graphics.ANCHOR_RIGHT, Lib.BLACK);
        for (int i = 0; i < top_.Length; i++)
        {
            UserRecord user = top_[i];
            int y = top + 8 + RankRow * i;
            if (i > 0) g.FillRect(left + 6, y - 5, 206, 1, beige_);
            // A tie shows its rank once: ranks 1, 2, 2, 4 appear as 1, 2, blank, 4. This needs
            // equal ranks to be neighbours in top_.
            if (i == 0 || top_[i - 1].rank_ != user.rank_) DrawLine(g, Jp() ? LT("<0>位", user.rank_) : user.rank_.ToString(), left + 6, y, 24, TopLeft, blue_);
            // The name is shortened to 74 dots, so it ends before the next column at left + 104.
            DrawLine(g, SubForm.Shorten(g, user.innName_, 74), left + 26, y, 76, TopLeft, Lib.BLACK);
            DrawLine(g, SubForm.Shorten(g, user.name_, 58), left + 104, y, 60, TopLeft, Lib.BLACK);
            DrawLine(g, Comma(user.visitor_) + (Jp() ? LT("人") : ""), left + 166, y, 46, Graphics.ANCHOR_RIGHT, Lib.BLACK);
        }
        // The line about the player's own inn is left out when own_ is null or empty; otherwise
        // its first entry is used.
        if (own_ is not [var own, ..]) return;
        // The colour in the tags repeats the values of blue_, so change both together.
        string text = LT("貴方の旅館は <co=60,100,200>") + Comma(own.visitor_) + LT("人</co>に訪問され <co=60,100,200>") + own.rank_ + LT("位</co>です");
        TextLayout.Draw(g, text, left, window[WNDRET_BOX_BOTTOM] + 3, 216, 14, Lib.BLACK, 0, anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
    }
}
