using data;
using lumet.tarn.ecs;
using lumet.tarn.math;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class FacilitySystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public static bool CanLevelUp(Entity? facility) => false;

    public static bool LevelUp(Entity? facility) => false;

    public static bool CheckLvupItems(Entity facility) => false;

    public static bool UseLvupItems(Entity facility) => false;

    public static void UpdateAndRecoveryFacilityMaxHp(Entity facility) { }

    public static int GetUserDirection(MapChipData mapChipData, int facilityDir) => facilityDir;

    public static int GetUserDirection(Entity? facility) => 0;

    public static Vector3 GetUserPosition(Entity facility, int dir = -1) => default;

    public EntitySet GetFacilityList() => world_.GetSubSet(ComponentType.Facility).entities;

    public void InviteFriend(Entity friendBed) { }
}
