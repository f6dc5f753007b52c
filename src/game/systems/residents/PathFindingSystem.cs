/*
 * Gives the system an Init step that leaves the world untouched.
 */
using lumet.tarn.ecs;

namespace ecs;

public sealed partial class PathFindingSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }
}
