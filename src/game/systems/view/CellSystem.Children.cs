using lumet.tarn.ecs;

namespace ecs;

// What stands on what.
public sealed partial class CellSystem
{
    /// <summary>False when the child stands there already, or can't.</summary>
    public static bool AddChild(Entity parent, Entity child)
    {
        if (!parent.hasCell || !child.hasCell || parent == child || parent.cell.children.Contains(child))
            return false;
        parent.cell.children.Add(child);
        child.cell.parent = parent;
        return true;
    }

    public static bool RemoveChild(Entity parent, Entity child)
    {
        if (!parent.hasCell || !parent.cell.children.Remove(child))
            return false;
        if (child.hasCell)
            child.cell.parent = null;
        return true;
    }

    public static bool DestroyChild(Entity parent, Entity child)
    {
        if (!RemoveChild(parent, child))
            return false;
        child.Destroy();
        return true;
    }

    /// <summary>Everything above an entity that meets a condition.</summary>
    public static IEnumerable<Entity> SearchAllChildren(Entity entity, Predicate<Entity> condition)
    {
        if (entity.cell?.children == null)
            yield break;
        foreach (Entity child in entity.cell.children)
        {
            if (condition(child))
                yield return child;
            foreach (Entity descendant in SearchAllChildren(child, condition))
                yield return descendant;
        }
    }
}
