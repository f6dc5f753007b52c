using data;
using ext.util;
using lumet.tarn.ecs;
using lumet.tarn.math;

namespace ecs;

// What other systems call, until each stands with its own subject.
public sealed partial class AISystem
{
    public static bool Script(Entity ent) => true;

    public void ToNextState(Entity e, int phase) { }

    public void ToNextStateImmediate(Entity e, int phase) { }

    public static bool Move(World world, Entity e, float x, float z, float speed) => true;

    public static bool CanMoveInAir(Entity e) => false;

    public static bool IsOnVehicle(Entity e) => false;

    public static Entity? ReserveToRentVehicle(Entity e) => null;

    public static void ChangeWeaponImage(Entity e, EquipData equip) { }

    public static void ChangeWeaponImage(Entity e, int equipId) { }

    public static void ChangeShieldImage(Entity e, EquipData equip) { }

    public static void ChangeShieldImage(Entity e, int equipId) { }

    public static int FireProjectile(
        Entity projectile, float startX, float startY, float startZ, float endX, float endY, float endZ, int speed, Entity? parent,
        bool animate, SkillData? skill) => 0;

    public bool StartBattle(Entity ally, Entity enemy) => false;

    public static void Sleep(Entity e) { }

    public static void WakeUp(Entity e) { }

    public static void WakeUpAndKeep(Entity e, int frames) { }

    public static void RemoveResident(
        Entity e, bool destroys, bool returnsEquip, bool returnsSkills, HumanDiedEventArgs.DiedReason reason) { }

    public static bool CanRemoveResident(Entity e) => true;

    public static void TreasureBoxResult(Queue<TreasureData.TreasureResult> results, Entity? treasure, bool addsPopup) { }

    public static Entity? SearchExhibit(Entity shelf) => null;

    public static int GetExhibitWatchCountLimit(Entity exhibit) => 0;

    public static int GetExhibitSilverPrice(Entity shelf) => 0;
}
