namespace form;

/// <summary>
/// What was in a treasure box, one thing after the other. All is granted before the first one shows.
/// </summary>
[Menu(SubForm.TYPE_TREASURE_BOX_OPEN, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class TreasureBoxOpen(string heading, Queue<TreasureData.TreasureResult> resultQueue) : SubForm
{
    public const int MODE_NORMAL_ITEM_GET = 0, MODE_VALUABLE_ITEM_GET = 1, MODE_JOB_GET = 2;

    private const int BoxRevealEnd = 40, SceneEnd = 30, SceneLeaveFrames = 9;

    private readonly string heading_ = heading;
    private readonly Queue<TreasureData.TreasureResult> resultQueue_ = resultQueue;
    private TreasureData.TreasureResult[] shownResults_ = [];
    private bool hasNewJob_;
    /// <summary>Of a scene about one thing, and of its end; −1 before that.</summary>
    private int sceneFrame_, leaveFrame_;
    private int shown_;
    /// <summary>One of MODE_…_GET: how the present thing is shown.</summary>
    private int scene_;

    private TreasureData.TreasureResult ShownResult => shownResults_[shown_];

    protected override void OnInit()
    {
        (scene_, leaveFrame_) = (MODE_NORMAL_ITEM_GET, -1);
        shownResults_ = [.. resultQueue_];
        hasNewJob_ = shownResults_.Any(result => result.Info.DataType == (int)DataTypes.Job && Data.jobData[result.Info.DataId].isUnfound);
        while (resultQueue_.Count > 0) AISystem.TreasureBoxResult(resultQueue_, null, addsPopup: false);
        apdat_.Save();
        if (shownResults_.Length > 0) return;
        apdat_.Push(MakeDialog(LT("宝箱は空っぽだった…")));
        Pop();
    }

    protected override void OnUpdate()
    {
        if (loopCounter_ > 5) (frame_, sceneFrame_) = (frame_ + 1, sceneFrame_ + 1);
        if (leaveFrame_ >= 0 && ++leaveFrame_ > SceneLeaveFrames)
        {
            NextTreasure();
            return;
        }
        if (frame_ == 20) apdat_.PlaySe(DoneSe);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (scene_ != MODE_NORMAL_ITEM_GET)
        {
            if (sceneFrame_ > SceneEnd && leaveFrame_ < 0) leaveFrame_ = 0;
        }
        else if (frame_ <= BoxRevealEnd && frame_ != BoxRevealEnd) frame_ = BoxRevealEnd;
        else if (ShownResult.Info.DataType == (int)DataTypes.Job && hasNewJob_) (scene_, sceneFrame_) = (MODE_JOB_GET, 0);
        else if (ShownResult.Info.DataType == (int)DataTypes.Valuable) (scene_, sceneFrame_) = (MODE_VALUABLE_ITEM_GET, 0);
        else NextTreasure();
    }

    private void NextTreasure()
    {
        (leaveFrame_, scene_) = (-1, MODE_NORMAL_ITEM_GET);
        if (shown_ + 1 >= shownResults_.Length) Pop();
        else (shown_, frame_) = (shown_ + 1, 0);
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        if (shownResults_.Length == 0) return;
        g.PushOrigin(0, 0, concat: false);
        DrawCurtain(g);
        if (scene_ == MODE_JOB_GET)
        {
            int[] place = Lib.GetAnchorPos(240, 64);
            DrawFindingJob(g, Data.jobData[ShownResult.Info.DataId], place[0], place[1], sceneFrame_);
        }
        g.PopOrigin();
        if (scene_ == MODE_VALUABLE_ITEM_GET)
        {
            Lib.DrawScreenFilter(g, Lib.BLACK, 128);
            DrawTreasureBoxOpenValuable(g, ShownResult.Info.DataId);
        }
        else if (scene_ == MODE_NORMAL_ITEM_GET) DrawBoxReveal(g, ShownResult);
        AddScreenTouch(g);
    }

    private void DrawBoxReveal(Graphics g, TreasureData.TreasureResult result)
    {
        (int type, int id) = (result.Info.DataType, result.Info.DataId);
        int y = 92 - Graph.Easing(0, 20, 30, frame_, 100), alpha = Graph.Easing(0, 255, 10, frame_, -100);
        apdat_.resCom.DrawSeb(g, 72, 21, ResCom.TreasureTitle, 0);
        apdat_.resMaterial.DrawScaledSeb(g, 120, 122, ResMaterial.ChestLarge, shown_ == 0 && frame_ < 5 ? 1 : 2, scale: 100);
        if (alpha == 255) DrawFlash(g, 120, y, loopCounter_, scale: 100, 96);
        g.PushClip(40, 0, 150, 120);
        PushFade(g, alpha);
        DrawTresureItem(g, type, id, 120, y);
        apdat_.resCom.DrawNum(g, "×" + result.Num, 120, y + 16, ResCom.DigitsStandard, Graphics.ANCHOR_CENTER);
        g.PopRenderMode();
        g.PopClip();
        DrawGoldBox(g, 8, 138, 224, 80);
        g.PushFont(10);
        g.DrawString2(heading_, 120, 29, Centre, Lib.WHITE);
        g.PopFont();
        g.PushClip(8, 138, 224, Math.Min(2 * frame_, 80));
        g.PushFont(12);
        g.DrawString2(LT(shown_ == 0 ? "宝箱の中身は…" : "さらに宝箱の中に…"), 120, 150, Graphics.ANCHOR_CENTER, Lib.BLACK);
        TextLayout.Draw(g, LT(type == (int)DataTypes.Job ? "<0>の権利が<1>回入っていた!" : "<0>が<1>個入っていた!", [GetTresureName(type, id), result.Num]),
            8, 174, 224, 32, Lib.BLACK, 8, anchor: Graphics.ANCHOR_CENTER);
        g.PopFont();
        g.PopClip();
        if (frame_ >= BoxRevealEnd && apdat_.resCom.GetImage(ResCom.Images.NextTriangle) is { } mark)
            g.DrawImage(mark, 209, 208 + loopCounter_ / 8 % 2, 0, 6, 12, 6);
    }

    private void DrawTreasureBoxOpenValuable(Graphics g, int valuableId)
    {
        ValuableData valuable = Data.valuableData[valuableId];
        bool isLeaving = leaveFrame_ >= 0;
        PushFade(g, isLeaving ? Graph.Easing(255, 0, 5, leaveFrame_, 100) : Graph.Easing(0, 255, 5, sceneFrame_, 100));
        g.PushOrigin(0, isLeaving ? Graph.Easing(0, 15, 5, leaveFrame_, 100) : Graph.Easing(15, 0, 5, sceneFrame_, 100), concat: true);
        apdat_.resEvent.DrawSeb(g, 0, 0, ResEvent.ValuableBackdrop, 0);
        if (!isLeaving && sceneFrame_ > 15) DrawFlash(g, 120, 32, sceneFrame_, scale: 100, 128);
        DrawValuable(g, 120, 32, valuable, Centre, Easing.BackOut(0, 100, 10, sceneFrame_ - 5));
        g.SetColor(Lib.WHITE);
        g.DrawStringBold("GET", 120, 8, Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.PushFont(10);
        g.DrawStringBold(valuable.name, 120, 52, Lib.BLACK, Graphics.ANCHOR_CENTER);
        TextLayout.Draw(g, valuable.explain, 7, 70, 226, 20, Lib.BLACK, 4, anchor: Centre);
        g.PopFont();
        int cheer = sceneFrame_ < 20 ? 0 : 5;
        apdat_.DrawChara(g, 70, 128, 38 + cheer, loopCounter_, ResCom2.Images.GuideCourtier);
        apdat_.DrawChara(g, 46, 136, 38 + cheer, loopCounter_, ResCom2.Images.GuideAssistant);
        apdat_.DrawChara(g, 175, 128, 39 + cheer, loopCounter_, ResCom2.Images.GuideTownswoman);
        apdat_.DrawChara(g, 199, 136, 39 + cheer, loopCounter_, ResCom2.Images.GuideTownsman);
        g.PushClip(0, 139, 240, Math.Min(2 * sceneFrame_, 47));
        TextLayout.Draw(g, LT("王国がさらに発展しそうですね"), 0, 139, 240, 47, Lib.WHITE, 4, anchor: Centre);
        g.PopClip();
        g.PopOrigin();
        g.PopRenderMode();
    }
}
