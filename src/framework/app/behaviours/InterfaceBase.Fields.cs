/*
 * Fills a behaviour's fields from its settings text, then hands the marked ones on to properties.
 * LoadSerializedObjects finds the text by class name, LoadFields takes it line by line, and Parse
 * turns each value into the field's type. InitField copies whatever the fields hold at that
 * moment, so loading has to come first. OnCreate leads to the fields marked OnCreate, Start to the
 * other marked ones.
 */
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;
using lumet.tarn.io;
using lumet.tarn.type;

namespace lumet.tarn.mono;

// The settings of a behaviour are lines "field = value". The value of a field with a LumetFrameworkFieldAttribute is then given to the property of that name.
public abstract partial class InterfaceBase
{
    /// <summary>
    /// Reflection on a derived class doesn't return the private fields of its base classes, so
    /// those are neither loaded nor passed on. Loading looks at non-public fields only, InitField
    /// at public ones too.
    /// </summary>
    private const BindingFlags FIELDS = BindingFlags.Instance | BindingFlags.NonPublic, AllFields = FIELDS | BindingFlags.Public;

    /// <summary>
    /// The numbers take no sign: "x:-5" doesn't match, so Parse throws and the line is logged.
    /// </summary>
    [GeneratedRegex(@"x\s*:\s*([0-9.]+).*y\s*:\s*([0-9.]+).*width\s*:\s*([0-9.]+).*height\s*:\s*([0-9.]+)")]
    private static partial Regex Rectangle();

    public void LoadSerializedObjects()
    {
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, "SerializedObjects/" + GetType().Name + ".txt") is { } data)
            LoadFields(Encoding.UTF8.GetString(data));
    }

    /// <summary>A line is logged and skipped when it names no field, or when the field can't take its value.</summary>
    internal void LoadFields(string lines)
    {
        foreach (string line in lines.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            try
            {
                // Only the first equals sign splits: "a = b=c" gives "a" and "b=c". Without one,
                // parts[1] throws and the line is logged.
                string[] parts = line.Split('=', 2, StringSplitOptions.TrimEntries);
                FieldInfo field = GetType().GetField(parts[0], FIELDS) ?? throw new MissingFieldException(GetType().Name, parts[0]);
                field.SetValue(this, Parse(field.FieldType, parts[1]));
            }
            catch (Exception e) when (e is MissingFieldException or FormatException or OverflowException or IndexOutOfRangeException or NotSupportedException)
            {
                Log.Error(GetType().Name + ": " + line, e);
            }
        }
    }

    private static object Parse(Type type, string value)
    {
        CultureInfo culture = CultureInfo.InvariantCulture;
        if (type == typeof(string)) return value;
        if (type == typeof(int)) return int.Parse(value, culture);
        if (type == typeof(long)) return long.Parse(value, culture);
        if (type == typeof(float)) return float.Parse(value, culture);
        if (type == typeof(double)) return double.Parse(value, culture);
        if (type == typeof(bool)) return bool.Parse(value);
        // A colour is a signed decimal number: 0xFF000000 is written -16777216, while 4278190080
        // overflows and is logged.
        if (type == typeof(Vector4)) return Graphics.ArgbToColor(int.Parse(value, culture));
        if (type == typeof(RectF) && Rectangle().Match(value) is { Success: true } match) return new RectF(Get(1), Get(2), Get(3), Get(4));
        throw new NotSupportedException("un suppoerted type");

        float Get(int group) => float.Parse(match.Groups[group].ValueSpan, culture);
    }

    /// <param name="onCreate">True sets the properties of the fields that are marked with OnCreate, false those of all other marked fields.</param>
    public void InitField(bool onCreate)
    {
        LumetFrameworkFieldAccessor[] accessors = GetFieldAccessor();
        foreach (FieldInfo field in GetType().GetFields(AllFields))
        {
            if (field.GetCustomAttribute<LumetFrameworkFieldAttribute>() is not { } mark || mark.OnCreate != onCreate) continue;
            string name = char.ToUpperInvariant(field.Name[0]) + field.Name[1..];
            // "speed_" looks for the property "Speed", but for an accessor named "speed_", as
            // accessors are compared with the unchanged field name.
            if (name.EndsWith('_')) name = name[..^1];
            // The accessor added last wins. If none fits, FindLast returns a default struct with a
            // null Name, which leads to the error below.
            if (GetType().GetProperty(name) is { CanWrite: true } property) property.SetValue(this, field.GetValue(this));
            else if (Array.FindLast(accessors, accessor => accessor.Name == field.Name) is { Name: not null } accessor)
                accessor.SetMethod?.Invoke(field.GetValue(this));
            else Log.Error("プロパティ「" + name + "」が見つかりません");
        }
    }
}
