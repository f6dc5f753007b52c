using System.Reflection;
using System.Text.RegularExpressions;
using data;
using parameter;

namespace content.check;

/// <summary>What the numbers of a column are called in the code: "type" 17 is TYPE_BUILDING.</summary>
internal static partial class ColumnConstants
{
    /// <summary>Columns whose constants stand in another class, or under another name than the column's.</summary>
    private static readonly Dictionary<(Type, string), (Type Class, string Prefix)> elsewhere_ = new()
    {
        [(typeof(FacilityData), "type")] = (typeof(MapChipData), "CATEGORY_"),
        [(typeof(FacilityData), "workCostType")] = (typeof(Param), ""),
        [(typeof(FacilityData), "aroundEffectCategory")] = (typeof(FacilityData.AroundEffect), "Category"),
        [(typeof(FacilityData), "aroundEffectType")] = (typeof(Param), ""),
        [(typeof(ValuableData), "bonusType")] = (typeof(ValuableData), "VALUABLE_TYPE_"),
        [(typeof(MapChipData), "relatedDataType")] = (typeof(MapChipData), "RELATED_DATA_"),
    };

    /// <summary>The names that the code has for a column's numbers; empty when they have none. Those of "flag" are bits.</summary>
    public static (string Name, int Value)[] Get(Type rowType, string column)
    {
        string prefix = GetPlace(rowType, column).Prefix;
        return [.. GetFields(rowType, column).Select(field => (field.Name[prefix.Length..], field.Value))];
    }

    public static string GetParameter(int id) => Get(typeof(FacilityData), nameof(FacilityData.workCostType)).First(constant => constant.Value == id).Name;

    private static (Type Class, string Prefix) GetPlace(Type rowType, string column) =>
        elsewhere_.GetValueOrDefault((rowType, column.TrimEnd('1', '2', '3')), (rowType, Capital().Replace(column, "_$0").ToUpperInvariant() + "_"));

    /// <summary>The constants of a column with their whole names, and the class that has them.</summary>
    public static (string Class, string Name, int Value)[] GetFields(Type rowType, string column)
    {
        (Type type, string prefix) = GetPlace(rowType, column);
        return [.. type.GetFields(BindingFlags.Public | BindingFlags.Static)
            .Where(field => field is { IsLiteral: true } && field.FieldType == typeof(int) && field.Name.StartsWith(prefix) && !field.Name.EndsWith("_END")
            && field.Name != "End")
            .Select(field => (type.Name, field.Name, (int)field.GetRawConstantValue()!))];
    }

    [GeneratedRegex("[A-Z]")]
    private static partial Regex Capital();
}
