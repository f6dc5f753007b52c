/*
 * Copies a parent's name, job and skill slot number into fields of its own, so that they can be
 * read without the entity. The entity itself is saved only as a reference.
 */
namespace model.resident;

/// <summary>What a child knows of its father or mother, also when they are gone.</summary>
public sealed class Parent : ISerializable
{
    public string? Name;
    public int JobId;
    public int SkillSlotNum;
    public Entity? Entity;

    /// <summary>For loading.</summary>
    public Parent()
    {
    }

    /// <summary>
    /// The values are taken as they are at this moment; later changes to the entity don't reach
    /// them.
    /// </summary>
    public Parent(string name, int jobId, int skillSlotNum, Entity? entity)
    {
        Name = name;
        JobId = jobId;
        SkillSlotNum = skillSlotNum;
        Entity = entity;
    }

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteString(stream, Name);
        StreamUtil.WriteInt(stream, JobId);
        StreamUtil.WriteInt(stream, SkillSlotNum);
        EntityUtil.SerializeEntityRef(stream, Entity);
    }

    public void Deserialize(InputStream stream)
    {
        Name = StreamUtil.ReadString(stream);
        JobId = StreamUtil.ReadInt(stream);
        SkillSlotNum = StreamUtil.ReadInt(stream);
        Entity = EntityUtil.DeserializeEntityRef(stream);
    }
}
