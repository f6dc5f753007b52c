/*
 * Presents the finds of a treasure box one by one, after OnInit has copied the queue and granted
 * its contents. A find starts with the chest reveal, timed by frame_; a press then leads to the
 * next find, or first to a full-screen scene, timed by sceneFrame_ and ended by leaveFrame_.
 * NextTreasure goes back to the reveal with the following find, or closes the form after the last.
 * ShownResult indexes shownResults_ and so may be read only when the box wasn't empty.
 */
namespace form;

/// <summary>
/// What was in a treasure box, one thing after the other. All is granted before the first one shows.
/// </summary>
[Menu(SubForm.TYPE_TREASURE_BOX_OPEN, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class TreasureBoxOpen(string heading, Queue<TreasureData.TreasureResult> resultQueue) : SubForm
{
    public const int MODE_NORMAL_ITEM_GET = 0, MODE_VALUABLE_ITEM_GET = 1, MODE_JOB_GET = 2;

    private const int BoxRevealEnd = 40, SceneEnd = 30, SceneLeaveFrames = 9, ChestFoot = 134;

    private static readonly (int X, int Picture)[] guides_ = [(-104, ResCom2.Images.GuideAssistant), (-72, ResCom2.Images.GuideCourtier),
        (72, ResCom2.Images.GuideTownswoman), (104, ResCom2.Images.GuideTownsman)];

    private readonly string heading_ = heading;
    private readonly Queue<TreasureData.TreasureResult> resultQueue_ = resultQueue;
    private TreasureData.TreasureResult[] shownResults_ = [];
    private bool hasNewJob_;
    /// <summary>
    /// For the scene that shows a new job or a curio: how many updates ago the scene began, and how many updates ago it began to fade out; −1 until then.
    /// </summary>
    private int sceneFrame_, leaveFrame_;
    private int shown_;
    /// <summary>One of MODE_…_GET: how the find that the player is looking at is shown.</summary>
    private int scene_;

    private TreasureData.TreasureResult ShownResult => shownResults_[shown_];

    protected override void OnInit()
    {
        (scene_, leaveFrame_) = (MODE_NORMAL_ITEM_GET, -1);
        // Has to come before the loop below, which runs until the queue is empty.
        shownResults_ = [.. resultQueue_];
        // Asked before anything is granted, so that isUnfound still tells how things stood when
        // the box was opened.
        hasNewJob_ = shownResults_.Any(result => result.Info.DataType == (int)DataTypes.Job && Data.jobData[result.Info.DataId].isUnfound);
        while (resultQueue_.Count > 0) AISystem.TreasureBoxResult(resultQueue_, null, addsPopup: false);
        // An empty box has nothing to show: it is saved at once, and a dialog takes the place of
        // this form.
        if (shownResults_.Length > 0) return;
        apdat_.Save();
        apdat_.Push(MakeDialog(LT("宝箱は空っぽだった…")));
        Pop();
    }

    protected override void OnUpdate()
    {
        // OnInit has given the contents to the player. Now they're saved.
        if (loopCounter_ == 1) apdat_.Save();
        // Both clocks stand still for the first five updates, then run together.
        if (loopCounter_ > 5) (frame_, sceneFrame_) = (frame_ + 1, sceneFrame_ + 1);
        // A press in a scene sets leaveFrame_ to 0. It counts from 1 to 9 while the scene fades,
        // and on the tenth update the value 10 exceeds SceneLeaveFrames and the next find comes.
        if (leaveFrame_ >= 0 && ++leaveFrame_ > SceneLeaveFrames)
        {
            NextTreasure();
            return;
        }
        if (scene_ == MODE_VALUABLE_ITEM_GET) UpdatePaperStorm(true);
        if (frame_ == 20) apdat_.PlaySe(DoneSe);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        // In a scene a press counts once sceneFrame_ is above 30, and not again during the fade.
        // In the reveal, a press at frame 12 jumps to 40, past the rest of the animation and the
        // sound at 20; a press from 40 on leads to a scene or the next find.
        if (scene_ != MODE_NORMAL_ITEM_GET)
        {
            if (sceneFrame_ > SceneEnd && leaveFrame_ < 0) leaveFrame_ = 0;
        }
        else if (frame_ <= BoxRevealEnd && frame_ != BoxRevealEnd) frame_ = BoxRevealEnd;
        else if (ShownResult.Info.DataType == (int)DataTypes.Job && hasNewJob_) (scene_, sceneFrame_) = (MODE_JOB_GET, 0);
        else if (ShownResult.Info.DataType == (int)DataTypes.Valuable) ShowValuable();
        else NextTreasure();
    }

    private void ShowValuable()
    {
        (scene_, sceneFrame_) = (MODE_VALUABLE_ITEM_GET, 0);
        // Has to be set up here, because the next OnUpdate already moves the storm on, as scene_
        // now has this mode.
        InitPaperStorm(null);
        apdat_.PlaySe(Sounds.SeCapstoneBHp);
    }

    private void NextTreasure()
    {
        (leaveFrame_, scene_) = (-1, MODE_NORMAL_ITEM_GET);
        // With frame_ back at 0 the next find gets the whole reveal. sceneFrame_ needs no reset
        // here, as entering a scene sets it to 0.
        if (shown_ + 1 >= shownResults_.Length) Pop();
        else (shown_, frame_) = (shown_ + 1, 0);
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        if (shownResults_.Length == 0) return;
        // Curtain and scenes are placed from the screen's corner; the reveal is drawn after
        // PopOrigin, as it uses the form's own origin.
        g.PushOrigin(0, 0, concat: false);
        DrawCurtain(g);
        if (scene_ == MODE_JOB_GET)
        {
            int[] place = Lib.GetAnchorPos(240, 64);
            DrawFindingJob(g, Data.jobData[ShownResult.Info.DataId], place[0], place[1], sceneFrame_);
        }
        else if (scene_ == MODE_VALUABLE_ITEM_GET) DrawTreasureBoxOpenValuable(g, ShownResult.Info.DataId);
        g.PopOrigin();
        if (scene_ == MODE_NORMAL_ITEM_GET) DrawBoxReveal(g, ShownResult);
        AddScreenTouch(g);
    }

    private void DrawBoxReveal(Graphics g, TreasureData.TreasureResult result)
    {
        (int type, int id) = (result.Info.DataType, result.Info.DataId);
        // The find rises from 82 to 62 within 30 updates and is opaque after 10; the flash behind
        // it waits for that.
        int y = 82 - Graph.Easing(0, 20, 30, frame_, 100), alpha = Graph.Easing(0, 255, 10, frame_, -100);
        if (alpha == 255) DrawFlash(g, 120, y, loopCounter_, scale: 150, 96);
        g.PushMatrixOfPlace(Matrix.ScaleTemporary(2, 2, 120, ChestFoot));
        apdat_.resMaterial.DrawScaledSeb(g, 120, ChestFoot, ResMaterial.ChestLarge, shown_ == 0 && frame_ < 5 ? 1 : 2, scale: 100);
        g.PopMatrixOfPlace();
        PushFade(g, alpha);
        // Curios have large pictures already.
        float scale = type == (int)DataTypes.Valuable ? 1 : 2;
        g.PushMatrixOfPlace(Matrix.ScaleTemporary(scale, scale, 120, y));
        DrawTresureItem(g, type, id, 120, y);
        g.PopMatrixOfPlace();
        apdat_.resCom.DrawNum(g, "×" + result.Num, 140, y + 4, ResCom.DigitsStandard, TopLeft);
        g.PopRenderMode();
        apdat_.resCom.DrawSeb(g, 72, 17, ResCom.TreasureTitle, 0);
        DrawGoldBox(g, 8, 138, 224, 80);
        g.PushFont(10);
        g.DrawString2(heading_, 120, 25, Centre, Lib.WHITE);
        g.PopFont();
        // Uncovers the text by 2 pixels per update: 20 at frame 10 and the full 80 at frame 40,
        // which is BoxRevealEnd. Change the speed and that constant together.
        g.PushClip(8, 138, 224, Math.Min(2 * frame_, 80));
        g.PushFont(12);
        g.DrawString2(LT(shown_ == 0 ? "宝箱の中身は…" : "さらに宝箱の中に…"), 120, 150, Graphics.ANCHOR_CENTER, Lib.BLACK);
        TextLayout.Draw(g, LT(type == (int)DataTypes.Job ? "<0>の権利が<1>回入っていた!" : "<0>が<1>個入っていた!", [GetTresureName(type, id), result.Num]),
            8, 174, 224, 32, Lib.BLACK, 8, anchor: Graphics.ANCHOR_CENTER);
        g.PopFont();
        g.PopClip();
        // Appears when a press would move on, and hops by one pixel every 8 updates.
        if (frame_ >= BoxRevealEnd && apdat_.resCom.GetImage(ResCom.Images.NextTriangle) is { } mark)
            g.DrawImage(mark, 209, 208 + loopCounter_ / 8 % 2, 0, 6, 12, 6);
    }

    /// <summary>A found treasure has a scene of its own: the assistant and other guides cheer on a meadow.</summary>
    private void DrawTreasureBoxOpenValuable(Graphics g, int valuableId)
    {
        ValuableData valuable = Data.valuableData[valuableId];
        int centre = GetGameWidth() / 2, ground = GetGameHeight() - 82, treasure = ground - 74, cheer = sceneFrame_ < 20 ? 0 : 5;
        DrawMeadow(g);
        DrawFlash(g, centre, treasure, sceneFrame_, scale: 200, 160);
        DrawValuable(g, centre, treasure, valuable, Centre, Easing.BackOut(0, 200, 10, sceneFrame_ - 5));
        g.SetColor(Lib.WHITE);
        g.DrawStringBold("GET", centre, treasure - 68, Lib.BLACK, Centre);
        g.DrawStringBold(valuable.name, centre, treasure - 52, Lib.BLACK, Centre);
        for (int i = 0; i < guides_.Length; i++)
            apdat_.DrawChara(g, centre + guides_[i].X, ground, (guides_[i].X < 0 ? 38 : 39) + cheer, loopCounter_ + 3 * i, guides_[i].Picture);
        DrawPaperStorm(g, origin: false);
        int left = centre - 116, top = GetGameHeight() - 66;
        DrawNoteBox(g, left, top, 232, 58);
        TextLayout.Draw(g, valuable.explain, left + 3, top + 4, 226, 28, Lib.BLACK, 4, anchor: Centre);
        g.PushFont(10);
        // The line is uncovered from the left by 6 pixels per update, so its full 232 are reached
        // at sceneFrame_ 39.
        g.PushClip(left, top + 34, Math.Min(6 * sceneFrame_, 232), 20);
        g.DrawString2(LT("王国がさらに発展しそうですね"), centre, top + 44, Centre, AppData.ColorBrown);
        g.PopClip();
        g.PopFont();
        // White clears over the first 8 updates and returns over 9 on leaving. At leaveFrame_ 9
        // the screen is fully white, which hides the change to the next find.
        int veil = leaveFrame_ >= 0 ? Graph.Easing(0, 255, SceneLeaveFrames, leaveFrame_) : Graph.Easing(255, 0, 8, sceneFrame_);
        if (veil > 0) Lib.DrawScreenFilter(g, Lib.WHITE, veil);
    }
}
