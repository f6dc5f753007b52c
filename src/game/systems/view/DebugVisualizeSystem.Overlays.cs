using lumet.tarn.ai.pathfinding;
using Easing = ext.util.Easing;

namespace ecs;

public sealed partial class DebugVisualizeSystem
{
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const int ShownFlags = 12;

    private static readonly string[] NatureNames = ["土", "草", "砂", "岩", "雪", "沼", "火"];
    private static readonly string[] AroundEffectNames = ["経験値", "回復量", "倉庫容量", "耐久上限", "標的コスト"];
    private static readonly string[] Arrows = ["↗", "↘", "↙", "↖"];

    private static readonly (int Flag, Action<DebugVisualizeSystem, Graphics> Draw)[] Overlays =
    [
        (DEBUG_DISP_ASTAR, (s, g) => AstarVisualizeSystem.Draw(g, s.world_)),
        (DEBUG_DISP_NODE_COST, (s, g) => s.DrawNodeCost(g)),
        (DEBUG_DISP_NODE_CONNECT, (s, g) => s.DrawNodeConnect(g)),
        (DEBUG_DISP_HUMAN_INFO, (s, g) => s.DrawHumanInfo(g)),
        (DEBUG_DISP_MAPCHIP_INFO, (s, g) => s.DrawMapChipInfo(g)),
        (DEBUG_DISP_FARM_INFO, (s, g) => s.DrawFarmInfo(g)),
        (DEBUG_DISP_BLOCK_INFO, (s, g) => s.DrawBlockInfo(g)),
        (DEBUG_DISP_CONSTRUCTION, (s, g) => s.DrawConstructionInfo(g)),
        (DEBUG_DISP_MAP_CHIP_RECT, (s, g) => s.DrawMapChipRectInfo(g)),
        (DEBUG_DISP_MATERIAL_INFO, (s, g) => s.DrawGatherableInfo(g)),
        (DEBUG_DISP_TERRITORY_INFO, (s, g) => s.DrawTerritoryInfo(g)),
        (DEBUG_DISP_MAP_MODIFY_INFO, (s, g) => s.DrawMapModifyInfo(g)),
        (DEBUG_DISP_MAP_CHIP_COLOR_INFO, (s, g) => s.DrawMapChipColorInfo(g)),
        (DEBUG_DISP_CELL_INFO, (s, g) => s.DrawCellNumbers(g, (x, y) => s.world_.GetSystem<CellCullingSystem>().GetCellEntities(x, y).Count)),
        (DEBUG_DISP_ANIMAL_INFO, (s, g) => s.DrawAnimalInfo(g)),
        (DEBUG_DISP_AREA_INFO, (s, g) => s.DrawCellNumbers(g, (x, y) => s.world_.GetSystem<AreaSystem>().GetArea(x, y)?.area.dataId)),
        (DEBUG_DISP_ATTACK_NODE_CONNECT, (s, g) => s.DrawAttackNodeConnect(g)),
        (DEBUG_DISP_NATURE_INFO, (s, g) => s.DrawNatureInfo(g)),
        (DEBUG_DISP_ATTACK_NODE_COST, (s, g) => s.DrawAttackNodeCost(g)),
        (DEBUG_DISP_PROJECTILE_INFO, (s, g) => s.DrawProjectileInfo(g)),
        (DEBUG_DISP_ROUTE_INFO, (s, g) => s.DrawRouteInfo(g)),
        (DEBUG_DISP_QUEUE, (s, g) => s.ForEach(ComponentType.Queue, (e, x, y) => DrawNumber(g, e.queue.queueIndex_, x, y))),
        (DEBUG_DISP_TRIGGER, (s, g) => s.ForEach(ComponentType.Trigger, (e, x, y) =>
        {
            DrawIsometricBox(g, x, y, 24, 12, 0, 0, 255, alpha: 128);
            DrawNumber(g, e.trigger.stayingEntitiesNum, x, y);
        })),
        (DEBUG_DISP_TOWN_NATURE_INFO, (s, g) => s.DrawTownNatureInfo(g)),
        (DEBUG_DISP_AROUND_EFFECT_INFO, (s, g) => s.DrawAroundEffectInfo(g)),
    ];

    // What overlays have in common

    private static bool IsInView(int x, int y) => apdat_.IsInOffscreen(x - 24, y - 12, 48, 24);

    private void ForEach(int componentType, Action<Entity, int, int> draw)
    {
        foreach (Entity e in world_.GetSubSet(componentType).entities.ToArray())
            if (e.hasPosition && AppData.ToScreenPos(e, offsetsByCamera: true) is var pos && IsInView(pos.x, pos.y))
                draw(e, pos.x, pos.y);
    }

    private void ForEachCell(Action<int, int, int, int> draw)
    {
        MapComponent map = world_.map;
        for (int yi = 0; yi < map.height; yi++)
            for (int xi = 0; xi < map.width; xi++)
                if (AppData.ToScreenPos(world_, xi, yi, map.stepX, map.stepZ) is var pos && IsInView(pos.x, pos.y))
                    draw(xi, yi, pos.x, pos.y);
    }

    private void DrawCellNumbers(Graphics g, Func<int, int, int?> getNumber) => ForEachCell((xi, yi, x, y) =>
    {
        if (getNumber(xi, yi) is { } number) DrawNumber(g, number, x, y);
    });

    private static void DrawNumber(Graphics g, int number, int x, int y) => apdat_.resCom.DrawNum(g, number, x, y, ResCom.DigitsSmall, Center, layer: -1);

    private static void DrawText(Graphics g, string text, int x, int y, int fontSize, int color = unchecked((int)0xFFFFFFFF))
    {
        g.PushFont(fontSize);
        g.SetColor(color);
        g.DrawStringBoldFast(text, x, y, AppData.ColorBlack, Center);
        g.PopFont();
    }

    private static void DrawIsometricBox(Graphics g, int x, int y, int w, int h, int red, int green, int blue, int alpha)
    {
        g.SetColor(red, green, blue, alpha);
        g.FillTriangle(x, y - h / 2, x + w / 2, y, x - w / 2, y);
        g.FillTriangle(x + w / 2, y, x, y + h / 2, x - w / 2, y);
    }

    private static void DrawIsometricRect(Graphics g, int x, int y, int w, int h)
    {
        g.DrawLine(x, y - h / 2, x + w / 2, y, 1);
        g.DrawLine(x + w / 2, y, x, y + h / 2, 1);
        g.DrawLine(x, y + h / 2, x - w / 2, y, 1);
        g.DrawLine(x - w / 2, y, x, y - h / 2, 1);
    }

    /// <summary>A block over a cell: its left side is xl long, its right side yl.</summary>
    private static void DrawCuboid(Graphics g, int x, int y, int xl, int yl, int h)
    {
        int a = xl / 2;
        ReadOnlySpan<(int X, int Y)> corners =
            [(x - xl, y - h), (x, y + a - h), (x - xl, y), (x, y + a), (x + yl, y - h), (x + yl, y), (x, y - a - h), (x, y - a)];
        foreach ((int i, int j, int k) in (ReadOnlySpan<(int, int,
            int)>)[(2, 7, 5), (2, 5, 3), (0, 1, 2), (1, 3, 2), (1, 4, 3), (3, 4, 5), (6, 4, 0), (0, 4, 1)])
            g.FillTriangle(corners[i].X, corners[i].Y, corners[j].X, corners[j].Y, corners[k].X, corners[k].Y);
    }

    private int Scale(int size) => size * mapChipRectScale_ / 100;

    private void DrawGroundLine(Graphics g, float x1, float y1, float z1, float x2, float y2, float z2, int width)
    {
        Pos from = AppData.ToScreenPos(world_, x1, y1, z1), to = AppData.ToScreenPos(world_, x2, y2, z2);
        g.DrawLine(from.x, from.y, to.x, to.y, width);
    }

    // The overlays

    private void DrawNodeCost(Graphics g) => DrawCosts(g, PathFindingSystem.graph_);

    private void DrawNodeConnect(Graphics g) => DrawWays(g, PathFindingSystem.graph_);

    private void DrawAttackNodeConnect(Graphics g) => DrawWays(g, PathFindingSystem.attackGraph_);

    private void DrawAttackNodeCost(Graphics g) => DrawCosts(g, PathFindingSystem.attackGraph_);

    private void DrawCosts(Graphics g, NodeGraph graph) => ForEachCell((xi, yi, x, y) =>
    {
        if (graph?.GetNode(xi, yi) is not { } node) return;
        int heat = Math.Clamp(node.cost_ * 255 / 100, 0, 255);
        g.SetColor(heat, 0, 255 - heat, 192);
        DrawCuboid(g, x, y, 6, 6, 6);
        apdat_.resCom.DrawNum(g, node.cost_, x, y - 3, ResCom.DigitsDebug, Center, layer: -1);
    });

    private void DrawWays(Graphics g, NodeGraph graph) => ForEachCell((xi, yi, x, y) =>
    {
        if (graph?.GetNode(xi, yi) is not { } node) return;
        g.PushRenderMode(Graphics.OP_ADD, 127, 128);
        CellMark.Draw(g, x, y, CellMark.Free);
        g.PopRenderMode();
        foreach (Node neighbor in graph.GetNeighbors(node))
            apdat_.resGame.DrawSeb(g, x, y, ResGame.DebugArrows, neighbor.yi < yi ? 0 : neighbor.xi > xi ? 1 : neighbor.yi > yi ? 2 : 3);
    });

    private void DrawHumanInfo(Graphics g)
    {
        foreach (Entity e in humanSubset_)
        {
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            if (!e.hasAI || !apdat_.IsInOffscreen(pos.x - 15, pos.y - 30, 30, 30)) continue;
            List<string> lines = [];
            if (e.ai.priorityState != AIComponent.NoState) lines.Add("[" + Language.LT(HumanComponent.STATE_NAMES[e.ai.priorityState]) + "]");
            lines.Add(Language.LT(HumanComponent.STATE_NAMES[e.ai.state]) + "(" + e.ai.phase + ")");
            if (e.ai.nextState != AIComponent.NoState) lines.Add("⇒" + Language.LT(HumanComponent.STATE_NAMES[e.ai.nextState]));
            lines.AddRange(HumanComponent.FLAG_OMMITS.Take(ShownFlags).Where((_, bit) => e.human.Check(1 << bit)).Select(name => Language.LT(name)));
            for (int i = 0; i < lines.Count; i++) DrawText(g, lines[i], pos.x, pos.y + 7 * i, 6);
        }
        if (world_.GetSystem<CursorRenderSystem>().catchHuman is not { isDestroyed: false, hasAI: true } caught) return;
        g.FillRect(0, 0, 100, 6 * (caught.ai.scripts.Count + 1), unchecked((int)0xC0000000));
        PositionComponent p = caught.position;
        g.PushFont(5);
        g.SetColor(AppData.ColorWhite);
        g.DrawString($"({p.x}, {p.y}, {p.z}) [{caught.cell.xi}, {caught.cell.yi}]", 0, 0);
        int line = 0;
        foreach (int[] script in caught.ai.scripts) g.DrawString(line + ": " + AISystem.SCRIPT_NAMES[script[0]], 0, 6 * ++line);
        g.PopFont();
    }

    private void DrawMapChipInfo(Graphics g)
    {
        foreach (Entity e in world_.visibleEntities_.ToArray())
        {
            if (!e.hasCell || e.cell.parent != null || !e.hasMapChip) continue;
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            if (!IsInView(pos.x, pos.y)) continue;
            DrawText(g, Describe(e) + $"({e.cell.xi},{e.cell.yi})", pos.x, pos.y, 3);
            for (int i = 0; i < e.cell.children.Count; i++)
            {
                Entity child = e.cell.children[i];
                DrawText(g, Describe(child), pos.x, pos.y - 3 * (i + 1), 3);
                if (child is { isDestroyed: false, hasFacility: true } && child.facility.GetFirstStaff() is { hasHuman: true } staff)
                    DrawText(g, "予 " + staff.human.name, pos.x, pos.y + 6, 3, AppData.ColorYellow);
            }
        }
    }

    private static string Describe(Entity? e)
    {
        if (e.IsNullOrDestroyed()) return "null";
        string name = e.hasMapChip ? e.mapChip.data.name : e.hasTreasure ? "宝箱" : !e.hasSeb ? "null" : e.seb.res == AppData.RSRES_WALL ? "柵"
            : e.seb.res == AppData.RSRES_NATURE ? "自然" : "null";
        if (e.hasFacility) name += $"({e.facility.dataId})";
        if (e.hasDepth) name += $"[{e.depth.depth}, {e.depth.extra}]";
        return e.hasDirection ? name + Arrows[e.direction.dir % Arrows.Length] : name;
    }

    private void DrawFarmInfo(Graphics g)
    {
        ForEach(ComponentType.Gatherable, (e, x, y) =>
        {
            if (e.hasMapChip && e.gatherable.carrier != null) DrawText(g, "予", x, y, 8);
        });
        foreach (Entity e in humanSubset_)
        {
            if (!e.hasAI) continue;
            bool gathers = e.ai.state == HumanComponent.STATE_GATHER;
            if (!gathers && e.ai.state != HumanComponent.STATE_FARMING && e.ai.nextState != HumanComponent.STATE_FARMING) continue;
            MapComponent map = world_.map;
            if (MapSystem.GetMapChip(map, e.human.targetXi, e.human.targetYi, building: true) is not { isDestroyed: false, gatherable.isBusy: true }) continue;
            Pos from = AppData.ToScreenPos(e, offsetsByCamera: true),
                to = AppData.ToScreenPos(world_, e.human.targetXi, e.human.targetYi, map.stepX, map.stepZ);
            g.SetColor(0, gathers ? 0 : 255, gathers ? 255 : 0, 192);
            g.DrawLine(from.x, from.y - 10, to.x, to.y, 1);
            g.FillRect(from.x - 1, from.y - 11, 3, 3, AppData.ColorWhite);
            g.FillRect(to.x - 1, to.y - 1, 3, 3, AppData.ColorWhite);
            DrawText(g, e.human.name, to.x, to.y + 6, 6);
        }
    }

    private void DrawBlockInfo(Graphics g)
    {
        int index = 0;
        foreach (Entity block in world_.GetSubSet(ComponentType.Block))
        {
            foreach (Entity chip in block.block.entities)
                if (AppData.ToScreenPos(chip, offsetsByCamera: true) is var pos && IsInView(pos.x, pos.y))
                    DrawText(g, index.ToString(), pos.x, pos.y, 8);
            index++;
        }
    }

    private void DrawConstructionInfo(Graphics g) => ForEach(ComponentType.Construction, (e, x, y) =>
        DrawText(g, world_.GetEntity(e.construction.workerId) is { isDestroyed: false, hasHuman: true } worker
            ? worker.human.name + (worker.ai.subject != e ? "\n(担当から外れている)" : "") : "担当者なし", x, y, 5));

    private void DrawMapChipRectInfo(Graphics g) => ForEach(ComponentType.MapChipRect, (e, x, y) =>
    {
        (int w, int h) = (Scale(2 * (world_.map.stepX * e.mapChipRect.width - 2)), Scale(world_.map.stepZ * e.mapChipRect.height - 4));
        DrawIsometricBox(g, x, y, w, h, 0, 128, 255, alpha: 128);
        g.SetColor(255, 255, 255, 128);
        DrawIsometricRect(g, x, y, (int)(w * 0.7071f), (int)(h * 0.7071f));
    });

    private void DrawGatherableInfo(Graphics g) => ForEach(ComponentType.Gatherable, (e, x, y) =>
    {
        g.SetColor(0, 128, 255, 192);
        g.FillArc(x - 6, y - 3, 12, 6, 0, 360);
        g.SetColor(255, 255, 255, 255);
        if (e.gatherable.carrier != null) g.DrawArc(x - 8, y - 4, 16, 8, 0, 360, 1);
        if (e.hasStock && e.stock.num >= 1) apdat_.resCom.DrawNum(g, e.stock.num, x, y - 3, ResCom.DigitsDebug, Center, layer: -1);
    });

    private void DrawTerritoryInfo(Graphics g)
    {
        TerritorySystem territory = world_.GetSystem<TerritorySystem>();
        ForEachCell((xi, yi, x, y) =>
        {
            if (territory.IsTerritory(xi, yi)) DrawIsometricBox(g, x, y, Scale(48), Scale(24), 0, 255, 128, alpha: 64);
        });
        MapComponent map = world_.map;
        foreach (Rect area in world_.GetSystem<TownSystem>().EnumerateAllTownsArea())
        {
            Pos middle = AppData.ToScreenPos(world_, area.x + area.width / 2, area.y + area.height / 2, map.stepX, map.stepZ);
            (int x, int y, int w, int h) = (middle.x, middle.y - (area.height % 2 == 0 ? 12 : 0), Scale(48 * area.width), Scale(24 * area.height));
            DrawIsometricBox(g, x, y, w, h, 0, 128, 255, alpha: 64);
            g.SetColor(255, 255, 255, 192);
            DrawIsometricRect(g, x, y, w, h);
            g.DrawLine(x - w / 2, y, x + w / 2, y, 1);
            g.DrawLine(x, y - h / 2, x, y + h / 2, 1);
        }
    }

    private void DrawMapModifyInfo(Graphics g) => ForEachCell((xi, yi, x, y) =>
    {
        ModifyState state = MapSystem.GetModifyState(world_, xi, yi);
        if (state != ModifyState.None) DrawIsometricBox(g, x, y, Scale(48), Scale(24), 255, state == ModifyState.Serialized ? 128 : 255, 0, alpha: 128);
    });

    private void DrawMapChipColorInfo(Graphics g) => ForEach(ComponentType.MapChip, (e, x, y) =>
    {
        if (e.hasColor) DrawIsometricBox(g, x, y, 24, 12, e.color.r, e.color.g, e.color.b, alpha: e.color.a);
    });

    private void DrawAnimalInfo(Graphics g) => ForEach(ComponentType.Facility, (e, x, y) =>
    {
        if (!e.hasMapChip || e.mapChip.data.category != MapChipData.CATEGORY_PASTURE) return;
        DrawNumber(g, Param.GetValue(e, Param.Animal), x, y);
        DrawText(g, e.facility.GetFirstStaff() is { hasHuman: true } staff ? staff.human.name : "担当者なし", x, y + 8, 6);
    });

    private void DrawNatureInfo(Graphics g)
    {
        GrowSystem nature = world_.GetSystem<GrowSystem>();
        for (int i = 0; i < NatureNames.Length; i++)
        {
            g.PushFont(10);
            g.SetColor(AppData.ColorWhite);
            g.DrawString($"{NatureNames[i]}: {nature.GetTerritoryPlacedChipNum(i),4} / {nature.GetTerritoryMaxPlacableChipNum(i),4} "
                + $"({nature.GetTerritoryPlacedRate(i),2} % / {nature.GetTerritoryMaxPlacableRate(i),2} %) "
                + $"(領空き: {nature.GetTerritoryEmptyChipNum(i),5}, 領地全: {nature.GetTerritoryChipNum(i),5} 全: {nature.GetAllChipNum(i),5})", 20, 20 + 12 * i);
            g.PopFont();
            foreach (Entity chip in nature.territoryEmptyChipList[i])
                if (AppData.ToScreenPos(chip, offsetsByCamera: true) is var pos && IsInView(pos.x, pos.y))
                    DrawIsometricBox(g, pos.x, pos.y, 24, 12, 0, 255, 0, alpha: 128);
        }
    }

    private void DrawProjectileInfo(Graphics g)
    {
        foreach (Entity e in world_.GetSubSet(ComponentType.Projectile))
        {
            ProjectileComponent flight = e.projectile;
            g.SetColor(0, 0, 255, 255);
            DrawGroundLine(g, flight.start.x, flight.start.y, flight.start.z, flight.end.x, flight.end.y, flight.end.z, 1);
            g.SetColor(255, 255, 0, 255);
            DrawGroundLine(g, e.position.x, e.position.y, e.position.z, e.position.x, 0, e.position.z, 1);
            for (int step = 1; step <= flight.maxFrame; step++) DrawParabola(g, e, step, flight.maxFrame, AppData.ColorWhite, 1);
            for (int step = 1; step < flight.frame; step++) DrawParabola(g, e, step, flight.maxFrame, Graphics.GetColorOfRGB(0, 255, 0), 2);
        }
    }

    private void DrawParabola(Graphics g, Entity e, int frame, int maxFrame, int color, int lineWidth)
    {
        ProjectileComponent flight = e.projectile;
        g.SetColor(color);
        System.Numerics.Vector3 from = At(frame - 1), to = At(frame);
        DrawGroundLine(g, from.X, from.Y, from.Z, to.X, to.Y, to.Z, lineWidth);

        System.Numerics.Vector3 At(int step) => new(Graph.Easing(flight.start.x, flight.end.x, maxFrame, step),
            flight.start.y + Easing.Parabola((float)flight.maxHeight, maxFrame, step), Graph.Easing(flight.start.z, flight.end.z, maxFrame, step));
    }

    private void DrawRouteInfo(Graphics g)
    {
        foreach (Entity e in world_.GetSubSet(ComponentType.AI))
        {
            (float x, float z) = (e.position.x, e.position.z);
            foreach (int[] script in e.ai.scripts)
            {
                if (script[0] is not (AISystem.SCR_MOVE or AISystem.SCR_FLY)) continue;
                (int toX, int toZ) = (script[AISystem.MoveCommand.X], script[AISystem.MoveCommand.Z]);
                g.SetColor(0, 255, 0, 192);
                DrawGroundLine(g, x, 0, z, toX, 0, toZ, 2);
                (x, z) = (toX, toZ);
            }
            if (e.position.y <= 0) continue;
            g.SetColor(0, 128, 0, 192);
            DrawGroundLine(g, e.position.x, 0, e.position.z, e.position.x, e.position.y, e.position.z, 1);
        }
    }

    private void DrawTownNatureInfo(Graphics g)
    {
        foreach (Entity town in world_.GetSystem<TownSystem>().townsCache)
            foreach (Entity nature in world_.GetSystem<TownNatureSystem>().EnumerateNaturesInTown(town))
            {
                Pos pos = AppData.ToScreenPos(nature, offsetsByCamera: true);
                if (!IsInView(pos.x, pos.y)) continue;
                DrawIsometricBox(g, pos.x, pos.y, 24, 12, 0, 255, 0, alpha: 192);
                DrawNumber(g, town.town.id, pos.x, pos.y);
            }
    }

    private void DrawAroundEffectInfo(Graphics g) => ForEach(ComponentType.Facility, (e, x, y) =>
    {
        int line = 0;
        for (int category = 0; category < AroundEffectNames.Length; category++)
            if (e.facility.aroundEffects_?[category]?.ValueTable is { Count: > 0 } totals)
                DrawText(g, AroundEffectNames[category] + string.Concat(totals.Select(total => $" {total.Key}: {total.Value}")), x, y + 4 * line++, 4);
    });

    private void DrawAiInfo(Graphics g)
    {
        foreach (Entity e in world_.GetSubSet(ComponentType.AI))
        {
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            int x = pos.x * apdat_.frmGame.scale_ / 100, y = pos.y * apdat_.frmGame.scale_ / 100;
            if (!apdat_.IsInOffscreen(x - 15, y - 30, 30, 30)) continue;
            string state = "state: " + Language.LT((e.hasHuman ? HumanComponent.STATE_NAMES : MonsterComponent.STATE_NAMES)[e.ai.state]);
            g.PushFont(5);
            g.SetColor(255, 255, 255, 192);
            g.DrawLine(x, y, x + 10, y - 10, 1);
            g.DrawLine(x + 9, y - 11, x + 14, y - 11, 1);
            g.FillRect(x + 15, y - 21, g.StringWidth(state) + 2, 12, unchecked((int)0x80000000));
            g.SetColor(AppData.ColorWhite);
            g.DrawString(state, x + 16, y - 20);
            g.DrawString("phase: " + e.ai.phase, x + 16, y - 15);
            g.PopFont();
        }
    }
}
