using BossConquest = model.conquest.BossConquest;

namespace ecs;

/// <summary>What the guide sees of the realm, for her steps and her advice.</summary>
internal abstract class GuideEyes(World world)
{
    protected readonly World world_ = world;

    protected static AppData apdat_ => AppData.GetInstance();

    protected Entity[] Towns => world_.GetSystem<TownSystem>().townsCache;

    protected bool HasOneTown => world_.GetSystem<TownSystem>().townsCount == 1;

    protected EntitySet People => RealmSystem.GetResidents(world_, includeFriend: false);

    /// <summary>The towns that have the points for their next rank.</summary>
    protected Entity[] GetFullTowns() => Array.FindAll(Towns, town => TownSystem.CanRankup(town) && !TownSystem.IsMaxTownRank(town));

    /// <summary>The first town that has room for another resident. If there are several towns, those in which somebody has no home are passed over.</summary>
    protected Entity? FindRoomyTown() => Array.Find(Towns, town => TownSystem.IsResidentsEmpty(world_, town)
        && (Towns.Length == 1 || TownSystem.GetResidents(world_, town, inFrined: false).All(e => e.resident.isLivingHouse)));

    protected static bool CanStudy(Entity human) => human.hasSkill && human.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH);

    /// <summary>A finished building of a category, in any town. Null when there's none.</summary>
    protected Entity? FindBuilding(int category)
    {
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility))
            if (facility is { isDestroyed: false, hasMapChip: true, hasConstruction: false } && facility.mapChip.data.category == category) return facility;
        return null;
    }

    /// <summary>Whether a building of a category stands in a town, or anywhere. One that is still being built doesn't count.</summary>
    protected bool HasBuilt(int category, Entity? town = null)
    {
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility))
            if (facility.hasMapChip && facility.mapChip.data.category == category && (town == null || facility.facility.belongTown == town)) return true;
        return false;
    }

    /// <summary>The weakest landlord whom the player can challenge.</summary>
    protected Entity? FindLandlord() => world_.GetSystem<BossConquestSystem>().conquests
        .Where(conquest => conquest.state == (int)BossConquest.State.Found && conquest.boss is { isDestroyed: false })
        .MinBy(conquest => conquest.level)?.boss;

    /// <summary>The middle of a plot with this flag: one that waits for its owner, for example, or for an entrance.</summary>
    protected (int Xi, int Yi)? FindPlotWith(int flag, Entity? town = null)
    {
        foreach (LandComponent plot in world_.GetSubSet(ComponentType.Land).Components<LandComponent>())
            if (plot.Check(flag) && (town == null || world_.GetSystem<TownSystem>().SearchTown(plot.xi, plot.yi) == town)) return GetMiddle(plot);
        return null;
    }

    protected static (int, int) GetMiddle(LandComponent plot) => (plot.xi + plot.width / 2, plot.yi + plot.height / 2);

    protected static (int, int) GetCell(Entity e) => (e.cell.xi, e.cell.yi);

    protected static (int, int) GetHallCell(Entity town) => GetCell(town.town.townhall);

    /// <summary>What the next rank takes and the town doesn't have.</summary>
    protected static IEnumerable<(int Material, int Missing)> FindMissingMaterials(Entity town)
    {
        FacilityComponent hall = town.town.townhall.facility;
        int material = 0;
        foreach (int cost in hall.data.EnumerateLvupCost(hall.limitLevel))
        {
            if (cost > 0 && cost > apdat_.GetPoint(material, town)) yield return (material, cost - apdat_.GetPoint(material, town));
            material++;
        }
    }

    protected bool LacksNothing(Entity town) => FacilitySystem.CheckLvupItems(town.town.townhall) && !FindMissingMaterials(town).Any()
        && world_.GetSystem<WarehouseSystem>().FindMissingStore(town) == null;

    /// <summary>Lists materials, two on a line.</summary>
    protected static string ListMaterials(IEnumerable<(int Material, int Missing)> lacks) =>
        string.Concat(lacks.Select((lack, i) => (i % 2 == 0 ? "<br>" : ", ") + Language.LT(Param.Names[lack.Material]) + " x " + lack.Missing));

    protected string? GetGrowingHallText() => Towns is [{ isDestroyed: false } town, ..]
        && town.town.townhall is { isDestroyed: false, facility.isUpgrading: true }
        ? Language.LT("The hall grows to rank <0>.<br>Look around until then.", (Param.GetValue(town, Param.Rank) + 1).ToString()) : null;
}
