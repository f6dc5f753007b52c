using game.gacha;
using model.resident;

namespace form;

/// <summary>Lists of couples.</summary>
public abstract class CoupleList : SubForm
{
    private const int JobWidth = 64;

    private static readonly int coupleBorder_ = Graphics.GetColorOfRGB(100, 79, 44), coupleFill_ = Graphics.GetColorOfRGB(254, 253, 250),
        matchBorder_ = Graphics.GetColorOfRGB(50, 120, 229), matchFill_ = Graphics.GetColorOfRGB(10, 81, 191);

    /// <summary>Two people, how close they are, and how well their jobs fit.</summary>
    public void DrawCoupleBox(Graphics g, Couple couple, int x, int y, int color)
    {
        Lib.FillBox2(g, x, y, MARRIAGE_SELECT_BOX_WIDTH, MARRIAGE_SELECT_BOX_HEIGHT, coupleBorder_, coupleFill_);
        DrawCoupleResidentBox(g, couple.Resident1!, x + 2, y + 2, isOwner: true, color);
        DrawCoupleResidentBox(g, couple.Resident2!, x + 2, y + 25, isOwner: false, color);
        DrawFriendshipGauge(g, x + 4, y + 17, couple.FriendlyRate);
        DrawPlate(g, LT("相性 <0>", GachaPrize.RANK_ALPHABETS[FamilySystem.ConvertAffinityToRank(GetAffinity(couple))]), x + 33, y + 18, 38);
    }

    /// <summary>A plate with a few words, which stands between the rows of the two people.</summary>
    protected static void DrawPlate(Graphics g, string text, int x, int y, int width)
    {
        Lib.FillBox2(g, x, y, width, 12, matchBorder_, matchFill_);
        g.PushFont(8);
        g.DrawString2(text, x + width / 2, y + 6, Centre, Lib.WHITE);
        g.PopFont();
    }

    public void DrawCoupleResidentBox(Graphics g, Entity human, int x, int y, bool isOwner, int color)
    {
        g.FillRect(x, y, 205, 22, color);
        // A tall hat is cut off at the upper edge of its wearer's row.
        g.ClipRect(x, y, 26, 22);
        DrawHumanFace(g, human, x + 12, y + (isOwner ? 15 : 22), Direction.RIGHT, loopCounter_);
        g.PopClip();
        g.PushFont(10);
        g.SetColor(AppData.ColorBlack);
        g.DrawText(human.human.jobName, x + 26, y + 11, JobWidth, LeftMiddle);
        // A long name begins right behind the job, further left than others.
        int end = x + 154, behindJob = x + 30 + Math.Min(g.StringWidth(human.human.jobName), JobWidth);
        int left = Math.Max(Math.Min(x + 91, end - g.StringWidth(human.human.name)), behindJob);
        g.DrawText(human.human.name, left, y + 11, end - left, LeftMiddle);
        g.PopFont();
    }
}
