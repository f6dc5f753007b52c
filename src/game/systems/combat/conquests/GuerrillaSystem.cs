/*
 * Keeps the map in line with the table of surprise dungeons: UpdatePelzoDungeon compares the row
 * for the current hour with the dungeon that stands, then places or destroys one. It runs at every
 * 20th update and when the month changes. The field pelzoDungeon_ holds the one dungeon in
 * question, and both the checks and the drawing of its button rely on it being alive. CalcCost
 * stands apart and works out the stamina for a boss from the kind of dungeon.
 */
using resource;

namespace ecs;

/// <summary>The surprise dungeon, which stands on the map only in the hours of its table, by the player's clock.</summary>
public sealed class GuerrillaSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    private const int CheckInterval = 20, PumpStamina = 50;
    private const int NameWidth = 60;
    private const int NameHeight = 16;

    private static readonly int[] excludedGround_ = [MapChipData.CATEGORY_LOG_BRIDGE];

    private Entity? pelzoDungeon_;
    [NotSerialized] private int loopCounter_;

    public Entity? pelzoDungeon => pelzoDungeon_;

    public void Init(World world)
    {
        // A dungeon that already stands on the map is taken over, so that the next check doesn't
        // place a second one.
        pelzoDungeon_ = SearchPelzoDungeon();
        world.AddEventHandler<int, int>(EventType.ChangeMonth, (_, _) => UpdatePelzoDungeon());
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public Entity? SearchPelzoDungeon() =>
        world_.GetSubSet(ComponentType.MapChip).entities.FirstOrDefault(chip => chip.mapChip.data.IsDadodDungeon);

    /// <summary>The stamina to face a special boss: for the surprise dungeon a share of all that the realm can hold.</summary>
    public int CalcCost(Entity dungeon, SpecialBossData boss, int members)
    {
        MapChipData place = dungeon.mapChip.data;
        if (place.IsLumetDungeon) return Define.GUERRILLA_LUMET_ROOM_COST_PER[boss.difficulty] + Define.ENDLESS_DUNGEON_MEMBER_COST * members;
        if (place.category != MapChipData.CATEGORY_DUNGEON_DADOD) return 0;
        int pumps = world_.GetSystem<FacilitySystem>().GetFacilityList().Count(e => e.mapChip.data.category == MapChipData.CATEGORY_STAMINA_PUMP);
        // With a maximum of 120 and 4 pumps the larger value is 200, and a share of 30 percent
        // costs 60. The division rounds down, so the outer Max keeps small results from becoming
        // free.
        return Math.Max(1, Math.Max(apdat_.GetMaxStamina(), PumpStamina * pumps) * Define.GUERRILLA_DADOD_DUNGEON_COST_PER[boss.difficulty] / 100);
    }

    /// <summary>The surprise dungeon that the table has for this hour; null for none.</summary>
    public GuerrillaData? SearchGuerrillaData()
    {
        if (Config.DEBUG && apdat_.openPelzodungeon) return Data.guerrillaData.FirstOrDefault();
        (int day, int hour) = (apdat_.GetRealDay(), apdat_.GetRealHour());
        // A row covers a single hour of a single day, so a longer stay needs a row for each hour.
        // If several match, the first one counts.
        return Array.Find(Data.guerrillaData, row => row.date == day && row.hour == hour);
    }

    public bool NeedsUpdate(int frameCount) => enabled_ && apdat_.CheckStartFlag(AppData.StartFlag.DungeonGeneration);

    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (loopCounter_ % CheckInterval == 0) UpdatePelzoDungeon();
    }

    public void UpdatePelzoDungeon()
    {
        // Only whether there is a row matters: when one row follows another, the dungeon stays
        // where it is, even if the new row names other ground. If no cell was free, or the dungeon
        // is gone before its hour ends, the next check tries again.
        GuerrillaData? row = SearchGuerrillaData();
        if (row != null && !pelzoDungeon_.IsAlive()) PlacePelzoDungeon(row);
        else if (row == null && pelzoDungeon_.IsAlive()) DestroyPelzoDungeon(pelzoDungeon_);
    }

    /// <summary>Cells on the right ground, with room for the dungeon and a cell around it.</summary>
    public Location[] SearchPelzoDungeonPlaceableLocations(GuerrillaData row)
    {
        // The ground's type is compared for the cell itself only; the wider range, 5 by 5 for a
        // dungeon of 3 by 3, just has to pass CanPlaceDungeon.
        if (DataCache.dadodDungeon is not { } data) return [];
        return
        [
            .. world_.GetSystem<TownSystem>().EnumerateLocationsOutOfTownTerritory().Where(
                cell => MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: false)?.mapChip.data.terrainData.type == row.terrain
                    && CellUtil.EnumerateRange(cell.x - 1, cell.y - 1, data.sizeWidth + 2, data.sizeHeight + 2, Direction.UP)
                        .All(around => EnemyBaseSystem.CanPlaceDungeon(world_, around.x, around.y, excludedGround_))),
        ];
    }

    public void PlacePelzoDungeon(GuerrillaData? row)
    {
        // The costly search over the map comes last, after the cheap tests. It finds no cells
        // without the dungeon's data, so the data can't be null below.
        if (row == null || pelzoDungeon_.IsAlive() || SearchPelzoDungeonPlaceableLocations(row) is not { Length: > 0 } cells)
            return;
        Location cell = Random.Pick(cells);
        MapChipData data = DataCache.dadodDungeon!;
        ChipPlaceSystem.PlaceChip(
            world_, cell.x, cell.y, Direction.RIGHT, data, CellUtil.GetRange(cell.x, cell.y, data.sizeWidth, data.sizeHeight, Direction.UP),
            constructStart: true, constructEnd: false,
            animation: true);
        // The new dungeon is looked up on the map, and only if it is really there do the players
        // get the message.
        pelzoDungeon_ = SearchPelzoDungeon();
        if (pelzoDungeon_.IsAlive()) InfoSystem.AddPopup(world_, Language.LT(Define.GUERRILLA_DADOD_DUNGEON_APPEAR_POPUP_TEXT));
        else Log.Info("[GuerrillaSystem.UpdatePelzoDungeon] ペルゾダンジョンの設置に失敗しました。");
    }

    public void DestroyPelzoDungeon(Entity? dungeon)
    {
        if (!dungeon.IsAlive()) return;
        pelzoDungeon_?.Destroy();
        pelzoDungeon_ = null;
        InfoSystem.AddPopup(world_, Language.LT(Define.GUERRILLA_DADOD_DUNGEON_DISAPPEAR_POPUP_TEXT));
    }

    public bool NeedsDrawDynamic() => enabled_ && pelzoDungeon_.IsAlive();

    /// <summary>The button that leads into the dungeon, with the dungeon's name on it.</summary>
    public void DrawDynamic(Graphics g)
    {
        Entity dungeon = pelzoDungeon_!;
        Pos pos = AppData.ToScreenPos(dungeon, offsetsByCamera: true);
        if (!apdat_.IsInOffscreen(pos.x - NameWidth / 2, pos.y, NameWidth, NameHeight)) return;
        // The button bobs by one pixel, changing every 10 updates.
        int y = pos.y + loopCounter_ / 10 % 2;
        // Options are ints, so the dungeon's id is split into its upper and lower 32 bits. The
        // lower half may turn negative and must be joined again without its sign.
        apdat_.resGame.DrawTouchButton(
            g, GameView.ID_BUTTON, pos.x, y - 49, ResGame.FacilityMenu, 0, ButtonIds.SpFacility, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM, dynamic: true,
            option: TouchOption.Create([AppData.RSRES_GAME, ResGame.FacilityMenu, 0, 0, (int)(dungeon.id >> 32), (int)dungeon.id]).Margin(5, 5, 5, 5));
        FacilitySystem.DrawSignName(g, dungeon.mapChip.data.name, pos.x, y - 49);
    }

    // Offered, but not used by this game.

    public void PlacePelzoDungeonDebug()
    {
        if (!Config.DEBUG) return;
        pelzoDungeon_ = SearchPelzoDungeon();
        PlacePelzoDungeon(SearchGuerrillaData());
    }
}
