namespace form;

/// <summary>
/// One menu: what its screen looks like and does. Each menu's file makes its own, which puts it into the table.
/// </summary>
public sealed class MenuMode
{
    private static readonly Dictionary<int, MenuMode> modes_ = [];

    /// <summary>The soft keys, by the numbers of their labels.</summary>
    public int SoftLeft { get; init; } = AppData.SOFT_NONE;
    public int SoftRight { get; init; } = AppData.SOFT_MODORU;
    /// <summary>How far it stands lower over the map.</summary>
    public int Offset { get; init; }
    /// <summary>One of the window types of <see cref="AppData"/>.</summary>
    public int Window { get; init; } = AppData.WINDOW_BASE;

    public Action<SubForm>? Init { get; init; }
    /// <summary>Once in every update. The menu ends by popping itself.</summary>
    public Action<SubForm>? Update { get; init; }
    public Action<SubForm, Graphics>? Draw { get; init; }
    /// <summary>Hears of touches before the controls do; false keeps them from the controls.</summary>
    public Func<SubForm, TouchEvent, bool>? Touch { get; init; }
    public Action<SubForm>? Finish { get; init; }

    public MenuMode(int type)
    {
        if (!modes_.TryAdd(type, this)) throw new ArgumentException($"Two menus have the number {type}.");
    }

    /// <summary>Null for a number without a menu.</summary>
    public static MenuMode? Get(int type) => modes_.GetValueOrDefault(type);
}
