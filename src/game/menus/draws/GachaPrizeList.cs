/*
 * Builds a flat list of rows when the screen opens and lets the scroll list draw them through a
 * callback. Prizes are sorted so that those of one rank stand together, and a heading row goes
 * before each group. The callback tells the two apart by whether the row has a prize, and a
 * heading also looks up the chance of its rank.
 */
using game.gacha;

namespace form;

/// <summary>All that a kind of draw can give, under a heading for each rank.</summary>
[Menu(SubForm.TYPE_GACHA_PRIZE_LIST, IsQuiet = true)]
public sealed class GachaPrizeList(int kind = 0) : GachaMenu(kind)
{
    private const int RowWidth = 211, RowHeight = 17;

    private static readonly int[] prizePanel_ = [Graphics.GetColorOfRGB(213, 151, 86), Graphics.GetColorOfRGB(255, 247, 232)],
        rankPanel_ = [Graphics.GetColorOfRGB(153, 96, 53), Graphics.GetColorOfRGB(77, 49, 27)];

    /// <summary>The lines of the list. The heading of a rank has no prize.</summary>
    private readonly List<(int Rank, GachaPrize? Prize)> rows_ = [];

    protected override void OnInit()
    {
        // Distinct drops repeated prizes. Rank has to be the first sort key, since a heading is
        // added wherever the rank changes from one prize to the next.
        foreach (GachaPrize prize in GetPrizesOf((GachaType)kind_).Distinct().OrderByDescending(prize => prize.Rank)
            .ThenBy(prize => prize.DataType).ThenBy(prize => prize.DataId))
        {
            if (rows_.Count == 0 || rows_[^1].Rank != prize.Rank) rows_.Add((prize.Rank, null));
            rows_.Add((prize.Rank, prize));
        }
        ShowList(DrawGachaPrizeScrollListElement, rows_.Count, RowWidth, RowHeight, area: 164);
    }

    /// <summary>In thousandths of a percent.</summary>
    private int GetChance(int rank) =>
        GachaSystem.GetDuringGachaData(kind_)?.GetNumOfOccurrence() is { } chances && (uint)(rank - GachaPrize.RANK_D) < (uint)chances.Length
        ? chances[rank - GachaPrize.RANK_D] : 0;

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("<0>出現一覧", GachaPrize.GetTypeName((GachaType)kind_)), WINDOW_FLAG_CLOSE);
        g.DrawString2(LT("下記リストから抽選で出現"), winW_ / 2, 31, Graphics.ANCHOR_CENTER, AppData.ColorBrown);
        Lib.FillBox(g, 11, 47, 213, 166, prizePanel_);
        DrawScrollList(g, 12, 48);
    }

    private void DrawGachaPrizeScrollListElement(Graphics g, int index, int x, int y)
    {
        (int rank, GachaPrize? row) = rows_[index];
        const int leftMiddle = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE;
        if (row is { } prize)
        {
            // Only buildings show how many come with one prize.
            string count = prize.DataType == (int)DataTypes.MapChip ? "  " + LT("<0>個", GachaSystem.GetPrizeEarnNum(prize.DataType, prize.DataId)) : "";
            g.DrawString2(prize.GetName() + count, x + 9, y + 9, leftMiddle, Lib.BLACK);
            return;
        }
        // The chance is 0 when there is no draw data for the kind or the rank lies outside its
        // table; the heading is then centred, without a percentage.
        int chance = GetChance(rank);
        string title = LT("<0> ランク", GachaPrize.RANK_ALPHABETS[rank]);
        Lib.FillBox(g, x + 1, y + 1, 209, 15, rankPanel_);
        if (chance <= 0)
        {
            g.DrawString2(title, x + 105, y + 9, Centre, Lib.WHITE);
            return;
        }
        g.DrawString2(title, x + 41, y + 9, leftMiddle, Lib.WHITE);
        // A chance of 1500 makes 1.5 percent.
        g.DrawString2(LT("確率<0>%", AppData.Decimal(chance / 1000f, 3)), x + 123, y + 9, leftMiddle, Lib.WHITE);
    }
}
