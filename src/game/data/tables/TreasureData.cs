namespace data;

/// <summary>A treasure chest and the chances of what is in it.</summary>
public sealed partial class TreasureData : BaseData, IName
{
    /// <summary>A word for the kind of thing in a chest, by the number of its table.</summary>
    public static readonly Dictionary<int, string> DATA_TYPE_NAME_TABLE = new()
    {
        [(int)DataTypes.Equip] = "装備",
        [(int)DataTypes.MapChip] = "施設",
        [(int)DataTypes.Valuable] = "",
        [(int)DataTypes.Skill] = "技",
        [(int)DataTypes.Job] = "職業",
    };

    /// <summary>For each table, the effect that the map shows when something from that table is taken out of a chest. Items have no such effect.</summary>
    public static readonly Dictionary<int, int> EFFECT_TYPE_TABLE = new()
    {
        [(int)DataTypes.Equip] = 9,
        [(int)DataTypes.MapChip] = 10,
        [(int)DataTypes.Valuable] = 14,
        [(int)DataTypes.Skill] = 16,
        [(int)DataTypes.Job] = 20,
    };

    private readonly List<TreasureChance> treasureChanceList_ = [];

    public bool isSpecial => Check(FLAG_SPECIAL);

    /// <summary>In the order in which the contents come out.</summary>
    public List<TreasureChance> treasureChanceList => treasureChanceList_;

    public override void NewGame()
    {
        treasureChanceList_.Clear();
        AddChance(DataTypes.Equip, equipId1, equipRate1, equipNum1, equipNum1);
        AddChance(DataTypes.Equip, equipId2, equipRate2, equipNum2, equipNum2);
        AddChance(DataTypes.Equip, equipId3, equipRate3, equipNum3, equipNum3);
        AddChance(DataTypes.Item, itemId1, itemRate1, minItemNum1, maxItemNum1);
        AddChance(DataTypes.Item, itemId2, itemRate2, minItemNum2, maxItemNum2);
        AddChance(DataTypes.Item, itemId3, itemRate3, minItemNum3, maxItemNum3);
        AddChance(DataTypes.MapChip, furnitureId, furnitureRate, furnitureNum, furnitureNum);
        AddChance(DataTypes.Valuable, valuableId, valuableRate, valuableNum, valuableNum);
        AddChance(DataTypes.Skill, skillId, skillRate, skillNum, skillNum);
        AddChance(DataTypes.Job, jobId, jobRate, jobNum, jobNum);
    }

    /// <summary>What a chest of this kind holds this time, in the order in which it comes out.</summary>
    public Queue<TreasureResult> LotContents()
    {
        var contents = new Queue<TreasureResult>();
        foreach (TreasureChance chance in treasureChanceList_)
            if (Random.Hits(chance.Rate)) contents.Enqueue(new TreasureResult(chance.Info, Random.Rand(chance.MinNum, chance.MaxNum)));
        return contents;
    }

    private void AddChance(DataTypes type, int dataId, int rate, int minNum, int maxNum)
    {
        if (dataId != -1)
            treasureChanceList_.Add(new TreasureChance(new TreasureInfo((int)type, dataId), rate, minNum, maxNum));
    }

    /// <summary>A row of any table.</summary>
    public sealed class TreasureInfo(int dataType, int dataId) : ISerializable
    {
        public int DataType = dataType;
        public int DataId = dataId;

        public TreasureInfo() : this(0, 0)
        {
        }

        public void Serialize(OutputStream stream)
        {
            StreamUtil.WriteInt(stream, DataType);
            StreamUtil.WriteInt(stream, DataId);
        }

        public void Deserialize(InputStream stream)
        {
            DataType = StreamUtil.ReadInt(stream);
            DataId = StreamUtil.ReadInt(stream);
        }
    }

    /// <summary>A possible content, with its chance in percent.</summary>
    public struct TreasureChance(TreasureInfo info, int rate, int minNum, int maxNum)
    {
        public TreasureInfo Info = info;
        public int Rate = rate;
        public int MinNum = minNum;
        public int MaxNum = maxNum;
    }

    /// <summary>What somebody found in a chest.</summary>
    public sealed class TreasureResult(TreasureInfo info, int num) : ISerializable
    {
        public TreasureInfo Info = info;
        public int Num = num;

        public TreasureResult() : this(new TreasureInfo(), 0)
        {
        }

        public void Serialize(OutputStream stream)
        {
            Info.Serialize(stream);
            StreamUtil.WriteInt(stream, Num);
        }

        public void Deserialize(InputStream stream)
        {
            Info = new TreasureInfo();
            Info.Deserialize(stream);
            Num = StreamUtil.ReadInt(stream);
        }
    }
}
