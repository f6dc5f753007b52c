namespace ecs;

// Which monster an egg becomes: each kind asks for one of the egg's four parameters to have grown far enough, but not too far.
public sealed partial class EggSystem
{
    public enum BornPossibility
    {
        Low = 0,
        Middle = 1,
        High = 2,
        None = 3,
    }

    public readonly record struct BornMonsterCandidate(int MonsterDataId, BornPossibility Possibility)
    {
        public int Rate => GetBornRate(Possibility);
    }


    /// <summary>The chance in percent that a monster with this possibility is drawn when it's tried. All are tried in turn until one is drawn.</summary>
    public static int GetBornRate(BornPossibility possibility) =>
        (uint)possibility < (uint)Define.BORN_RATES.Length ? Define.BORN_RATES[(int)possibility] : 0;

    public static int HatchCategoryToParamId(int hatchCategory) => Param.Offensive + hatchCategory;

    public static int GetEggHatchCategoryParameter(Entity egg, MonsterData monsterData) =>
        Param.GetValue(egg, HatchCategoryToParamId(monsterData.hatchCategory));

    public static bool CanBeCandidate(Entity egg, MonsterData monsterData) =>
        egg.egg.dataId == monsterData.eggId && GetEggHatchCategoryParameter(egg, monsterData) >= monsterData.minHatchBasis;

    public static BornPossibility DecideBornPossibility(Entity egg, MonsterData monsterData)
    {
        if (!CanBeCandidate(egg, monsterData)) return BornPossibility.None;
        int value = GetEggHatchCategoryParameter(egg, monsterData), min = monsterData.minHatchBasis, max = monsterData.maxHatchBasis;
        if (value > max) return BornPossibility.Low;
        int percent = Graph.Easing(0, 100, max - min, value - min);
        int[] thresholds = Define.BORN_POSSIBILITY_THRESHOLDS;
        return percent >= thresholds[1] ? BornPossibility.High : percent >= thresholds[0] ? BornPossibility.Middle : BornPossibility.Low;
    }

    /// <summary>The kinds of monsters that may hatch, those from the end of the table first.</summary>
    public static BornMonsterCandidate[] ChooseBornMonsterCandidates(Entity egg) =>
    [
        .. Data.monsterData.OrderByDescending(row => row.id).Select(row => new BornMonsterCandidate(row.id, DecideBornPossibility(egg, row)))
            .Where(candidate => candidate.Rate > 0),
    ];

    public static int LotBornMonster(Entity egg)
    {
        BornMonsterCandidate[] candidates = ChooseBornMonsterCandidates(egg);
        if (candidates.Length == 0) return Array.Find(Data.monsterData, row => row.eggId == egg.egg.dataId)?.id ?? 0;
        while (true)
            foreach (BornMonsterCandidate candidate in candidates)
                if (Random.Hits(candidate.Rate)) return candidate.MonsterDataId;
    }

    /// <summary>Lays an egg from the store into a basket or a room. It begins to grow, and it's settled what will hatch.</summary>
    public void Lay(Entity egg, Entity room)
    {
        if (egg.cell.parent is { } warehouse) PopEggFromWarehouse(warehouse, egg);
        egg.position.Set(room.position.x, room.position.y, room.position.z);
        CellSystem.AddChild(room, egg);
        egg.egg.hatchTimeMillis = AppData.GetTimeMillis() + Data.expData[egg.egg.rank].hatchTimeSeconds * 1000L;
        egg.egg.monsterDataId = LotBornMonster(egg);
        Log.Info("[タマゴ] 生まれるモンスター -> " + (egg.egg.monsterData?.name ?? "(未定)"));
    }

    /// <summary>The monster moves in where the egg lies. False while it isn't decided what the egg becomes.</summary>
    public bool Hatch(Entity egg, bool destroyEgg)
    {
        if (egg.egg.monsterDataId == -1) return false;
        PositionComponent position = egg.position;
        Entity monster = world_.CreateAllyMonster(
            position.x, position.y, position.z, Direction.RIGHT, egg.egg.monsterDataId, egg.egg.rank, egg.egg.level,
            MonsterSystem.CalcInitAllyMonsterMaxLevel(egg.egg.rank));
        ModifyAnimatinSystem.PopIn(monster);
        if (egg.cell.parent is { isDestroyed: false } home)
        {
            MonsterSystem.MoveIn(monster, home);
            if (destroyEgg) CellSystem.DestroyChild(home, egg);
        }
        AISystem.ChangeState(monster, MonsterComponent.STATE_IDLE, 0);
        apdat_.save.ints![AppData.SAVEI_HATCH_MONSTER_NUM]++;
        return true;
    }

    /// <summary>
    /// Whether the egg would raise the monster's highest level. That takes an egg of the monster's own kind, whose rank is below the monster's.
    /// </summary>
    public static bool CanMonsterMaxLevelUp(Entity egg, Entity monster) =>
        monster.monster.maxLevel < Define.MAX_MONSTER_LEVEL && egg.egg.dataId == monster.monster.data.eggId && egg.egg.rank < monster.monster.rank;

    public static string BornPossibilityToString(BornPossibility possibility) => possibility switch
    {
        >= BornPossibility.Low and <= BornPossibility.High => Language.LT(Define.BORN_POSSIBILITY_TEXT[(int)possibility].TrimStart()),
        _ => "??",
    };
}
