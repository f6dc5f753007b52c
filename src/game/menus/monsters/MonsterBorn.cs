/*
 * Plays the hatching of an egg as a scene timed by frame_. OnInit notes the egg's values, lets
 * EggSystem.Hatch make the exchange and saves, so the scene only shows a result that already
 * stands; if Hatch answers false, the menu closes instead. OnUpdate moves frame_ on and plays the
 * sounds, and OnDraw chooses by frame_ what to show: DrawShakingEgg up to MonsterShows, then the
 * monster, and later DrawName.
 */
namespace form;

/// <summary>
/// Shows how an egg hatches, after the game has already exchanged it for its monster. frame_ is the scene's time: it runs faster while the select key is held.
/// </summary>
[Menu(SubForm.TYPE_MONSTER_BORN, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class MonsterBorn(Entity egg) : SubForm
{
    /// <summary>
    /// These are values of frame_. WhiteBegin and MonsterShows lie 15 apart, and OnDraw eases the
    /// white filter with a literal 15, so moving one of them means changing that number too.
    /// </summary>
    private const int RaysBegin = 53, FlashBegin = 90, WhiteBegin = 100, MonsterShows = 115, BannerBegin = 151, RankBegin = 171, End = 180;
    private const int QuickSteps = 4, GreatRank = 5;

    private static readonly int ray_ = Graphics.GetColorOfRGB(255, 255, 192);

    private readonly Entity egg_ = egg;
    // What was in the egg, kept here as the egg itself is gone.
    private int monsterId_, eggId_, rank_;

    protected override void OnInit()
    {
        Entity egg = egg_;
        InitPaperStorm(null);
        (monsterId_, eggId_, rank_) = (egg.egg.monsterDataId, egg.egg.dataId, egg.egg.rank);
        if (!world_.GetSystem<EggSystem>().Hatch(egg, destroyEgg: false))
        {
            // It isn't decided yet which monster is in the egg: that's done here, by lot, and the next tap hatches it.
            egg.egg.monsterDataId = EggSystem.LotBornMonster(egg);
            Pop();
            return;
        }
        // Hatch was told to leave the egg, so it is taken out of its cell here, before Save, and
        // the saved game no longer has it there.
        CellSystem.DestroyChild(egg.cell.parent, egg);
        apdat_.Save();
    }

    private bool IsBorn => frame_ >= MonsterShows;

    protected override void OnUpdate()
    {
        int steps = canvas_.CheckKeyState(Canvas.KEY_SELECT) ? QuickSteps : 1;
        // Goes frame by frame even at the higher speed, because the sounds hang on exact values:
        // from 54, four steps pass 55 to 58 and play the sound at 56, which a jump of 4 would
        // miss.
        for (int i = 0; i < steps; i++)
        {
            frame_++;
            if (IsBorn) UpdatePaperStorm(true);
            if (frame_ is 56 or 64 or 72 or 80 or 88) apdat_.PlaySe(Sounds.SeTekkyo);
            else if (frame_ == 95) apdat_.PlaySe(Sounds.SeCapstoneBHp);
            else if (frame_ == 130) apdat_.PlaySe(NewsSe);
        }
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        // monsterId_ was copied before OnInit's lot, so it is still -1 if no monster had been
        // decided, and there is nothing to look up.
        if (monsterId_ == -1) return;
        int centre = winW_ / 2, bottom = GetGameHeight() - g.GetOriginY(), dark = IsBorn ? 255 : Graph.Easing(255, 64, 15, frame_, -100);
        g.PushOrigin(0, 0, concat: false);
        g.PushRenderMode(Graphics.OP_REPL, dark, dark);
        DrawCurtain(g);
        g.PopRenderMode();
        g.PopOrigin();
        if (IsBorn)
        {
            DrawEggMaterial(g, centre, 110, 1, Data.eggData[eggId_], grass: true);
            DrawMonsterEx(g, Data.monsterData[monsterId_], centre, 98, 0, Direction.RIGHT, frame_, XL_SizeScale: 50);
        }
        else DrawShakingEgg(g, centre);
        if (frame_ is >= WhiteBegin and < MonsterShows) Lib.DrawScreenFilter(g, AppData.ColorWhite, Graph.Easing(0, 255, 15, frame_ - WhiteBegin, 100));
        else if (frame_ is >= MonsterShows and < MonsterShows + 30)
            Lib.DrawScreenFilter(g, AppData.ColorWhite, Graph.Easing(255, 0, 30, frame_ - MonsterShows, -100));
        if (frame_ >= BannerBegin) DrawName(g, bottom);
        DrawPaperStorm(g, origin: false);
        if (frame_ < End) GameView.AddTouch(GameView.ID_KEYPRESS, 0);
        else GameView.AddTouch(GameView.ID_DLGCMD, 0);
    }

    private void DrawShakingEgg(Graphics g, int centre)
    {
        // This is 0 up to frame 19, 1 from 20, 2 from 30 and 4 from 50 on. The checks below keep
        // Lib.Random from getting 0, which strength / 2 would give for a strength of 1.
        int strength = Math.Clamp((frame_ - 10) / 10, 0, 4);
        int x = (strength > 0 ? Lib.Random(strength) : 0) - strength / 2, y = strength > 1 ? Lib.Random(strength / 2) : 0;
        DrawEggMaterial(g, centre, 110, 0, Data.eggData[eggId_], x, y, grass: true);
        if (frame_ >= RaysBegin)
        {
            // There is one ray at frame 53, two at 61 and five from 85 on. The width stays 3 up to
            // frame 74 and reaches 6 at 105.
            int rays = Math.Clamp((frame_ - 45) / 8, 0, 5), width = Math.Clamp((frame_ - 15) / 15, 3, 6);
            for (int ray = 0; ray < rays; ray++)
            {
                double angle = loopCounter_ * Math.PI / 180 + 30 * ray;
                DrawRay(g, centre, y1: 100, centre + (int)(Math.Sin(angle) * GetGameWidth()), (int)(Math.Cos(angle) * GetGameHeight()) + 110, width);
            }
            // Drawn once more with the same x and y, so that the egg covers the rays where they
            // start.
            DrawEggMaterial(g, centre, 110, 0, Data.eggData[eggId_], x, y);
        }
        if (frame_ >= FlashBegin)
            DrawFlash(g, centre, 100, loopCounter_, Graph.Easing(10, 200, 30, frame_ - FlashBegin, -50), Graph.Easing(0, 255, 20, frame_ - FlashBegin, -50));
    }

    private static void DrawRay(Graphics g, int x1, int y1, int x2, int y2, int width)
    {
        // At least 1, so that a ray whose ends coincide doesn't divide by zero.
        double length = Math.Max(Math.Sqrt((double)(x2 - x1) * (x2 - x1) + (double)(y2 - y1) * (y2 - y1)), 1);
        // Half the width, at right angles to the ray: (0, 0) to (0, 100) with width 4 gives dx -2
        // and dy 0. The corners lie that far to both sides of each end, and two triangles fill the
        // strip.
        double dx = (y1 - y2) * width / length / 2, dy = (x2 - x1) * width / length / 2;
        g.SetColor(ray_);
        g.FillTriangle((float)(x1 - dx), (float)(y1 - dy), (float)(x1 + dx), (float)(y1 + dy), (float)(x2 + dx), (float)(y2 + dy));
        g.FillTriangle((float)(x1 - dx), (float)(y1 - dy), (float)(x2 + dx), (float)(y2 + dy), (float)(x2 - dx), (float)(y2 - dy));
    }

    private void DrawName(Graphics g, int bottom)
    {
        apdat_.resCom.DrawSeb(g, 16, bottom - 106, ResCom.TextPanel);
        // Uncovers the text from the top: 5 pixels at frame 151, 50 at 160 and all 100 at 170, one
        // frame before the rank appears.
        g.PushClip(15, bottom - 106, 208, Math.Clamp(frame_ * 5 - 750, 0, 100));
        TextLayout.Draw(g, LT("誕生!<br><0>", Data.monsterData[monsterId_].name), 15, bottom - 106, 208, 100, AppData.ColorWhite, 6, anchor: Centre);
        g.PopClip();
        if (frame_ < RankBegin) return;
        int x = Latin() ? 69 : 73;
        DrawMonsterStarRank(g, x, bottom - 78, rank_);
        if (rank_ >= GreatRank) DrawFireWorks(g, frame_ - RankBegin + 1, x + 11, bottom - 67);
    }
}
