/*
 * Turns names into reflection objects, then reads, writes or calls through them. For a type name,
 * GetAssembly finds the module and GetType the type in it; the overloads for a string do this
 * first and then go on like those for a Type. Lookups see public members only and throw when
 * nothing fits, so they don't return null. SetValue, GetValue and Invoke take a string as the name
 * of a type with static members, and another object as the target itself.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace lumet.tarn.util;

/// <summary>
/// Types and their members by name, for services that some builds lack. Names come from the program, never from data. A type is written
/// "module.type", or "[module] type" when the two begin differently.
/// </summary>
public static partial class ReflectionUtil
{
    private const BindingFlags Static = BindingFlags.Public | BindingFlags.Static, Instance = BindingFlags.Public | BindingFlags.Instance;

    /// <summary>
    /// Group 1 is the module and group 2 the type: "[a.b] c.D" gives "a.b" and "c.D".
    /// </summary>
    [GeneratedRegex(@"\[([a-zA-Z0-9_.]+)\]\s*([a-zA-Z0-9_.]+)")]
    private static partial Regex WithModule();

    public static Assembly GetAssembly(string typeFullName)
    {
        // Without brackets the part before the first dot is the module: "a.b.C" loads "a".
        string name = WithModule().Match(typeFullName) is { Success: true } match ? match.Groups[1].Value : typeFullName.Split('.')[0];
        try
        {
            return Assembly.Load(new AssemblyName(name));
        }
        catch (Exception e) when (e is IOException or ArgumentException)
        {
            throw new Exception("DLLが見つかりません:" + name, e);
        }
    }

    public static Type GetType(string typeFullName)
    {
        Assembly assembly = GetAssembly(typeFullName);
        string asked = WithModule().Match(typeFullName) is { Success: true } match ? match.Groups[2].Value : typeFullName, name = asked;
        // Each pass turns the last remaining dot into a plus, which marks a nested type: "a.B.C"
        // becomes "a.B+C", then "a+B+C". This ends at the latest when no dot is left, and the
        // exception then shows the name as it was asked for.
        while (true)
        {
            if (assembly.GetType(name) is { } type) return type;
            // Perhaps the type is nested in another one.
            int dot = name.LastIndexOf('.');
            if (dot < 0) throw new Exception("クラスが見つかりません:" + asked);
            name = name[..dot] + "+" + name[(dot + 1)..];
        }
    }

    /// <summary>
    /// Static fields are tried first; those inherited from a base class are not found, as the flags
    /// lack FlattenHierarchy.
    /// </summary>
    public static FieldInfo GetField(Type type, string fieldName) =>
        type.GetField(fieldName, Static) ?? type.GetField(fieldName, Instance) ?? throw Missing("フィールド", type, fieldName);

    public static PropertyInfo GetProperty(Type type, string propertyName) =>
        type.GetProperty(propertyName, Static) ?? type.GetProperty(propertyName, Instance) ?? throw Missing("プロパティ", type, propertyName);

    /// <param name="methodName">May be followed by a list of parameters.</param>
    /// <param name="args">The types of these must be those of the parameters. With null, any method of the name will do, static ones first.</param>
    public static MethodInfo GetMethod(Type type, string methodName, object?[]? args = null)
    {
        // A parameter list is only cut off, "Run(int)" to "Run", and plays no part in the choice;
        // args alone decide between overloads.
        int list = methodName.LastIndexOf('(');
        string name = list < 0 ? methodName : methodName[..list];
        IEnumerable<MethodInfo> named = type.GetMethods(Static).Concat(type.GetMethods(Instance)).Where(method => method.Name == name);
        // Types must be equal, not just assignable: a string doesn't fit a parameter of type
        // object, and a null has no type here and fits none.
        if (args != null)
            named = named.Where(method => method.GetParameters().Select(parameter => parameter.ParameterType)
                .SequenceEqual(args.Select(arg => arg?.GetType())));
        return named.FirstOrDefault() ?? throw Missing("メソッド", type, name);
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that it can stand behind "?? throw".
    /// </summary>
    private static Exception Missing(string kind, Type type, string name) => new($"{kind}名が見つかりません:{type.FullName}.{name}");

    public static FieldInfo GetField(string typeFullName, string fieldName) => GetField(GetType(typeFullName), fieldName);
    public static PropertyInfo GetProperty(string typeFullName, string propertyName) => GetProperty(GetType(typeFullName), propertyName);
    public static MethodInfo GetMethod(string typeFullName, string methodName, object?[]? args = null) => GetMethod(GetType(typeFullName), methodName, args);

    public static void SetValue(string typeFullName, string fieldName, object? value) => SetValue(GetType(typeFullName), null, fieldName, value);
    public static void SetValue(object obj, string fieldName, object? value) => SetValue(obj.GetType(), obj, fieldName, value);

    /// <summary>
    /// Any failure with the field, not just a missing one, leads on to the property, whose
    /// exception is then the one the caller sees.
    /// </summary>
    private static void SetValue(Type type, object? obj, string name, object? value)
    {
        try
        {
            GetField(type, name).SetValue(obj, value);
        }
        catch (Exception)
        {
            GetProperty(type, name).SetValue(obj, value);
        }
    }

    public static T? GetValue<T>(string typeFullName, string fieldName) => (T?)GetValue(GetType(typeFullName), null, fieldName);
    public static T? GetValue<T>(object obj, string fieldName) => (T?)GetValue(obj.GetType(), obj, fieldName);

    private static object? GetValue(Type type, object? obj, string name)
    {
        try
        {
            return GetField(type, name).GetValue(obj);
        }
        catch (Exception)
        {
            return GetProperty(type, name).GetValue(obj);
        }
    }

    public static void Invoke(string typeFullName, string methodName, params object?[]? args) => Invoke<object>(typeFullName, methodName, args);
    public static void Invoke(object obj, string methodName, params object?[]? args) => Invoke<object>(obj, methodName, args);
    /// <summary>
    /// Without arguments args is empty, and only a method without parameters fits; an explicit null
    /// skips that check. Exceptions from the method arrive inside a TargetInvocationException.
    /// </summary>
    public static T? Invoke<T>(string typeFullName, string methodName, params object?[]? args) =>
        (T?)GetMethod(typeFullName, methodName, args).Invoke(null, args);
    public static T? Invoke<T>(object obj, string methodName, params object?[]? args) => (T?)GetMethod(obj.GetType(), methodName, args).Invoke(obj, args);

    /// <summary>
    /// Enum.ToObject also accepts numbers for which the enum has no name.
    /// </summary>
    public static object GetEnum(string typeFullName, int value) => Enum.ToObject(GetType(typeFullName), value);
}
