/*
 * Writes a team to bytes and builds it again as entities in another world. UploadSerialize writes
 * the version, the leader's index, the member count, each member through WriteMember, and last the
 * id and level of the equipment worn. The constructor reads the same sequence, checks it through
 * Require and ReadMember, and only then lets Create make the entities. Nothing in the bytes marks
 * where a field begins, so a change to the order or size of a field must be made on both sides.
 */
namespace model.battle;

// Teams are sent to other players as bytes, with the levels that their equipment has in their own player's game.
public partial struct TeamMember
{
    public const int DATA_VERSION = 100;
    /// <summary>Added to the ids of monsters, to tell them from jobs.</summary>
    public const int MONSTER_DATA_ID_OFFSET = 10000;

    /// <summary>
    /// Stands for an empty skill slot, for the gender of a monster and for each of a monster's
    /// equipment slots.
    /// </summary>
    private const int None = -1;
    /// <summary>No member takes fewer bytes.</summary>
    private const int MinMemberSize = 30;

    /// <summary>
    /// Count is the number of slots; either list may be null or shorter than that, and SetSkills
    /// fills it up.
    /// </summary>
    private sealed record SkillSlots(int Count, List<int>? DataIds, List<int>? Levels);

    /// <param name="Kind">The id of a job, or that of a monster plus MONSTER_DATA_ID_OFFSET.</param>
    private sealed record MemberData(int Kind, int Gender, int[] Equips, ParamSet Parameters, SkillSlots? Skills);

    /// <summary>Brings another player's team into a world. Fails on bytes that no game can have written.</summary>
    /// <param name="isDraft">Whether the members are only to be shown.</param>
    public TeamMember(World world, byte[] teamData, bool isDraft) : this(null!, [])
    {
        var stream = new ByteArrayInputStream(teamData);
        // The version is read only to move past it; its value decides nothing here.
        StreamUtil.ReadInt(stream);
        int leaderIndex = StreamUtil.ReadInt(stream);
        int count = StreamUtil.ReadInt(stream);
        // Checked before the array is made, so that a wild count can't ask for a huge one: 300
        // bytes allow at most 10 members.
        Require(count > 0 && count <= teamData.Length / MinMemberSize);
        // Members are first read into plain records, so an exception while reading leaves no
        // half-built team in the world.
        var members = new MemberData[count];
        for (int i = 0; i < count; i++) members[i] = ReadMember(stream);
        int equipsNum = StreamUtil.ReadInt(stream);
        for (int i = 0; i < equipsNum; i++)
        {
            (int id, int level) = (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream));
            // The cast turns a negative id into a huge number, so one comparison covers both ends;
            // unknown ids are skipped. The level goes into the shared equipment table, where the
            // next team that lists the same equipment overwrites it.
            if ((uint)id < (uint)Data.equipData.Length) Data.equipData[id].pvpOpponentEquipLevel = level;
        }
        Entities = Array.ConvertAll(members, member => Create(world, member, isDraft));
        // An index out of range falls back to the first member, who exists because count is above
        // 0.
        Leader = Entities[(uint)leaderIndex < (uint)count ? leaderIndex : 0];
    }

    private static void Require(bool isPossible)
    {
        if (!isPossible) throw new InvalidDataException("Impossible team data.");
    }

    private static MemberData ReadMember(InputStream stream)
    {
        (int kind, int gender) = (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream));
        bool isMonster = kind >= MONSTER_DATA_ID_OFFSET;
        // With the offset of 10000, kind 10003 is row 3 of the monsters, while kind 3 is job 3.
        // Gender is checked for jobs only, as monsters are sent with -1.
        Require(isMonster
            ? kind - MONSTER_DATA_ID_OFFSET < Data.monsterData.Length
            : (uint)kind < (uint)Data.jobData.Length && gender is 0 or 1);
        // Monsters have these slots in the stream too, so they must be read even though Create
        // ignores them.
        int[] equips = new int[EquipComponent.SLOT_END];
        for (int slot = 0; slot < equips.Length; slot++) equips[slot] = StreamUtil.ReadInt(stream);
        var parameters = new ParamSet();
        parameters.Deserialize(stream);
        SkillSlots? skills = null;
        if (StreamUtil.ReadBoolean(stream))
        {
            skills = new SkillSlots(StreamUtil.ReadByte(stream), StreamUtil2.ReadIntList(stream), StreamUtil2.ReadIntList(stream));
            // A missing list passes, because null is not equal to false; an id of -1 passes as an
            // empty slot.
            Require(skills.DataIds?.TrueForAll(id => id == None || (uint)id < (uint)Data.skillData.Length) != false);
        }
        return new MemberData(kind, gender, equips, parameters, skills);
    }

    private static Entity Create(World world, MemberData member, bool isDraft)
    {
        bool isMonster = member.Kind >= MONSTER_DATA_ID_OFFSET;
        Entity entity = isMonster
            ? world.CreateEnemyMonster(0, 0, 0, Direction.UP, member.Kind - MONSTER_DATA_ID_OFFSET, enemybase: null, 1, 1, maxLevel: Define.MAX_MONSTER_LEVEL,
            isDraft: isDraft)
            : world.CreateHuman(0, 0, 0, Direction.UP, member.Kind, member.Gender, isDraft: isDraft, isAlly: false);
        // An empty set is not taken over, so the entity keeps the parameters it was created with.
        if (member.Parameters.count > 0) entity.parameter.paramSet = member.Parameters;
        if (member.Skills is { } skills) SetSkills(entity, skills);
        if (isMonster) return entity;
        for (int slot = 0; slot < member.Equips.Length; slot++)
            entity.equip.SetEquipData(slot, member.Equips[slot], updStock: false);
        // The images follow the equipment, so they are changed only after the slots are filled.
        AISystem.ChangeWeaponImage(entity, entity.equip.weapon);
        AISystem.ChangeShieldImage(entity, entity.equip.shield);
        return entity;
    }

    /// <summary>Slots for which nothing was sent are empty.</summary>
    private static void SetSkills(Entity entity, SkillSlots skills)
    {
        // With 3 slots and the ids [5], the ids become [5, -1, -1] and the levels are filled up to
        // three. Ids beyond the slot count are kept.
        List<int> ids = skills.DataIds ?? [], levels = skills.Levels ?? [];
        while (ids.Count < skills.Count) ids.Add(None);
        while (levels.Count < ids.Count) levels.Add(skill.InvocationLevel.Normal);
        if (!entity.hasSkill)
        {
            entity.AddSkill(skills.Count, ids, levels, []);
            return;
        }
        (entity.skill.maxSlotNum, entity.skill.dataIds, entity.skill.invocationLevels) = (skills.Count, ids, levels);
    }

    public readonly byte[] UploadSerialize()
    {
        var stream = new ByteArrayOutputStream();
        Entity leader = Leader;
        StreamUtil.WriteInt(stream, DATA_VERSION);
        // FindIndex gives -1 if the leader is not among the members; the first member is then sent
        // as leader.
        StreamUtil.WriteInt(stream, Math.Max(Array.FindIndex(Entities, member => member.id == leader.id), 0));
        StreamUtil.WriteInt(stream, Entities.Length);
        foreach (Entity member in Entities) WriteMember(stream, member);
        // Equipment worn by several members is sent once, since its level belongs to the equipment
        // and not to the wearer.
        EquipData[] equips = [.. Entities.Where(member => member.hasEquip).SelectMany(member => member.equip.EnumerateEquip()).Distinct()];
        StreamUtil.WriteInt(stream, equips.Length);
        foreach (EquipData equip in equips)
        {
            StreamUtil.WriteInt(stream, equip.id);
            StreamUtil.WriteInt(stream, equip.level);
        }
        return stream.ToByteArray();
    }

    private static void WriteMember(OutputStream stream, Entity member)
    {
        if (member.hasHuman)
        {
            StreamUtil.WriteInt(stream, member.human.jobId);
            StreamUtil.WriteInt(stream, member.human.gender);
        }
        else
        {
            StreamUtil.WriteInt(stream, member.monster.dataId + MONSTER_DATA_ID_OFFSET);
            StreamUtil.WriteInt(stream, None);
        }
        // Each member takes the same number of slots, so the reader needs no case for monsters.
        for (int slot = 0; slot < EquipComponent.SLOT_END; slot++)
            StreamUtil.WriteInt(stream, member.hasHuman ? member.equip.dataIds[slot] : None);
        member.parameter.paramSet.Serialize(stream);
        StreamUtil.WriteBoolean(stream, member.hasSkill);
        // The flag just written tells ReadMember that no skill data follows.
        if (!member.hasSkill) return;
        StreamUtil.WriteByte(stream, member.skill.maxSlotNum);
        StreamUtil2.WriteIntList(stream, member.skill.dataIds);
        StreamUtil2.WriteIntList(stream, member.skill.invocationLevels);
    }
}
