/*
 * Paints the battle on the lane: a band under the buttons, one job button at a time, and the
 * scenery, which goes from back to front so that later sprites cover earlier ones. It only reads
 * what the updating half of the class changes: jobs for the buttons, and loopCounter as the clock
 * for poses, blinking and the balloon.
 */
namespace ecs;

public sealed partial class ExpeditionBattleSystem
{
    private const int BottomLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_BOTTOM;
    private const int BandHeight = 49;
    private const int WaitPose = 12;
    private const int SkyBegin = 511, BlinkFrames = 10, ArrowGap = 48, LaneLength = 480;

    /// <summary>The strips of scenery, from back to front: sprite, frame, height above the lower edge, gap between two repetitions, x of the first.</summary>
    private static readonly int[][] strips_ =
        [[4, 0, 31, 0, 0], [0, 0, 31, 50, 50], [5, 1, 31, 80, 40], [5, 0, 31, 80, -10], [2, 1, 31, 80, -50], [3, 0, 0, 0, 0], [2, 0, 0, 80, 100]];

    /// <summary>Where the lane begins in a view of this width: it lies in the middle.</summary>
    public static int GetLaneLeft(int width) => Math.Max(width - LaneLength, 0) / 2;

    public bool NeedsDraw() => enabled_;

    /// <summary>Paints the strip at the lower edge on which the buttons lie.</summary>
    public void Draw(Graphics g)
    {
        var view = GameView.GetInstance();
        // Stripes 2 high in a band of 49 make 25 of them; the last one reaches a pixel past the
        // lower edge.
        for (int y = 0; y < BandHeight; y += 2)
        {
            int lighter = Graph.Easing(0, 4, BandHeight, y);
            g.SetColor(84 + lighter, 70 + lighter, 68 + lighter);
            g.FillRect(0, view.GetGameHeight() - BandHeight + y, view.GetGameWidth(), 2);
        }
    }

    public void DrawJobListElement(Graphics g, int index, int x, int y)
    {
        Job job = jobs[index];
        apdat_.resExpedition.DrawSeb(g, x, y, ResExpedition.ExpeditionJob, job.IsReady ? 0 : 1);
        // Pushed after the button's background, so that only the sprites on it change. The pop
        // below must keep the same condition, or the mode would leak into later drawing.
        if (!job.IsReady) g.PushRenderMode(Graphics.OP_REPL, 128, 255);
        SubForm.DrawHuman(g, job.Data, 0, x + 19, y + 35, 0, WaitPose, Direction.DOWN, frame: loopCounter, weaponId: job.Data.weapon,
            shieldId: job.Data.shield);
        apdat_.resCom.DrawSebEx(
            g, x - 1, y - 1, ResCom.RankLetters, job.Data.rank, 50, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        apdat_.resCom.DrawNum(g, "x" + job.Num, x + 37, y + 1, ResCom.DigitsSmall, Graphics.ANCHOR_RIGHT);
        GaugeSystem.DrawGauge(g, x + 1, y + 33, ResGauge.Images.BarBattle, job.Gauge);
        if (!job.IsReady) g.PopRenderMode();
    }

    public bool NeedsDrawDynamic() => enabled_ && apdat_.resExpedition_ != null;

    public void DrawDynamic(Graphics g)
    {
        int left = GetLaneLeft(GameForm.VIEW_W);
        for (int i = 0; i < strips_.Length; i++)
        {
            int[] strip = strips_[i];
            // The first copy must start at or left of the view's edge, or a gap would show there.
            // With a step of 130, x 40 becomes -90 and the next copy lands on 40; -10 stays.
            int step = apdat_.resExpedition.seb[strip[0]].GetBoundingRect(strip[1])[2] + strip[3], x = (left + strip[4]) % step;
            apdat_.resExpedition.DrawSebRepeatHorizontal(g, x > 0 ? x - step : x, GameForm.VIEW_H - strip[2], strip[0], strip[1], GameForm.VIEW_W, BottomLeft,
                strip[3]);
            // The sky above the farthest strip, and the tower behind the lane.
            if (i == 0 && GameForm.VIEW_H > SkyBegin) g.FillRect(0, 0, GameForm.VIEW_W, GameForm.VIEW_H - SkyBegin, Graphics.GetColorOfRGB(149, 145, 123));
            if (i == 1) apdat_.resExpedition.DrawSeb(g, left + 100, GameForm.VIEW_H - 300, ResExpedition.LaneTower);
        }
        if (Config.DEBUG && loopCounter / BlinkFrames % 2 == 0) DrawRows(g);
        // One swing takes 90 updates, at 4 degrees each. The cast cuts toward zero: 3 * sin(88°) =
        // 2.998 gives 2, so the balloon moves between -2 and 2.
        apdat_.resExpedition.DrawSeb(g, left + 290, GameForm.VIEW_H - 332 + (int)(3 * Math.Sin(4 * loopCounter * Math.PI / 180)), ResExpedition.LaneBalloon);
    }

    /// <summary>For developers: arrows along the rows in which people march.</summary>
    private void DrawRows(Graphics g)
    {
        g.SetColor(AppData.ColorYellow);
        for (int row = 0; row < Rows; row++)
            for (int z = EnemyEnd; z <= AllyEnd; z += ArrowGap)
            {
                // The tip has the smaller z, so the arrows point the way the player's fighters
                // march. Nine fit in a row, from z 54 to 438.
                Pos tip = At(0, z), left = At(-3, z + 10), right = At(3, z + 10);
                g.DrawLine(tip.x, tip.y, left.x, left.y, 1);
                g.DrawLine(left.x, left.y, right.x, right.y, 1);
                g.DrawLine(right.x, right.y, tip.x, tip.y, 1);

                Pos At(int side, int far) => AppData.ToScreenPos(world_, RowWidth * row + side, 0f, far);
            }
    }
}
