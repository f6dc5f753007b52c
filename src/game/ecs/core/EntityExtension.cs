using System.Diagnostics.CodeAnalysis;

namespace lumet.tarn.ecs;

/// <summary>The tests to make before a stored entity reference is used: destroyed entities stay valid objects.</summary>
public static class EntityExtension
{
    public static bool IsAlive([NotNullWhen(true)] this Entity? e) => e != null && !e.isDestroyed;

    public static bool IsNullOrDestroyed([NotNullWhen(false)] this Entity? e) => e == null || e.isDestroyed;
}
