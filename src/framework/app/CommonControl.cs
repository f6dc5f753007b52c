namespace lumet.tarn.ui;

/// <summary>
/// Gives each kind of event of the whole application an id, and hands the events to <see cref="Current"/>. A game may derive a class
/// from this one to receive them, and to turn objects into numbers and back.
/// </summary>
public class CommonControl
{
    private static int makeId_;

    public static readonly Id EVT_HIDDEN = RegistId(), EVT_SLEEP = RegistId(), EVT_BROWSER = RegistId(), EVT_EXIT = RegistId(), EVT_RESUME = RegistId();

    /// <summary>Receives the events of the running application.</summary>
    public static CommonControl Current { get; set; } = new();

    public static Id RegistId() => new(++makeId_, typeof(CommonControl));

    // Offered, but not used by this game.

    public static void DoEvent(Id evtId, int value, string? key1 = null, object? value1 = null, string? key2 = null, object? value2 = null, string? key3 = null,
        object? value3 = null)
    {
        var param = new Dictionary<string, object?>();
        if (key1 != null) param[key1] = value1;
        if (key2 != null) param[key2] = value2;
        if (key3 != null) param[key3] = value3;
        DoEvent(evtId, value, param);
    }

    public static void DoEvent(Id evtId, int value, Dictionary<string, object?> param) => Current.OnEvent(evtId, value, param);

    protected virtual void OnEvent(Id evtId, int value, Dictionary<string, object?> param)
    {
    }

    public virtual int ToId<T>(T obj) => -1;
    public virtual T? FromId<T>(int id) => default;
}
