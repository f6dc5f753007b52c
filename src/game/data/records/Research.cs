/*
 * Tracks one subject's study: its state, the town and researcher at work, the points collected,
 * the deadlines and how often it was studied. Only ids are stored, and the properties look up the
 * data row, town and researcher on each read. The state is a plain field that nothing here
 * advances; callers can ask ArePointsFull, checkResearchCount and the remaining times before they
 * change it.
 */
namespace model.research;

/// <summary>A town's work on a subject.</summary>
public sealed class Research : ISerializable
{
    public const int NON_TOWN_ID = -1;
    public const long NON_RESEARCHER_ID = -1;

    public State state;
    public int dataId;
    /// <summary>
    /// Starts at -1 and not at 0, so that a new record doesn't point to whatever has the id 0.
    /// </summary>
    public int townId = NON_TOWN_ID;
    public long researcherId = NON_RESEARCHER_ID;
    public long finishTimeMs;
    /// <summary>The points that the town has collected for the study, one entry for each kind of cost.</summary>
    public int[]? points;
    /// <summary>When a finished subject can be taken up again.</summary>
    public long rebirthFinishTimeMs;
    public int researchCount;

    public enum State
    {
        /// <summary>
        /// The numbers go into the save through a cast to int, so they must not be reassigned.
        /// </summary>
        None = 0,
        PreparingPoints = 1,
        Startable = 2,
        Running = 3,
        Rebirth = 4,
    }

    public ResearchData data => Data.researchData[dataId];

    public Entity? town => Worlds.Instance.Main.GetSystem<TownSystem>().SearchTown(townId);

    public Entity? researcher => Worlds.Instance.Main.GetEntity(researcherId);

    public long remainingTimeMs => Math.Max(finishTimeMs - AppData.GetTimeMillis(), 0);

    /// <summary>
    /// Rounds down: 0 is answered while up to 999 ms are still left.
    /// </summary>
    public long remainingTimeSeconds => remainingTimeMs / 1000;

    public long rebirthTimeMs => Math.Max(rebirthFinishTimeMs - AppData.GetTimeMillis(), 0);

    public long rebirthTimeSeconds => rebirthTimeMs / 1000;

    /// <summary>Whether the subject may be studied once more.</summary>
    public bool checkResearchCount => data.infiniteResearch || researchCount < data.researchMax;

    public bool ArePointsFull()
    {
        // Without points the loop doesn't run and the answer is true. Entries with the cost type
        // -1 are skipped. With costs of 10 and 5, points of 10 and 4 fail at the second entry,
        // while 10 and 5 pass.
        for (int i = 0; i < (points?.Length ?? 0); i++)
            if (data.GetCostType(i) != -1 && points![i] < data.GetCost(i)) return false;
        return true;
    }

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, (int)state);
        StreamUtil.WriteInt(stream, dataId);
        StreamUtil.WriteInt(stream, townId);
        StreamUtil.WriteLong(stream, researcherId);
        StreamUtil.WriteLong(stream, finishTimeMs);
        StreamUtil2.WriteIntArray(stream, points, 4);
        StreamUtil.WriteLong(stream, rebirthFinishTimeMs);
        StreamUtil.WriteInt(stream, researchCount);
    }

    public void Deserialize(InputStream stream)
    {
        state = (State)StreamUtil.ReadInt(stream);
        dataId = StreamUtil.ReadInt(stream);
        townId = StreamUtil.ReadInt(stream);
        researcherId = StreamUtil.ReadLong(stream);
        finishTimeMs = StreamUtil.ReadLong(stream);
        points = StreamUtil2.ReadIntArray(stream, 4);
        rebirthFinishTimeMs = StreamUtil.ReadLong(stream);
        researchCount = StreamUtil.ReadInt(stream);
    }

    /// <summary>
    /// Reads the data row too, so dataId must be valid even for this text; missing points show as
    /// an empty list.
    /// </summary>
    public override string ToString() =>
        $"state : {state} | dataId : {dataId} | townId : {townId} | researcherId : {researcherId} | finishTimeMs : {finishTimeMs}"
        + $" | points : {string.Join(", ", points ?? [])} | data : {data} | remainingTimeMs : {remainingTimeMs} | rebirthFinishTimeMs : {rebirthFinishTimeMs}"
        + $" | researchCount : {researchCount} | checkResearchCount : {checkResearchCount} | data.isFound : {data.isFound} | ";
}
