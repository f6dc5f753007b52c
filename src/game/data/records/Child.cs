/*
 * Holds a child's state, growth deadline, job choices and parents, and saves them in two passes.
 * Serialize writes the record, with the entity either as a draft or as a reference, and
 * SerializeExtra later adds the components of a draft. Loading has to follow the same order, since
 * Deserialize creates the entity that DeserializeExtra fills. Both passes write their own flags
 * for the entity, so each reader learns from its own part of the stream what comes next.
 */
namespace model.resident;

/// <summary>
/// A child of a family. Until it moves into a town, its entity belongs to no world and is saved here, in two passes: its components
/// can be read only when all other entities exist.
/// </summary>
public sealed class Child : ISerializable
{
    /// <summary>
    /// State is saved as a bare int, so renumbering these would change the meaning of existing
    /// saves.
    /// </summary>
    public const int STATE_GROWING = 0;
    public const int STATE_GROWN = 1;
    public const int STATE_WAITING = 2;
    public const int STATE_LIVE_IN_TOWN = 3;
    public const int STATE_GONE = 4;

    public const int AGE_GROUP_CHILD = 0;
    public const int AGE_GROUP_ADULT = 1;
    public const int AGE_GROUP_NONE = 2;

    public const int JOB_GROUP_TYPE_FATHER = 0;
    public const int JOB_GROUP_TYPE_MOTHER = 1;
    public const int JOB_GROUP_TYPE_PAIR = 2;
    public const int JOB_GROUP_TYPE_END = 3;

    /// <summary>
    /// Has to stay a writable field: Deserialize changes the struct in place, and on a property it
    /// would change only a copy.
    /// </summary>
    public FamilyId FamilyId;
    public string? Name = "";
    public int State;
    public int Gender;
    public int AgeGroup;
    /// <summary>The rank of the jobs that the child may take.</summary>
    public int JobRank;
    public long GrowthFinishTimeMillis;
    public int InitPotentialLevel;
    /// <summary>The job groups to choose from; -1 for none.</summary>
    public int[]? JobGroupIds = [-1, -1, -1];
    /// <summary>For each of the child's job groups the id, the level and the highest level of each ability.</summary>
    public int[][][] InitParamLevels = [];
    public Parent? Father;
    public Parent? Mother;
    public Entity? Entity;
    public Entity? BabyBed;

    /// <summary>For loading.</summary>
    public Child()
    {
    }

    public Child(FamilyId familyId, int jobRank)
    {
        FamilyId = familyId;
        JobRank = jobRank;
    }

    public bool IsInDayCareCenter => State is STATE_GROWING or STATE_GROWN or STATE_WAITING;

    /// <summary>
    /// Worked out anew on each read; a finish time that has passed gives 0, not a negative rest.
    /// </summary>
    public long RemainingGrowthTimeMillis => Math.Max(GrowthFinishTimeMillis - AppData.GetTimeMillis(), 0);

    /// <summary>
    /// Rounds down: 2,999 ms left gives 2, and the last 999 ms already give 0, so 0 here doesn't
    /// prove that the growth is over.
    /// </summary>
    public long RemainingGrowthTimeSeconds => RemainingGrowthTimeMillis / 1000;

    public void Serialize(OutputStream stream)
    {
        FamilyId.Serialize(stream);
        StreamUtil.WriteString(stream, Name);
        StreamUtil.WriteInt(stream, State);
        StreamUtil.WriteInt(stream, Gender);
        StreamUtil.WriteInt(stream, AgeGroup);
        StreamUtil.WriteInt(stream, JobRank);
        StreamUtil.WriteLong(stream, GrowthFinishTimeMillis);
        StreamUtil.WriteInt(stream, InitPotentialLevel);
        StreamUtil2.WriteIntArray(stream, JobGroupIds, 4);
        StreamUtil2.WriteTripleIntArray(stream, InitParamLevels);
        StreamUtil.WriteObject(stream, Father);
        StreamUtil.WriteObject(stream, Mother);
        // The draft flag follows only if this one is true. Deserialize reads the flags in the same
        // order to choose between a draft and a reference.
        StreamUtil.WriteBoolean(stream, Entity != null);
        if (Entity != null)
        {
            StreamUtil.WriteBoolean(stream, Entity.isDraft);
            if (Entity.isDraft) EntityUtil.SerializeDraftEntity(stream, Entity);
            else EntityUtil.SerializeEntityRef(stream, Entity);
        }
        EntityUtil.SerializeEntityRef(stream, BabyBed);
    }

    public void Deserialize(InputStream stream)
    {
        FamilyId.Deserialize(stream);
        Name = StreamUtil.ReadString(stream);
        State = StreamUtil.ReadInt(stream);
        Gender = StreamUtil.ReadInt(stream);
        AgeGroup = StreamUtil.ReadInt(stream);
        JobRank = StreamUtil.ReadInt(stream);
        GrowthFinishTimeMillis = StreamUtil.ReadLong(stream);
        InitPotentialLevel = StreamUtil.ReadInt(stream);
        JobGroupIds = StreamUtil2.ReadIntArray(stream, 4);
        InitParamLevels = StreamUtil2.ReadTripleIntArray(stream);
        Father = StreamUtil.ReadObject<Parent>(stream);
        Mother = StreamUtil.ReadObject<Parent>(stream);
        Entity = null;
        if (StreamUtil.ReadBoolean(stream))
            Entity = StreamUtil.ReadBoolean(stream) ? EntityUtil.DeserializeDraftEntity(stream) : EntityUtil.DeserializeEntityRef(stream);
        BabyBed = EntityUtil.DeserializeEntityRef(stream);
    }

    public void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteBoolean(stream, Entity != null);
        if (Entity == null) return;
        StreamUtil.WriteBoolean(stream, Entity.isDraft);
        if (Entity.isDraft) Entity.SerializeComponents(stream);
    }

    public void DeserializeExtra(InputStream stream)
    {
        // The || stops at a false first flag. Without an entity SerializeExtra wrote just that one
        // flag, so reading a second would shift all that follows in the stream.
        if (!StreamUtil.ReadBoolean(stream) || !StreamUtil.ReadBoolean(stream)) return;
        // Relies on Deserialize having set the entity before; the callback comes last, so that it
        // finds the components loaded.
        Entity!.DeserializeComponents(stream);
        Entity.OnDeserializedComponents();
    }
}
