/*
 * Holds the looks, equipment, abilities and rank of a friend's character, builds an entity from
 * them and carries them through two byte formats. Serialize and Deserialize handle the player's
 * save, which includes id, name, rank and timestamp; UploadSerialize and DownloadDeserialize
 * handle the server's block, which leaves those four out. Both formats go through the same helpers
 * for looks and abilities, so a change to a helper changes both. The fields must be filled before
 * CreateHuman reads them; GetFriendCharaEntity keeps one such entity and builds it on demand.
 */
using system.friend;
using system.friend.ui;

namespace game.friend;

/// <summary>A friend's helper, as the friend last sent it, and how far that friend's realm has come.</summary>
public sealed class GameFriend : ISerializable
{
    /// <summary>The version of a friend's data in saves and on the server. Whoever reads the data ignores it so far.</summary>
    public const int DATA_VERSION = 100;

    /// <summary>
    /// LeadMinutes is 72 hours, the same lead that counts as full for the rest after a conquest.
    /// </summary>
    private const int Cell = 24, StateWandering = 2, LowestCost = 35, HighestCost = 150, LeadMinutes = 4320;

    public int friendId_ = -1;
    public string? name_ = "";
    /// <summary>The rank of the friend's best town.</summary>
    public int rank_;
    /// <summary>
    /// Both are indexes: the job picks the entry in Data.jobData, the gender picks the image within
    /// that job's arrays.
    /// </summary>
    public int jobId_, gender_;
    /// <summary>
    /// These index Data.equipData, so an id without an entry there makes CreateHuman fail.
    /// </summary>
    public int weaponId_, shieldId_, headId_, bodyId_, accessoryId_;
    public ParamSet paramSet_ = new();
    public int skillMaxSlotNum_;
    public List<int>? skillDataIds_, skillInvocationLevels_;
    public int[] equipLevels_ = [];
    /// <summary>When the friend's data came from the server; 0 if it didn't.</summary>
    public long timestamp_;
    /// <summary>
    /// Neither format contains it. After Deserialize it is built on the first request, after a
    /// download at once, and again if it has been destroyed meanwhile.
    /// </summary>
    private Entity? friendCharaEntity_;

    public string GetName() => name_ ?? "";

    /// <summary>The stamina for which the character helps in a conquest: the longer its owner has played, the more.</summary>
    public int callCost => MyFriend.GetInstance().GetFriendData(friendId_) is { } friend
        ? Graph.Easing(LowestCost, HighestCost, LeadMinutes, FriendData.GetInstance().GetMinutesAhead(friend)) : HighestCost;

    /// <summary>The character to be shown. One on the map is made by <see cref="CreateHuman"/>.</summary>
    public Entity GetFriendCharaEntity() =>
        friendCharaEntity_ is { isDestroyed: false } entity ? entity : friendCharaEntity_ = CreateHuman(0, 0, 0, isDraft: true, lifetime: -1);

    /// <param name="lifetime">For how many updates a guest stays.</param>
    public Entity CreateHuman(float x, float y, float z, bool isDraft, int lifetime)
    {
        JobData job = Data.jobData[jobId_];
        int body = job.imgBodys[gender_], foot = job.imgFoots[gender_], head = job.imgHeads[gender_], hand = job.imgHands[gender_];
        int weapon = Data.equipData[weaponId_].img, shield = Data.equipData[shieldId_].img;
        // The order is weapon, shield, head, body, accessory, as in WriteLooks.
        int[] equips = [weaponId_, shieldId_, Data.equipData[headId_].id, Data.equipData[bodyId_].id, Data.equipData[accessoryId_].id];
        int[] parts = [0, body, foot, -2, head, -1, -1, -2, -2, -2, hand, weapon, shield, -2, -2, -2, -2];
        // The position in these arrays matters. Seen from the front the weapon is at index 1 and
        // the shield at 13; from the back the shield takes index 1 and the weapon 12, with the
        // hand after it.
        int[] front = [0, weapon, body, foot, -2, hand, head, -1, -1, -2, -2, -2, hand, shield];
        int[] back = [0, shield, body, foot, -2, hand, head, -1, -1, -2, -2, -2, weapon, hand];
        int[] frontSets = HumanResourceSet.FRONT_RES_IDS[0], backSets = HumanResourceSet.BACK_RES_IDS[0];
        // The casts cut x and z to whole numbers before the division: x = 50 gives cell 2, x =
        // 47.9 gives 47 / 24 = 1.
        Entity entity = Worlds.Instance.Main.CreateEntity(EntityType.Base, isDraft)
            .AddPosition(x, y, z)
            .AddCell((int)x / Cell, (int)z / Cell)
            .AddDepth(0, 20)
            .AddImage(front, frontSets)
            .AddSeb(AppData.RSRES_CHARA, ResChara.ArmedWalk + Direction.RIGHT, 0, layer: -1)
            .AddSpeed(0, 0, 0)
            .AddAnimation(1, backupBehavior: -1)
            .AddDirection(Direction.UP)
            .AddHuman(frontSets, front, backSets, back, name_ ?? "", jobId_, gender_, 0, imgIds: parts)
            .AddAI(StateWandering)
            .AddParameter(paramSet_, null)
            .AddEquip(equips)
            .AddSkill(skillMaxSlotNum_, skillDataIds_, skillInvocationLevels_, null)
            .AddOwnerPlayer(friendId_.ToString(), name_, lifetime, equipLevels_)
            .AddAlly();
        // This and the weapon image come last, as they work on an entity that already has its
        // parameters, equipment and images.
        foreach (int id in (ReadOnlySpan<int>)[Param.HP, Param.MP, Param.Energy]) Param.Full(entity, id);
        AISystem.ChangeWeaponImage(entity, weaponId_);
        return entity;
    }

    // The friend's data in the player's save

    public void Serialize(OutputStream stream)
    {
        // Deserialize must read the same fields in the same order, as nothing in the stream names
        // them.
        StreamUtil.WriteInt(stream, DATA_VERSION);
        StreamUtil.WriteInt(stream, friendId_);
        StreamUtil.WriteString(stream, name_);
        StreamUtil.WriteInt(stream, rank_);
        WriteLooks(stream, jobId_, gender_, [weaponId_, shieldId_, headId_, bodyId_, accessoryId_]);
        StreamUtil.WriteLong(stream, timestamp_);
        WriteAbilities(stream, paramSet_, skillMaxSlotNum_, skillDataIds_, skillInvocationLevels_, equipLevels_);
    }

    public void Deserialize(InputStream stream)
    {
        // The version is thrown away but must be read, or each field after it would be taken from
        // the wrong bytes.
        StreamUtil.ReadInt(stream);
        friendId_ = StreamUtil.ReadInt(stream);
        name_ = StreamUtil.ReadString(stream);
        rank_ = StreamUtil.ReadInt(stream);
        ReadLooks(stream);
        timestamp_ = StreamUtil.ReadLong(stream);
        ReadAbilities(stream);
    }

    // The friend's data on the server

    /// <summary>Set the friend's id and name before: the character bears them.</summary>
    public void DownloadDeserialize(byte[]? bytes)
    {
        // Null throws here, before any field changes. GameFriendManager catches it and stores
        // nothing, so a helper that it already has for this friend stays.
        var stream = new ByteArrayInputStream(bytes ?? throw new EOFException("No helper."));
        StreamUtil.ReadInt(stream);
        ReadLooks(stream);
        ReadAbilities(stream);
        // The old entity shows the former looks, so it is replaced at once. As this changes the
        // world, the call belongs on the engine's thread. Unusable ids also fail here, inside the
        // caller's try block.
        friendCharaEntity_?.Destroy();
        friendCharaEntity_ = CreateHuman(0, 0, 0, isDraft: true, lifetime: -1);
    }

    public static byte[] UploadSerialize(Entity humanEntity)
    {
        // The values come from the living entity's components, not from a GameFriend. Id, name and
        // rank are missing because the reader takes them from the server's record around this
        // block.
        var stream = new ByteArrayOutputStream();
        EquipComponent equip = humanEntity.equip;
        SkillComponent skill = humanEntity.skill;
        StreamUtil.WriteInt(stream, DATA_VERSION);
        WriteLooks(stream, humanEntity.human.jobId, humanEntity.human.gender,
            [equip.weapon.id, equip.shield.id, equip.head.id, equip.body.id, equip.accessory.id]);
        // Levels aren't kept in the equipment component, so each one is looked up by its data id.
        WriteAbilities(stream, humanEntity.parameter.paramSet, skill.maxSlotNum, skill.dataIds, skill.invocationLevels,
            Array.ConvertAll(equip.dataIds, id => Data.equipData[id].level));
        return stream.ToByteArray();
    }

    private static void WriteLooks(OutputStream stream, int jobId, int gender, int[] equips)
    {
        // Seven ints in all: job, gender, then the five equipment ids in the order that ReadLooks
        // expects.
        StreamUtil.WriteInt(stream, jobId);
        StreamUtil.WriteInt(stream, gender);
        foreach (int id in equips) StreamUtil.WriteInt(stream, id);
    }

    private void ReadLooks(InputStream stream)
    {
        jobId_ = StreamUtil.ReadInt(stream);
        gender_ = StreamUtil.ReadInt(stream);
        weaponId_ = StreamUtil.ReadInt(stream);
        shieldId_ = StreamUtil.ReadInt(stream);
        headId_ = StreamUtil.ReadInt(stream);
        bodyId_ = StreamUtil.ReadInt(stream);
        accessoryId_ = StreamUtil.ReadInt(stream);
    }

    private static void WriteAbilities(OutputStream stream, ParamSet parameters, int slots, List<int>? skills, List<int>? invocations, int[]? equipLevels)
    {
        parameters.Serialize(stream);
        // The number of slots gets a single byte, so it must fit into one.
        StreamUtil.WriteByte(stream, slots);
        StreamUtil2.WriteIntList(stream, skills);
        StreamUtil2.WriteIntList(stream, invocations);
        // The 4 must be the same as in ReadAbilities.
        StreamUtil2.WriteIntArray(stream, equipLevels, 4);
    }

    private void ReadAbilities(InputStream stream)
    {
        // A new set is filled, so entities built earlier don't have theirs overwritten by this
        // read.
        paramSet_ = new ParamSet();
        paramSet_.Deserialize(stream);
        skillMaxSlotNum_ = StreamUtil.ReadByte(stream);
        skillDataIds_ = StreamUtil2.ReadIntList(stream);
        skillInvocationLevels_ = StreamUtil2.ReadIntList(stream);
        // Missing levels become an empty array, while the two skill lists may stay null.
        equipLevels_ = StreamUtil2.ReadIntArray(stream, 4) ?? [];
    }

    // Offered, but not used by this game.

    public void SetName(string? name) => name_ = name;
}
