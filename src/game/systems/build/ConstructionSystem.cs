namespace ecs;

/// <summary>
/// Building sites: finds residents who build, shows how far they have come, and puts the finished thing in place. All chips of a site carry a
/// construction component; the first one, the parent, knows what is built.
/// </summary>
public sealed partial class ConstructionSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IPausable
{
    private const int SearchInterval = 20;
    /// <summary>
    /// In a town where nobody lives, neighbours clear the burn marks. In each <see cref="SearchInterval"/> they do as much as a builder does in this many
    /// updates.
    /// </summary>
    private const int NeighboursWork = 4;
    internal const int SkipButton = GameView.VALUE_UI_BUTTON + 15;
    private const int Stages = 3;
    private const int BarRim = 4;

    [NotSerialized]
    private readonly Subset subset_ =
        world.GetSubSet(Filter.And(ComponentType.Cell, ComponentType.Seb, ComponentType.Construction, ComponentType.MapChipRect));
    [NotSerialized] private readonly List<Entity> completedEntities_ = [];
    private int frame_;

    public void Init(World world)
    {
        ReviveDestroyedSites();
        RemoveMalformedSites();
        world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, frame_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        frame_ = StreamUtil.ReadInt(stream);
    }

    public static bool IsConstructionParent(Entity e) => e.hasConstruction && e.construction.IsParent(e);

    private Entity? GetBuildingChip(int x, int y) =>
        MapSystem.GetMapChip(world_.map, x, y, building: true) is { isDestroyed: false } chip ? chip : null;

    private IEnumerable<Entity> EnumerateChips(MapChipRectComponent rect)
    {
        for (int y = rect.yi; y < rect.yi + rect.height; y++)
            for (int x = rect.xi; x < rect.xi + rect.width; x++)
                if (GetBuildingChip(x, y) is { } chip) yield return chip;
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        frame_ = (frame_ + 1) % int.MaxValue;
        if (frame_ <= SearchInterval) return;
        if (frame_ % SearchInterval == 0)
        {
            SearchAndConstruction();
            HelpEmptyTowns();
        }
        foreach (Entity site in subset_)
            if (IsConstructionParent(site) && IsFinished(site)) completedEntities_.Add(site);
        foreach (Entity site in completedEntities_)
        {
            // No sound for hedges, nor for what rises again after a fire: both have too many pieces.
            if (site is { hasMapChip: true, mapChip.data.type: not MapChipData.TYPE_BURNMARK } && !IsLaidInRows(site.construction.data))
                apdat_.PlaySe(IsLastOnPlot(site) ? Sounds.SeBuilt : Sounds.SeHammer, site);
            ClearSite(site);
        }
        foreach (Entity site in completedEntities_) Complete(site);
        completedEntities_.Clear();
    }

    /// <summary>Whether nothing else on the plot is being built: a house has some forty pieces, each with a site of its own.</summary>
    private bool IsLastOnPlot(Entity site)
    {
        if (LandSystem.GetLandHits(world_, site.cell) is not { } plot) return true;
        foreach (Entity other in subset_)
            if (IsConstructionParent(other) && LandSystem.GetLandHits(world_, other.cell) == plot && !completedEntities_.Contains(other)) return false;
        return true;
    }

    /// <summary>Lets neighbours work on what has burnt down where nobody lives: otherwise its burn marks would stay for ever.</summary>
    private void HelpEmptyTowns()
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        foreach (Entity site in subset_)
            if (site.hasMapChip && site.mapChip.data.type == MapChipData.TYPE_BURNMARK && IsConstructionParent(site)
                && towns.SearchTown(site.cell.xi, site.cell.yi) is { isDestroyed: false } town && TownSystem.CountResidents(world_, town) == 0)
                site.construction.passingFrame += NeighboursWork;
    }

    private bool IsFinished(Entity site)
    {
        ConstructionComponent work = site.construction;
        if (work.endFrame == 0) return true;
        if (site.hasMapChip && site.mapChip.data.type == MapChipData.TYPE_CONSTRUCTION)
        {
            int stage = Math.Clamp(work.passingFrame * 100 / work.endFrame * Stages / 100, 0, Stages);
            foreach (Entity chip in EnumerateChips(site.mapChipRect)) chip.seb.frame = stage;
        }
        return work.passingFrame > work.endFrame;
    }

    /// <summary>Replaces the chips of the building site by the ground on which the finished thing will stand.</summary>
    private void ClearSite(Entity site)
    {
        foreach (Entity chip in EnumerateChips(site.mapChipRect)) chip.seb.frame = 0;
        ConstructionComponent work = site.construction;
        MapChipData data = work.data;
        if (data.category == MapChipData.CATEGORY_TOWN_HALL)
        {
            foreach (Entity effect in world_.GetSystem<EffectSystem>().SearchEffects(site))
                EffectSystem.EndWithCycle(effect);
            return;
        }
        bool oldGround = work.oldMapChipDataIds is { Count: > 0 } && KeepsItsGround(data);
        foreach (Vector2D<int> cell in work.range ?? [])
            ChipPlaceSystem.PlaceChip(
                world_, cell.x, cell.y, work.dir, oldGround ? Data.mapChipData[work.oldMapChipDataIds![0]] : MapSystem.RandomGround(), [cell],
                overrideUnitWidth: work.overrideUnitWidth, overrideUnitHeight: work.overrideUnitHeight);
    }

    /// <summary>Whether the ground below a chip stays as it was: grass where bugs are caught, water where people fish.</summary>
    internal static bool KeepsItsGround(MapChipData data) => data.type == MapChipData.TYPE_BRIDGE
        || data.category is MapChipData.CATEGORY_INSECT_SPOT or MapChipData.CATEGORY_FISHING_SPOT;

    private void Complete(Entity site)
    {
        ConstructionComponent work = site.construction;
        (int x, int y, int dir, int uw, int uh) = (site.mapChipRect.xi, site.mapChipRect.yi, work.dir, work.overrideUnitWidth, work.overrideUnitHeight);
        MapChipData data = work.data;
        List<Vector2D<int>> range = work.range ?? [];
        foreach (Vector2D<int> cell in range)
            if (GetBuildingChip(cell.x, cell.y) is { hasConstruction: true } chip) chip.RemoveConstruction();
        if (site.hasConstruction) site.RemoveConstruction();
        if (data.category == MapChipData.CATEGORY_TOWN_HALL) Param.Full(site, Param.HP);
        else ChipPlaceSystem.PlaceChip(world_, x, y, dir, data, range, animation: true, overrideUnitWidth: uw, overrideUnitHeight: uh, force: true);
    }

    /// <summary>
    /// How many sites there are. All chips of one site count as one. So do all sites on one plot, and all of one hedge or wall, also with finished pieces
    /// between them. Burn marks don't count: nobody asked for them.
    /// </summary>
    public int GetConstructionCount()
    {
        HashSet<(int, int)> sites = [];
        HashSet<(int, int)> rows = [];
        int count = 0;
        foreach (Entity e in world_.GetSubSet(ComponentType.Construction))
        {
            if (e.hasMapChip && e.mapChip.data.type == MapChipData.TYPE_BURNMARK) continue;
            if (e.hasCell && LandSystem.GetLandHits(world_, e.cell.xi, e.cell.yi) is { } land) sites.Add((land.land.xi, land.land.yi));
            else if (!IsPiece(e)) sites.Add((e.construction.parentXi, e.construction.parentYi));
            else if (WalkAlong(e, rows)) count++;
        }
        return count + sites.Count;
    }

    /// <summary>Whether this is the site of a single piece of a hedge or wall.</summary>
    private static bool IsPiece(Entity site) => site.hasCell && IsConstructionParent(site) && IsLaidInRows(site.construction.data);

    private static bool IsLaidInRows(MapChipData data) => data.Check(MapChipData.FLAG_STRAIGHT_SELECT);

    /// <summary>Marks all pieces of the hedge or wall that a piece belongs to as seen.</summary>
    /// <returns>False when they had been seen already.</returns>
    private bool WalkAlong(Entity piece, HashSet<(int, int)> seen)
    {
        if (!seen.Add((piece.cell.xi, piece.cell.yi))) return false;
        MapChipData data = piece.construction.data;
        Stack<(int X, int Y)> next = new([(piece.cell.xi, piece.cell.yi)]);
        while (next.TryPop(out (int X, int Y) cell))
            for (int i = 0; i < 9; i++)
                if ((cell.X + i % 3 - 1, cell.Y + i / 3 - 1) is var (x, y) && IsOf(data, GetBuildingChip(x, y)) && seen.Add((x, y))) next.Push((x, y));
        return true;
    }

    private static bool IsOf(MapChipData data, Entity? chip) => chip is { hasMapChip: true } && chip.mapChip.data is var stands
        && (stands == data || stands.type == MapChipData.TYPE_CONSTRUCTION && IsConstructionParent(chip) && chip.construction.data == data);

    /// <summary>Whether a hedge or wall of this kind is being laid beside a cell: one more piece belongs to that site.</summary>
    internal bool IsBesideSiteOf(MapChipData data, int xi, int yi)
    {
        if (!IsLaidInRows(data)) return false;
        for (int i = 0; i < 9; i++)
            if (GetBuildingChip(xi + i % 3 - 1, yi + i / 3 - 1) is { hasConstruction: true } chip && IsOf(data, chip)) return true;
        return false;
    }

    public IEnumerable<Entity> EnumerateConstructionsInTown(Entity town)
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        foreach (Entity site in subset_)
            if (towns.SearchTown(site.cell.xi, site.cell.yi) == town) yield return site;
    }

    internal static ItemData? FindSkipItem() => Array.Find(Data.itemData,
        row => row?.bonusCategory == ItemData.BONUS_CATEGORY_COMMAND && row.bonusType == ItemData.BONUS_TYPE_CMD_BUILD_SKIP);

    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g)
    {
        if (subset_.count == 0 || !apdat_.CheckStartFlag(AppData.StartFlag.BuildSkip) || FindSkipItem() is not { } item) return;
        const int corner = Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM;
        int stock = item.stock, top = world_.GetSystem<InfoSystem>().GetButtonsBottom(view_.GetGameWidth() - 70);
        // The button that skips building work mustn't cover the rim at the top of the bar that tells of a finished errand.
        if (top < view_.GetGameHeight()) top -= BarRim;
        int x = view_.GetGameWidth() - (top - 40 > 265 ? 40 : 70);
        apdat_.resGame.DrawTouchButton(
            g, GameView.ID_BUTTON, x, top, ResGame.BuildSkip, stock == 0 ? 1 : 0, SkipButton, corner, option: TouchOption.Create().Margin(0, 0, -10, 0),
            alignment: corner);
        apdat_.resCom.DrawNum(g, Language.LT("x<0>", stock.ToString()), x - 3, top, ResCom.DigitsMedium, corner, layer: -1);
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: SkipButton } }) return;
        if (FindSkipItem() is not { } item) return;
        if (item.stock == 0)
        {
            InfoSystem.Explain(world_, "No Hurry Whistle left. The Glint Shop sells them.");
            return;
        }
        string question = Language.LT("Blow a Hurry Whistle? It finishes<br>all building sites, but no new<br>levels and ranks. You have <0>.", item.stock.ToString());
        apdat_.Push(SubForm.MakeDialog(question, SubForm.ButtonHaiIIe, method: result =>
        {
            // If there's nothing left to build, no whistle is used up.
            if (result == SubForm.Yes && subset_.count > 0 && apdat_.SubItem(null, item, 1))
                foreach (Entity site in subset_) CompleteConstructionImmediately(site);
        }));
    }

    private void ReviveDestroyedSites()
    {
        bool revived = false;
        foreach (Entity site in subset_.entities.ToArray())
        {
            if (!site.isDestroyed || !site.hasConstruction) continue;
            if (site.hasMapChipRect)
            {
                MapChipRectComponent rect = site.mapChipRect;
                for (int y = rect.yi; y < rect.yi + rect.height; y++)
                    for (int x = rect.xi; x < rect.xi + rect.width; x++)
                        if (MapSystem.GetMapChip(world_.map, x, y, building: false) is { isDestroyed: true, hasMapChip: true } ground)
                            ground.Reuse(ground.id);
            }
            else site.Reuse(site.id);
            PathFindingSystem.UpdateNodeCostAround(site);
            revived = true;
        }
        if (revived && lumet.common.cfg.Config.DEBUG) Log.Info("破棄されていた工事エンティティを復帰");
    }

    /// <summary>A site that has lost chips could never be finished.</summary>
    private void RemoveMalformedSites()
    {
        HashSet<(int X, int Y)> malformed = [];
        foreach (Entity e in world_.GetSubSet(Filter.And(ComponentType.Construction, ComponentType.Cell)))
        {
            ConstructionComponent work = e.construction;
            if (!IsConstructionParent(e))
            {
                if (GetBuildingChip(work.parentXi, work.parentYi) is not { hasConstruction: true } parent || parent.construction.range is not { } cells
                    || !cells.Exists(cell => cell.x == e.cell.xi && cell.y == e.cell.yi))
                    malformed.Add((e.cell.xi, e.cell.yi));
            }
            else if (work.range is { } range)
            {
                List<Entity> chips = [.. range.Select(cell => GetBuildingChip(cell.x, cell.y)).OfType<Entity>().Distinct().Where(chip =>
                    chip.hasConstruction && chip.construction.parentXi == e.cell.xi && chip.construction.parentYi == e.cell.yi)];
                if (chips.Count < range.Count) malformed.UnionWith(chips.Select(chip => (chip.cell.xi, chip.cell.yi)));
            }
        }
        foreach ((int x, int y) in malformed)
        {
            world_.GetSystem<DestructSystem>()
                .DestructChip(x, y, [new Vector2D<int>(x, y)], smoke: false, playSe: false, rangeMode: false, addStock: false, building: false,
                byAttack: false);
            if (lumet.common.cfg.Config.DEBUG) Log.Info($"[不整形な工事現場を撤去] ({x}, {y})");
        }
    }

    // Offered, but not used by this game.

    public static int GetDefualtChipId() => Random.Rand() % 3;
}
