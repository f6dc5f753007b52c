namespace model.battle;

/// <param name="Id">0 for the player's own team, 1 for the opponents.</param>
public record struct Team(int Id, TeamMember Member);
