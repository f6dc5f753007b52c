namespace data;

public sealed partial class TerrainData
{
    public const int CATEGORY_TERRAIN = 0;
    public const int CATEGORY_NATURE = 1;
    public const int CATEGORY_DANGEON = 2;
    public const int CATEGORY_LOG_BRIDGE = 3;

    public const int FLAG_ANIMATION = 0x1;
    public const int FLAG_GROW_NATURE = 0x2;
    public const int FLAG_HUMAN = 0x4;

    /// <summary>Terrain kind (the number that areas, monsters and map chips compare with).</summary>
    public int type { get; set; }
    public int category { get; set; }
    /// <summary>Terrain row of what grows on this ground, or of the next stage of a field or wasteland; -1 none.</summary>
    public int natureId { get; set; }
    public int natureGroupId { get; set; }
    public int res { get; set; }
    public int img { get; set; }
    public int seb { get; set; }
    public int frame { get; set; }
    public int res2 { get; set; }
    /// <summary>Image of the shoes residents wear on it; -2 none.</summary>
    public int shoesImg { get; set; }
    /// <summary>The map chip that belongs to the row: a kind of ground, or the cave that can appear there; -1 for plants and rocks.</summary>
    public int dataId { get; set; }
    /// <summary>Equipment row of the tool a resident holds while gathering it; -1 none.</summary>
    public int weaponId { get; set; }
    /// <summary>Material in each pile that a harvest brings, indexed by material type; the types with an amount above 0 are the ones it yields.</summary>
    public int[] materialPoints { get; set; } = null!;
    /// <summary>Monster group living on it; -1 none.</summary>
    public int monsterGroupId { get; set; }
    /// <summary>Treasure group from which a harvest may bring chests; -1 none.</summary>
    public int dropGroupId { get; set; }
    /// <summary>If a harvest brings no chests: the chance in thousandths that it brings material.</summary>
    public int materialDropRate { get; set; }
    /// <summary>Chance in thousandths that a harvest brings chests of the drop group.</summary>
    public int itemDropRate { get; set; }
    /// <summary>Fewest chests or piles of material that a harvest brings.</summary>
    public int minDropNum { get; set; }
    public int maxDropNum { get; set; }
    /// <summary>Hit points of the chip while it is harvested.</summary>
    public int hp { get; set; }
    /// <summary>Chance in thousandths that this plant or rock appears when it's drawn from its group. Otherwise another one is drawn.</summary>
    public int appearRate { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        type = row.GetInt();
        category = row.GetInt();
        natureId = row.GetInt();
        natureGroupId = row.GetInt();
        res = row.GetInt();
        img = row.GetInt();
        seb = row.GetInt();
        frame = row.GetInt();
        res2 = row.GetInt();
        shoesImg = row.GetInt();
        dataId = row.GetInt();
        weaponId = row.GetInt();
        materialPoints = row.GetIntArray()!;
        monsterGroupId = row.GetInt();
        dropGroupId = row.GetInt();
        materialDropRate = row.GetInt();
        itemDropRate = row.GetInt();
        minDropNum = row.GetInt();
        maxDropNum = row.GetInt();
        hp = row.GetInt();
        appearRate = row.GetInt();
        flag = row.GetInt();
    }
}
