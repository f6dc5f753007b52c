namespace ecs;

/// <summary>A rectangle of cells that a town gains or loses with one of its chips.</summary>
public sealed record TownArea(Rect rect, Entity centerChip, Entity town);
