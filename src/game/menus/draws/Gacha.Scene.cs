/*
 * Draws the gacha from the ship's arrival to the list of results. OnDraw builds the picture from
 * back to front: the sea with ship and pier, a dark layer, then the capsules with their prizes,
 * names and flash, or the result window. step_ chooses the layers, frame_ times what happens
 * within a step, and loopCounter_ drives motion that goes on all the time. The methods only read
 * this state, so each frame follows from it alone. Capsules open in turn, each on its own clock,
 * which is frame_ less CAPSULE_PERFORM_FRAME_LENGTH for each capsule before it.
 */
using game.gacha;
using lumet.tarn.m3d4.util3d;

namespace form;

// The ship, its capsules and the list of what was in them.
public partial class Gacha
{
    /// <summary>
    /// DrawGachaResultWindow has positions written out to fit this size, such as 93, half the
    /// width, for the title. They must change along with it.
    /// </summary>
    public const int GACHA_RESULT_WINDOW_WIDTH = 186;
    public const int GACHA_RESULT_WINDOW_HEIGHT = 222;

    /// <summary>Where the capsules stand for one and for ten draws, in dots from the upper left corner of their area.</summary>
    public static readonly int[][][] CAPSULE_POSITIONS =
    [
        [[74, 70]],
        [[0, 0], [74, 0], [151, 0], [35, 57], [109, 57], [0, 112], [74, 112], [151, 112], [35, 169], [109, 169]],
    ];

    /// <summary>
    /// NameFrame counts on a capsule's own clock. DrawPrizeNames and DrawCapsulePrize share it, so
    /// that the name and the rank letter of an open capsule appear together.
    /// </summary>
    private const int SeaHeight = 240, PierHeight = 58, NameFrame = 19;

    /// <summary>Where the capsules begin. If there are only two, they stand in the middle.</summary>
    private int CapsulesLeft => (GetGameWidth() - AreaSize) / 2 + (prizes_.Length == 2 ? 38 : 0);

    /// <summary>
    /// Two or more prizes take the first places of the layout for ten, so more than ten would run
    /// past its end. For two, these are 0 and 74, whose middle is 37; the 38 in CapsulesLeft moves
    /// it to 75, about the middle column.
    /// </summary>
    private int[][] CapsulePositions => CAPSULE_POSITIONS[prizes_.Length <= 1 ? 0 : 1];

    protected override void OnDraw(Graphics g)
    {
        int height = GetGameHeight();
        g.PushOrigin(0, 0, concat: false);
        DrawGachaSea(g, GetGameWidth(), height);
        // The steps are compared by their numbers, so one that needs the dark layer must have a
        // number from GACHA_STEP_DARK_CHANGE up.
        if (step_ >= GACHA_STEP_DARK_CHANGE)
        {
            int dark = step_ == GACHA_STEP_DARK_CHANGE ? Graph.Easing(0, 128, 20, frame_, 80) : 128;
            // Rank S makes the layer darker still: 128 + 100 = 228, which stays below the 255 of
            // full cover.
            Lib.FillAlpha(g, Lib.BLACK, 0, 0, GetGameWidth(), height, IsRankSNow ? dark + 100 : dark);
        }
        // The capsules aren't drawn behind the list of the results, as only their edges would be seen there.
        if (step_ is GACHA_STEP_CAPSULE_LIST or GACHA_STEP_CAPSULE_OPEN)
        {
            int count = step_ == GACHA_STEP_CAPSULE_LIST ? Graph.Easing(0, prizes_.Length, 20, frame_) : prizes_.Length;
            for (int i = 0; i < count; i++) DrawCapsule(g, i, height);
            if (step_ == GACHA_STEP_CAPSULE_OPEN) DrawPrizeNames(g, height);
        }
        // Past the last prize there is no capsule to flash. With ten prizes the index would leave
        // CapsulePositions; with two, it would still find a place there and flash where nothing
        // stands.
        if (step_ == GACHA_STEP_CAPSULE_OPEN && CurrentCapsule < prizes_.Length) DrawCapsuleFlash(g, height);
        if (step_ == GACHA_STEP_RESULT) DrawGachaResultWindow(g);
        g.PopOrigin();
        AddScreenTouch(g);
    }

    private void DrawGachaSea(Graphics g, int width, int height)
    {
        ResourceManager res = apdat_.resGacha;
        // The ship comes in from 64 dots beyond the right edge and reaches the middle after 30
        // frames. In later steps it stays there.
        int x = step_ == GACHA_STEP_SHIP_ARRIVAL ? Graph.Easing(width + 64, width / 2, 30, frame_, 80) : width / 2;
        const int bottom = Graphics.ANCHOR_BOTTOM;
        // A low screen shows less of the water, so that the cliffs keep their tops.
        int horizon = height - Math.Min(SeaHeight, height * 3 / 5);
        g.FillRect(0, 0, width, height, seaSky_);
        res.DrawSebAcross(g, 0, horizon - SeaHeight, ResGacha.Sea, 3);
        res.DrawSebAcross(g, 0, horizon, ResGacha.Sea);
        for (int left = 10; left < width; left += 260)
        {
            // The cliffs hang from their lower edge, which the two limits keep far enough down. At
            // a height of 300 the horizon is at 120, so 0 and 20 become 68 and 108.
            res.DrawSebEx(g, left, Math.Max(horizon - 120, 68), ResGacha.Scenery, 2, anchor: bottom);
            res.DrawSebEx(g, left + 120, Math.Max(horizon - 100, 108), ResGacha.Scenery, 3, anchor: bottom);
        }
        res.DrawSebEx(g, -50, horizon + 10, ResGacha.Scenery, 0, anchor: bottom);
        res.DrawSebEx(g, width - 50, horizon + 10, ResGacha.Scenery, 1, anchor: bottom);
        // The order matters from here on: the pier covers the lowest waves, and the people stand
        // on the pier.
        DrawWaves(g, x, horizon, height);
        res.DrawSebAcross(g, 0, height - PierHeight, ResGacha.Sea, 2);
        DrawWaiting(g, width, height);
    }

    /// <summary>People of the realm have come to the pier. They cheer as soon as the ship lies still.</summary>
    private void DrawWaiting(Graphics g, int width, int height)
    {
        // One more gap than people leaves a margin at both ends. With nobody waiting, this still
        // divides by 1.
        int step = Math.Max(width / (waiting_.Count + 1), 1);
        int pose = step_ == GACHA_STEP_SHIP_ARRIVAL && frame_ < ArrivedFrame ? ResChara.ArmedWait : ResChara.Cheer;
        // The offsets come from the index, so they look random but stay the same in each frame:
        // person 0 stands 11 dots to the left, person 1 stands 3 to the right and 7 lower. Adding
        // i * 5 to the counter keeps them from moving in step.
        for (int i = 0; i < waiting_.Count; i++)
            DrawHuman(g, waiting_[i], step * (i + 1) + (i * 37 % 23 - 11), height - 16 + i * 7 % 12, 0, pose,
                i * 2 < waiting_.Count ? Direction.UP : Direction.LEFT, loopCounter_ + i * 5);
    }

    /// <summary>The waves rock, and lie closer together the farther away they are. The ship's keel is behind one of them.</summary>
    private void DrawWaves(Graphics g, int shipX, int horizon, int height)
    {
        const int Crest = 212, ShipWave = 5;
        // The gaps grow from 7 by 3 up to 25, so wave 5 lies 3 + 7 + 10 + 13 + 16 + 19 = 68 dots
        // below the horizon. The ship is drawn just before it, over waves 0 to 4. If the water
        // were less than 68 dots high, the ship would be missing.
        for (int y = horizon + 3, i = 0; y < height; y += Math.Min(7 + 3 * i, 25), i++)
        {
            if (i == ShipWave) apdat_.resGacha.DrawSebEx(g, shipX, y + 15, ResGacha.TradeShip, loopCounter_, anchor: BottomCentre);
            apdat_.resGacha.DrawSebAcross(g, (int)(6 * FastMath.Sin(loopCounter_ * 3 + i * 70)), y - Crest, ResGacha.Sea, 1);
        }
    }

    private static readonly int seaSky_ = Graphics.GetColorOfRGB(87, 171, 227);

    private void DrawCapsule(Graphics g, int index, int height)
    {
        GachaPrize prize = prizes_[index];
        // The capsule's own clock is negative until its turn comes, so later capsules stay closed.
        int frame = frame_ - CAPSULE_PERFORM_FRAME_LENGTH * index, x = CapsulesLeft + CapsulePositions[index][0] + 16,
            y = height - 275 + CapsulePositions[index][1];
        bool opens = step_ == GACHA_STEP_CAPSULE_OPEN, isOpen = opens && frame > OpenFrame;
        bool isCurrent = index == CurrentCapsule, isDimmed = IsRankSNow && !isCurrent;
        // Before it opens, a capsule of rank S trembles by up to 2 dots across and, after the
        // cast, 1 dot up or down.
        if (opens && isCurrent && IsRankSNow && !isOpen)
        {
            x += (int)(2 * FastMath.Cos(100 * frame));
            y += (int)(1.5f * FastMath.Sin(60 * frame));
        }
        // The other capsules step back while one of rank S has its turn; DrawPrizeNames hides
        // their names for the same time.
        if (isDimmed) g.PushRenderMode(Graphics.OP_REPL, 96, 96);
        DrawGachaCapsules(g, x, y, prize, isOpen);
        if (isOpen) DrawCapsulePrize(g, prize, x + 32, y + Graph.Easing(0, -10, 10, frame, 80), frame);
        if (isDimmed) g.PopRenderMode();
    }

    /// <summary>The names are drawn after all the capsules, as the rank letters of the row below reach up to them.</summary>
    private void DrawPrizeNames(Graphics g, int height)
    {
        g.PushFont(8);
        // Later capsules have later clocks, so the loop can end at the first one whose name isn't
        // due.
        for (int i = 0; i < prizes_.Length && frame_ - CAPSULE_PERFORM_FRAME_LENGTH * i > NameFrame; i++)
        {
            if (IsRankSNow && i != CurrentCapsule) continue;
            g.SetColor(Lib.WHITE);
            // 48 is the middle of the capsule, the 16 + 32 of DrawCapsule, and 217 puts the name
            // 58 dots below the capsule's upper edge at 275.
            g.DrawStringBold(prizes_[i].GetName(), CapsulesLeft + CapsulePositions[i][0] + 48, height - 217 + CapsulePositions[i][1], Lib.BLACK, Centre);
        }
        g.PopFont();
    }

    /// <summary>
    /// Each rank has two pictures, closed and then open. One rank above RANK_D gives 2 and 3; ranks
    /// below RANK_D share its 0 and 1.
    /// </summary>
    public void DrawGachaCapsules(Graphics g, int x, int y, GachaPrize prize, bool isOpen) =>
        apdat_.resGacha.DrawSebImg(g, x, y, ResGacha.Capsules, 2 * Math.Max(prize.Rank - GachaPrize.RANK_D, 0) + (isOpen ? 1 : 0),
        prize.DataType == (int)DataTypes.Job ? ResGacha.Images.CapsuleCurtain : ResGacha.Images.CapsuleBox);

    private void DrawCapsulePrize(Graphics g, GachaPrize prize, int x, int y, int frame)
    {
        DrawPrize(g, prize, x, y, 0, ResChara.ArmedWait, Direction.RIGHT, 58, equipY: 43, chipY: 48, itemY: 44);
        if (frame > NameFrame) apdat_.resCom.DrawSebEx(g, x, y, ResCom.RankLetters, prize.Rank, anchor: Graphics.ANCHOR_CENTER);
    }

    /// <summary>Draws a prize for a line of text, with the middle of its lower edge at x and y.</summary>
    private void DrawSmallPrize(Graphics g, GachaPrize prize, int x, int y)
    {
        // Data of any other type draws nothing, and the line in the list then has only its text.
        switch (prize.GetData<BaseData>())
        {
            case JobData job:
                DrawHuman(g, job, 0, x, y, 0, ResChara.ArmedWait, Direction.RIGHT, frame: loopCounter_, scale: 50);
                break;
            case EquipData equip:
                DrawEquipIcon(g, x, y - 7, equip, Centre, 90);
                break;
            case MapChipData chip:
                DrawScaledChipModel(g, chip, x + 1, y - 21, chip.sizeWidth > 1 || chip.sizeHeight > 1 ? 20 : 35);
                break;
            case ItemData item:
                DrawItemIcon(g, x, y - 7, item, Centre, item.category == ItemData.CATEGORY_GLOBAL_ITEM ? 45 : 90);
                break;
        }
    }

    private void DrawCapsuleFlash(Graphics g, int height)
    {
        int index = CurrentCapsule, frame = frame_ - CAPSULE_PERFORM_FRAME_LENGTH * index;
        int x = CapsulesLeft + CapsulePositions[index][0] + 48, y = height - 275 + CapsulePositions[index][1];
        // The plain flash grows for 13 frames and is gone after 10 more, at frame 23. Both halves
        // meet at 150 and 128, so these numbers must be changed in pairs or the light jumps.
        if (IsRankSNow) DrawGreatFlash(g, frame, x, y);
        else if (frame <= 13) DrawFlash(g, x, y + 40, loopCounter_, (int)Easing.BackOut(0, 150, 13, frame), (int)Easing.BackOut(0, 128, 13, frame));
        else DrawFlash(g, x, y + 40, loopCounter_, Graph.Easing(150, 0, 10, frame - 13, 80), Graph.Easing(128, 0, 10, frame - 13, 80));
    }

    /// <summary>Two lights spin inwards, a beam rises, and everything turns white.</summary>
    private void DrawGreatFlash(Graphics g, int frame, int x, int y)
    {
        int radius = Graph.Easing(45, 0, 13, frame, -100), scale = Graph.Easing(150, 25, 13, frame, -100), alpha = Graph.Easing(255, 0, 13, frame);
        for (int turn = 0; turn <= 10; turn += 10)
        {
            // Each light turns 18 degrees a frame. The second is 10 frames ahead, which is 180
            // degrees, so the two stay opposite each other while the radius shrinks to 0.
            int angle = (frame + turn) * 18;
            DrawFlash(g, x + (int)(FastMath.Cos(angle) * radius), y + 40 + (int)(FastMath.Sin(angle) * radius), loopCounter_, scale, alpha);
        }
        if (frame is >= 8 and <= 16)
        {
            int w = Graph.Easing(0, 48, 8, frame - 8), h = Graph.Easing(0, 116, 8, frame - 8, 100);
            // The clip uncovers the beam. Its top moves up as h grows, so its lower edge stays at
            // y + 58 and the beam seems to rise from there.
            g.PushClip(x - w / 2, y + 58 - h, w, h);
            g.PushRenderMode(Graphics.OP_ADD, 255, 255);
            apdat_.resEffect.DrawSebEx(g, x, y + 58, ResEffect.LightBeam, frame: -1, anchor: BottomCentre);
            g.PopRenderMode();
            g.PopClip();
        }
        // Frame 12 falls through to 0, so the white flickers once before it fades from frame 15 to
        // 25.
        int white = frame switch { 10 or 11 or 13 or 14 => 200, >= 15 => Graph.Easing(200, 0, 10, frame - 15, -100), _ => 0 };
        if (white > 0) Lib.DrawScreenFilter(g, AppData.ColorWhite, white);
    }

    private void DrawGachaResultWindow(Graphics g)
    {
        int[] pos = Lib.GetAnchorPos(GACHA_RESULT_WINDOW_WIDTH, GACHA_RESULT_WINDOW_HEIGHT);
        g.PushOrigin(pos[0], pos[1], concat: false);
        apdat_.resGacha.DrawSeb(g, 0, 0, ResGacha.ResultWindow);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("結果"), 93, 12, Lib.BLACK, Centre);
        // The lines are uncovered one by one.
        g.PushClip(24, 29, GACHA_RESULT_WINDOW_WIDTH - 24, Math.Min(frame_ * (prizes_.Length == 1 ? 1 : 9), 16 * prizes_.Length));
        // Ten lines of 16 dots are 160 dots; at 9 a frame they are all uncovered by frame 18. A
        // single line opens by 1 dot a frame and takes 16.
        for (int i = 0; i < prizes_.Length; i++)
        {
            int y = 30 + 16 * i;
            string rank = LT("<0>ﾗﾝｸ", GachaPrize.RANK_ALPHABETS[prizes_[i].Rank]), name = prizes_[i].GetName();
            // A single prize stands in the middle, as its picture does.
            int left = prizes_.Length > 1 ? 24 : Math.Max((GACHA_RESULT_WINDOW_WIDTH - g.StringWidth(rank + "  " + name)) / 2, 24);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(rank, left, y, Lib.BLACK, TopLeft);
            g.SetColor(Lib.BLACK);
            // The rank and its two spaces are measured just as for the centring above; otherwise
            // the name would be off the middle. In a list, names begin at 84 to leave room for the
            // small picture at 72.
            g.DrawText(name, prizes_.Length > 1 ? 84 : left + g.StringWidth(rank + "  "), y, 96, TopLeft);
            if (prizes_.Length > 1) DrawSmallPrize(g, prizes_[i], 72, y + 14);
        }
        // The clip must end here, as it covers only the lines and would cut off the large picture
        // and the text below.
        g.PopClip();
        // A single prize is shown at once: on a slow machine, a window that is empty at first would look broken.
        if (prizes_.Length == 1)
        {
            DrawFlash(g, GACHA_RESULT_WINDOW_WIDTH / 2, 120, loopCounter_, Graph.Easing(0, 100, 10, frame_, 80), 96);
            DrawPrize(g, prizes_[0], GACHA_RESULT_WINDOW_WIDTH / 2, 70, 0, ResChara.ArmedWait, Direction.RIGHT, 84, equipY: 50, chipY: 92,
                itemY: 50, scale: 200);
            g.PushFont(10);
            TextLayout.Draw(g, Flow(prizes_[0].GetExplain()), 10, 156, GACHA_RESULT_WINDOW_WIDTH - 20, 28, Lib.BLACK, 4, anchor: Centre);
            g.PopFont();
        }
        g.PushFont(10);
        // Only friend draws have thanks of their own, in two wordings. Other kinds put their type
        // name into a common sentence.
        string thanks = kind_ == (int)GachaType.Friend ? LT(system.GameNetwork.IsServerNamed ? "フレンドのおかげですね" : "The fifth pot was generous")
            : LT("<0>を紹介してもらいました", GachaPrize.GetTypeName((GachaType)kind_));
        TextLayout.Draw(g, thanks, 5, 189, 153, 24, Lib.BLACK, 4, anchor: Centre);
        g.PopFont();
        apdat_.DrawChara(g, 168, 214, ResCom2.GuideIdleLeft, loopCounter_, ResCom2.Images.GuideCourtier);
        if (frame_ > ResultFrames) DrawNextMarker(g, 146, 211);
        g.PopOrigin();
    }
}
