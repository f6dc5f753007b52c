using System.Reflection;
using System.Runtime.CompilerServices;
using tests.data;

namespace tests.main;

/// <summary>
/// A save has no names in it. So this remembers in <c>tests/game/saves/order.txt</c> what follows what, and which number stands for what.
/// With KEEP_SAVES set, what is new or has another name is written there.
/// </summary>
public class SaveOrderTests
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private static readonly string file_ = Repository.Path("tests", "game", "saves", "order.txt");

    private readonly Entity other_, another_;

    public SaveOrderTests()
    {
        Tables.StartGame().save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = AppData.APPLI_VERSION;
        Worlds.Reset();
        other_ = Worlds.Instance.Main.CreateEntity(EntityType.Base, isDraft: false);
        another_ = Worlds.Instance.Main.CreateEntity(EntityType.Base, isDraft: false);
    }

    [Fact]
    public void What_is_saved_keeps_its_place_and_new_things_come_behind_it()
    {
        Dictionary<string, string[]> now = Describe();
        if (Environment.GetEnvironmentVariable("KEEP_SAVES") is { Length: > 0 })
            File.WriteAllLines(file_, now.Select(pair => $"{pair.Key}: {string.Join(' ', pair.Value)}"));
        var moved = new List<string>();
        foreach (string line in File.ReadLines(file_))
        {
            int colon = line.IndexOf(':');
            string name = line[..colon];
            string[] kept = line[(colon + 2)..].Split(' '), found = now.GetValueOrDefault(name, []);
            for (int i = 0; i < kept.Length; i++)
            {
                if (i < found.Length && found[i] == kept[i]) continue;
                moved.Add($"{name}: older saves have {kept[i]} where now {(i < found.Length ? found[i] : "nothing")} is read");
                break;
            }
        }
        Assert.True(moved.Count == 0, string.Join('\n', moved));
    }

    private Dictionary<string, string[]> Describe()
    {
        World world = Worlds.Instance.Main;
        var lines = new Dictionary<string, string[]>
        {
            ["Components"] = ComponentType.Names,
            ["Systems"] = [.. Systems.CreateSystems(world).Select(system => system.GetType().Name)],
            ["States"] = GetNumbers(typeof(HumanComponent), "STATE_"),
            ["Parameters"] = GetNumbers(typeof(Param), ""),
        };
        foreach (string kind in (string[])["SAVEI_", "SAVEL_", "SAVES_", "SAVEB_", "SYSSAVEI_", "SYSSAVEL_", "SYSSAVES_", "SYSSAVEB_"])
            lines[kind] = GetNumbers(typeof(AppData), kind);
        Dictionary<Type, BaseSystem> systems = Systems.CreateSystems(world).ToDictionary(system => system.GetType());
        foreach (Type type in typeof(AppData).Assembly.GetTypes().Where(IsSaved).OrderBy(type => type.FullName, StringComparer.Ordinal))
        {
            object thing = systems.GetValueOrDefault(type) ?? (type.GetConstructor(Type.EmptyTypes) is { } maker ? maker.Invoke(null)
                : RuntimeHelpers.GetUninitializedObject(type));
            if (FindOrder(thing) is { Length: > 1 } order) lines[type.FullName!] = order;
        }
        return lines;
    }

    private static bool IsSaved(Type type) =>
        !type.IsAbstract && !type.IsGenericType && (type.IsAssignableTo(typeof(ISerializable)) || type.IsAssignableTo(typeof(IComponent))
        || type.IsAssignableTo(typeof(BaseSystem)));

    private static string[] GetNumbers(Type type, string start)
    {
        (string Name, int Number)[] numbers =
        [
            .. type.GetFields(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static)
                .Where(field => field is { IsLiteral: true } && field.FieldType == typeof(int)
                    && field.Name.StartsWith(start, StringComparison.Ordinal) && !field.Name.EndsWith("_END"))
                .Select(field => (field.Name, Number: (int)field.GetRawConstantValue()!))
                .OrderBy(pair => pair.Number).ThenBy(pair => pair.Name, StringComparer.Ordinal),
        ];
        // Each thing in a save has a place of its own: two in one place would overwrite each other.
        if (start != "") Assert.Distinct(numbers.Select(pair => pair.Number));
        return [.. numbers.Select(pair => $"{pair.Name}={pair.Number}")];
    }

    /// <summary>Changes one field after the other and looks where that shows.</summary>
    private string[]? FindOrder(object thing)
    {
        List<FieldInfo> fields = [];
        for (Type? type = thing.GetType(); type != null && type != typeof(object); type = type.BaseType) fields.AddRange(type.GetFields(Own));
        // Empty fields are filled first, as they couldn't be written.
        foreach (FieldInfo field in fields)
            if (field.GetValue(thing) == null && Change(null, field.FieldType) is { } value) field.SetValue(thing, value);
        if (Write(thing) is not { } before) return null;
        var places = new List<(int Place, string Name)>();
        foreach (FieldInfo field in fields)
        {
            object? value = field.GetValue(thing);
            if (Change(value, field.FieldType) is not { } other) continue;
            field.SetValue(thing, other);
            byte[]? after = Write(thing);
            field.SetValue(thing, value);
            if (after != null && before.AsSpan().CommonPrefixLength(after) is var place && (place < before.Length || place < after.Length))
                places.Add((place, field.Name));
        }
        return [.. places.OrderBy(pair => pair.Place).ThenBy(pair => pair.Name, StringComparer.Ordinal).Select(pair => pair.Name)];
    }

    private static byte[]? Write(object thing)
    {
        var stream = new ByteArrayOutputStream();
        try
        {
            switch (thing)
            {
                case IComponent component:
                    component.Serialize(stream);
                    component.SerializeExtra(stream);
                    break;
                case BaseSystem system:
                    system.OnBeforeSerialize();
                    system.Serialize(stream);
                    system.SerializeExtra(stream);
                    break;
                case ISerializable other:
                    other.Serialize(stream);
                    break;
            }
        }
        catch (Exception e) when (e is NullReferenceException or ArgumentException or InvalidOperationException or IndexOutOfRangeException)
        {
            return null;
        }
        return stream.ToByteArray();
    }

    private object? Change(object? value, Type type) => type switch
    {
        _ when type == typeof(int) => (int)(value ?? 0) + 1,
        _ when type == typeof(long) => (long)(value ?? 0L) + 1,
        _ when type == typeof(float) => (float)(value ?? 0f) + 1,
        _ when type == typeof(bool) => !(bool)(value ?? false),
        _ when type == typeof(string) => value + "+",
        _ when type.IsEnum => Enum.ToObject(type, Convert.ToInt32(value ?? 0) + 1),
        _ when type == typeof(Entity) => value == other_ ? another_ : other_,
        _ when type == typeof(Entity[]) => (Entity?[])[other_, .. (Entity[]?)value ?? []],
        _ when type == typeof(int[]) => (int[])[.. ((int[]?)value ?? [0]).Select(number => number + 1)],
        _ when type == typeof(long[]) => (long[])[.. ((long[]?)value ?? [0]).Select(number => number + 1)],
        _ when type == typeof(List<int>) => (List<int>)[1, .. (List<int>?)value ?? []],
        _ when type == typeof(List<Entity>) => (List<Entity>)[other_, .. (List<Entity>?)value ?? []],
        // Of all other classes only lists and what is saved itself are made: anything else would look after the whole game.
        _ => value == null && (type.IsAssignableTo(typeof(ISerializable)) || type.IsAssignableTo(typeof(System.Collections.IEnumerable)))
            && type.GetConstructor(Type.EmptyTypes) is { } maker ? maker.Invoke(null) : null,
    };
}
