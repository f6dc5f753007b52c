/*
 * Plays a fixed sequence of 90 updates before a boss battle: a white flash, the boss on a darkened
 * screen, a banner with its words, and a zoom in which it fades out. OnInit picks the words and
 * stops the music, OnUpdate counts frame_ and triggers the sounds and the end, and OnDraw derives
 * the picture from frame_. The boss comes from the entity if there is one, otherwise from the row
 * number.
 */
namespace form;

/// <summary>A boss shows itself before the battle. frame_ counts the updates since this menu opened.</summary>
[Menu(SubForm.TYPE_BOSS_BATTLE_START, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class BossBattleStart(int bossRow, Entity? boss = null) : SubForm
{
    private const int FlashEnd = 10, BannerBegin = 15, TauntBegin = 25, HornEnd = 45, FadeBegin = 75, End = 90;
    private const int HugeMonsterShift = 45, SmallMonsterShift = 20, Gloom = 190;

    private static readonly int gloom_ = Graphics.GetColorOfRGB(36, 14, 48);

    private readonly Entity? boss_ = boss;
    private TextLayout? textLay_;
    private readonly int bossRow_ = bossRow;

    private MonsterData Boss => Data.monsterData[boss_?.monster.dataId ?? bossRow_];

    private string comment_ = "";

    protected override void OnInit()
    {
        // Row −1 without an entity names no boss. The menu closes before textLay_ exists, and Boss
        // must not be read then.
        if (boss_ == null && bossRow_ == -1)
        {
            Pop();
            return;
        }
        textLay_ = new TextLayout(autoScale: true, localizeFontEnable: true);
        textLay_.SetSize(186, 40);
        textLay_.SetLineSpace(6);
        textLay_.SetAnchor(Centre);
        textLay_.SetColor(AppData.ColorWhite);
        textLay_.SetSpeed(2500);
        AreaSystem areas = Worlds.Instance.Main.GetSystem<AreaSystem>();
        // The words depend on the area of the boss's enemy; without an entity, an enemy or a found
        // area, id 0 is used.
        comment_ = LT(Boss.GetComment(boss_ is { hasEnemy: true } && areas.GetArea(boss_.enemy.areaIndex) is { } area ? area.area.data.id : 0));
        textLay_.SetText(comment_);
        apdat_.StopAllBGM();
    }

    protected override void OnUpdate()
    {
        if (++frame_ == FlashEnd) apdat_.PlaySe(Sounds.SeBoss);
        else if (frame_ == HornEnd) apdat_.PlayBgm(Sounds.Battle);
        // The text starts to run in frame 26, and the menu closes in frame 91, right after the
        // fade has ended.
        if (frame_ <= TauntBegin) return;
        textLay_!.Frame();
        if (frame_ <= End) return;
        Lib.ShowInterstitialAd();
        Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        int flash = Graph.Easing(0, 255, FlashEnd, frame_, 100);
        // Until the flash reaches its full 255 in frame 10, only the white is drawn. The boss then
        // appears beneath it while the white fades until frame 20.
        if (flash < 255)
        {
            Lib.DrawScreenFilter(g, AppData.ColorWhite, flash);
            return;
        }
        Lib.DrawScreenFilter(g, gloom_, Gloom);
        Lib.DrawScreenFilter(g, AppData.ColorWhite, Graph.Easing(255, 0, FlashEnd, frame_ - FlashEnd, 80));
        MonsterData boss = Boss;
        bool isHuge = boss.size == MonsterData.SIZE_XL;
        int middle = GetGameHeight() / 2 - g.GetOriginY(), shift = isHuge ? HugeMonsterShift : SmallMonsterShift, y = middle + shift + 30;
        // Before frame 75 the frame passed here is negative and has to give 255, which means a
        // solid boss without a render mode. By frame 90 it has faded out, just as the zoom reaches
        // 400 percent.
        int alpha = Graph.Easing(255, 0, 15, frame_ - FadeBegin);
        if (alpha < 255) g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        DrawZoomedBoss(g, boss, y, Graph.Easing(isHuge ? 100 : 200, 400, 15, frame_ - FadeBegin));
        if (alpha < 255) g.PopRenderMode();
        if (frame_ is < BannerBegin or >= FadeBegin) return;
        apdat_.resGame.DrawSebEx(g, 120, isHuge ? y : y + SmallMonsterShift, ResGame.BossMark, frame: -1, anchor: Graphics.ANCHOR_CENTER);
        if (comment_ == "") return;
        // The swing starts in frame 20: the banner is 3 dots down in frames 25 and 26 and back at
        // 0 in frame 31.
        int banner = middle - shift - 60 + SwingUpDown(frame_ - 20);
        apdat_.resCom.DrawSebEx(g, 120, banner, ResCom.BossBanner, frame: -1, PopOut(frame_ - BannerBegin), Centre);
        textLay_!.Draw(g, 30, banner - 20);
    }

    private void DrawZoomedBoss(Graphics g, MonsterData boss, int y, int scale)
    {
        int walk = boss.size == MonsterData.SIZE_XL ? ResMonster.MonsterWalkXl : ResMonster.MonsterWalk;
        int[] sprite = apdat_.resMonster.seb[walk + Direction.LEFT].GetSprite(0, 1)!;
        var matrix = new Matrix();
        // Scaling around half the sprite's width and height lets the boss grow from its middle and
        // not from a corner. A scale of 200 becomes the factor 2.
        matrix.PostScale(scale / 100f, scale / 100f, sprite[Seb.SP_W] / 2f, sprite[Seb.SP_H] / 2f);
        g.PushMatrix(matrix);
        DrawMonster(g, boss, 120, y, walk, Direction.DOWN, loopCounter_, dispLayer: 1);
        g.PopMatrix();
    }

    /// <summary>The size of something that pops up, in percent.</summary>
    private static int PopOut(int frame) => frame switch
    {
        < 5 => Graph.Easing(30, 110, 5, frame, 80),
        < 7 => Graph.Easing(110, 95, 2, frame - 5, 80),
        < 9 => Graph.Easing(95, 106, 2, frame - 7, 80),
        <= 15 => Graph.Easing(106, 100, 7, frame - 9),
        _ => 100,
    };

    /// <summary>How far the banner with the boss's words has sunk, in dots: it sinks by three and rises again.</summary>
    private static int SwingUpDown(int frame) => frame > 11 ? 0 : (int)Easing.CubicInOut(0, 3, 5, frame <= 5 ? frame : 11 - frame);
}
