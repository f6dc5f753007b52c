using System.Runtime.InteropServices;

namespace lumet.tarn.ecs;

/// <summary>
/// For long lists. What a list itself offers asks each entity whether it's the one, and so fetches all of them from memory; these
/// compare the references alone.
/// </summary>
public static class EntityListExtension
{
    public static bool Has(this List<Entity> list, Entity entity) => PlaceOf(list, entity) >= 0;

    public static bool AddOnce(this List<Entity> list, Entity entity)
    {
        if (Has(list, entity)) return false;
        list.Add(entity);
        return true;
    }

    public static bool TakeOut(this List<Entity> list, Entity entity)
    {
        int place = PlaceOf(list, entity);
        if (place >= 0) list.RemoveAt(place);
        return place >= 0;
    }

    private static int PlaceOf(List<Entity> list, Entity entity)
    {
        ReadOnlySpan<Entity> all = CollectionsMarshal.AsSpan(list);
        for (int i = 0; i < all.Length; i++)
            if (ReferenceEquals(all[i], entity)) return i;
        return -1;
    }
}
