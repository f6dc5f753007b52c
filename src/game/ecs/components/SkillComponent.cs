/*
 * Keeps two parallel lists, skill rows and invocation levels, where the same index means the same
 * slot. maxSlotNum bounds the valid indexes, and the accessors check it through IsSlot before
 * touching a list. ExtendSlot raises the bound and pads both lists.
 */
using model.skill;

namespace ecs;

/// <summary>The skills that a creature carries in its slots, and those whose effect is running.</summary>
[ComponentKind(ComponentType.Skill)]
public sealed partial class SkillComponent : IComponent
{
    private const int Empty = -1;

    /// <summary>
    /// Both lists need at least this many entries, since IsSlot compares with this number and not
    /// with their lengths.
    /// </summary>
    [Bytes(1)] public int maxSlotNum;
    /// <summary>The skill row of each slot; -1 for an empty one.</summary>
    public List<int> dataIds = null!;
    /// <summary>How readily the skill of each slot is used, by <see cref="InvocationLevel"/>.</summary>
    public List<int> invocationLevels = null!;
    public List<InvokingSkill> invokingSkills = null!;

    public int usingSlotNum
    {
        get
        {
            int count = 0;
            foreach (int id in dataIds)
                if (id != Empty) count++;
            return count;
        }
    }

    public SkillData? GetSkillAt(int index) => IsSlot(index) && dataIds[index] is var id and not Empty ? Data.skillData[id] : null;

    public int GetInvocationLevelAt(int index) => IsSlot(index) ? invocationLevels[index] : InvocationLevel.Normal;

    /// <summary>
    /// For a skill in no slot IndexOf gives -1, which IsSlot refuses, so the answer is Normal.
    /// </summary>
    public int GetInvocationLevelOf(SkillData skill) => GetInvocationLevelAt(dataIds.IndexOf(skill.id));

    public void SetInvocationLevelAt(int index, int invocationLevel)
    {
        if (IsSlot(index)) invocationLevels[index] = invocationLevel;
    }

    public bool CanExtendSlot(int num, int max) => maxSlotNum + num <= max;

    public bool ExtendSlot(int num, int max)
    {
        // All or nothing: with 3 slots and a max of 5, adding 2 succeeds, while adding 3 changes
        // nothing.
        if (!CanExtendSlot(num, max)) return false;
        // Raised first, because the loops below fill the lists up to the new number.
        maxSlotNum += num;
        while (dataIds.Count < maxSlotNum) dataIds.Add(Empty);
        while (invocationLevels.Count < maxSlotNum) invocationLevels.Add(InvocationLevel.Normal);
        return true;
    }

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteByte(stream, (sbyte)maxSlotNum);
        StreamUtil2.WriteIntList(stream, dataIds);
        StreamUtil2.WriteIntList(stream, invocationLevels);
        StreamUtil2.WriteList(stream, invokingSkills);
    }

    public override void Deserialize(InputStream stream)
    {
        maxSlotNum = StreamUtil.ReadByte(stream);
        dataIds = StreamUtil2.ReadIntList(stream)!;
        invocationLevels = StreamUtil2.ReadIntList(stream)!;
        invokingSkills = StreamUtil2.ReadList<InvokingSkill>(stream)!;
    }

    /// <summary>
    /// As a uint, -1 becomes 4294967295, so one comparison refuses negative indexes too.
    /// </summary>
    private bool IsSlot(int index) => (uint)index < (uint)maxSlotNum;
}
