namespace model.battle;

/// <summary>A team and its leader, who is one of the members.</summary>
public partial struct TeamMember(Entity leader, Entity[] entities)
{
    public Entity Leader { get; set; } = leader;

    /// <summary>Of two members with the same priority in the formation and the same defence, the one that comes earlier here stands further in front.</summary>
    public Entity[] Entities { get; set; } = entities;
}
