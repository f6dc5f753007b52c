/*
 * Gathers news forms that wait in the FormManager into one scrolling page on top of them.
 * GatherNews decides whether there's enough to tell, InitNews builds the list, and each row is
 * drawn by the gathered form it stands for. The player then either closes just the page and meets
 * the forms below it, or accepts them all, which hands out the presents and removes the forms.
 */
namespace form;

// Much has happened at once, mostly while the player was away: one page tells it all. Each piece of news still waits below it, for those who like them one by one.
public sealed partial class SubForm
{
    private const int ManyNews = 4, NewsRows = 6, NewsRowHeight = 22;

    private static readonly MenuMode news_ = new(TYPE_NEWS)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Init = form => form.InitNews(),
        Update = form => form.UpdateNews(),
        Draw = (form, g) => form.DrawNews(g),
    };

    private static readonly int newsLine_ = Graphics.GetColorOfRGB(226, 200, 150);

    /// <summary>
    /// The very forms that wait below the page, not copies, so UpdateNews can give and pop them.
    /// </summary>
    private SubForm[] gathered_ = [];

    /// <summary>Whether it only tells something small, or gives something without a question.</summary>
    private bool IsNews => type_ switch
    {
        TYPE_RESEARCH_NOTICE or TYPE_RESEARCH_FIND => true,
        TYPE_FACILITY_LEVELUP => entity1_ is { isDestroyed: false } facility && !IsTownhall(facility),
        TYPE_GET_EVENT => getType_ != GetEventType.valuable && GetPresent() is not ItemData { IsRequiredSelectTownWhenGet: true },
        _ => false,
    };

    /// <summary>When one frame of the realm has brought much news, the page comes on top of it.</summary>
    public static void GatherNews()
    {
        var forms = FormManager.GetInstance();
        // With four forms or fewer there's no search. Beyond that the news alone must number four:
        // five forms with three news among them bring no page, with four they do.
        if (forms.GetFormsNum() <= ManyNews) return;
        // Put into an array before the push changes what the manager holds. The page itself isn't
        // news by IsNews, so one page never lists another.
        SubForm[] news = [.. forms.EnumerateForms().OfType<SubForm>().Where(form => form.IsNews)];
        if (news.Length >= ManyNews) forms.Push(CreateNews(news));
    }

    public static SubForm CreateNews(SubForm[] news) => new(TYPE_NEWS) { gathered_ = news };

    private void InitNews()
    {
        // The rows call the gathered forms' own methods, so these take over the page's state
        // before the list is drawn.
        foreach (SubForm news in gathered_) news.TakeStateFrom(this);
        scrollList_ = new ScrollList(1, NewsRows, gathered_.Length, gathered_.Length, NewsRowHeight, 0, GameView.VALUE_SELECT, 0, true)
            .SetElementSize(209, NewsRowHeight).SetListAreaHeightMax(NewsRows * NewsRowHeight).SetScrollBarOffset(1).SetTouchOptionFlag(TouchOption.FLAG_THROUGH | TouchOption.FLAG_MARKER);
        ScrollListElementRender = News_DrawScrollListElement;
        apdat_.PlayJingle(Sounds.JingleHappy);
    }

    private void UpdateNews()
    {
        scrollList_!.Update(true);
        // Only the page goes; the gathered forms stay in the manager and are met one by one.
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) Pop();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            foreach (SubForm news in gathered_)
            {
                // A present must be given before its form is popped, or it would be lost with it.
                // The other kinds are only removed.
                if (news.type_ == TYPE_GET_EVENT) news.Give();
                formMan_.Pop(news);
            }
            SaveAndPop();
        }
    }

    private void DrawNews(Graphics g)
    {
        // A new rank brings studies while the player looks on.
        bool isFind = Array.TrueForAll(gathered_, news => news.type_ == TYPE_RESEARCH_FIND);
        // A page made up of nothing but finds gets its own title and caption; a single piece of
        // another kind brings the general ones.
        DrawWindow(g, LT(isFind ? "新しい研究を発見!" : "While you were away"));
        DrawAssistCaption(g, LT(isFind ? "They wait behind the flask." : "Nobody waited for a signature."), 9, 28);
        // Six rows of 22 and 4 more make 136, which leaves 2 above and below the list drawn at 49.
        DrawPanelBox(g, 11, 47, 213, NewsRows * NewsRowHeight + 4);
        DrawScrollList(g, 13, 49);
        DrawButton2(g, LT("One by one"), 12, 189, Canvas.KEY_USER1);
        DrawButton2(g, LT("決定"), 125, 189, Canvas.KEY_SELECT);
    }

    private void News_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        SubForm news = gathered_[index];
        // The line separates a row from the one above, so the first has none.
        if (index > 0) g.FillRect(x + 2, y, 205, 1, newsLine_);
        news.DrawNewsIcon(g, x + 13, y + NewsRowHeight / 2);
        g.PushFont(10);
        g.SetColor(Lib.BLACK);
        g.DrawText(news.DescribeNews(), x + 26, y + NewsRowHeight / 2, 180, LeftMiddle);
        g.PopFont();
    }

    private void DrawNewsIcon(Graphics g, int x, int y)
    {
        // The first match wins: research, then the building of entity1_ or a present that's a
        // building, then the other presents and coins. A present without a picture among these
        // leaves the place empty. The cast to object gives both sides of the choice a common type.
        if (research_ != null) DrawResearchIcon(g, x, y, research_.data, Centre, 40);
        else if ((entity1_ != null ? entity1_.mapChip.data : (object?)GetPresent()) is MapChipData chip) DrawMapChipIcon(g, x, y, chip, Centre, 100);
        else if (GetPresent() is ItemData item) DrawItemIcon(g, x, y, item, Centre, item.category == ItemData.CATEGORY_GLOBAL_ITEM ? 50 : 100);
        else if (GetPresent() is EquipData equip) DrawEquipIcon(g, x, y, equip, Centre);
        else if (GetPresent() is SkillData skill) DrawSkillIcon(g, x, y, skill, Centre);
        else if (getType_ == GetEventType.Coin) apdat_.resCom.DrawSebAnchor(g, x, y, ResCom.CoinSmall, 0, Centre);
    }

    /// <summary>
    /// The WasLocked case must stay above the plain one of the same type, which would otherwise
    /// take it. What's left over is described as a present.
    /// </summary>
    private string DescribeNews() => type_ switch
    {
        TYPE_RESEARCH_NOTICE => LT("<0>: done", research_!.data.name),
        TYPE_RESEARCH_FIND => LT("New: <0>", research_!.data.name),
        TYPE_FACILITY_LEVELUP when WasLocked => LT("<0>が使えるようになった!!", entity1_!.mapChip.data.name),
        TYPE_FACILITY_LEVELUP => entity1_!.mapChip.data.name + " " + LT("Lv.<0>", entity1_.facility.data.level),
        _ => DescribePresent().Text,
    };
}
