using System.Text.RegularExpressions;

namespace lumet.tarn.mono;

/// <summary>Reads and sets one setting of a behaviour, for settings that have no property of the same name.</summary>
public readonly record struct LumetFrameworkFieldAccessor(string Name, Func<object?>? GetMethod, Action<object?>? SetMethod);

/// <summary>
/// The framework's behaviours: objects that live beside the application, one of each class. They wake and start with it, and take
/// their settings from a text among the resources.
/// </summary>
public abstract partial class InterfaceBase
{
    private static readonly Dictionary<string, InterfaceBase> objects_ = [];

    private readonly List<LumetFrameworkFieldAccessor> fieldAccessors_ = [];
    private bool initialized_;

    [GeneratedRegex("^Lumet([a-zA-Z0-9]+)Interface$")]
    private static partial Regex LongName();

    /// <summary>LumetSampleInterface is found as Sample.</summary>
    protected static string GetName(Type type) => LongName().Match(type.Name) is { Success: true } match ? match.Groups[1].Value : type.Name;

    protected static InterfaceBase? Find(string name) => objects_.GetValueOrDefault(name);

    protected static InterfaceBase Find(string name, Func<InterfaceBase> make)
    {
        if (objects_.TryGetValue(name, out InterfaceBase? known)) return known;
        return objects_[name] = make();
    }

    /// <summary>Called as the application wakes.</summary>
    internal static void CreateAll()
    {
        foreach (InterfaceBase behaviour in objects_.Values.ToArray()) behaviour.OnCreate();
    }

    internal static void StartAll()
    {
        foreach (InterfaceBase behaviour in objects_.Values.ToArray()) behaviour.Start();
    }

    public void OnCreate()
    {
        if (initialized_) return;
        initialized_ = true;
        LoadSerializedObjects();
        Init();
    }

    protected virtual void Init() => InitField(true);

    private void Start()
    {
        if (!initialized_) LoadSerializedObjects();
        InitField(false);
    }

    /// <summary>Registers accessors with <see cref="Add"/>.</summary>
    protected virtual void OnInitFieldAccessor() { }

    protected void Add(string fieldName, Func<object?>? getMethod, Action<object?>? setMethod) =>
        fieldAccessors_.Add(new LumetFrameworkFieldAccessor(fieldName, getMethod, setMethod));

    public LumetFrameworkFieldAccessor[] GetFieldAccessor()
    {
        fieldAccessors_.Clear();
        OnInitFieldAccessor();
        return [.. fieldAccessors_];
    }
}

public abstract class InterfaceBase<Interface> : InterfaceBase where Interface : InterfaceBase<Interface>, new()
{
    public static string Name => GetName(typeof(Interface));

    public static bool Exist() => Find(Name) != null;

    public static Interface? GetInstance() => Find(Name) as Interface;

    /// <summary>Makes the behaviour's one object, unless it exists already.</summary>
    public static InterfaceBase Instantiate() => Find(Name, () => new Interface());

    // Offered, but not used by this game.

    public static IApplication? App => IApplication.GetCurrentApp();
}
