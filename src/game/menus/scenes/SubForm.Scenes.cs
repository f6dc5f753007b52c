using model.research;

namespace form;

// How other classes open scenes.
public abstract partial class SubForm
{
    public static SubForm CreateAreaOpen() => new AreaOpen();

    public static SubForm CreateBuildComplete(int chipId) => new BuildComplete(chipId);

    public static SubForm MakeEvent(int id, string arg = "", int[]? scr = null, List<Entity>? entity = null, bool save = false)
    {
        EventMessageData row = Data.eventMessageData[id];
        return MakeEvent(row.type, row.title, row.text, row.isFullScreen, arg, scr, entity, save);
    }

    /// <param name="id">One of the EVENT_… kinds.</param>
    /// <param name="scr">For a used item: its number and the count.</param>
    /// <param name="save">Has no effect.</param>
    public static SubForm MakeEvent(int id, string title, string text, bool isFullScreen, string arg, int[]? scr, List<Entity>? entity, bool save) => new Event(
        id, isFullScreen, scr ?? [], entity ?? [])
    {
        title_ = LT(title, arg),
        text_ = AppData.GetInstance().Replace(LT(text), arg),
    };

    /// <param name="eventMsgId">The row with title and text.</param>
    public static SubForm CreateGetEvent(GetEventType type, int dataId, int num, int eventMsgId) =>
        new GetEvent(type, dataId, num, eventMsgId);

    public static SubForm CreateLose(string? townName) => new Lose(townName ?? LT("街の名前1"));

    /// <summary>Leads to the map, where the player takes a picture to share. The reward is the event that the item's row names.</summary>
    public static SubForm CreateCapture(ItemData itemData) => new Capture(itemData);

    public static SubForm CreateNewgame() => new NewGame();

    internal const int ManyNews = 3;

    /// <summary>
    /// Gathers the news of one frame on one page, which comes after letters and a new rank. If there are only a few pieces of news, the small ones are told
    /// at the edge of the map instead.
    /// </summary>
    public static void GatherNews()
    {
        var forms = FormManager.GetInstance();
        // Menus that have handed over their presents in this frame are still in the stack, but can't be used any more.
        SubForm[] all = [.. forms.EnumerateForms().OfType<SubForm>().Where(form => form.CheckUsable())];
        SubForm[] news = Array.FindAll(all, form => form is INews { IsNews: true });
        if (news.Length > ManyNews && news.OfType<ResearchFind>().ToArray() is { Length: > ManyNews } finds)
        {
            finds[0].Together = finds.Length;
            foreach (ResearchFind other in finds[1..]) forms.Pop(other);
            news = [.. news.Except(finds[1..])];
        }
        if (news.Count(form => form is not GetEvent { Giver: not null }) <= ManyNews)
        {
            ILookup<bool, SubForm> parts = news.ToLookup(form => ((INews)form).IsSmall);
            foreach (SubForm small in parts[true]) small.TellInPassing();
            news = [.. parts[false]];
        }
        if (news.Length < 2) return;
        forms.Push(CreateNews(news));
        foreach (SubForm before in all[(Array.IndexOf(all, news[^1]) + 1)..])
            if (before is not INews) forms.Push(before);
    }

    /// <summary>Whether the menu needn't open: its news can be told at the edge of the map instead, or is seen there anyway, like a new button.</summary>
    internal bool CanPass => this is Talk or News or OpenProduction or INews { IsNews: true };

    /// <summary>Tells the menu's news at the edge of the map instead, where it's in nobody's way.</summary>
    internal void TellInPassing()
    {
        InfoSystem edge = Worlds.Instance.Main.GetSystem<InfoSystem>();
        if (this is Talk talk) edge.AddPopupBar(talk.CreateBar(edge));
        // The line is written before the present is given: afterwards the present wouldn't count as new any more.
        else if (this is INews news) edge.AddPopup(this is GetEvent present ? present.LineWithSource : news.Line);
        if (!HandOver() && CheckUsable()) FormManager.GetInstance().Pop(this);
        AppData.GetInstance().ReserveAutoSave();
        AppData.GetInstance().PlaySe(SeClick);
    }

    public static SubForm CreateNews(SubForm[] news) => new News(news);

    public const int PRODUCTION_MODE_MENU = 1, PRODUCTION_MODE_GACHA = 2, PRODUCTION_MODE_HIGH_SPEED = 3;

    /// <param name="menu">For PRODUCTION_MODE_MENU, the menu that the new button opens.</param>
    public static SubForm CreateOpenProduction(int mode, int menu) => new OpenProduction(mode, menu);

    public static SubForm CreateResearchNotice(Research research, string? gain, GetEvent? news) => new ResearchNotice(research, gain, news);

    public static SubForm CreateResearchFind(Research research) => new ResearchFind(research);

    public static SubForm CreateStartRealm() => new StartRealm();

    public static SubForm MakeTalkForm(int talkId, string arg) => MakeTalkForm(talkId, Data.talkData[talkId].charaId, arg);

    public static SubForm MakeTalkForm(int talkId, int charaIndex, string arg) =>
        MakeTalkForm(charaIndex, string.Join('\t', Data.talkData[talkId].text), arg, Data.charaData[Data.talkData[talkId].charaId].type);

    /// <param name="text">Pages, parted by tabs.</param>
    /// <param name="charaType">The type of the speaker. The name is only shown for CharaData.TYPE_SPECIAL.</param>
    public static SubForm MakeTalkForm(int charaIndex, string text, string arg, int charaType)
    {
        string[] pages = Array.ConvertAll(StringUtil.Split(text, "\t"), page => AppData.GetInstance().Replace(LT(page), arg));
        if (pages.Length > 0) pages[0] = WithoutOldRank(pages[0]);
        var layout = new TextLayout();
        layout.SetSize(192, 68);
        layout.SetSpeed(Talk.Speed);
        layout.SetColor(dialogText_);
        layout.SetLineSpace(6);
        layout.SetText(pages.Length > 0 ? pages[0] : "");
        return new Talk(pages, charaIndex, charaType == CharaData.TYPE_SPECIAL ? Data.charaData[charaIndex].name : "", layout);
    }

    /// <summary>Cuts words such as "Rank 5!" from the beginning of a letter if a town has reached a higher rank by now.</summary>
    internal static string WithoutOldRank(string text)
    {
        for (int rank = 1; rank < AppData.GetInstance().save.ints![AppData.SAVEI_BEST_TOWN_RANK]; rank++)
            if (LT("Rank <0>!", rank) is var news && text.StartsWith(news, StringComparison.Ordinal)) return text[news.Length..].TrimStart();
        return text;
    }
}
