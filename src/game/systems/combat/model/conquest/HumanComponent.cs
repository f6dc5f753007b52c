/*
 * Ties a fighter to the character behind it by ids instead of references, so that it can be saved
 * and the character looked up anew at each use.
 */
using game.friend;

namespace model.conquest;

public sealed class HumanComponent : IComponent
{
    private const int None = -1;

    public long entityId;
    public int jobId;
    public int gender;
    /// <summary>The id of the friend to whom this fighter belongs; -1 for a resident of the player.</summary>
    public int ownerFriendId;

    public ComponentType type => ComponentType.Human;

    /// <summary>
    /// With entityId -1 and ownerFriendId 12 the friend's character is fetched, or null if there's
    /// no such friend; with entityId 40 the world is asked, whatever the owner.
    /// </summary>
    public Entity? entity => entityId == None && ownerFriendId > 0
        ? GameFriendManager.GetInstance().GetGameFriend(ownerFriendId)?.GetFriendCharaEntity()
        : Worlds.Instance.Main.GetEntity(entityId);

    public JobData job => Data.jobData[jobId];

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteLong(stream, entityId);
        StreamUtil.WriteInt(stream, jobId);
        StreamUtil.WriteInt(stream, gender);
        StreamUtil.WriteInt(stream, ownerFriendId);
    }

    public void Deserialize(InputStream stream)
    {
        entityId = StreamUtil.ReadLong(stream);
        jobId = StreamUtil.ReadInt(stream);
        gender = StreamUtil.ReadInt(stream);
        ownerFriendId = StreamUtil.ReadInt(stream);
    }
}
