using System.Globalization;

namespace data;

/// <summary>Something to study at a laboratory, level by level.</summary>
public sealed partial class ResearchData : BaseData
{
    private int level_;
    [NotSerialized] private string name_ = "";
    [NotSerialized] private string findTermText_ = "";
    /// <summary>At most two costs, each as [point type, amount at the first level, amount at the highest].</summary>
    [NotSerialized] private int[][] costTable_ = [];

    public int level => level_;

    public string name => name_;

    public string findTermText => findTermText_;

    public bool infiniteResearch => researchMax == -1;

    /// <summary>False at the highest level.</summary>
    public bool LevelUp()
    {
        if (level_ >= maxLevel) return false;
        level_++;
        return true;
    }

    /// <summary>
    /// Gathers the costs from the table's columns. The first column is for point type 1, as nothing is studied for glints, which
    /// are type 0.
    /// </summary>
    public void UpdateCosts()
    {
        var table = new List<int[]>(2);
        for (int i = 0; i < minCosts.Length && table.Count < 2; i++)
            if (minCosts[i] > 0 || maxCosts[i] > 0) table.Add([i + 1, minCosts[i], maxCosts[i]]);
        costTable_ = [.. table];
    }

    public int GetFirstCostType() => GetCostType(0);

    public int GetSecondCostType() => GetCostType(1);

    /// <summary>-1 when there is no such cost.</summary>
    public int GetCostType(int index) => (uint)index < (uint)costTable_.Length ? costTable_[index][COST_TYPE_INDEX] : -1;

    public int GetCost(int index) =>
        (uint)index < (uint)costTable_.Length ? Ease(costTable_[index][MIN_COST_NUM_INDEX], costTable_[index][MAX_COST_NUM_INDEX]) : -1;

    public int GetTimeSeconds()
    {
        int cut = ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_TIME_CUT_DOWN);
        return Math.Max((100 - cut) * Ease(minTimeSeconds, maxTimeSeconds) / 100, 1);
    }

    public long GetTimeMillis() => GetTimeSeconds() * 1000;

    private int Ease(int min, int max) => Graph.Easing(min, max, maxLevel - 1, level_ - 1);

    public override void NewGame()
    {
        name_ = Language.LT("<0> 研究", nameText);
        findTermText_ = Language.LT(findTermTextBase, string.Create(CultureInfo.InvariantCulture,
            $"{findTermTextItemName1}\t{findTermTextItemNum1}\t{findTermTextItemName2}\t{findTermTextItemNum2}"));
        if (Check(FLAG_INIT_FIND)) Find(true);
        level_ = minLevel;
        UpdateCosts();
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, level_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        level_ = StreamUtil.ReadInt(stream);
    }

    // Offered, but not used by this game.

    public int rebirthTimeMs => rebirthTimeSeconds * 1000;
}
