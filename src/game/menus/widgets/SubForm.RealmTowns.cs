/*
 * Gives the menus that derive from this class short ways to ask world_ and its entities about
 * towns, rulers, monsters and families, without keeping any answer.
 */
namespace form;

// What menus ask of the realm.
public abstract partial class SubForm
{
    protected Entity? CurrentTown => world_.GetSystem<TownSystem>().currentTown;

    /// <summary>
    /// DrawTownChoice uses page_ as an index into this array, so its order is that of the pages and
    /// page_ must stay below its length.
    /// </summary>
    protected Entity[] RealmTowns => world_.GetSystem<TownSystem>().townsCache;

    /// <summary>The town of a hall.</summary>
    protected Entity? GetTownOf(Entity townhall) => world_.GetSystem<TownSystem>().SearchTown(townhall);

    protected static bool IsTownhall(Entity facility) => facility.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL;

    protected static string GetBelongTownName(Entity facility) => LT(facility.facility.belongTown is { isDestroyed: false } town ? town.town.name : "未所属");

    /// <summary>
    /// Only for an entity with a human. IsRuler takes others too.
    /// </summary>
    protected static bool IsKing(Entity resident) => resident.human.job.isKing;

    protected static bool IsRuler(Entity e) => e.hasHuman && IsKing(e);

    protected MonsterSystem Monsters => world_.GetSystem<MonsterSystem>();

    /// <summary>The family that a married resident has founded.</summary>
    protected model.resident.Family? FindFamily(Entity human) =>
        MarriageSystem.IsMarried(human) ? world_.GetSystem<FamilySystem>().SearchFamilyOfResident(human) : null;
}
