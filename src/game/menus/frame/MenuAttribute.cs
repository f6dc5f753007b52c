using System.Reflection;

namespace form;

/// <summary>What the window of a menu is like, and the menu's number, by which other code knows the menu and can open it.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class MenuAttribute(int type) : Attribute
{
    private static readonly Dictionary<int, Type> classes_ = [];
    private static readonly Dictionary<Type, MenuAttribute> menus_ = [];

    public int Type { get; } = type;

    /// <summary>The soft keys, by the numbers of their labels.</summary>
    public int SoftLeft { get; init; } = AppData.SOFT_NONE;
    public int SoftRight { get; init; } = AppData.SOFT_MODORU;
    /// <summary>How far the window stands lower while the map is behind it.</summary>
    public int Offset { get; init; }
    /// <summary>One of the window types of <see cref="AppData"/>.</summary>
    public int Window { get; init; } = AppData.WINDOW_BASE;
    /// <summary>
    /// Whether the game goes on saving by itself while this menu is open. That suits menus in which players stay and nothing is half done. While such a menu
    /// hides its right soft key, nothing is saved.
    /// </summary>
    public bool IsQuiet { get; init; }

    internal static IEnumerable<int> QuietTypes => menus_.Values.Where(menu => menu.IsQuiet).Select(menu => menu.Type).Order();

    static MenuAttribute()
    {
        foreach (Type menu in typeof(SubForm).Assembly.GetTypes())
        {
            if (!menu.IsSubclassOf(typeof(SubForm)) || menu.GetCustomAttribute<MenuAttribute>() is not { } attribute) continue;
            if (!classes_.TryAdd(attribute.Type, menu)) throw new InvalidOperationException($"{menu} and {classes_[attribute.Type]} have the same number.");
            menus_[menu] = attribute;
        }
    }

    public static MenuAttribute Of(SubForm menu) => menus_[menu.GetType()];

    /// <summary>Makes the menu that has this TYPE_… number. That only works for menus whose constructor needs no arguments.</summary>
    public static SubForm Create(int type)
    {
        if (!classes_.TryGetValue(type, out Type? menu)) throw new ArgumentException($"There is no menu {type}.");
        ConstructorInfo constructor = menu.GetConstructors()[0];
        ParameterInfo[] parameters = constructor.GetParameters();
        if (Array.Find(parameters, parameter => !parameter.HasDefaultValue) is { } needed)
            throw new ArgumentException($"{menu} doesn't open by its number alone: it needs \"{needed.Name}\".");
        return (SubForm)constructor.Invoke(Array.ConvertAll(parameters, parameter => parameter.DefaultValue));
    }
}
