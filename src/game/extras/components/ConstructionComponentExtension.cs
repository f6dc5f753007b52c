/*
 * Reads a construction's map chip data through a method call.
 */
namespace ecs;

public static class ConstructionComponentExtension
{
    public static MapChipData GetData(this ConstructionComponent construction) => construction.data;
}
