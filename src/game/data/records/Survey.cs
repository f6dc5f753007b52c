/*
 * Records who surveys which places, where, and until when. The surveyor is kept by id and looked
 * up in the main world on each read, so the record holds no entity that would need saving with it.
 * The remaining times follow the clock and stop at 0.
 */
namespace model.survey;

/// <summary>A resident on a survey.</summary>
public sealed class Survey : ISerializable
{
    /// <summary>The ids in the survey table of the places that are surveyed together.</summary>
    public int[]? DataIds;
    public long SurveyorEntityId;
    public long FinishTimeMillis;
    public Location Location;

    /// <summary>For loading.</summary>
    public Survey()
    {
    }

    public Survey(int[] dataIds, Entity surveyor, long finishTimeMillis, Location location)
    {
        DataIds = dataIds;
        SurveyorEntityId = surveyor.id;
        FinishTimeMillis = finishTimeMillis;
        Location = location;
    }

    public Entity? Surveyor => Worlds.Instance.Main.GetEntity(SurveyorEntityId);

    public long RemainingTimeMillis => Math.Max(FinishTimeMillis - AppData.GetTimeMillis(), 0);

    /// <summary>
    /// Rounds down, so the last 999 ms count as 0.
    /// </summary>
    public long RemainingTimeSeconds => RemainingTimeMillis / 1000;

    public void Serialize(OutputStream stream)
    {
        StreamUtil2.WriteIntArray(stream, DataIds, 4);
        StreamUtil.WriteLong(stream, SurveyorEntityId);
        StreamUtil.WriteLong(stream, FinishTimeMillis);
        StreamUtil.WriteInt(stream, Location.x);
        StreamUtil.WriteInt(stream, Location.y);
    }

    public void Deserialize(InputStream stream)
    {
        DataIds = StreamUtil2.ReadIntArray(stream, 4);
        SurveyorEntityId = StreamUtil.ReadLong(stream);
        FinishTimeMillis = StreamUtil.ReadLong(stream);
        // Arguments are evaluated from left to right, so the x that was written first is also read
        // first.
        Location = new Location(StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream));
    }
}
