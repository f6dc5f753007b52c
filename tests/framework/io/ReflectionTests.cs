/*
 * Checks that ReflectionUtil finds static members by their names as text, and that
 * FieldInitializer puts the fields of an object back. The first Execute on an object remembers its
 * values, and later ones restore them, so the order of the calls matters.
 */
using lumet.tarn.util;

namespace tests.io;

public class ReflectionTests
{
    public static class Service
    {
        public static int Level;
        public static string? Name { get; set; }
        public static string Greet() => "hello";
        public static string Greet(string name) => "hello " + name;
        public enum Mood { Calm, Merry }
    }

    /// <summary>
    /// The assembly stands in brackets before the type, and a nested type follows a dot here
    /// although .NET itself writes a plus.
    /// </summary>
    private const string SERVICE = "[framework.tests] tests.io.ReflectionTests.Service";

    [Fact]
    public void Members_are_found_by_name()
    {
        ReflectionUtil.SetValue(SERVICE, "Level", 3);
        ReflectionUtil.SetValue(SERVICE, "Name", "Pip");
        Assert.Equal((3, "Pip"), (ReflectionUtil.GetValue<int>(SERVICE, "Level"), ReflectionUtil.GetValue<string>(SERVICE, "Name")));
        Assert.Equal("hello Pip", ReflectionUtil.Invoke<string>(SERVICE, "Greet", "Pip"));
        // Only the name before the parenthesis is searched for: no Greet takes two parameters.
        Assert.Equal("Greet", ReflectionUtil.GetMethod(SERVICE, "Greet(a, b)").Name);
        Assert.Equal(Service.Mood.Merry, ReflectionUtil.GetEnum(SERVICE + ".Mood", 1));
        // Values are cast and not converted, so an int is not given out as a string.
        Assert.Throws<InvalidCastException>(() => ReflectionUtil.GetValue<string>(SERVICE, "Level"));
    }

    /// <summary>
    /// The messages name the first thing that is missing: the DLL, then the class, then the
    /// property. Without brackets, the assembly comes from the part before the dot.
    /// </summary>
    [Theory]
    [InlineData("nowhere.Type", "x", "DLLが見つかりません:nowhere")]
    [InlineData("[framework.tests] tests.io.None", "x", "クラスが見つかりません:tests.io.None")]
    [InlineData(SERVICE, "x", "プロパティ名が見つかりません:tests.io.ReflectionTests+Service.x")]
    public void What_is_missing_is_named(string type, string field, string message) =>
        Assert.Equal(message, Assert.ThrowsAny<Exception>(() => ReflectionUtil.GetValue<int>(type, field)).Message);

    private sealed class State
    {
        public int Level = 5;
        public float Rate = float.NaN;
        public string? Name = "Pip";
        public int[] Scores = [1, 2];
        public object? Guest;
        public Service.Mood Mood;
    }

    [Fact]
    public void Changed_fields_go_back_to_what_they_were()
    {
        var state = new State();
        FieldInitializer.Execute(state);
        (state.Level, state.Name, state.Guest, state.Mood) = (7, null, new object(), Service.Mood.Merry);
        state.Scores[1] = 9;
        FieldInitializer.Execute(state);
        // The number, the text and the null reference are restored, but the enum keeps its new
        // value.
        Assert.Equal((5, "Pip", null, Service.Mood.Merry), (state.Level, state.Name, state.Guest, state.Mood));
        Assert.Equal([1, 2], state.Scores);
        // A second change shows that the restored array is a copy. If it were the remembered one,
        // this 9 would spoil the values for the next restore.
        state.Scores[1] = 9;
        FieldInitializer.Execute(state);
        Assert.Equal([1, 2], state.Scores);
    }
}
