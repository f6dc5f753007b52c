/*
 * Keeps the buildings of each town in buildings_, keyed by town id, and works out how high a
 * town's rank can go. IsMaxTownRank measures a town against GetMaxTownRank, which is computed anew
 * on each call, so a changed curio effect counts at once. OnTouchCamera turns a touch on the map
 * into the choice of the current town.
 */
using data;
using lumet.tarn.ecs;
using lumet.tarn.math;
using lumet.tarn.surface;
using lumet.tarn.ui;
using parameter;

namespace ecs;

public sealed partial class TownSystem
{
    private Dictionary<int, List<Entity>> buildings_ = [];

    public void OnPlaceMapChips(List<Entity> chips) { }
    public void OnDestructMapChips(List<Entity> chips, bool byAttack) { }
    public void OnAddTownArea(TownArea area) { }
    public void OnTownAttack(Entity town) { }
    public void AddBuilding(int townId, Entity building) { }
    public bool RemoveBuilding(int townId, Entity building) => false;
    /// <summary>
    /// Null for a town id without an entry. Otherwise this is the stored list itself, so whatever a
    /// caller changes in it changes buildings_ too.
    /// </summary>
    public List<Entity>? GetBuildings(int townId) => buildings_.GetValueOrDefault(townId);
    public List<Entity> SearchBuildingsCategoryOf(Entity town, int category) => [];
    public int CountFacilities(Entity town, int mapChipDataId) => 0;
    public void RemoveInvalidBuildings() { }
    public static void FillWater(World world, int xi, int yi, int width, int height) { }

    public static bool CanRankup(Entity? town) => false;
    public static bool IsMaxTownRank(Entity town) => Param.GetValue(town, Param.Rank) >= GetMaxTownRank();
    /// <summary>
    /// An effect of 5 gives 30 + 5 = 35, while an effect of 80 would give 110 and is cut to 99.
    /// </summary>
    public static int GetMaxTownRank() => Math.Min(30 + ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_TOWN_RANK), 99);
    public bool AnyTownCanRankup() => false;
    public static bool Rankup(World world, Entity? town) => false;
    public static int[] CalcHighscoreValues(World world, Entity town) => new int[9];
    public void OnGetExp(GetExpEventArgs e) { }
    public void OnButtonTouch(TouchEvent e, Entity entity) { }
    public void OnTouchCamera(Vector2D<int> position) => SelectCurrentTown(position);
    public void DrawDynamic(Graphics g) { }

    public void OnDropoff(Entity entity) { }
    public void OnProjectileImpact(Entity projectile) { }
    public void OnBelongToTown(BelongToTownEventArgs e) { }
    public static void AddWarehouseToRealmOrTownParam(Entity warehouse, Entity? town) { }
    public bool UsePoint(int type, int amount) => false;

    public Entity? AddRandomFriendResident(float x, float z, Entity town) => null;
}
