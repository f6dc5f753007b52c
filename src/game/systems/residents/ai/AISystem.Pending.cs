/*
 * Answers calls with fixed neutral results: 0, false or null, whatever the arguments are, and
 * without touching any entity. The private methods for adding states and event handlers have empty
 * bodies, so calling them registers nothing.
 */
using data;
using lumet.tarn.ecs;

namespace ecs;

// What other systems call, until each stands with its own subject.
public sealed partial class AISystem
{

    public static int FireProjectile(
        Entity projectile, float startX, float startY, float startZ, float endX, float endY, float endZ, int speed, Entity? parent,
        bool animate, SkillData? skill) => 0;

    /// <summary>
    /// False for any pair, so a caller that branches on it takes the path for a battle that didn't
    /// begin.
    /// </summary>
    public bool StartBattle(Entity ally, Entity enemy) => false;

    public static void TreasureBoxResult(Queue<TreasureData.TreasureResult> results, Entity? treasure, bool addsPopup) { }

    public static Entity? SearchExhibit(Entity shelf) => null;

    public static int GetExhibitWatchCountLimit(Entity exhibit) => 0;

    public static int GetExhibitSilverPrice(Entity shelf) => 0;

    private void AddFightingStates() { }
    private void AddGuardStates() { }
    private void AddGatheringStates() { }
    private void AddWorkshopStates() { }
    private void AddOutdoorStates() { }
    private void AddShopStates() { }
    private void AddLeisureStates() { }
    private void AddFarmStates() { }
    private void AddVisitorStates() { }
    private void AddMonsterStates() { }
    private void AddEventHandlers(World world) { }
}
