namespace benchmarks;

/// <summary>
/// The least that a store of entities can do: the four components of <see cref="Limits"/> in plain arrays without gaps, and a
/// table that finds them by id. It tells nobody of changes, and finds no entities by their kind.
/// </summary>
internal sealed class BareStore(int size)
{
    private readonly (float X, float Y, float Z)[] positions_ = new (float, float, float)[size], speeds_ = new (float, float, float)[size];
    private readonly (int Depth, int Extra)[] depths_ = new (int, int)[size];
    private readonly int[] directions_ = new int[size], ids_ = new int[size], places_ = new int[size], free_ = new int[size];
    private int count_, freed_, next_;

    public void CreateAndDestroy(int[] all)
    {
        for (int i = 0; i < all.Length; i++) all[i] = Create((1, 2, 3), (1, 1, 1), 1, (0, 0));
        foreach (int one in all) Destroy(one);
    }

    private int Create((float, float, float) position, (float, float, float) speed, int direction, (int, int) depth)
    {
        int id = freed_ > 0 ? free_[--freed_] : next_++, place = count_++;
        (places_[id], ids_[place]) = (place, id);
        (positions_[place], speeds_[place], directions_[place], depths_[place]) = (position, speed, direction, depth);
        return id;
    }

    /// <summary>The last entity moves into the gap.</summary>
    private void Destroy(int id)
    {
        int place = places_[id], last = --count_;
        (positions_[place], speeds_[place], directions_[place], depths_[place]) = (positions_[last], speeds_[last], directions_[last], depths_[last]);
        ids_[place] = ids_[last];
        places_[ids_[place]] = place;
        free_[freed_++] = id;
    }
}
