namespace lumet.tarn.ecs;

/// <summary>
/// The events of one world: an event type with one or two arguments, sent at once to its handlers in the order of
/// registration. An event with one argument reaches only handlers that take one, and an event with two only those that take two.
/// </summary>
public sealed class EventManager
{
    // Lists are replaced, not changed, so a running Send keeps the list that it began with.
    private readonly Dictionary<int, EventHandlerData<Action<object?>>[]> eventHandlers_ = [];
    private readonly Dictionary<int, EventHandlerData<Action<object?, object?>>[]> eventHandlers2_ = [];

    public void AddEventHandler<T>(int eventType, EventHandler<T> handler)
    {
        if (!Add(eventHandlers_, eventType, new(handler, e => handler((T)e!))))
            Log.Info("[AddEventHandler<T>] 登録済みのハンドラを追加しようとしました。 eventType = " + eventType);
    }

    public void AddEventHandler<T1, T2>(int eventType, EventHandler<T1, T2> handler)
    {
        if (!Add(eventHandlers2_, eventType, new(handler, (e1, e2) => handler((T1)e1!, (T2)e2!))))
            Log.Info("[AddEventHandler<T1, T2>] 登録済みのハンドラを追加しようとしました。 eventType = " + eventType);
    }

    public void RemoveEventHandler<T>(int eventType, EventHandler<T> handler) => Remove(eventHandlers_, eventType, handler);

    public void RemoveEventHandler<T1, T2>(int eventType, EventHandler<T1, T2> handler) => Remove(eventHandlers2_, eventType, handler);

    public void RemoveAllEventHandlers()
    {
        eventHandlers_.Clear();
        eventHandlers2_.Clear();
    }

    public void Send<T>(int eventType, T e)
    {
        if (!eventHandlers_.TryGetValue(eventType, out var registered)) return;
        foreach (var data in registered)
        {
            if (data.Handler is EventHandler<T> handler) handler(e);
            else data.Wrapper(e);
        }
    }

    public void Send<T1, T2>(int eventType, T1 e1, T2 e2)
    {
        if (!eventHandlers2_.TryGetValue(eventType, out var registered)) return;
        foreach (var data in registered)
        {
            if (data.Handler is EventHandler<T1, T2> handler) handler(e1, e2);
            else data.Wrapper(e1, e2);
        }
    }

    private static bool Add<T>(Dictionary<int, EventHandlerData<T>[]> table, int eventType, EventHandlerData<T> data)
    {
        EventHandlerData<T>[] registered = table.GetValueOrDefault(eventType, []);
        if (IndexOf(registered, data.Handler) >= 0) return false;
        table[eventType] = [.. registered, data];
        return true;
    }

    private static void Remove<T>(Dictionary<int, EventHandlerData<T>[]> table, int eventType, Delegate handler)
    {
        if (!table.TryGetValue(eventType, out EventHandlerData<T>[]? registered)) return;
        int index = IndexOf(registered, handler);
        if (index >= 0) table[eventType] = [.. registered[..index], .. registered[(index + 1)..]];
    }

    /// <summary>The same function of the same object is the same handler.</summary>
    private static int IndexOf<T>(EventHandlerData<T>[] registered, Delegate handler) =>
        Array.FindIndex(registered, data => data.Handler.Equals(handler));

    /// <param name="Handler">The handler as it was registered. It's called directly when the event has exactly its types.</param>
    /// <param name="Wrapper">Called otherwise: converts the event's arguments to the handler's types.</param>
    private readonly record struct EventHandlerData<T>(Delegate Handler, T Wrapper);
}
