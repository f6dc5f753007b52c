/*
 * Looks up a public member by name at run time and runs it through UiThread.Run, then casts the
 * result to the type asked for. The public methods end in Invoke: those for statics pass a type
 * and no target, the others take the type from the object itself. The calls without a result ask
 * for object and drop it.
 */
using System.Reflection;

namespace java.native;

/// <summary>Calls methods and reads fields by name, on the engine's thread. A class is given by its <see cref="Type"/>.</summary>
public static class PluginBase
{
    private const BindingFlags Static = BindingFlags.Public | BindingFlags.Static;
    private const BindingFlags Instance = BindingFlags.Public | BindingFlags.Instance;

    /// <summary>
    /// DoNotWrapExceptions leaves an exception from the called member as it was thrown, without a
    /// TargetInvocationException around it.
    /// </summary>
    private static object? Invoke(Type type, object? target, string name, BindingFlags flags, object?[]? args) =>
        UiThread.Run(() => type.InvokeMember(name, flags | BindingFlags.DoNotWrapExceptions, null, target, args));

    public static void CallStatic(Type classHandle, string methodName, params object?[] args) => CallStatic<object>(classHandle, methodName, args);

    /// <summary>
    /// The cast unboxes exactly: the result of a method that returns int can't be asked for as
    /// long.
    /// </summary>
    public static T? CallStatic<T>(Type classHandle, string methodName, params object?[] args) =>
        (T?)Invoke(classHandle, null, methodName, Static | BindingFlags.InvokeMethod, args);

    public static void Call(object objectHandle, string methodName, params object?[] args) => Call<object>(objectHandle, methodName, args);

    public static T? Call<T>(object objectHandle, string methodName, params object?[] args) =>
        (T?)Invoke(objectHandle.GetType(), objectHandle, methodName, Instance | BindingFlags.InvokeMethod, args);

    public static T? GetStatic<T>(Type classHandle, string fieldName) => (T?)Invoke(classHandle, null, fieldName, Static | BindingFlags.GetField, null);

    public static T? Get<T>(object objectHandle, string fieldName) =>
        (T?)Invoke(objectHandle.GetType(), objectHandle, fieldName, Instance | BindingFlags.GetField, null);
}
