/*
 * Gives the score menus their access to the battle score system and paints the parts they share,
 * with score, positions and pose handed over at each draw.
 */
namespace form;

/// <summary>What the menus about battle scores share.</summary>
public abstract class BattleScoreMenu : SubForm
{
    protected BattleScoreSystem Scores => world_.GetSystem<BattleScoreSystem>();

    /// <summary>The board with a score on it.</summary>
    protected void DrawRankBoard(Graphics g, int x, int y, long score, int digits, string label, int plateX)
    {
        // Only the board follows y: the number, the plate and the label have fixed heights that
        // fit y = 56.
        if (apdat_.resBuilding.GetImage(ResBuilding.Images.RankingBoard) is { } board) g.DrawImage(board, x, y, 0, 0, 96, 128);
        apdat_.resCom.DrawNum(g, score, x + 46, 134, digits, Graphics.ANCHOR_CENTER);
        if (apdat_.resCom.GetImage(ResCom.Images.PointsPlate) is { } plate) g.DrawImage(plate, plateX, 109, 0, 0, 72, 21);
        g.PushFont(8);
        g.DrawString2(label, plateX + 36, 114, Graphics.ANCHOR_CENTER, AppData.ColorWhite);
        g.PopFont();
    }

    protected void DrawRulers(Graphics g, int queenX, int queenY, int kingX, int kingY, int pose)
    {
        // Without a king's job nobody is drawn; queen and king share that one job.
        if (DataCache.kingData is not { } job) return;
        DrawHuman(g, job, JobData.Woman, queenX, queenY, 0, pose, Direction.DOWN, frame: loopCounter_);
        DrawHuman(g, job, JobData.Man, kingX, kingY, 0, pose, Direction.RIGHT, frame: loopCounter_);
    }
}
