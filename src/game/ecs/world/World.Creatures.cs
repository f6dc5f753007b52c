using lumet.tarn.ai;

namespace lumet.tarn.ecs;

// Creates people and monsters.
public sealed partial class World
{
    /// <summary>World units per cell for whoever moves freely.</summary>
    private const int CellSize = 24;

    private const int NameTries = 8;

    /// <summary>
    /// Makes up a name that nobody in this world has yet, as long as there are enough. While there are few people, they don't
    /// share a first or last name either.
    /// </summary>
    private string GenerateFreeName(int gender)
    {
        (string best, int fewest) = ("", int.MaxValue);
        for (int i = 0; i < NameTries && fewest > 0; i++)
        {
            string name = NameData.GenerateName(gender);
            int alike = CountAlike(name, fewest);
            if (alike < fewest) (best, fewest) = (name, alike);
        }
        return best;
    }

    /// <summary>
    /// How many people have the first or the last name in common with this full name, counted up to a limit. When somebody has
    /// the very same full name, the answer is higher than any count.
    /// </summary>
    private int CountAlike(string name, int limit)
    {
        int first = name.IndexOf(' '), last = name.LastIndexOf(' ');
        int count = 0;
        foreach (Entity human in GetSubSet(ComponentType.Human).entities)
        {
            if (human is not { isDestroyed: false, hasHuman: true }) continue;
            string other = human.human.name;
            if (other == name) return int.MaxValue - 1;
            if (first < 0 || !other.AsSpan().StartsWith(name.AsSpan(0, first + 1)) && !other.AsSpan().EndsWith(name.AsSpan(last))) continue;
            if (++count >= limit) return count;
        }
        return count;
    }

    /// <param name="dir">Has no effect: everybody starts facing up.</param>
    /// <param name="flag">Bit 128 gives the looks of a prisoner. The flags themselves aren't set: the caller does that.</param>
    /// <param name="townEntity">The town whose rank decides the first levels.</param>
    /// <param name="initParamLevels">Of each ability the id, the level and the highest level, for somebody who doesn't start with the usual ones.</param>
    public Entity CreateHuman(
        float x, float y, float z, int dir, int jobId, int gender, int flag = 0, Entity? townEntity = null, bool isDraft = false,
        bool isAdventurer = false, int level = -1, bool isAlly = true, int[][]? initParamLevels = null, int initPotentialLevel = 1)
    {
        JobData job = Data.jobData[jobId];
        EquipData weapon = isAdventurer ? Data.equipData[job.weapon]
            : FirstEquip(equip => equip.category == EquipData.CATEGORY_WEAPON
                && equip.Check(job.type == JobData.TYPE_TOURIST ? EquipData.FLAG_EMPTY : EquipData.FLAG_INIT_EQUIP));
        EquipData shield = isAdventurer ? Data.equipData[job.shield] : FirstInit(EquipData.TYPE_SHIELD);
        EquipData head = FirstInit(EquipData.TYPE_HEAD);
        EquipData body = FirstInit(EquipData.TYPE_BODY);
        EquipData accessory = FirstInit(EquipData.TYPE_ACCESSORY);

        bool isPow = (flag & HumanComponent.FLAG_POW) != 0;
        int bodyImg = isPow ? 1 : job.imgBodys[gender];
        int extraImg = isPow ? 6 : -1;
        int footImg = job.imgFoots[gender];
        int headImg = job.imgHeads[gender];
        int handImg = job.imgHands[gender];
        // "parts" has a picture for each IMG constant, "front" and "back" have one for each layer as seen from that side. −2 is no picture.
        int[] parts =
            [0, bodyImg, footImg, -2, headImg, -1, extraImg, -2, -2, -2, handImg, weapon.img, shield.img, -2, -2, -2, -2];
        int[] front =
            [0, weapon.img, bodyImg, footImg, -2, handImg, headImg, -1, extraImg, -2, -2, -2, handImg, shield.img];
        int[] back =
            [0, shield.img, bodyImg, footImg, -2, handImg, headImg, -1, extraImg, -2, -2, -2, weapon.img, handImg];

        var skills = new List<int>();
        for (int i = 0; i < job.slotsNum; i++) skills.Add(i < job.skills.Length ? job.skills[i] : -1);

        Entity entity = CreateFree(x, y, z, isDraft)
            .AddDepth(0, 20)
            .AddImage(front, HumanResourceSet.FRONT_RES_IDS[0])
            .AddSeb(AppData.RSRES_CHARA, ResChara.ArmedWalk + Direction.RIGHT, 0, layer: -1)
            .AddSpeed(0, 0, 0)
            .AddAnimation(1, backupBehavior: -1)
            .AddDirection(Direction.UP)
            .AddHuman(
                HumanResourceSet.FRONT_RES_IDS[0], front, HumanResourceSet.BACK_RES_IDS[0], back, GenerateFreeName(gender),
                jobId, gender, 0, imgIds: parts)
            .AddAI(HumanComponent.STATE_WANDER)
            .AddParameter(CreateHumanParams(job, townEntity, isAdventurer, level, isAlly, initParamLevels, initPotentialLevel), null)
            .AddEquip([weapon.id, shield.id, head.id, body.id, accessory.id])
            .AddSkill(job.slotsNum, skills, null, null);
        Param.Full(entity, Param.HP);
        Param.Full(entity, Param.MP);
        Param.Full(entity, Param.Energy);
        AISystem.ChangeState(entity, HumanComponent.STATE_WANDER, 0);
        return isAlly ? entity.AddAlly() : entity;
    }

    public Entity CreateEnemyMonster(
        float x, float y, float z, int dir, int monsterId, Entity? enemybase, int rank, int level, int maxLevel, int flag = 0,
        int areaIndexX = 0, int areaIndexY = 0, bool isDraft = false) =>
        CreateMonster(x, y, z, dir, monsterId, rank, level, maxLevel, flag, isDraft).AddEnemy(enemybase, areaIndexX, areaIndexY);

    public Entity CreateAllyMonster(
        float x, float y, float z, int dir, int monsterId, int rank, int level, int maxLevel, int flag = 0, bool isDraft = false) =>
        CreateMonster(x, y, z, dir, monsterId, rank, level, maxLevel, flag, isDraft).AddAlly();

    /// <param name="feed">The feed at which the animal has appeared, if any.</param>
    /// <param name="areaIndexX">Has no effect, nor has <paramref name="areaIndexY"/>: animals belong to no area.</param>
    public Entity CreateAnimal(
        float x, float y, float z, int dir, int monsterId, Entity? feed, int rank, int level, int maxLevel, int flag,
        int areaIndexX, int areaIndexY, bool isDraft)
    {
        Entity entity = CreateMonster(x, y, z, dir, monsterId, rank, level, maxLevel, flag, isDraft);
        if (feed.IsAlive()) entity.ai.bl[BKL.BIRTH_FEED_ENTITY_ID] = feed.id;
        return entity;
    }

    private Entity CreateMonster(
        float x, float y, float z, int dir, int monsterId, int rank, int level, int maxLevel, int flag, bool isDraft)
    {
        MonsterData data = Data.monsterData[monsterId];
        Entity entity = CreateFree(x, y, z, isDraft);
        var birthplace = new BlackboardInt
        {
            [BKI.BIRTHPLACE_XI] = entity.cell.xi,
            [BKI.BIRTHPLACE_YI] = entity.cell.yi,
        };
        return entity
            .AddDepth(0, 10)
            .AddImage([data.size, data.img], null)
            .AddSeb(AppData.RSRES_MONSTER, GetWalk(data) + dir, 0, layer: -1)
            .AddSpeed(0, 0, 0)
            .AddAnimation(1, backupBehavior: -1)
            .AddDirection(dir)
            .AddMonster(data.id, rank, level, maxLevel, 0, 0, flag)
            .AddAI(MonsterComponent.STATE_NONE, bi: birthplace)
            .AddParameter(Param.Create(data, level), null)
            .AddSkill(1, [data.skillId], null, null);
    }

    private static int GetWalk(MonsterData data) => data.size == MonsterData.SIZE_XL ? ResMonster.MonsterWalkXl : ResMonster.MonsterWalk;

    /// <summary>Turns a monster into one of another kind, as if it had been created so.</summary>
    public static void Replace(Entity monster, MonsterData data, int level)
    {
        (monster.monster.dataId, monster.monster.level) = (data.id, level);
        monster.image.texIds = [data.size, data.img];
        monster.seb.id = GetWalk(data) + monster.direction.dir;
        monster.skill.dataIds = [data.skillId];
        MonsterSystem.UpdateMonsterParameter(monster);
    }

    private Entity CreateFree(float x, float y, float z, bool isDraft) =>
        CreateEntity(EntityType.Base, isDraft).AddPosition(x, y, z).AddCell((int)x / CellSize, (int)z / CellSize);

    private static ParamSet CreateHumanParams(
        JobData job, Entity? town, bool isAdventurer, int level, bool isAlly, int[][]? initParamLevels, int initPotentialLevel)
    {
        if (isAdventurer) return Param.CreateAdventurerParamSet(job, level);
        Parameter? rank = town?.parameter[Param.Rank];
        ParamSet set = initParamLevels != null
            ? Param.Create(job, initParamLevels, initPotentialLevel)
            : Param.Create(job, rank?.value ?? 1, rank?.maxValue ?? 1, initPotentialLevel);
        if (isAlly) ValuableSystem.AddBonuses(set);
        return set;
    }

    private static EquipData FirstInit(int type) => FirstEquip(equip => equip.type == type && equip.Check(EquipData.FLAG_INIT_EQUIP));

    private static EquipData FirstEquip(Predicate<EquipData> match)
    {
        foreach (EquipData? equip in Data.equipData)
            if (equip != null && match(equip)) return equip;
        throw new InvalidOperationException("The equipment table lacks a piece that everybody starts with.");
    }
}
