using data;
using ecs;
using java.io;
using lumet.tarn.ecs;
using lumet.tarn.util;
using ext.util;
using main;
using parameter;

namespace game.friend;

/// <summary>A friend's helper: what the server tells of it, and the resident made from that.</summary>
public sealed class GameFriend
{
    public const int DATA_VERSION = 100;

    private const int DEPTH = 20, SEB_SET = 11, SEB = 9, AI_STATE = 2, NO_END = -1, CELL = 24;

    public int friendId_ = -1, rank_;
    public string name_ = "";
    public int jobId_, gender_, weaponId_, shieldId_, headId_, bodyId_, accessoryId_;
    public ParamSet paramSet_ = new();
    public int skillMaxSlotNum_;
    public List<int>? skillDataIds_, skillInvocationLevels_;
    public int[]? equipLevels_;
    /// <summary>When it was fetched; 0 until then.</summary>
    public long timestamp_;

    private Entity? friendCharaEntity_;

    public string GetName() => name_;
    public void SetName(string name) => name_ = name;

    /// <summary>The one who is shown and who goes along.</summary>
    public Entity GetFriendCharaEntity() => friendCharaEntity_ ??= CreateHuman(0, 0, 0, true, NO_END);

    /// <param name="lifetime">How long a visit lasts.</param>
    public Entity CreateHuman(float x, float y, float z, bool isDraft, int lifetime)
    {
        JobData job = Data.jobData[jobId_];
        EquipData[] equips = Array.ConvertAll([weaponId_, shieldId_, headId_, bodyId_, accessoryId_], id => Data.equipData[id]);
        int body = job.imgBodys[gender_], foot = job.imgFoots[gender_], head = job.imgHeads[gender_], hand = job.imgHands[gender_], weapon = equips[0].img, shield = equips[1].img;
        int[] parts = [0, body, foot, -2, head, -1, -1, -2, -2, -2, hand, weapon, shield, -2, -2, -2, -2],
            front = [0, weapon, body, foot, -2, hand, head, -1, -1, -2, -2, -2, hand, shield],
            back = [0, shield, body, foot, -2, hand, head, -1, -1, -2, -2, -2, weapon, hand];
        Entity entity = Worlds.Instance.Main.CreateEntity(0, isDraft)
            .AddPosition(x, y, z, 0, 0, 0)
            .AddCell((int)x / CELL, (int)z / CELL)
            .AddDepth(0, DEPTH)
            .AddImage(front, HumanResourceSet.FRONT_RES_IDS[0])
            .AddSeb(SEB_SET, SEB, 0, -1)
            .AddSpeed(0, 0, 0)
            .AddAnimation(1, -1)
            .AddDirection(0)
            .AddHuman(HumanResourceSet.FRONT_RES_IDS[0], front, HumanResourceSet.BACK_RES_IDS[0], back, name_, jobId_, gender_, 0, parts, -1, -1)
            .AddAI(AI_STATE, null, null, null, null)
            .AddParameter(paramSet_, null)
            .AddEquip(Array.ConvertAll(equips, equip => equip.id))
            .AddSkill(skillMaxSlotNum_, skillDataIds_, skillInvocationLevels_, null)
            .AddOwnerPlayer(friendId_.ToString(), name_, lifetime, equipLevels_ ?? [])
            .AddAlly();
        Param.Full(entity, Param.HP);
        Param.Full(entity, Param.MP);
        Param.Full(entity, Param.Energy);
        AISystem.ChangeWeaponImage(entity, weaponId_);
        return entity;
    }

    // As the system save has it

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, DATA_VERSION);
        StreamUtil.WriteInt(stream, friendId_);
        StreamUtil.WriteString(stream, name_);
        foreach (int value in (int[])[rank_, jobId_, gender_, weaponId_, shieldId_, headId_, bodyId_, accessoryId_]) StreamUtil.WriteInt(stream, value);
        StreamUtil.WriteLong(stream, timestamp_);
        WriteAbilities(stream, paramSet_, skillMaxSlotNum_, skillDataIds_, skillInvocationLevels_, equipLevels_);
    }

    public void Deserialize(InputStream stream)
    {
        StreamUtil.ReadInt(stream);
        (friendId_, name_, rank_) = (StreamUtil.ReadInt(stream), StreamUtil.ReadString(stream) ?? "", StreamUtil.ReadInt(stream));
        ReadLooks(stream);
        timestamp_ = StreamUtil.ReadLong(stream);
        ReadAbilities(stream);
    }

    private void ReadLooks(InputStream stream)
    {
        (jobId_, gender_) = (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream));
        (weaponId_, shieldId_, headId_, bodyId_, accessoryId_) =
            (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream));
    }

    private static void WriteAbilities(OutputStream stream, ParamSet parameters, int slots, List<int>? skills, List<int>? levels, int[]? equipLevels)
    {
        parameters.Serialize(stream);
        StreamUtil.WriteByte(stream, slots);
        StreamUtil2.WriteIntList(stream, skills);
        StreamUtil2.WriteIntList(stream, levels);
        StreamUtil2.WriteIntArray(stream, equipLevels, 4);
    }

    private void ReadAbilities(InputStream stream)
    {
        paramSet_ = new ParamSet();
        paramSet_.Deserialize(stream);
        skillMaxSlotNum_ = StreamUtil.ReadByte(stream);
        (skillDataIds_, skillInvocationLevels_) = (StreamUtil2.ReadIntList(stream), StreamUtil2.ReadIntList(stream));
        equipLevels_ = StreamUtil2.ReadIntArray(stream, 4);
    }

    // As the server has it

    /// <summary>Number and name come first: the new character carries them.</summary>
    public void DownloadDeserialize(byte[]? data)
    {
        using var stream = new ByteArrayInputStream(data ?? throw new EndOfStreamException("This friend has no helper."));
        StreamUtil.ReadInt(stream);
        ReadLooks(stream);
        ReadAbilities(stream);
        friendCharaEntity_?.Destroy();
        friendCharaEntity_ = CreateHuman(0, 0, 0, true, NO_END);
    }

    public static byte[] UploadSerialize(Entity humanEntity)
    {
        using var stream = new ByteArrayOutputStream();
        EquipComponent equip = humanEntity.equip;
        SkillComponent skill = humanEntity.skill;
        StreamUtil.WriteInt(stream, DATA_VERSION);
        StreamUtil.WriteInt(stream, humanEntity.human.jobId);
        StreamUtil.WriteInt(stream, humanEntity.human.gender);
        for (int slot = 0; slot < EquipComponent.SLOT_END; slot++) StreamUtil.WriteInt(stream, equip.dataIds[slot]);
        WriteAbilities(stream, humanEntity.parameter.paramSet, skill.maxSlotNum, skill.dataIds, skill.invocationLevels, Array.ConvertAll(equip.dataIds, id => Data.equipData[id].level));
        return stream.ToByteArray();
    }
}
