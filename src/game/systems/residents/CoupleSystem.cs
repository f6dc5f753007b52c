/*
 * Joins the world's initialisation as a system, but does nothing there.
 */
using lumet.tarn.ecs;

namespace ecs;

public sealed partial class CoupleSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }
}
