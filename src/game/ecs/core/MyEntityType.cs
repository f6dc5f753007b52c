/*
 * Adds the map chip to the entity types that EntityType provides.
 */
namespace ecs;

public sealed class MyEntityType : EntityType
{
    /// <summary>
    /// MyEntityManager.Create asks its base class first, so a number that the base already creates
    /// would never give a MapChip.
    /// </summary>
    public const int MapChip = 1;
}
