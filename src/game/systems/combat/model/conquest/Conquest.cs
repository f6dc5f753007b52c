using game.friend;

namespace model.conquest;

/// <summary>An expedition of residents against a cave or a boss.</summary>
public abstract class Conquest : ISerializable
{
    public enum Type
    {
        None = 0,
        Dungeon = 1,
        Boss = 2,
    }

    /// <summary>Caves and bosses are numbered apart: only the kind and the id together name a conquest.</summary>
    public int id;
    /// <summary>One of the states that this kind of conquest has.</summary>
    public int state;
    /// <summary>Where the party set out.</summary>
    public int townId;
    /// <summary>The level of the monsters.</summary>
    public int level;
    /// <summary>For how many updates a party inside a cave has been in this state. Not counted for bosses.</summary>
    public int frame;
    public int maxMembersNum;
    /// <summary>The ids of the residents; null until a party is chosen.</summary>
    public List<long>? memberIds;
    /// <summary>The friends whose characters help.</summary>
    public List<int>? friendIds;

    public abstract Type type { get; }

    /// <summary>The cell to which the party walks.</summary>
    public abstract int xi { get; }

    public abstract int yi { get; }

    public Entity? town => Worlds.Instance.Main.GetSystem<TownSystem>().SearchTown(townId);

    public int membersNum => memberIds?.Count ?? 0;

    /// <summary>Null stands for a member who is gone.</summary>
    public IEnumerable<Entity?> EnumerateMembers()
    {
        foreach (long memberId in memberIds ?? []) yield return Worlds.Instance.Main.GetEntity(memberId);
    }

    /// <summary>The stamina for a party from a town, with the friends who help.</summary>
    /// <param name="conquest">Null for the dungeon without an end, which costs the same from every town.</param>
    public static int CalcCost(Conquest? conquest, Entity town, IReadOnlyCollection<Entity> members, IEnumerable<int> friends)
    {
        int cost = conquest == null ? Define.ENDLESS_DUNGEON_COST + Define.ENDLESS_DUNGEON_MEMBER_COST * members.Count
            : members.Sum(member => DispatchAreaSelectSystem.GetCost(town, conquest.xi, conquest.yi, member));
        foreach (int friendId in friends) cost += GameFriendManager.GetInstance().GetGameFriend(friendId)?.callCost ?? 0;
        return cost;
    }

    /// <summary>Chooses who sets out from a town. Against a boss the ruler comes along, if they live in that town and are neither wounded nor away.</summary>
    public void SetParty(Entity town, IEnumerable<Entity> members, IEnumerable<int> friends)
    {
        townId = town.town.id;
        memberIds = [.. members.Select(member => member.id)];
        friendIds = [.. friends];
        if (type == Type.Boss && RealmSystem.GetKing(town.world) is { isDestroyed: false } king && king.resident?.town == town
            && !memberIds.Contains(king.id) && ecs.DungeonConquestSystem.IsAtHand(king))
            memberIds.Add(king.id);
    }

    public virtual void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, id);
        StreamUtil.WriteInt(stream, state);
        StreamUtil.WriteInt(stream, townId);
        StreamUtil.WriteInt(stream, level);
        StreamUtil.WriteInt(stream, frame);
        StreamUtil.WriteInt(stream, maxMembersNum);
        StreamUtil2.WriteLongList(stream, memberIds);
        StreamUtil2.WriteIntList(stream, friendIds);
    }

    public virtual void Deserialize(InputStream stream)
    {
        id = StreamUtil.ReadInt(stream);
        state = StreamUtil.ReadInt(stream);
        townId = StreamUtil.ReadInt(stream);
        level = StreamUtil.ReadInt(stream);
        frame = StreamUtil.ReadInt(stream);
        maxMembersNum = StreamUtil.ReadInt(stream);
        memberIds = StreamUtil2.ReadLongList(stream);
        friendIds = StreamUtil2.ReadIntList(stream);
    }
}
