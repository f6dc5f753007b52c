/*
 * Holds the stock and craft count that kinds of goods share, capping additions at maxStock and
 * stopping subtractions at 0. The craft columns are filled by a subclass's Load and read through
 * ICraft. Saving both counters is left to the subclass.
 */
namespace data;

/// <summary>A row that residents make in a studio, and of which the realm owns a number of pieces.</summary>
public abstract class GoodsData : BaseData, IStock, ICraft
{
    protected int stock_;
    protected int craftCount_;

    public int craftTermStudioLevel { get; set; }
    public int craftTermIntelligence { get; set; }
    public int craftTimeSeconds { get; set; }

    public int stock => stock_;

    public virtual int maxStock => 999;

    public virtual void AddStock(int value) => stock_ = Math.Min(stock_ + value, maxStock);

    public virtual void SubStock(int value) => stock_ = Math.Max(stock_ - value, 0);

    public int CraftTimeSec => craftTimeSeconds;

    public int CraftTermStudioLevel => craftTermStudioLevel;

    public int CraftTermIntelligence => craftTermIntelligence;

    public abstract bool IsCraftable { get; }

    public bool IsCrafted => craftCount_ > 0;

    public void AddCraftCount(int value) => craftCount_ += value;

    /// <summary>
    /// Leaves stock_ alone; ItemData, for one, sets it in NewGame.
    /// </summary>
    public override void OnCreate()
    {
        base.OnCreate();
        craftCount_ = 0;
    }
}
