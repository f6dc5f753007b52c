/*
 * Keeps snapshots of fields, read by reflection, in two tables: one by type for static fields, one
 * by object for instance fields. Backup makes a snapshot; Restore compares it with the present
 * values, writes back those that differ and logs them. Execute and ExecuteAll pick one of the two
 * by whether a snapshot was taken before. A restore without a snapshot does nothing, so the backup
 * has to come first, while the fields still hold the values to return to.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace lumet.tarn.util;

/// <summary>
/// Remembers the plain values in the fields of types or objects, and puts back later what has changed: the game can begin afresh without
/// a new process.
/// </summary>
public static class FieldInitializer
{
    private sealed record Data(FieldInfo Field, object? Value);

    private const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// Types are matched exactly, so an enum isn't accepted although its underlying type is listed.
    /// </summary>
    private static readonly Type[] accepted_ =
    [
        typeof(byte), typeof(sbyte), typeof(bool), typeof(short), typeof(ushort), typeof(int), typeof(uint), typeof(long), typeof(ulong),
        typeof(float), typeof(double), typeof(string),
    ];

    private static readonly Dictionary<Type, Data[]> staticFields_ = [];
    /// <summary>
    /// The keys are weak: a snapshot doesn't keep its object alive and goes when the object does.
    /// </summary>
    private static readonly ConditionalWeakTable<object, Data[]> instanceFields_ = [];

    /// <summary>
    /// Only one-dimensional arrays are judged by their elements: int[] passes, int[,] and int[][]
    /// do not.
    /// </summary>
    private static bool IsAccepted(Type type) => accepted_.Contains(type.IsSZArray ? type.GetElementType()! : type);

    // Objects

    /// <summary>The first call for an object remembers the values of its fields, later ones put them back.</summary>
    public static void Execute(object? obj)
    {
        if (IsBackupFields(obj)) RestoreFields(obj);
        else BackupFields(obj);
    }

    public static bool IsBackupFields(object? obj) => obj != null && instanceFields_.TryGetValue(obj, out _);

    public static void BackupFields(object? obj)
    {
        if (obj != null) instanceFields_.AddOrUpdate(obj, Backup(obj.GetType(), obj));
    }

    public static void RestoreFields(object? obj)
    {
        if (obj != null && instanceFields_.TryGetValue(obj, out Data[]? fields)) Restore(obj.GetType(), obj, fields);
    }

    // All types of the game

    private static Data[] Backup(Type type, object? obj)
    {
        var fields = new List<Data>();
        foreach (FieldInfo field in type.GetFields(All | (obj == null ? BindingFlags.Static : BindingFlags.Instance)))
        {
            if (field.IsInitOnly || field.IsLiteral) continue;
            object? value = field.GetValue(obj);
            // A null is remembered whatever the field's type, so an object created later is
            // dropped again on restore. If an object of a type not accepted is there already, the
            // field is left out and stays untouched.
            if (value == null || IsAccepted(field.FieldType)) fields.Add(new Data(field, Copy(value)));
        }
        return [.. fields];
    }

    private static void Restore(Type type, object? obj, Data[] fields)
    {
        var log = new List<string>();
        foreach ((FieldInfo field, object? saved) in fields)
        {
            object? now = field.GetValue(obj);
            if (AreEqual(now, saved)) continue;
            log.Add(StringUtil.FormatString(field.FieldType.Name, 15, ' ', left: true) + " : " + StringUtil.FormatString(field.Name, 20, ' ', left: true) +
                (field.FieldType.IsArray ? $" ( {Text(saved)} )" : $" ( {Text(now)} ⇒ {Text(saved)} )"));
            // The field is about to lose a resource set that was loaded after the backup, so the
            // set is released first.
            if (saved == null && now is ResourceManager resources) resources.Dispose();
            // The field gets a copy, as writes into the saved array itself would spoil the next
            // restore.
            field.SetValue(obj, Copy(saved));
        }
        if (log.Count > 0) Log.Info($"[RESTORE FIELDS]  {type.Name} ({log.Count})\n{string.Join('\n', log)}");
    }

    private static object? Copy(object? value) => value is Array array ? array.Clone() : value;

    private static string Text(object? value) => value switch
    {
        null => "null",
        Array array => string.Join(",", array.Cast<object?>().Select(Text)),
        _ => value.ToString() ?? "",
    };

    /// <summary>NaN counts as changed, as it differs even from itself.</summary>
    private static bool AreEqual(object? now, object? saved) => (now, saved) switch
    {
        (null, null) => true,
        (null, _) or (_, null) => false,
        (float x, float y) => x == y,
        (double x, double y) => x == y,
        (Array x, Array y) => x.Length == y.Length && x.Cast<object?>().Zip(y.Cast<object?>(), AreEqual).All(equal => equal),
        _ => now.Equals(saved),
    };

    private static bool backupAssembly_;

    /// <summary>
    /// Chosen when the argument is declared as Type; a Type held in an object variable goes to the
    /// overload for objects.
    /// </summary>
    public static void Execute(Type type)
    {
        if (IsBackupFields(type)) RestoreFields(type);
        else BackupFields(type);
    }

    public static bool IsBackupFields(Type type) => staticFields_.ContainsKey(type);

    public static void BackupFields(Type type) => staticFields_[type] = Backup(type, null);

    public static void RestoreFields(Type type)
    {
        if (staticFields_.TryGetValue(type, out Data[]? fields)) Restore(type, null, fields);
    }

    public static void ExecuteAll()
    {
        if (backupAssembly_) RestoreAllFields();
        else BackupAllFields();
    }

    public static bool IsBackupAllFields() => backupAssembly_;

    public static void BackupAllFields()
    {
        foreach (Type type in Types()) BackupFields(type);
        // Set only after the loop, so a backup that fails halfway counts as not taken.
        backupAssembly_ = true;
    }

    public static void RestoreAllFields()
    {
        foreach (Type type in Types()) RestoreFields(type);
    }

    /// <summary>A generic type has fields only once its parameters are known.</summary>
    private static IEnumerable<Type> Types() => IApplication.GetCurrentApp()!.GetType().Assembly.GetTypes().Where(type => !type.ContainsGenericParameters);
}
