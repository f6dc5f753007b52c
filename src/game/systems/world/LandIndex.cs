namespace ecs;

/// <summary>Finds the plot of a cell. Half the rules of the game ask for it, cell by cell.</summary>
internal sealed class LandIndex
{
    private readonly Subset lands_;
    private readonly Dictionary<(int, int), Entity> byCell_ = [];
    private bool isCurrent_;

    public LandIndex(World world)
    {
        lands_ = world.GetSubSet(ComponentType.Land);
        lands_.OnEntityAdded += (_, _, _) => Forget();
        lands_.OnEntityRemoved += (_, _, _) => Forget();
    }

    public void Forget() => isCurrent_ = false;

    public Entity? Find(int xi, int yi)
    {
        if (!isCurrent_) Collect();
        return byCell_.GetValueOrDefault((xi, yi));
    }

    private void Collect()
    {
        byCell_.Clear();
        foreach (Entity e in lands_)
            for (int y = e.land.yi; y < e.land.yi + e.land.height; y++)
                for (int x = e.land.xi; x < e.land.xi + e.land.width; x++) byCell_.TryAdd((x, y), e);
        isCurrent_ = true;
    }
}
