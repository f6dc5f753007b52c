using model.research;

namespace form;

// How others open scenes.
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
        isFullScreen, scr ?? [], entity ?? [])
    {
        dialogType_ = id,
        title_ = LT(title, arg),
        text_ = AppData.GetInstance().Replace(LT(text), arg),
    };

    private const int PresentCoins = 4;

    protected GetEventType getType_;

    private int PresentCount => value3_;
    private int PresentMessageId => value4_;

    /// <param name="eventMsgId">The row with title and text.</param>
    public static SubForm CreateGetEvent(GetEventType type, int dataId, int num, int eventMsgId) =>
        new GetEvent { getType_ = type, dataId_ = dataId, value3_ = num, value4_ = eventMsgId };

    /// <summary>The row of what's got; null for coins and points.</summary>
    protected BaseData? GetPresent() => getType_ switch
    {
        GetEventType.Chip => Data.mapChipData[dataId_],
        GetEventType.Item => Data.itemData[dataId_],
        GetEventType.valuable => Data.valuableData[dataId_],
        GetEventType.Equip => Data.equipData[dataId_],
        GetEventType.Skill => Data.skillData[dataId_],
        _ => null,
    };

    protected (string Title, string Text) DescribePresent()
    {
        EventMessageData message = Data.eventMessageData[PresentMessageId];
        string name = getType_ switch
        {
            GetEventType.Coin => PresentCount.ToString(),
            GetEventType.Point => Param.Names[dataId_],
            GetEventType.valuable => "",
            _ => (GetPresent() as IName)?.name ?? "",
        };
        return getType_ == GetEventType.Chip && GetPresent() is { isFound: true }
            ? (LT("Received"), PresentCount == 1 ? LT("One more <0>!", name) : LT("<0> x <1>!", [name, PresentCount]))
            : (LT(message.title), LT(message.text, name + "\t" + PresentCount));
    }

    /// <summary>The game ends while the player looks at what they've got, and have perhaps paid for: it isn't lost. False when there's nothing to give.</summary>
    internal bool HandOver()
    {
        if (type_ is not (TYPE_GET_EVENT or TYPE_NEW_JOB_FIND or TYPE_ITEM_ADD_TO_TOWN_SELECT) || !CheckUsable()) return false;
        // It may have come in this very frame, and had no Init.
        (app_, apdat_, formMan_, world_) = (IApplication.GetCurrentApp()!, AppData.GetInstance(), FormManager.GetInstance(), Worlds.Instance.Main);
        if (type_ == TYPE_GET_EVENT) Give();
        else if (type_ == TYPE_NEW_JOB_FIND) GiveFoundJob();
        else apdat_.AddItem(world_.GetSystem<TownSystem>().currentTown, itemData_!, WonItems);
        return Pop();
    }

    internal void Give()
    {
        if (GetPresent() is { } present) apdat_.Give(present, PresentCount);
        else if (getType_ == GetEventType.Coin) apdat_.AddCoin(PresentCount, PresentCoins);
        else apdat_.AddPoint(dataId_, PresentCount);
    }

    public static SubForm CreateLose(string? townName) => new Lose(townName ?? LT("街の名前1"));

    /// <summary>Hands the map over for a picture to share, which brings the item.</summary>
    public static SubForm CreateCapture(ItemData itemData) => new Capture { itemData_ = itemData };

    public static SubForm CreateNewgame() => new NewGame();

    private const int ManyNews = 4;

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
        if (forms.GetFormsNum() <= ManyNews) return;
        SubForm[] news = [.. forms.EnumerateForms().OfType<SubForm>().Where(form => form.IsNews)];
        if (news.Length >= ManyNews) forms.Push(CreateNews(news));
    }

    public static SubForm CreateNews(SubForm[] news) => new News(news);

    internal void DrawNewsIcon(Graphics g, int x, int y)
    {
        if (research_ != null) DrawResearchIcon(g, x, y, research_.data, Centre, 40);
        else if ((entity1_ != null ? entity1_.mapChip.data : (object?)GetPresent()) is MapChipData chip) DrawMapChipIcon(g, x, y, chip, Centre, 100);
        else if (GetPresent() is ItemData item) DrawItemIcon(g, x, y, item, Centre, item.category == ItemData.CATEGORY_GLOBAL_ITEM ? 50 : 100);
        else if (GetPresent() is EquipData equip) DrawEquipIcon(g, x, y, equip, Centre);
        else if (GetPresent() is SkillData skill) DrawSkillIcon(g, x, y, skill, Centre);
        else if (getType_ == GetEventType.Coin) apdat_.resCom.DrawSebAnchor(g, x, y, ResCom.CoinSmall, 0, Centre);
    }

    internal string DescribeNews() => type_ switch
    {
        TYPE_RESEARCH_NOTICE => LT("<0>: done", research_!.data.name),
        TYPE_RESEARCH_FIND => LT("New: <0>", research_!.data.name),
        TYPE_FACILITY_LEVELUP when WasLocked => LT("<0>が使えるようになった!!", entity1_!.mapChip.data.name),
        TYPE_FACILITY_LEVELUP => entity1_!.mapChip.data.name + " " + LT("Lv.<0>", entity1_.facility.data.level),
        _ => DescribePresent().Text,
    };

    public const int PRODUCTION_MODE_MENU = 1, PRODUCTION_MODE_GACHA = 2, PRODUCTION_MODE_HIGH_SPEED = 3;

    /// <param name="menu">The menu that the new button opens, for the first mode.</param>
    public static SubForm CreateOpenProduction(int mode, int menu) => new OpenProduction(menu) { mode_ = mode };

    protected Research? research_;

    public static SubForm CreateResearchNotice(Research research) => new ResearchNotice { research_ = research };

    public static SubForm CreateResearchFind(Research research) => new ResearchFind { research_ = research };

    public static SubForm CreateStartRealm() => new StartRealm();

    public static SubForm MakeTalkForm(int talkId, string arg) => MakeTalkForm(talkId, Data.talkData[talkId].charaId, arg);

    public static SubForm MakeTalkForm(int talkId, int charaIndex, string arg) =>
        MakeTalkForm(charaIndex, string.Join('\t', Data.talkData[talkId].text), arg, Data.charaData[Data.talkData[talkId].charaId].type);

    /// <param name="text">Pages, parted by tabs.</param>
    /// <param name="charaType">Of the special characters the name is told.</param>
    public static SubForm MakeTalkForm(int charaIndex, string text, string arg, int charaType)
    {
        string[] pages = Array.ConvertAll(StringUtil.Split(text, "\t"), page => AppData.GetInstance().Replace(LT(page), arg));
        var layout = new TextLayout();
        layout.SetSize(192, 68);
        layout.SetSpeed(Talk.Speed);
        layout.SetColor(dialogText_);
        layout.SetLineSpace(6);
        layout.SetText(pages.Length > 0 ? pages[0] : "");
        return new Talk(pages, charaIndex, charaType == CharaData.TYPE_SPECIAL ? Data.charaData[charaIndex].name : "", layout);
    }
}
