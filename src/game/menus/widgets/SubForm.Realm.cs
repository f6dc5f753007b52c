/*
 * Answers a menu's questions about the realm from the systems of world_, asked anew at each
 * access, or from the entity that it gets.
 */
namespace form;

// What menus ask of the realm.
public sealed partial class SubForm
{
    private Entity? CurrentTown => world_.GetSystem<TownSystem>().currentTown;

    private Entity[] RealmTowns => world_.GetSystem<TownSystem>().townsCache;

    /// <summary>The town of a hall.</summary>
    private Entity? GetTownOf(Entity townhall) => world_.GetSystem<TownSystem>().SearchTown(townhall);

    private static bool IsTownhall(Entity facility) => facility.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL;

    /// <summary>
    /// A facility without a town and one whose town is destroyed get the same text.
    /// </summary>
    private static string GetBelongTownName(Entity facility) => LT(facility.facility.belongTown is { isDestroyed: false } town ? town.town.name : "未所属");

    private static bool IsKing(Entity resident) => resident.human.job.isKing;

    /// <summary>
    /// Tests hasHuman first, because IsKing reads the human's job without a check.
    /// </summary>
    private static bool IsRuler(Entity e) => e.hasHuman && IsKing(e);

    private MonsterSystem Monsters => world_.GetSystem<MonsterSystem>();

    /// <summary>The family that a married resident has founded.</summary>
    private model.resident.Family? FindFamily(Entity human) => MarriageSystem.IsMarried(human) ? world_.GetSystem<FamilySystem>().SearchFamilyOfResident(human) : null;
}
