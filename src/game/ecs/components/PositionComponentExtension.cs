/*
 * Overwrites the three coordinates in one call; offset and parent stay as they were.
 */
namespace ecs;

public static class PositionComponentExtension
{
    public static void Set(this PositionComponent position, float x, float y, float z)
    {
        position.x = x;
        position.y = y;
        position.z = z;
    }
}
