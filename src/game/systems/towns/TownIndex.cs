namespace ecs;

/// <summary>
/// The towns whose territory may hold a cell, by blocks of cells and in the order of their ids: nobody need ask all of
/// them. It reckons with the largest territory that a hall can reach, so a new rank changes nothing here.
/// </summary>
internal sealed class TownIndex(World world)
{
    private const int Block = 8;

    private Entity[] towns_ = [];
    private Entity[]?[] blocks_ = [];
    private int columns_;

    public void SetTowns(Entity[] towns)
    {
        towns_ = towns;
        Forget();
    }

    /// <summary>To be called after each change of the chips that widen towns.</summary>
    public void Forget() => Array.Clear(blocks_);

    /// <summary>The towns whose territory may hold a cell. For one beside the map it's all towns.</summary>
    public Entity[] GetCandidates(int xi, int yi)
    {
        if (towns_.Length == 0 || !MapSystem.CheckLocationInRange(world.map, xi, yi, 1, 1)) return towns_;
        if (blocks_.Length == 0)
        {
            columns_ = world.map.width / Block + 1;
            blocks_ = new Entity[]?[columns_ * (world.map.height / Block + 1)];
        }
        return blocks_[yi / Block * columns_ + xi / Block] ??= Collect(xi / Block * Block, yi / Block * Block);
    }

    private Entity[] Collect(int left, int top) => Array.FindAll(towns_, town => town.IsAlive() && town.town.territoryChips.Exists(chip =>
    {
        if (chip.IsNullOrDestroyed()) return false;
        Rect rect = TownSystem.GetTownAreaExpansionRect(chip);
        int growth = TownSystem.HighestRankReach;
        return rect.x - growth < left + Block && rect.x + rect.width + growth > left
            && rect.y - growth < top + Block && rect.y + rect.height + growth > top;
    }));
}
