/*
 * Saves the static fields of an assembly's types and writes them back later. BackupStaticFields
 * and RestoreStaticFields both walk the fields through ForFields and find values by the names of
 * type and field. CopyValue runs in both directions, so the saved arrays never become the live
 * ones and one backup serves many restores. A missing assembly means the root application's.
 */
using System.Reflection;

namespace lumet.tarn.ui;

// An application that is started again in the same program finds its static fields as they were at its first start.
public static partial class ApplicationManager
{
    /// <summary>
    /// FlattenHierarchy adds the public and protected statics of base classes, even from other
    /// assemblies; they are saved under the derived type's name.
    /// </summary>
    private const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy;

    private sealed record TypeData(string Name, Dictionary<string, object?> Fields);

    private sealed record AssemblyData(string Name, Dictionary<string, TypeData> Types);

    private static readonly Dictionary<string, AssemblyData> assemblyTable_ = [];

    private static Assembly OrRoot(Assembly? assembly) => assembly ?? Assembly.Load(new AssemblyName(RootAssemblyName));

    public static bool CheckBackupedStaticFields(Assembly? assembly) => assemblyTable_.ContainsKey(OrRoot(assembly).FullName!);

    public static void BackupStaticFields(Assembly? assembly)
    {
        assembly = OrRoot(assembly);
        var data = new AssemblyData(assembly.FullName!, []);
        ForFields(assembly, (type, field) =>
        {
            // Read before the type gets its entry: if reading fails, ForFields logs it and nothing
            // is saved for this field.
            object? value = CopyValue(field.GetValue(null));
            if (!data.Types.TryGetValue(type.FullName!, out TypeData? saved)) data.Types[type.FullName!] = saved = new TypeData(type.FullName!, []);
            saved.Fields[field.Name] = value;
        });
        // Stored only after the whole walk; a later backup of the same assembly replaces this one.
        assemblyTable_[data.Name] = data;
    }

    public static void RestoreStaticFields(Assembly? assembly)
    {
        assembly = OrRoot(assembly);
        // Without a backup nothing changes.
        if (!assemblyTable_.TryGetValue(assembly.FullName!, out AssemblyData? data)) return;
        ForFields(assembly, (type, field) =>
        {
            // Fields without a saved value keep their present one.
            if (data.Types.TryGetValue(type.FullName!, out TypeData? saved) && saved.Fields.TryGetValue(field.Name, out object? value))
                field.SetValue(null, CopyValue(value));
        });
    }

    /// <summary>Leaves out, and logs, fields that can't be read or set. Open generic classes are left out, too: they hold no values.</summary>
    private static void ForFields(Assembly assembly, Action<Type, FieldInfo> action)
    {
        foreach (Type type in assembly.GetTypes())
        {
            if (type.ContainsGenericParameters) continue;
            foreach (FieldInfo field in type.GetFields(Statics))
            {
                // Constants and readonly fields are skipped, so changes inside a readonly array
                // are not undone.
                if (field.IsLiteral || field.IsInitOnly) continue;
                // Inside the loop, so that one failing field doesn't stop the others.
                try
                {
                    action(type, field);
                }
                catch (Exception e) when (e is TypeInitializationException or TargetInvocationException or FieldAccessException or NotSupportedException)
                {
                    Log.Info(type + "." + field.Name, e);
                }
            }
        }
    }

    /// <summary>Arrays are copied at every depth, all else is kept as it is.</summary>
    private static object? CopyValue(object? value)
    {
        if (value is not Array array) return value;
        var copy = (Array)array.Clone();
        // Clone copies one level only. For an int[][] this loop replaces the inner arrays by
        // copies; an int[] is complete already, and arrays with more dimensions keep their
        // elements as cloned.
        if (copy.Rank == 1 && !copy.GetType().GetElementType()!.IsPrimitive)
            for (int i = 0; i < copy.Length; i++) copy.SetValue(CopyValue(copy.GetValue(i)), i);
        return copy;
    }
}
