namespace ecs;

/// <summary>
/// Searches among what stands on a cell, bottom first. The methods for one type also find destroyed chips, those for several
/// types don't.
/// </summary>
public static class CellComponentExtension
{
    public static bool HasChildren(this CellComponent? cell) => cell?.children is { Count: > 0 };

    public static Entity? SearchChildHasMapChipTypeOf(this CellComponent cell, int type)
    {
        foreach (Entity child in cell.children)
            if (child.mapChip?.data.type == type) return child;
        return null;
    }

    public static Entity? SearchChildHasMapChipTypeAndCategoryOf(this CellComponent cell, int type, int category)
    {
        foreach (Entity child in cell.children)
            if (child.mapChip?.data is { } data && data.type == type && data.category == category) return child;
        return null;
    }

    /// <summary>The lowest child of any of the types.</summary>
    public static Entity? SearchChildHasMapChipTypeOf(this CellComponent? cell, int type1, int type2, int type3, int type4, int type5)
    {
        if (cell == null) return null;
        foreach (Entity child in cell.children)
            if (child.IsAlive() && child.mapChip is { } chip
                && chip.data.type is var type && (type == type1 || type == type2 || type == type3 || type == type4 || type == type5))
                return child;
        return null;
    }

    // Offered, but not used by this game.

    public static bool HasParent(this CellComponent cell) => cell.parent != null;

    public static Entity? GetTopChild(this CellComponent cell) => cell.children.Count > 0 ? cell.children[^1] : null;

    public static Entity? SearchChildHasMapChipOf(this CellComponent cell, int dataId)
    {
        foreach (Entity child in cell.children)
            if (child.mapChip?.dataId == dataId) return child;
        return null;
    }

    /// <summary>The first of the types decides: a child of a later type is found only when there's none of an earlier one.</summary>
    public static Entity? SearchChildHasMapChipTypeOf(this CellComponent? cell, IReadOnlyList<int> types)
    {
        if (cell == null) return null;
        for (int i = 0; i < types.Count; i++)
            foreach (Entity child in cell.children)
                if (child.IsAlive() && child.mapChip?.data.type == types[i]) return child;
        return null;
    }
}
