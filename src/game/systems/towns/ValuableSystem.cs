using lumet.tarn.ecs;

namespace ecs;

public sealed partial class ValuableSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    /// <summary>What all treasures of a kind add up to.</summary>
    public static int GetSpEffect(int type) => 0;
}
