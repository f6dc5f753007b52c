/*
 * Keeps allied monsters off the map as records and turns them back into entities on demand.
 * AddMonsterToFarmAndDestroy stores a monster's components under its map id, and
 * MakeTemplateEntity builds a draft entity from such a record for menus, with that id in
 * farmManageNum. Menus change the draft, so UpdateMonsterFromFarm has to write the changes back
 * into the list. To bring a monster back, a caller uses RestoreMonsterEntity and then
 * RemoveMonsterFromFarm with the same draft. The list is saved with the system, while the capacity
 * figures live in the save's ints.
 */
namespace ecs;

// The monster farm. Menus see its monsters as entities that stand nowhere.
public sealed partial class MonsterSystem
{
    /// <summary>
    /// Handed to SaveHolds on loading; if that answers false, no skill flag is read for the
    /// records.
    /// </summary>
    private const int SkillsSince = 139;

    private readonly List<MonsterInFarm> monstersInFarm = [];

    public int farmMaxCapacity => Define.MONSTER_FARM_MAX + apdat_.save.ints![AppData.SAVEI_MONSTER_FARM_EXPANDED_CAPACITY];

    public int monstersNumInFarm => monstersInFarm.Count;

    /// <summary>
    /// Stops at zero when the list is longer than the capacity, so that TellWhoLeaves, which
    /// subtracts this figure, doesn't count extra monsters as leaving.
    /// </summary>
    public int freeCapacity => Math.Max(farmMaxCapacity - monstersNumInFarm, 0);

    public bool isMonsterFarmFull => monstersNumInFarm >= farmMaxCapacity;

    /// <summary>True as soon as a farm stands, and for ever once it has been opened.</summary>
    public bool isMonsterFarmAvailable => apdat_.CheckStartFlag(AppData.StartFlag.MonsterFarm)
        || world_.GetSystem<FacilitySystem>().GetFacilityList().Any(e => e is { isDestroyed: false, hasConstruction: false, mapChip.data.IsMonterFarm: true });

    public bool CanExpandMonsterFarmMaxCapacity =>
        apdat_.save.ints![AppData.SAVEI_MONSTER_FARM_EXPANSION_COUNT] < Define.MONSTER_FARM_MAX_NUM_OF_EXPANSION;

    /// <summary>
    /// Counts the expansion and adds its places in two separate saved figures. They must change
    /// together, as the first limits further expansions and the second feeds farmMaxCapacity.
    /// </summary>
    public bool ExpandMonsterFarmMaxCapacity()
    {
        if (!CanExpandMonsterFarmMaxCapacity) return false;
        apdat_.save.ints![AppData.SAVEI_MONSTER_FARM_EXPANSION_COUNT]++;
        apdat_.save.ints[AppData.SAVEI_MONSTER_FARM_EXPANDED_CAPACITY] += Define.MONSTER_FARM_ADDITIONAL_NUM_PER_EXPANSION;
        return true;
    }

    public List<Entity> GetMonstersInFarm() => monstersInFarm.ConvertAll(MakeTemplateEntity);

    public Entity MakeTemplateEntity(MonsterInFarm record)
    {
        MonsterComponent monster = record.monsterCmp;
        Entity template = world_.CreateEntity(EntityType.Base, isDraft: true)
            .AddMonster(monster.dataId, monster.rank, monster.level, monster.maxLevel, monster.elpasedFrames, monster.exp, monster.flag)
            .AddParameter(record.parameterCmp.paramSet, null);
        if (record.skillCmp is { } skills)
            template.AddSkill(skills.maxSlotNum, skills.dataIds, skills.invocationLevels, skills.invokingSkills);
        // The draft is an entity of its own, so the record's id travels in farmManageNum. Removing
        // and updating find the record by this number, not by the draft's id.
        template.monster.farmManageNum = record.entityId;
        return template;
    }

    /// <summary>Takes a monster into the farm and destroys its entity on the map. One that lives in no building must be destroyed by the caller.</summary>
    public bool AddMonsterToFarmAndDestroy(Entity monster)
    {
        // Refuses a full farm or an id that is stored already, before anything has changed, so the
        // monster stays as it was on false.
        if (isMonsterFarmFull || monstersInFarm.Exists(record => record.entityId == monster.id)) return false;
        monstersInFarm.Add(new MonsterInFarm(monster.id, monster.monster, monster.parameter, monster.hasSkill ? monster.skill : null));
        // GetHome reads the AI's data, hence the check for an AI first. Without a living home the
        // entity remains, which is why Buy destroys it afterwards.
        if (monster.hasAI && GetHome(monster) is { } home)
        {
            home.facility.UnassignStaff(monster);
            CellSystem.DestroyChild(home, monster);
        }
        return true;
    }

    /// <summary>Lets a monster of the farm go for ever.</summary>
    public void Release(Entity monster)
    {
        // The record goes first, since finding it needs the farmManageNum of the entity that is
        // destroyed next.
        RemoveMonsterFromFarm(monster);
        monster.Destroy();
    }

    public void RemoveMonsterFromFarm(Entity monster) => monstersInFarm.RemoveAll(record => record.entityId == monster.monster.farmManageNum);

    /// <summary>Heals a monster of the farm.</summary>
    public void RecoverMonsterFromFarm(Entity farmMonster)
    {
        // Adds the whole maximum rather than the missing part, which is enough even from 0 HP. The
        // record is then replaced through UpdateMonsterFromFarm.
        Param.AddValue(farmMonster, Param.HP, Param.GetMaxValue(farmMonster, Param.HP));
        UpdateMonsterFromFarm(farmMonster);
    }

    /// <summary>Keeps what a menu has changed about a monster of the farm.</summary>
    public void UpdateMonsterFromFarm(Entity farmMonster)
    {
        long id = farmMonster.monster.farmManageNum;
        int index = monstersInFarm.FindIndex(record => record.entityId == id);
        // An id that is no longer in the list gives -1 and nothing is stored, so an outdated draft
        // can't bring a released monster back.
        if (index >= 0)
            monstersInFarm[index] = new MonsterInFarm(
                id, farmMonster.monster, farmMonster.parameter, farmMonster.hasSkill ? farmMonster.skill : null);
    }

    /// <summary>Brings a monster back onto the map. Its record is for the caller to remove.</summary>
    public Entity RestoreMonsterEntity(Entity farmMonster, Entity? room)
    {
        // Creates a new entity from the template's rank and levels, at the room's position or at
        // 0, 0, 0 without a room. The farm's record is still there afterwards, so a caller that
        // forgets to remove it would have the monster twice.
        MonsterComponent template = farmMonster.monster;
        PositionComponent? place = room?.position;
        Entity monster = world_.CreateAllyMonster(
            place?.x ?? 0, place?.y ?? 0, place?.z ?? 0, Direction.RIGHT, template.dataId, template.rank, template.level, template.maxLevel);
        // Creation takes no experience and no wounds, so both are carried over here. Of the
        // parameters, HP alone is copied.
        monster.monster.exp = template.exp;
        Param.SetValue(monster, Param.HP, Param.GetValue(farmMonster, Param.HP), force: false);
        if (farmMonster.hasSkill)
        {
            SkillComponent skills = farmMonster.skill;
            monster.skill.maxSlotNum = skills.maxSlotNum;
            // The spreads make new collections, so later changes to the monster's skills don't
            // reach those of the template.
            monster.skill.dataIds = [.. skills.dataIds];
            monster.skill.invocationLevels = [.. skills.invocationLevels];
            monster.skill.invokingSkills = [.. skills.invokingSkills];
        }
        if (room.IsAlive()) MoveIn(monster, room);
        AISystem.ChangeState(monster, MonsterComponent.STATE_IDLE, 0);
        return monster;
    }

    /// <summary>Gives a monster a building to live in.</summary>
    internal static void MoveIn(Entity monster, Entity room)
    {
        // A home is recorded in three places: the facility's staff, the id in the AI's data that
        // GetHome reads, and the room's children in the cell system. Leaving one out would make
        // lookups disagree about where the monster lives.
        room.facility.AssignStaff(monster);
        monster.ai.bl[BKL.ALLY_MONSTER_ASSIGNED_FACILITY_ENTITY_ID] = room.id;
        CellSystem.AddChild(room, monster);
    }

    /// <summary>
    /// Writes the count and then each record as id, monster, parameters, skill flag and optional
    /// skills. DeserializeExtra reads in exactly this order, so both must change together.
    /// </summary>
    public override void SerializeExtra(OutputStream stream)
    {
        base.SerializeExtra(stream);
        StreamUtil.WriteInt(stream, monstersInFarm.Count);
        foreach (MonsterInFarm record in monstersInFarm)
        {
            StreamUtil.WriteLong(stream, record.entityId);
            record.monsterCmp.Serialize(stream);
            record.parameterCmp.Serialize(stream);
            StreamUtil.WriteBoolean(stream, record.skillCmp != null);
            record.skillCmp?.Serialize(stream);
        }
    }

    public override void DeserializeExtra(InputStream stream)
    {
        base.DeserializeExtra(stream);
        // Loading replaces the list; without this, records from before would stay beside the
        // loaded ones.
        monstersInFarm.Clear();
        bool hasSkills = apdat_.SaveHolds(SkillsSince);
        for (int count = EntityUtil.ReadCount(stream); count > 0; count--)
        {
            long id = StreamUtil.ReadLong(stream);
            var monster = new MonsterComponent();
            monster.Deserialize(stream);
            var parameters = new ParameterComponent();
            parameters.Deserialize(stream);
            SkillComponent? skills = null;
            // The flag is read only if the save has one. Reading it from a save without it would
            // shift everything that follows in the stream.
            if (hasSkills && StreamUtil.ReadBoolean(stream))
            {
                skills = new SkillComponent();
                skills.Deserialize(stream);
            }
            monstersInFarm.Add(new MonsterInFarm(id, monster, parameters, skills));
        }
    }

    // Offered, but not used by this game.

    public bool hasMonsterFarmVacancy => !isMonsterFarmFull;
}
