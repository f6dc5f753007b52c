using system.coin;

namespace ecs;

/// <summary>A few glints for the first defeat of each kind of monster.</summary>
[NotSerialized]
public sealed class DefeatBonusSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IPausable
{
    private record struct DefeatData_t(int frame, int monsterId, string rewardText);

    private const int CheckInterval = 20;
    private const int PopupFrames = 101;
    private const int SlideFrames = 20;
    private const int Width = 80, CardHeight = 92, RoomBelow = 58, DrawsHeight = 34, SheepAbove = 30;
    private const int MiddleX = 33;
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    /// <summary>How often each kind of monster had been defeated when this was last looked at.</summary>
    [NotSerialized] private int[] defeatList_ = [];
    /// <summary>Cards that announce the first defeat of a kind of monster. They're shown one after the other.</summary>
    [NotSerialized] private readonly List<DefeatData_t> sidePopup_ = [];
    [NotSerialized] private int loopCounter_, raised_;

    public void Init(World world) => defeatList_ = Array.ConvertAll(Data.monsterData, row => row?.defeatCount ?? 0);

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (sidePopup_.Count > 0)
        {
            DefeatData_t first = sidePopup_[0];
            if (first.frame == 0) raised_ = KeepOffWords();
            if (first.frame + 1 >= PopupFrames) sidePopup_.RemoveAt(0);
            else sidePopup_[0] = first with { frame = first.frame + 1 };
        }
        if (loopCounter_ % CheckInterval == 0) FindFirstDefeats();
    }

    /// <summary>The next game can't tell which defeats haven't been paid for yet, so that's done before the save.</summary>
    public override void OnBeforeWorldSerialize()
    {
        // The list is empty in a world that was read, but never started.
        if (defeatList_.Length > 0) FindFirstDefeats();
    }

    private void FindFirstDefeats()
    {
        foreach (MonsterData? row in Data.monsterData)
        {
            if (row == null || row.defeatCount <= defeatList_[row.id]) continue;
            if (defeatList_[row.id] == 0)
            {
                apdat_.AddCoin(Define.FIRST_DEFEAT_BONUS, MyCoin.LOGTYPE_GAME, SubForm.TYPE_MONSTER_LIST);
                AddPopup(row.id, "<pic=money>" + Define.FIRST_DEFEAT_BONUS);
            }
            defeatList_[row.id] = row.defeatCount;
        }
    }

    public void AddPopup(int monsterId, string rewardText) => sidePopup_.Add(new DefeatData_t(0, monsterId, rewardText));

    public bool NeedsDraw() => enabled_ && sidePopup_.Count > 0 && apdat_.IsTopForm(AppData.FORMID_GAME);

    /// <summary>Where the card stands on the screen: above the button for draws, which moves up when more notices need the space below it.</summary>
    public int CardTop => Math.Max(UsualTop - raised_, 0);

    private int UsualTop =>
        Math.Min(view_.GetGameHeight() - CardHeight - RoomBelow, world_.GetSystem<InfoSystem>().GetButtonsBottom() - CardHeight - DrawsHeight);

    /// <summary>How much higher than usual a new card must appear, so that it doesn't cover the guide's words.</summary>
    private int KeepOffWords() => world_.GetSystem<TutorialSystem>().WordsPlace is var (x, y, _, height) && x < Width && y < UsualTop + CardHeight
        && y + height > UsualTop ? UsualTop + CardHeight - y + SheepAbove : 0;

    public void Draw(Graphics g)
    {
        DefeatData_t popup = sidePopup_[0];
        int height = CardTop + CardHeight + RoomBelow;
        int x = popup.frame <= SlideFrames ? Graph.Easing(-Width, 0, SlideFrames, popup.frame)
            : popup.frame >= PopupFrames - 1 - SlideFrames ? Graph.Easing(0, -Width, SlideFrames, popup.frame - (PopupFrames - 1 - SlideFrames))
            : 0;
        apdat_.resCom.DrawSeb(g, x, height - 150, ResCom.FirstDefeatPopup);
        DrawMonster(g, Data.monsterData[popup.monsterId], x, height);
        g.PushFont(8);
        g.SetColor(AppData.ColorWhite);
        // The words have a dark edge, as some monsters have white hats.
        g.DrawStringBold(Language.LT("初撃破!"), x + MiddleX, height - 138, AppData.ColorDarkGray, Center);
        g.SetColor(AppData.ColorBlack);
        // The reward stands below the picture, as large monsters fill the whole picture.
        g.DrawString2(Language.LT("報酬") + " " + popup.rewardText, x + MiddleX, height - 73, Center);
        g.PopFont();
    }

    private void DrawMonster(Graphics g, MonsterData monster, int x, int height)
    {
        g.ClipRect(x + 3, height - 141, 60, 62);
        (int sprite, int dx, int dy, int scale) = monster.size == MonsterData.SIZE_XL ? (5, 68, 10, 50) : (1, MiddleX, 85, 100);
        apdat_.resMonster.DrawSebImg(
            g, x + dx, height - dy, sprite, loopCounter_, monster.img, 1, scale, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        g.PopClip();
    }

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, sidePopup_.Count);
        foreach (DefeatData_t popup in sidePopup_)
        {
            StreamUtil.WriteInt(stream, popup.frame);
            StreamUtil.WriteInt(stream, popup.monsterId);
            StreamUtil.WriteString(stream, popup.rewardText);
        }
    }

    public override void Deserialize(InputStream stream)
    {
        sidePopup_.Clear();
        for (int count = EntityUtil.ReadCount(stream); count > 0; count--)
            sidePopup_.Add(new DefeatData_t(StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadString(stream) ?? ""));
    }
}
