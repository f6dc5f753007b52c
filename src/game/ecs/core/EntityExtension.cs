using System.Diagnostics.CodeAnalysis;

namespace lumet.tarn.ecs;

/// <summary>Methods that can be called on a missing or destroyed entity, too: a stored reference may outlive its entity.</summary>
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
