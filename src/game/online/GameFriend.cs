using lumet.tarn.ecs;

namespace game.friend;

/// <summary>A friend's helper and town.</summary>
public sealed partial class GameFriend
{
    public int friendId;
    public int rank;
    public string name = "";

    public Entity? GetFriendCharaEntity() => null;

    public Entity? CreateHuman(float x, float y, float z, bool isDraft, int lifetime) => null;
}
