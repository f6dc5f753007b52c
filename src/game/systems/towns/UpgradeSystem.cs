using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class UpgradeSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public void StartUpgrade(Entity facilityEntity) { }

    public void FinishUpgrade(Entity facilityEntity) { }

    public static int CalcSpeedUpCost(long remainingTimeSeconds) => 0;

    public bool IsThereUpgradingFacilityInTown(Entity town) => false;
}
