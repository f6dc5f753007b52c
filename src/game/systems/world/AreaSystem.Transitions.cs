/*
 * Moves areas from state to state and changes the map to match. ToPlayable turns deep sea into
 * closed land under smoke, OpenArea thins that smoke and sets out the contents, and CompleteArea
 * makes the land the realm's and pays the reward. CloseArea lays smoke again on bare cells of an
 * opened area. Each of them checks the area's state first and answers false when it doesn't fit,
 * then walks the cells with EnumerateCells. The smoke is a child of the ground's cell, and
 * FindSmoke decides by it which cells are still covered.
 */
using model.conquest;
using Index = lumet.tarn.math.Index;

namespace ecs;

// Areas open, are completed, close again, or rise from the sea.
public sealed partial class AreaSystem
{
    private const int WaitingAnimation = 22;
    /// <summary>
    /// The alpha of the black laid over a chest or boss while its area isn't won. ReleaseContents
    /// tells by the color which chests it has to uncover.
    /// </summary>
    private const int Dimmed = 128;
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const int RewardTownEvent = 94;

    /// <summary>
    /// A cell outside the map has no area, and so gives false.
    /// </summary>
    public bool OpenArea(int xi, int yi) => OpenArea(GetArea(xi, yi));

    public bool OpenArea(int dataId) => FindData(dataId) is { } data && OpenArea(GetArea(data));

    /// <summary>Opens a closed area: the smoke over it gets thin, and the area's treasure and landlord appear. False for any other area.</summary>
    public bool OpenArea(Entity? area)
    {
        if (area.IsNullOrDestroyed() || area.area.state != AreaData.STATE_CLOSED) return false;
        area.area.state = AreaData.STATE_OPENED;
        if (GetAreaIndex(area) is not { } index) return false;
        // Gathers only the ground that had smoke over it: cells without smoke are skipped below
        // and aren't reported by the event.
        List<Entity> uncovered = [];
        foreach (Location cell in EnumerateCells(index))
        {
            // Asks for the ground and not for a building on it, because the smoke hangs on the
            // ground's cell. FindSmoke answers null for missing ground, so past the next line the
            // ground exists.
            Entity? ground = MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: false);
            if (FindSmoke(ground) is not { } smoke) continue;
            MapHideSystem.Thin(world_, smoke);
            ground.Show();
            ground!.cell.parent.Show();
            foreach (Entity child in ground.cell.children) child.Show();
            uncovered.Add(ground);
        }
        // Comes once per opening, after the loop, since the contents are placed around the center
        // of the whole area.
        PlaceContents(area.area.data, index);
        world_.Send(EventType.OpenArea, uncovered);
        return true;
    }

    /// <summary>
    /// Sets out what an area holds, with −1 in the data meaning none. The places run along a
    /// diagonal so that they don't coincide: the secret building before the center, the chest at
    /// it, the person one cell further and the boss two.
    /// </summary>
    private void PlaceContents(AreaData data, Index index)
    {
        MapComponent map = world_.map;
        Location center = GetCenter(index);
        if (data.secretChipId != -1)
        {
            MapChipData secret = Data.mapChipData[data.secretChipId];
            // Steps back from the center by the building's full size: with the center at (15, 15)
            // and a size of 2 × 3, it's placed at (13, 12).
            int x = center.x - secret.sizeWidth, y = center.y - secret.sizeHeight;
            ChipPlaceSystem.PlaceChip(
                world_, x, y, Direction.RIGHT, secret, CellUtil.GetRange(x, y, secret.sizeWidth, secret.sizeHeight, Direction.DOWN), animation: true,
                force: true, skipConstruction: true,
                hide: true);
        }
        if (data.treasureId != -1) HideTreasure(world_, center.x, center.y, data.treasureId).AddColor(0, 0, 0, Dimmed);

        // A job reward brings a person with that job, a town reward one with the king's job and a
        // random gender, and any other reward nobody. FLAG_POW marks the person, and
        // ReleaseContents looks for that flag when the area is won.
        LazyEntityCreationSystem creation = world_.GetSystem<LazyEntityCreationSystem>();
        (int jobId, int gender) = data.rewardType switch
        {
            AreaData.REWARD_JOB when data.jobId != -1 => (data.jobId, data.gender),
            AreaData.REWARD_TOWN => (DataCache.kingData!.id, Random.Rand(2)),
            _ => (-1, 0),
        };
        if (jobId != -1)
            creation.EnqueueHumanCreation((center.x + 1) * map.stepX, 0, (center.y + 1) * map.stepZ, Direction.DOWN, jobId, gender, WaitingAnimation,
                HumanComponent.FLAG_POW);
        // The boss is given the index of its area along with its level.
        if (data.boss != -1)
            creation.EnqueueEnemyMonsterCreation((center.x + 2) * map.stepX, 0, (center.y + 2) * map.stepZ, Direction.DOWN, data.boss, 1, data.bossLevel,
                Define.MAX_MONSTER_LEVEL,
                MonsterComponent.FLAG_BOSS, areaIndexX: index.x, areaIndexY: index.y);
    }

    /// <summary>The higher an area's level, the more often explorers have to weaken the smoke over it until it's gone.</summary>
    public void AddParameterToHideSmoke(Entity hideSmoke)
    {
        // Smoke that already has its parameters keeps them, so a second call doesn't restore what
        // explorers have worn down.
        if (hideSmoke.hasParameter) return;
        MapChipData data = DataCache.hideData!;
        hideSmoke.AddParameter(Param.Create(data, 0), null);
        int areaLevel = GetArea(hideSmoke.cell.xi, hideSmoke.cell.yi) is { isDestroyed: false } area ? area.area.data.level : 1;
        // Spreads area levels 1 to 500 over facility levels 1 to 100, rounding down: level 6 still
        // gives 1, level 7 gives 2, level 250 gives 50 and level 500 gives 100. Higher ones are
        // held at 100.
        int hp = data.facilityData.GetMaxHp(Math.Clamp(1 + 99 * (areaLevel - 1) / 499, 1, 100), 0);
        Parameter parameter = hideSmoke.parameter[Param.HP];
        // The maximum goes first, because Full fills up to whatever maximum is set.
        parameter.SetMaxValue(hp);
        parameter.Full();
    }

    /// <summary>Adds a cell to the realm, and takes away the smoke that lies over it.</summary>
    /// <param name="animFrame">0 if the smoke begins to vanish at once, −5 if it begins five updates later.</param>
    public static bool ToTerritory(World world, int xi, int yi, int animFrame)
    {
        TerritorySystem territory = world.GetSystem<TerritorySystem>();
        // False tells the caller that nothing was gained. CompleteArea relies on it to send no
        // star from a cell that the realm already had.
        if (territory.IsTerritory(xi, yi)) return false;
        territory.SetTerritory(xi, yi, 1);
        // A cell without living ground still joins the realm and counts as new, but nothing is
        // shown and no event is sent.
        if (MapSystem.GetMapChip(world.map, xi, yi, building: false) is not { isDestroyed: false } ground) return true;
        if (FindSmoke(ground) is { } smoke)
        {
            smoke.image.texId = -1;
            ModifyAnimatinSystem.Play(smoke, ModifyAnimationComponent.Type.Fold, 40, animFrame, Center, destroy: true);
            // The smoke destroys itself only when its animation ends. Taken off the ground now,
            // it's no longer found by FindSmoke while it still folds away.
            CellSystem.RemoveChild(ground, smoke);
        }
        ground.Show();
        foreach (Entity child in ground.cell.children) child.Show();
        // Only kinds of ground flagged for parameters get them, and existing ones stay as they
        // are.
        if (!ground.hasParameter && ground.mapChip.data.Check(MapChipData.FLAG_PARAMETER)) ground.AddParameter(Param.Create(ground.mapChip.data, 0), null);
        world.Send(EventType.ToTerritory, ground);
        return true;
    }

    /// <summary>
    /// Names nobody as the winner, so no town gains experience.
    /// </summary>
    public bool CompleteArea(int dataId, bool showEvent) =>
        FindData(dataId) is { } data && GetAreaIndex(GetArea(data)) is { } index && CompleteArea(index, null, showEvent);

    /// <summary>Ends the exploration of an area: all of it becomes the realm's, and its reward is paid.</summary>
    /// <param name="human">Whose town gains from it.</param>
    public bool CompleteArea(Index index, Entity? human, bool showEvent)
    {
        // Any state but explored will do, so an area can be completed without having been opened.
        // The check also keeps the peace rate from rising twice for one area.
        if (GetArea(index) is not { isDestroyed: false } area || area.area.state == AreaData.STATE_EXPLORED) return false;
        area.area.state = AreaData.STATE_EXPLORED;
        AreaData data = area.area.data;
        int counter = 0;
        // Four cells at a time begin to vanish, each group an update after the last: cells 0 to 3
        // get 0, cells 4 to 7 get −1, and the hundredth gets −24. The counter also advances for
        // cells that are already the realm's.
        foreach (Location cell in EnumerateCells(index))
            if (ToTerritory(world_, cell.x, cell.y, -(counter++ / 4)) && human.IsAlive())
                LaunchTownExpStar(world_, cell.x, cell.y, data.townExpCloud, human);
        int raise = GetPeaceRaiseRatePerArea();
        world_.realmEntity.realm.peaceRate += raise;
        if (showEvent && world_.realmEntity.realm.peaceRate >= RealmComponent.FullPeace) apdat_.save.ints![AppData.SAVEI_ENDING] = 1;
        // Stays null unless the reward is a job that the data really names. With the screens on,
        // the job is announced by one of them; without them it's marked as found right here.
        JobData? job = data.rewardType == AreaData.REWARD_JOB && data.jobId != -1 ? Data.jobData[data.jobId] : null;
        // What is pushed first is shown first: the player sees the district awake before its people say thanks.
        if (showEvent) ShowCompletion(GetCenter(index), job, raise);
        else if (job is { isFound: false }) job.Find(true);
        // Runs even without the screens, so that the contents are freed either way.
        foreach (Location cell in EnumerateCells(index)) ReleaseContents(data, cell);
        return true;
    }

    /// <summary>
    /// Frees what one cell holds: the boss blinks away, the waiting person folds away, and the
    /// chest and the secret building lose their dimming but stay. Array.Find takes the first match,
    /// so at most one of each kind is handled per cell.
    /// </summary>
    private void ReleaseContents(AreaData data, Location cell)
    {
        // Works on an array of its own, so the searches don't depend on the cell's list staying
        // unchanged.
        Entity[] entities = [.. world_.GetSystem<CellCullingSystem>().GetCellEntities(cell.x, cell.y)];
        if (Array.Find(entities, IsBoss) is { } boss)
        {
            ModifyAnimatinSystem.Play(boss, ModifyAnimationComponent.Type.Blink, 20, destroy: true);
            world_.CreateEffect(boss.position.x, boss.position.y + 10, boss.position.z, EffectIds.FIREWORK_01);
        }
        if (Array.Find(entities, e => e is { isDestroyed: false, hasHuman: true } && e.human.Check(HumanComponent.FLAG_POW)) is { } waiting)
        {
            // The reward hangs on the person: the event for a town is started here only if
            // somebody with the flag stands in the cell.
            if (data.rewardType == AreaData.REWARD_JOB && data.jobId != -1) Data.jobData[data.jobId].Find(true);
            else if (data.rewardType == AreaData.REWARD_TOWN) apdat_.ExecEvent(RewardTownEvent);
            ModifyAnimatinSystem.Play(waiting, ModifyAnimationComponent.Type.Fold, 20, anchor: Center, destroy: true);
        }
        if (Array.Find(entities, e => IsSpecialTreasure(e) && e.hasColor) is { } treasure) treasure.RemoveColor();
        // What was hidden here is no longer dimmed.
        if (Array.Find(entities, e => e is { isDestroyed: false, hasMapChip: true, hasColor: true } && e.mapChip.dataId == data.secretChipId) is { } secret)
            secret.color.a = 255;
    }

    private static bool IsBoss(Entity e) => e is { isDestroyed: false, hasMonster: true } && e.monster.isBoss;

    /// <summary>
    /// Ordinary chests don't count, so opening, closing and winning areas leave them alone.
    /// </summary>
    private static bool IsSpecialTreasure(Entity e) => e is { isDestroyed: false, hasTreasure: true } && e.treasure.data.isSpecial;

    private void ShowCompletion(Location center, JobData? job, int raise)
    {
        // Moves the cursor to the middle of the area, converted from cells to the isometric
        // coordinates.
        var cursor = Coordinate.CellLocationToIsometric(center.x, center.y, world_.map.stepX, world_.map.stepZ);
        apdat_.frmGame.SetCursor(cursor.x, cursor.y);
        // Each new screen is put right above the current one, and so below those pushed before: the first one shows first.
        apdat_.Push(SubForm.CreateAreaOpen());
        apdat_.Push(SubForm.CreatePeaceRate(raise));
        if (job != null) apdat_.Push(SubForm.CreateNewJobFind(job.id, 1));
    }

    public bool CloseArea(int dataId) => FindData(dataId) is { } data && CloseArea(GetArea(data));

    /// <summary>Lays the smoke of an opened area anew. The boss and the chests in the area are dim again.</summary>
    public bool CloseArea(Entity? area)
    {
        // Only an opened area can be covered again; a closed or explored one is left as it is.
        if (area.IsNullOrDestroyed() || area.area.state != AreaData.STATE_OPENED || GetAreaIndex(area) is not { } index) return false;
        BossConquestSystem conquests = world_.GetSystem<BossConquestSystem>();
        foreach (Location cell in EnumerateCells(index))
        {
            Entity[] entities = [.. world_.GetSystem<CellCullingSystem>().GetCellEntities(cell.x, cell.y)];
            if (Array.Find(entities, IsBoss) is { } boss)
            {
                if (!boss.hasColor) boss.AddColor(0, 0, 0, Dimmed);
                // A conquest already aimed at this boss is set to hidden, as the boss lies under
                // smoke again.
                if (conquests.SearchConquest(boss) is { } conquest) conquests.ChangeState(conquest, BossConquest.State.Hidden);
            }
            if (Array.Find(entities, IsSpecialTreasure) is { hasColor: false } treasure) treasure.AddColor(0, 0, 0, Dimmed);
            Entity? ground = MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: false);
            // Where smoke still lies, neither it nor the territory is touched. Only bare ground
            // gets new smoke and leaves the realm.
            if (ground.IsNullOrDestroyed() || FindSmoke(ground) != null) continue;
            CoverWithSmoke(ground, area.area.state);
            world_.GetSystem<TerritorySystem>().SetTerritory(cell.x, cell.y, 0);
        }
        return true;
    }

    /// <summary>
    /// Hangs new smoke on the ground as a child, which is what FindSmoke looks for, and flags it to
    /// be left out of serialization.
    /// </summary>
    private void CoverWithSmoke(Entity ground, int state)
    {
        Entity smoke = MapHideSystem.CreateHideSmoke(world_, ground.cell.xi, ground.cell.yi, state);
        CellSystem.AddChild(ground, smoke);
        smoke.On(Entity.FLAG_NOT_SERIALIZE);
    }

    /// <summary>
    /// True even if no area of the group has changed. The table may have empty rows, and those
    /// match no group.
    /// </summary>
    public bool ToPlayable(int areaGroup)
    {
        foreach (AreaData? data in Data.areaData)
            if (data?.group == areaGroup) ToPlayable(data);
        return true;
    }

    public bool ToPlayable(AreaData data) => ToPlayable(GetArea(data));

    /// <summary>Turns an area that was deep sea into land that can be found.</summary>
    public bool ToPlayable(Entity? area)
    {
        if (area.IsNullOrDestroyed() || area.area.state != AreaData.STATE_UNPLAYABLE) return false;
        area.area.state = AreaData.STATE_CLOSED;
        if (GetAreaIndex(area) is not { } index) return false;
        MapComponent map = world_.map;
        MapSystem mapSystem = world_.GetSystem<MapSystem>();
        foreach (Location cell in EnumerateCells(index))
        {
            // What stands on the cell goes first, then the sea itself, so that the whole area is
            // bare before new ground is made.
            MapSystem.DestroyChildren(world_, cell.x, cell.y);
            MapSystem.GetMapChip(map, cell.x, cell.y, building: false)?.Destroy();
        }
        Location corner = AreaIndexToLocation(index);
        mapSystem.CreateMapChips(world_, corner.x, corner.y, map.areaWidth, map.areaHeight, MapSystem.MapChipCreationFlags.AreaToPlayable);
        // Needs a second walk, because the new ground is made for the whole area at once. Each
        // piece is hidden under smoke until OpenArea or ToTerritory shows it.
        foreach (Location cell in EnumerateCells(index))
        {
            if (MapSystem.GetMapChip(map, cell.x, cell.y, building: false) is not { isDestroyed: false } ground) continue;
            ground.Hide();
            CoverWithSmoke(ground, AreaData.STATE_CLOSED);
            mapSystem.SetModifyState(cell.x, cell.y, ModifyState.None);
        }
        // The ground has been replaced, so the static picture of the map has to be made anew.
        apdat_.frmGame.UpdateStaticRender();
        return true;
    }

    /// <summary>A star that carries experience from a cell to the town hall of somebody's town.</summary>
    public static void LaunchTownExpStar(World world, int xi, int yi, int exp, Entity human)
    {
        // Somebody without a living town, or whose town hall is gone, gets no star, and that
        // experience isn't paid.
        if (human is not { resident.town: { isDestroyed: false } town } || town.town.townhall.IsNullOrDestroyed()) return;
        PositionComponent to = town.town.townhall.position;
        float x = xi * world.map.stepX, z = yi * world.map.stepZ;
        // Measured from the cell at height 0 to the hall, height included. The flight's values
        // grow with it: a distance of 400 passes 10 and 200 to the projectile.
        float distance = MathF.Sqrt((to.x - x) * (to.x - x) + to.y * to.y + (to.z - z) * (to.z - z));
        world.CreateEffect(x, 0, z, EffectComponent.TYPE_NORMAL, exp, AppData.RSRES_EFFECT, ResEffect.RankStar, depth: true, maxFrame: 42)
            .AddProjectile(new Vector3(x, 0, z), new Vector3(to.x, to.y, to.z), (int)(distance / 40), (int)(distance * 0.5f), 40, parent: human)
            .AddColor(255, 255, 255, 3255);
    }
}
