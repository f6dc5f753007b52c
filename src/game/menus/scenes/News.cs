namespace form;

/// <summary>
/// Much has happened at once, mostly while the player was away: one page tells it all. Each piece of news still waits below it, for those
/// who like them one by one.
/// </summary>
[Menu(SubForm.TYPE_NEWS, SoftRight = AppData.SOFT_NONE, Offset = 13)]
public sealed class News(SubForm[] news) : SubForm
{
    private const int Rows = 6, RowHeight = 22;

    private static readonly int line_ = Graphics.GetColorOfRGB(226, 200, 150);

    private readonly SubForm[] gathered_ = news;

    protected override int WayOut => Canvas.KEY_SELECT;

    /// <summary>The list is only read: the focus frame goes to the buttons.</summary>
    public override bool ShowsChoice(int id) => false;

    protected override void OnInit()
    {
        foreach (SubForm news in gathered_) news.TakeStateFrom(this);
        ShowList(DrawRow, gathered_.Length, width: 209, RowHeight, area: Rows * RowHeight, lines: Rows).SetScrollBarOffset(1);
        apdat_.PlaySe(NewsSe);
    }

    protected override void OnUpdate()
    {
        scrollList_!.Update(gathered_.Length > Rows);
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) Pop();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            foreach (SubForm news in gathered_)
            {
                (news as IGift)?.Give();
                formMan_.Pop(news);
            }
            SaveAndPop();
        }
    }

    protected override void OnDraw(Graphics g)
    {
        // If all the news is of studies, or all of presents, as mostly after a new rank, the title says so.
        bool isFind = Array.TrueForAll(gathered_, news => news is ResearchFind);
        DrawWindow(g, LT(isFind ? "新しい研究を発見!" : Array.TrueForAll(gathered_, news => news is GetEvent) ? "Received" : "The latest news"));
        DrawAssistCaption(g, LT(isFind ? "They wait behind the flask." : "Nobody waited for a signature."), 9, 28);
        DrawPanelBox(g, 11, 47, 213, Rows * RowHeight + 4);
        DrawScrollList(g, 13, 49);
        DrawButton2(g, LT("One by one"), 12, 189, Canvas.KEY_USER1);
        DrawButton2(g, LT("決定"), 125, 189, Canvas.KEY_SELECT);
    }

    private void DrawRow(Graphics g, int index, int x, int y)
    {
        // The lines can't be touched, as there's nothing to choose.
        scrollList_!.addTouchEnabled = false;
        var news = (INews)gathered_[index];
        if (index > 0) g.FillRect(x + 2, y, 205, 1, line_);
        news.DrawIcon(g, x + 13, y + RowHeight / 2);
        g.PushFont(10);
        g.SetColor(Lib.BLACK);
        g.DrawText(news.Line, x + 26, y + RowHeight / 2, 180, LeftMiddle);
        g.PopFont();
    }
}
