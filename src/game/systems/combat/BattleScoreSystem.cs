/*
 * Joins the world's systems with an Init that leaves the world unchanged.
 */
using lumet.tarn.ecs;

namespace ecs;

public sealed partial class BattleScoreSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }
}
