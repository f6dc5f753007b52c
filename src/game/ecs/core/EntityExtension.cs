using System.Diagnostics.CodeAnalysis;

namespace lumet.tarn.ecs;

/// <summary>What can be asked of a stored entity reference, and done to it, though the entity may be gone: destroyed entities stay valid objects.</summary>
public static class EntityExtension
{
    public static bool IsAlive([NotNullWhen(true)] this Entity? e) => e != null && !e.isDestroyed;

    public static bool IsNullOrDestroyed([NotNullWhen(false)] this Entity? e) => e == null || e.isDestroyed;

    /// <summary>The entity is no longer drawn, but lives on as before.</summary>
    public static void Hide(this Entity? e)
    {
        if (e is { isDestroyed: false, hasInvisible: false }) e.AddInvisible();
    }

    public static void Show(this Entity? e)
    {
        if (e is { isDestroyed: false, hasInvisible: true }) e.RemoveInvisible();
    }
}
