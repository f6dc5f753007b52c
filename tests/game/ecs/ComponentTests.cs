/*
 * Runs the same checks over all component kinds by reflection, so that a new kind or field is
 * covered without a new test. Kinds supplies the numbers, Fill gives the public fields telling
 * values, and Write produces the bytes that are loaded into a second component and compared.
 * Another test sends a filled component through destruction and compares its next use with a fresh
 * one. The constructor resets the shared worlds and the save first, because the tests work on
 * those global objects.
 */
using System.Reflection;
using lumet.tarn.ai;
using lumet.tarn.attribute;

namespace tests.ecs;

/// <summary>What holds for every kind of component.</summary>
public class ComponentTests
{
    private readonly Entity other_;

    public ComponentTests()
    {
        Worlds.Reset();
        AppData.GetInstance().save_ = AppData.CreateSave();
        // Pretends the save comes from the current version; one test below lowers this number to
        // act as an old save.
        AppData.GetInstance().save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = AppData.APPLI_VERSION;
        other_ = Worlds.Instance.Main.CreateEntity(EntityType.Base, isDraft: false);
    }

    /// <summary>
    /// One row per kind, so a failing kind is reported by its number.
    /// </summary>
    public static IEnumerable<object[]> Kinds()
    {
        for (int i = 0; i < ComponentType.Counts; i++) yield return [i];
    }

    [Fact]
    public void Factory_knows_every_kind_by_its_number()
    {
        for (int i = 0; i < ComponentType.Counts; i++)
            Assert.Equal(ComponentType.Names[i] + "Component", ComponentFactory.Create(i)!.GetType().Name);
        // Numbers just outside the range give null instead of an exception.
        Assert.Null(ComponentFactory.Create(-1));
        Assert.Null(ComponentFactory.Create(ComponentType.Counts));
        Assert.NotSame(ComponentFactory.Create(0), ComponentFactory.Create(0));
    }

    /// <summary>A save has no lengths: a component that reads a byte more or less than it wrote ruins all that follows.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void Reads_back_exactly_what_it_wrote(int kind)
    {
        IComponent component = Fill(ComponentFactory.Create(kind)!);
        byte[] written = Write(component);
        IComponent copy = ComponentFactory.Create(kind)!;
        var stream = new ByteArrayInputStream(written);
        copy.Deserialize(stream);
        copy.DeserializeExtra(stream);
        // Bytes left over mean that reading and writing disagree on the length.
        Assert.Equal(0, stream.Available());
        // Comparing bytes alone would miss a field that is never written, since both outputs would
        // lack it. So each field that isn't marked NotSerialized must also have come back with
        // something other than its default.
        foreach (FieldInfo field in Fields(copy))
            if (field.GetCustomAttribute<NotSerializedAttribute>() == null && field.Name != "blackboard")
                Assert.False(IsDefault(field.GetValue(copy)), $"{copy.GetType().Name} has lost its {field.Name} when it's loaded.");
        // Catches what the default check lets through, such as two numbers read in swapped order.
        Assert.Equal(written, Write(copy));
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void Saves_fields_in_their_declared_width(int kind)
    {
        foreach (FieldInfo field in Fields(ComponentFactory.Create(kind)!))
        {
            if (field.GetCustomAttribute<BytesAttribute>() is not { } bytes || field.FieldType != typeof(int)) continue;
            // The largest value that fits, the smallest, and one too large. For size 1 these are
            // 127, -128 and 128; for size 2 they are 32767, -32768 and 32768.
            foreach (int value in new[] { (1 << 8 * bytes.size - 1) - 1, -1 << 8 * bytes.size - 1, 1 << 8 * bytes.size - 1 })
            {
                IComponent component = Fill(ComponentFactory.Create(kind)!);
                field.SetValue(component, value);
                IComponent copy = ComponentFactory.Create(kind)!;
                copy.Deserialize(new ByteArrayInputStream(Write(component)));
                // The value that is too large wraps round: 128 comes back as -128 from one byte,
                // 32768 as -32768 from two. Sizes other than 1 are expected to behave as a short.
                int expected = bytes.size == 1 ? (sbyte)value : (short)value;
                Assert.True(expected == (int)field.GetValue(copy)!, field.Name + " = " + value);
            }
        }
    }

    /// <summary>The next entity gets what a destroyed one had: nothing of its past may show.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void Is_as_new_when_it_is_used_again(int kind)
    {
        // Finds the Add method by the kind's name, and each overload of it is tried.
        foreach (MethodInfo adder in typeof(Entity).GetMethods().Where(method => method.Name == "Add" + ComponentType.Names[kind]))
        {
            object?[] values = [.. adder.GetParameters().Select(p => Default(p.ParameterType))];
            // Puts the component on a new entity by way of the real adder, with default arguments.
            IComponent Add() => ((Entity)adder.Invoke(World.CreateEntity(EntityType.Base, isDraft: false), values)!).GetComponent(kind)!;
            IComponent past = Fill(ComponentFactory.Create(kind)!);
            World.CreateEntity(EntityType.Base, isDraft: false).Add(kind, past).Destroy();
            // Makes the destroyed entity's component available again; the next adder may now
            // receive it.
            ComponentSpares.Free();
            // The order matters: the first call can get the old component, so the second serves as
            // the model of a fresh one.
            IComponent used = Add(), next = Add();
            // Kinds whose adder hands out some other object have no past to show.
            if (used != past) continue;
            foreach (FieldInfo field in Fields(used)) Assert.Equal(field.GetValue(next), field.GetValue(used));
        }
    }

    /// <summary>Who is hired or moves is a copy, also in a game that an older version saved last.</summary>
    [Fact]
    public void A_copy_has_what_older_saves_lack()
    {
        AppData.GetInstance().save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = 100;
        // The town is set here, and the clone must point to the same entity although the save
        // claims version 100.
        Entity piece = World.CreateEntity(EntityType.Base, isDraft: false).AddGatherable(null, 1, other_);
        Assert.Same(other_, piece.Clone(World, isDraft: false).gatherable.town);
    }

    /// <summary>
    /// Arrays get one element rather than null; other reference types, strings included, get null.
    /// </summary>
    private static object? Default(Type type) =>
        type.IsArray ? Array.CreateInstance(type.GetElementType()!, 1) : type.IsValueType ? Activator.CreateInstance(type) : null;

    private static World World => Worlds.Instance.Main;

    /// <summary>
    /// Keeps the order in which the readers are called: the main part first, then the extra part.
    /// Swapping them here would break every round trip.
    /// </summary>
    private static byte[] Write(IComponent component)
    {
        var stream = new ByteArrayOutputStream();
        component.Serialize(stream);
        component.SerializeExtra(stream);
        return stream.ToByteArray();
    }

    /// <summary>
    /// Private fields and properties are not seen, so the tests above say nothing about them.
    /// </summary>
    private static FieldInfo[] Fields(IComponent component) =>
        component.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance);

    /// <summary>
    /// An empty string counts as lost, but an empty list or array does not; for those the byte
    /// comparison has to speak.
    /// </summary>
    private static bool IsDefault(object? value) => value switch
    {
        null or 0 or 0L or 0f or false or "" => true,
        Enum e => Convert.ToInt32(e) == 0,
        _ => false,
    };

    private IComponent Fill(IComponent component)
    {
        // Counts up from 2 so that neighbouring numbers differ and none looks like a default.
        int n = 2;
        // A type that Value doesn't know keeps what the component's constructor gave it.
        foreach (FieldInfo field in Fields(component))
            field.SetValue(component, Value(field.FieldType, n++) ?? field.GetValue(component));
        return component;
    }

    /// <summary>
    /// The values are chosen to show damage. A long is shifted by 33 bits, so cutting it to an int
    /// leaves 0; 70000 doesn't fit in 16 bits; the half in a float is lost if it is saved whole;
    /// the text has a character outside ASCII; arrays of entities hold a null. The arm for generic
    /// types creates empty ones and must stay below the specific ones, or it would take their
    /// place.
    /// </summary>
    private object? Value(Type type, int n) => type switch
    {
        _ when type == typeof(int) => n,
        _ when type == typeof(long) => (long)n << 33,
        _ when type == typeof(float) => n + 0.5f,
        _ when type == typeof(bool) => true,
        _ when type == typeof(string) => "名" + n,
        _ when type == typeof(int[]) => new[] { n, -1, 3 },
        _ when type == typeof(long[]) => new[] { 1L },
        _ when type == typeof(List<int>) => new List<int> { n, 70000 },
        _ when type == typeof(List<int[]>) => new List<int[]> { new[] { n, 1 }, new[] { 2 } },
        _ when type == typeof(Entity) => other_,
        _ when type == typeof(Entity[]) => new[] { null, other_ },
        _ when type == typeof(Entity[][]) => new[] { new[] { null, other_ }, [other_] },
        _ when type == typeof(List<Entity>) => new List<Entity> { other_ },
        _ when type == typeof(Queue<Entity>) => new Queue<Entity>([other_]),
        _ when type == typeof(EntitySet) => Set(),
        _ when type == typeof(ModifyState[]) => new[] { ModifyState.NewGround, ModifyState.None },
        _ when type == typeof(BlackboardInt) => new BlackboardInt { [ai.BKI.BATTLE_XI] = n },
        _ when type == typeof(BlackboardLong) => new BlackboardLong { [ai.BKL.LAB_ENTITY_ID] = n },
        _ when type == typeof(Queue<Vector2D<int>>) => new Queue<Vector2D<int>>([new Vector2D<int>(n, 1)]),
        _ when type == typeof(List<Vector2D<int>>) => new List<Vector2D<int>> { new(n, 1) },
        _ when type == typeof(ParamSet) => Param.CreateRealmParamSet(),
        _ when type == typeof(Vector3) => new Vector3(n, 1, 2),
        _ when type == typeof(lumet.tarn.math.Index) => new lumet.tarn.math.Index(n, 1),
        _ when type.IsEnum => Enum.ToObject(type, 1),
        _ when type.IsGenericType => Activator.CreateInstance(type),
        _ => null,
    };

    private EntitySet Set()
    {
        var set = new EntitySet();
        set.Add(other_);
        return set;
    }
}
