namespace ecs;

/// <summary>The smoke over land that nobody has explored. Saves never hold it: it's laid anew at each start.</summary>
public sealed class MapHideSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    /// <summary>Pictures of each kind: first of low mist, then of thick smoke.</summary>
    private const int Pictures = 4;
    /// <summary>The smoke's height differs from cell to cell, but so little that no gap shows and nothing in front of the smoke is covered.</summary>
    private const int Heights = 12, HighestSmoke = 5;
    /// <summary>The smoke lies in front of the plants of its cell, of which only the tops look out, and behind people and chests.</summary>
    private const int ExtraDepth = 31;

    public void Init(World world)
    {
        MapComponent map = world.map;
        TerritorySystem territory = world.GetSystem<TerritorySystem>();
        AreaSystem areas = world.GetSystem<AreaSystem>();
        for (int y = 0; y < map.height; y++)
            for (int x = 0; x < map.width; x++)
                if (!territory.IsTerritory(x, y)) LaySmoke(world, x, y, areas.GetAreaState(x, y));
    }

    private static void LaySmoke(World world, int x, int y, int state)
    {
        bool smoke = state switch
        {
            AreaData.STATE_CLOSED => true,
            AreaData.STATE_OPENED => !world.GetSystem<TownSystem>().IsTownTerritory(x, y),
            AreaData.STATE_EXPLORED => !world.isLoaded,
            _ => false,
        };
        if (!smoke || MapSystem.GetMapChip(world.map, x, y, building: false) is not { isDestroyed: false } ground) return;
        Entity hide = CreateHideSmoke(world, x, y, state);
        if (state == AreaData.STATE_CLOSED)
        {
            ground.Hide();
            ground.cell.parent.Hide();
            foreach (Entity child in ground.cell.children)
                if (!(child is { hasMapChip: true } && child.mapChip.data.type == MapChipData.TYPE_HIDE)) child.Hide();
        }
        if (ground.hasParameter) ground.RemoveParameter();
        CellSystem.AddChild(ground, hide);
        hide.On(Entity.FLAG_NOT_SERIALIZE);
    }

    /// <summary>Over an opened area the smoke is thin and can be worn away.</summary>
    public static Entity CreateHideSmoke(World world, int xi, int yi, int areaState)
    {
        MapChipData data = DataCache.hideData!;
        Entity smoke = world.CreateMapChip(
            xi, yi, HighestSmoke - Random.Rand(Heights), data.res, data.seb, 0, Pictures + GetPicture(xi, yi), data.img, world.map.stepX, world.map.stepZ,
            animation: false, dataId: data.id, ExtraDepth);
        if (areaState == AreaData.STATE_OPENED) Thin(world, smoke);
        return smoke;
    }

    private static int GetPicture(int xi, int yi) => (xi * 73 ^ yi * 151 ^ xi * yi >> 2) % Pictures;

    /// <summary>Turns smoke into low mist, which lies level and closes to one sheet.</summary>
    public static void Thin(World world, Entity smoke)
    {
        smoke.seb.frame = GetPicture(smoke.cell.xi, smoke.cell.yi);
        smoke.position.y = (smoke.position.y - HighestSmoke) / 2;
        world.GetSystem<AreaSystem>().AddParameterToHideSmoke(smoke);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount) { }
}
