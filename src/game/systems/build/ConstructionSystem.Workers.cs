namespace ecs;

// Who builds where. Those who have learnt to build come first, and any number of them may work for one town.
public sealed partial class ConstructionSystem
{
    /// <summary>
    /// While so many people build for one town, or on the land outside all towns, only those who have learnt to build may join them.
    /// </summary>
    public const int MAX_WORKERS = 3;

    private const int Outside = -1;
    /// <summary>How many cells away the next piece of a hedge or wall may be for a builder to go on with it.</summary>
    private const int NextPiece = 5;

    [NotSerialized] private readonly List<Entity> priorityResidents_ = [];
    [NotSerialized] private readonly Dictionary<int, int> townsBuildersNumTable_ = new() { [Outside] = 0 };

    private static SkillData? FindBuildSkill(Entity worker) =>
        worker.hasSkill ? worker.skill.SearchSkillTypeOf(SkillData.TYPE_BUILD) : null;

    public void SearchAndConstruction()
    {
        CountBuilders();
        CreatePriorityResidents();
        // Single buildings come first: the many pieces of hedges wait for them.
        SearchAndConstruction(pieces: false);
        SearchAndConstruction(pieces: true);
    }

    private void SearchAndConstruction(bool pieces)
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        foreach (Entity site in subset_)
        {
            if (priorityResidents_.Count == 0) return;
            if (!IsConstructionParent(site) || IsPiece(site) != pieces || HasWorker(site)) continue;
            Entity? town = towns.SearchTown(site.cell.xi, site.cell.yi);
            int key = town.IsAlive() ? town.town.id : Outside;
            int builders = townsBuildersNumTable_.GetValueOrDefault(key);
            int index = 0;
            while (index < priorityResidents_.Count && !CanBuild(priorityResidents_[index], builders, key == Outside ? null : town)) index++;
            if (index == priorityResidents_.Count) continue;
            AttachWorker(site, priorityResidents_[index]);
            priorityResidents_.RemoveAt(index);
            townsBuildersNumTable_[key] = builders + 1;
        }
    }

    /// <param name="town">Null for a site outside all towns, where people of any town may build.</param>
    private static bool CanBuild(Entity worker, int builders, Entity? town) =>
        (builders < MAX_WORKERS || FindBuildSkill(worker) != null) && (town == null || worker.resident.town == town);

    private void CountBuilders()
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        townsBuildersNumTable_[Outside] = 0;
        foreach (Entity town in towns.townsCache) townsBuildersNumTable_[town.town.id] = 0;
        foreach (Entity resident in TownSystem.GetOwnResidents(world_))
        {
            if (resident.ai.state != HumanComponent.STATE_CONSTRUCT || !resident.resident.town.IsAlive()) continue;
            bool isInTown = resident.ai.subject is { isDestroyed: false, hasCell: true } site && towns.IsTownTerritory(site.cell.xi, site.cell.yi);
            int key = isInTown ? resident.resident.town.town.id : Outside;
            townsBuildersNumTable_[key] = townsBuildersNumTable_.GetValueOrDefault(key) + 1;
        }
    }

    /// <summary>Whether a site has its builder. One whose builder has gone elsewhere is free again.</summary>
    private bool HasWorker(Entity site)
    {
        if (site.construction.workerId == -1) return false;
        if (world_.GetEntity(site.construction.workerId) is { isDestroyed: false, hasAI: true } worker && worker.ai.subject == site) return true;
        site.construction.workerId = -1;
        return false;
    }

    public List<Entity> CreatePriorityResidents()
    {
        priorityResidents_.Clear();
        foreach (Entity e in world_.GetSubSet(ComponentType.Resident))
        {
            if (!IsFree(e)) continue;
            if (FindBuildSkill(e) != null) priorityResidents_.Insert(0, e);
            else priorityResidents_.Add(e);
        }
        return priorityResidents_;
    }

    private static bool IsFree(Entity e) => HasTime(e) && Occupation.Hears(e, Occupation.Callers.Builders);

    private static bool HasTime(Entity e) =>
        e is { hasHuman: true, hasAI: true, hasParameter: true } && e.parameter.GetValue(Param.HP) >= 1 && e.ai.priorityState == AIComponent.NoState
        // Explorers who were called home for a moment, as the ruler is by guests, go back to their place.
        && !e.human.Check(AISystem.FlagsAway | HumanComponent.FLAG_DISPATCH | HumanComponent.FLAG_SLEEPY);

    /// <summary>Who has finished a piece of a hedge or wall goes on with the next piece, unless another kind of site in the town waits for a builder.</summary>
    internal Entity? FindNextPiece(Entity worker, Entity finished)
    {
        if (!HasTime(worker) || !IsPiece(finished)) return null;
        TownSystem towns = world_.GetSystem<TownSystem>();
        Entity? town = towns.SearchTown(finished.cell.xi, finished.cell.yi);
        (Entity? next, int best) = (null, NextPiece + 1);
        foreach (Entity site in subset_)
        {
            if (site == finished || !IsConstructionParent(site) || HasWorker(site) || towns.SearchTown(site.cell.xi, site.cell.yi) != town) continue;
            if (!IsPiece(site)) return null;
            int way = CellUtil.MeasureManhattanDistance(site.cell, finished.cell);
            if (way < best && site.construction.data == finished.construction.data) (next, best) = (site, way);
        }
        return next;
    }

    public static void AttachWorker(Entity constructionEntity, Entity workerEntity)
    {
        constructionEntity.construction.workerId = workerEntity.id;
        workerEntity.speed.vx = workerEntity.speed.vz = 0;
        workerEntity.ai.scripts.Clear();
        AISystem.ChangeState(workerEntity, HumanComponent.STATE_CONSTRUCT, 0);
        workerEntity.ai.subject = constructionEntity;
    }

    public static void DetachWorker(Entity? constructionEntity, Entity workerEntity)
    {
        workerEntity.ai.subject = null;
        if (constructionEntity is { isDestroyed: false, hasConstruction: true }) constructionEntity.construction.workerId = -1;
    }

    /// <returns>Whether the site is finished, or gone.</returns>
    public static bool ProgressConstruction(Entity? constructionEntity, Entity workerEntity)
    {
        if (constructionEntity is not { isDestroyed: false, hasConstruction: true }) return true;
        ConstructionComponent work = constructionEntity.construction;
        work.passingFrame += FindBuildSkill(workerEntity) is { } skill ? skill.value / 100 : 1;
        return work.passingFrame > work.endFrame;
    }

    public static void CompleteConstructionImmediately(Entity? construction)
    {
        if (construction is { isDestroyed: false, hasConstruction: true }) construction.construction.passingFrame = construction.construction.endFrame + 1;
    }

    // Offered, but not used by this game.

    public Entity? SearchConstructionWithoutWorker(Entity worker)
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        foreach (Entity site in subset_)
            if (site.construction.workerId == -1 && (towns.SearchTown(site.cell.xi, site.cell.yi) is not { } town || town == worker.resident.town))
                return site;
        return null;
    }
}
