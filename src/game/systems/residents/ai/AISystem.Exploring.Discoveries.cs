/*
 * Clears the smoke that hides unknown land and brings out what lies there: areas, bosses, monsters
 * and special chests. ChooseDispelDirection finds a neighbouring cell worth striking, and
 * StartDispelling turns the explorer to it and starts the swing. UpdateExplore then calls Dispel
 * at each stroke, which weakens the smoke in reach. Smoke whose hit points run out goes through
 * Clear, which gives the rewards and may have WakeMonster queue a monster. Strokes repeat until
 * one finds no smoke left to strike.
 */
using Index = lumet.tarn.math.Index;

namespace ecs;

// Explorers lift the fog from unknown land, and find what it hid.
public sealed partial class AISystem
{
    /// <summary>
    /// The eight neighbours of a cell, diagonals included and the cell itself left out.
    /// </summary>
    private static readonly (int X, int Y)[] around_ = [(-1, -1), (0, -1), (1, -1), (-1, 0), (1, 0), (-1, 1), (0, 1), (1, 1)];

    /// <summary>
    /// Smoke hangs as a child on the building chip of its cell, so a cell without a living building
    /// chip has none.
    /// </summary>
    private static Entity? GetHideSmoke(World world, int xi, int yi) =>
        MapSystem.GetMapChip(world.map, xi, yi, building: true) is { isDestroyed: false } chip
            ? chip.cell.children?.Find(child => child is { isDestroyed: false, hasMapChip: true } && child.mapChip.data.type == MapChipData.TYPE_HIDE)
            : null;

    /// <summary>Smoke without hit points can only be struck in a closed area, which opens at the first blow.</summary>
    private bool CanDispel(Entity? smoke, int xi, int yi) =>
        smoke != null && (smoke.hasParameter || world_.GetSystem<AreaSystem>().GetAreaState(xi, yi) == AreaData.STATE_CLOSED);

    private int? ChooseDispelDirection(Entity e)
    {
        TerritorySystem territory = world_.GetSystem<TerritorySystem>();
        // The first direction that fits wins, in the order of Direction.OFFSETS. Null lets
        // ExploreCell go on to gathering.
        for (int dir = 0; dir < Direction.END; dir++)
        {
            int xi = e.cell.xi + Direction.OFFSETS[dir].x, yi = e.cell.yi + Direction.OFFSETS[dir].y;
            // A neighbour fits if its smoke can be struck, or if it holds a barrier outside the
            // territory, even without smoke.
            if (CanDispel(GetHideSmoke(world_, xi, yi), xi, yi)
                || (IsChipOf(MapSystem.GetMapChip(world_.map, xi, yi, building: true), MapChipData.CATEGORY_BARRIER) && !territory.IsTerritory(xi, yi)))
                return dir;
        }
        return null;
    }

    private void StartDispelling(Entity e, int dir)
    {
        HumanComponent human = e.human;
        e.direction.dir = dir;
        human.targetXi_ = e.cell.xi + Direction.OFFSETS[dir].x;
        human.targetYi_ = e.cell.yi + Direction.OFFSETS[dir].y;
        // The torch is meant for smoke. Against a barrier, or if ShowTool yields no tool, the
        // explorer's own weapon is shown and its motion used.
        EquipData? tool = GetHideSmoke(world_, human.targetXi_, human.targetYi_) != null ? ShowTool(e, EquipData.FLAG_TORCH) : null;
        if (tool == null) ShowOwnWeapon(e);
        Animate(e, (tool ?? e.equip.weapon).motion);
        // UpdateExplore counts this up on each update and watches for the stroke, so a count left
        // from an earlier swing would put the blow at the wrong moment.
        Swing(e) = 0;
        e.ai.phase = ExploringStep.Dispelling;
    }

    /// <summary>Weakens all smoke within the explorer's reach once.</summary>
    private void Dispel(Entity e)
    {
        AIComponent ai = e.ai;
        // The job's range plus the value of the skill, or plus 0 without it: 1 and a skill of 2
        // reach 3.
        int range = e.human.job.cloudDispelRange + (e.skill?.SearchSkillTypeOf(SkillData.TYPE_CLOUD_DISPEL_RANGE_EXPAND)?.value ?? 0);
        // Holds the cells where a monster is to wake, not all cells cleared, as Clear answers
        // false for the others.
        var cleared = new List<Vector2D<int>>();
        bool found = false;
        foreach (Vector2D<int>[] cell in CellUtil.GetRange(e.cell.xi, e.cell.yi, range, includeCenter: true))
        {
            (int xi, int yi) = (cell[0].x, cell[0].y);
            if (GetHideSmoke(world_, xi, yi) is not { } smoke || !CanDispel(smoke, xi, yi)) continue;
            // Smoke that is struck but survives counts too, so the explorer stays and swings
            // again.
            found = true;
            if (!smoke.hasParameter) DiscoverArea(xi, yi);
            else if (Weaken(e, smoke) && Clear(e, smoke, xi, yi)) cleared.Add(cell[0]);
        }
        // Nothing is left to strike, so the explorer moves on. Gathering is the waiting phase
        // until the queued NextCell is reached, and this last swing costs no energy.
        if (!found)
        {
            ai.AddCommandChangeAnime(main.AnimationSet.BEHAVIOR_EQUIP_WAIT);
            ai.AddCommandPhase(ExploringStep.NextCell);
            ai.phase = ExploringStep.Gathering;
            return;
        }
        // Stealth is tried once for the whole stroke, and not at all when no monster would wake.
        // If it works, none of the cells wakes one.
        if (cleared.Count > 0 && !SkillSystem.UseActivitySkillIfSatisfyConditions(e, SkillData.TYPE_STEALTH, null))
            foreach (Vector2D<int> cell in cleared) WakeMonster(e, cell);
        // Charged once per stroke, however many cells were in reach.
        Param.AddValue(e, Param.Energy, -5);
    }

    private static bool Weaken(Entity e, Entity smoke)
    {
        // Love is the strength of the blow: smoke with 30 HP struck with 12 has 18, then 6, and is
        // gone at the third stroke.
        Param.SubValue(smoke, Param.HP, Param.GetValue(e, Param.Love));
        return Param.GetValue(smoke, Param.HP) < 1;
    }

    private void DiscoverArea(int xi, int yi)
    {
        // The news is tied to OpenArea's answer, so an area that it doesn't open isn't announced.
        if (world_.GetSystem<AreaSystem>().OpenArea(xi, yi)) ShowDiscovery(xi, yi, "新しいエリアを見つけました。");
    }

    /// <summary>
    /// The text is translated and told inside the callback, when Glance runs it, and not at the
    /// time of this call.
    /// </summary>
    private void ShowDiscovery(int xi, int yi, string text) => world_.GetSystem<CameraScrollSystem>().Glance(
        xi, yi, () => world_.GetSystem<InfoSystem>().TellOnce(Language.LT(text)));

    /// <summary>Clears a cell of its smoke. Answers whether a monster wakes up there.</summary>
    private bool Clear(Entity e, Entity smoke, int xi, int yi)
    {
        // Experience grows with the smoke's full HP. The floor of 1 keeps weak smoke from giving
        // nothing.
        ExpSystem.Give(e, Param.Love, Math.Max(Param.GetMaxValue(smoke, Param.HP) * Define.CLOUD_DISPEL_EXP_RATE / 100, 1));
        apdat_.save.ints![AppData.SAVEI_CLOUD_REMOVED_NUM]++;
        RevealBoss(xi, yi);
        AreaSystem.ToTerritory(world_, xi, yi, 0);
        // Without a living area there is no star and no monster, but experience, the count and the
        // territory have already been given.
        if (world_.GetSystem<AreaSystem>().GetArea(xi, yi) is not { isDestroyed: false } area) return false;
        AreaSystem.LaunchTownExpStar(world_, xi, yi, area.area.data.townExpCloud, e);
        return Random.Hits(Define.ENEMY_APPEAR_RATE_WHEN_DISPEL_CLOUD);
    }

    private void RevealBoss(int xi, int yi)
    {
        CellCullingSystem cells = world_.GetSystem<CellCullingSystem>();
        foreach ((int x, int y) in around_)
            foreach (Entity other in cells.GetCellEntities(xi + x, yi + y))
            {
                // Other monsters are passed over, and the search ends at the first boss, so one
                // call announces one boss at most.
                if (other is not { isDestroyed: false, hasMonster: true } || !other.monster.isBoss) continue;
                if (other.hasColor) other.RemoveColor();
                world_.Send(EventType.BossFound, other);
                return;
            }
    }

    private void WakeMonster(Entity e, Vector2D<int> cell)
    {
        AreaSystem areas = world_.GetSystem<AreaSystem>();
        // Both the monster data and the area are needed, the latter for the level. If either is
        // missing, the cell stays quiet.
        if (world_.GetSystem<EnemyBaseSystem>().ChooseMonsterData(cell.x, cell.y, MonsterData.TYPE_MONSTER, forZoo: false) is not { } data
            || areas.GetArea(cell.x, cell.y) is not { isDestroyed: false } area)
            return;
        Index index = areas.AreaIndexOfContains(cell.x, cell.y);
        // The monster is put in a queue for later creation. It looks the opposite way to the
        // explorer, so one that appears straight ahead faces them.
        world_.GetSystem<LazyEntityCreationSystem>().EnqueueEnemyMonsterCreation(
            cell.x * world_.map.stepX, 0, cell.y * world_.map.stepZ, Direction.Invert(e.direction.dir), data.id, 1, area.area.data.level,
            Define.MAX_MONSTER_LEVEL, 0, areaIndexX: index.x, areaIndexY: index.y);
    }

    /// <summary>A hidden chest next to a resident shows itself.</summary>
    public void SearchSpecialTreasure(Entity e)
    {
        // Chests stay hidden until the area counts as explored, even if a resident walks right
        // past them.
        if (world_.GetSystem<AreaSystem>().GetAreaState(e.cell.xi, e.cell.yi) != AreaData.STATE_EXPLORED) return;
        CellCullingSystem cells = world_.GetSystem<CellCullingSystem>();
        foreach (Vector2D<int> side in Direction.OFFSETS)
            foreach (Entity other in cells.GetCellEntities(e.cell.xi + side.x, e.cell.yi + side.y))
            {
                // A chest that is already openable is skipped, so passing it again brings no
                // second message.
                if (other is not { isDestroyed: false, hasTreasure: true } || !other.treasure.data.isSpecial || other.treasure.isOpenable)
                    continue;
                other.treasure.isOpenable = true;
                other.seb.frame = 1;
                ShowDiscovery(other.cell.xi, other.cell.yi, "特別な宝箱を見つけました。");
                // One chest per call. A second one beside the same cell shows itself at a later
                // call.
                return;
            }
    }
}
