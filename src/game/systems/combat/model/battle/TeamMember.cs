namespace model.battle;

/// <summary>A team and its leader, who is one of the members.</summary>
public partial struct TeamMember(Entity leader, Entity[] entities)
{
    public Entity Leader { get; set; } = leader;

    /// <summary>Their order settles who comes first where all else is equal.</summary>
    public Entity[] Entities { get; set; } = entities;
}
