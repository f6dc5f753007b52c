namespace ecs;

public sealed partial class ExpeditionBattleSystem
{
    private const int BottomLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_BOTTOM;
    private const int BandHeight = 49;
    private const int ButtonSprite = 6;
    private const int GaugeImage = 14;
    private const int WaitPose = 12;

    /// <summary>From back to front: sprite, frame, height above the lower edge, gap, start.</summary>
    private static readonly int[][] strips_ =
        [[4, 0, 31, 0, 0], [0, 0, 31, 50, 50], [5, 1, 31, 80, 40], [5, 0, 31, 80, -10], [2, 1, 31, 80, -50], [3, 0, 0, 0, 0], [2, 0, 0, 80, 100]];

    public bool NeedsDraw() => enabled_;

    /// <summary>The ground under the buttons.</summary>
    public void Draw(Graphics g)
    {
        var view = GameView.GetInstance();
        for (int y = 0; y < BandHeight; y += 2)
        {
            int lighter = Graph.Easing(0, 4, BandHeight, y, 0);
            g.SetColor(84 + lighter, 70 + lighter, 68 + lighter);
            g.FillRect(0, view.GetGameHeight() - BandHeight + y, view.GetGameWidth(), 2);
        }
    }

    public void DrawJobListElement(Graphics g, int index, int x, int y)
    {
        Job job = jobs[index];
        apdat_.resExpedition.DrawSeb(g, x, y, ButtonSprite, job.IsReady ? 0 : 1);
        if (!job.IsReady) g.PushRenderMode(Graphics.OP_REPL, 128, 255);
        SubForm.DrawHuman(g, job.Data, 0, x + 19, y + 35, 0, WaitPose, Direction.DOWN, loopCounter, 100, job.Data.weapon, job.Data.shield);
        apdat_.resCom.DrawSebEx(
            g, x - 1, y - 1, AppData.RESCOM_SEB_RANK_2X, job.Data.rank, 50, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, -1);
        apdat_.resCom.DrawNum(g, "x" + job.Num, x + 37, y + 1, AppData.RESCOM_SEB_NUM_S_01, Graphics.ANCHOR_RIGHT, 0, 100, 0);
        GaugeSystem.DrawGauge(g, x + 1, y + 33, GaugeImage, job.Gauge);
        if (!job.IsReady) g.PopRenderMode();
    }

    public bool NeedsDrawDynamic() => enabled_ && apdat_.resExpedition_ != null;

    public void DrawDynamic(Graphics g)
    {
        foreach (int[] strip in strips_)
            apdat_.resExpedition.DrawSebRepeatHorizontal(g, strip[4], GameForm.VIEW_H - strip[2], strip[0], strip[1], GameForm.VIEW_W, BottomLeft, strip[3]);
        apdat_.resExpedition.DrawSeb(g, 290, 370 + (int)(3 * Math.Sin(4 * loopCounter * Math.PI / 180)), 7);
    }
}
