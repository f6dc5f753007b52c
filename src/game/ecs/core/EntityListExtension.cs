using System.Runtime.InteropServices;

namespace lumet.tarn.ecs;

/// <summary>
/// Searches in long lists of entities. The list's own methods call Equals of each entity, and so fetch it from memory; these only
/// compare references.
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
