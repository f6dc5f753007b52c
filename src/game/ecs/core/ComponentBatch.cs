namespace lumet.tarn.ecs;

/// <summary>
/// Makes components of one class many at a time, so that those of many entities lie side by side in memory.
/// Passes over thousands of them run several times faster than over components made one by one between others.
/// </summary>
internal static class ComponentBatch<T> where T : IComponent, new()
{
    private const int MaxSize = 1024;

    // Per thread: a save is read on a thread of its own.
    [ThreadStatic] private static T[]? batch_;
    [ThreadStatic] private static int left_;

    public static T Take()
    {
        if (left_ == 0) Refill();
        T component = batch_![--left_];
        batch_[left_] = null!;
        return component;
    }

    /// <summary>Makes twice as many as the last time, and begins with one: of many kinds a world has only one component.</summary>
    private static void Refill()
    {
        int size = Math.Min(batch_?.Length * 2 ?? 1, MaxSize);
        if (batch_?.Length != size) batch_ = new T[size];
        while (left_ < size) batch_[size - ++left_] = new T();
    }
}
