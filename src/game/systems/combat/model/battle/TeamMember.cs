using lumet.tarn.ecs;

namespace model.battle;

/// <summary>A team and its leader, who is one of the members.</summary>
public partial struct TeamMember(Entity leader, Entity[] entities)
{
    public Entity Leader { get; set; } = leader;

    public Entity[] Entities { get; set; } = entities;

    /// <param name="isDraft">Whether the members are only to be shown.</param>
    public TeamMember(World world, byte[] teamData, bool isDraft) : this(null!, [])
    {
    }

    public readonly byte[] UploadSerialize() => [];
}
