/*
 * Turns the first entry of a study's effect script into a short text, by looking its id up in the
 * table that its type selects.
 */
namespace form;

// The research menu's screen and its lines.
public abstract partial class SubForm
{
    /// <summary>What a study brings each time.</summary>
    protected static string DescribeGain(ResearchData row)
    {
        if (row.effectScript is not [[var type, var id, var count, ..], ..]) return "";
        string? name = (Script.Type)type switch
        {
            Script.Type.Building => Data.mapChipData[id].name,
            Script.Type.Equip => Data.equipData[id].name,
            Script.Type.Skill => Data.skillData[id].name,
            Script.Type.Item => Data.itemData[id].name,
            _ => null,
        };
        // A count of 3 appends "×3" after a space; 1 or less leaves the name alone.
        return name == null ? "" : count > 1 ? name + " " + LT("×<0>", count) : name;
    }
}
