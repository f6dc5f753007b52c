namespace data;

/// <summary>A part of a person's name.</summary>
public sealed class NameData : BaseData
{
    public const int MAX_LENGTH = 14;

    public const int FLAG_MAN_ONLY = 1;
    public const int FLAG_WOMAN_ONLY = 2;
    public const int FLAG_LAST_NAME = 4;
    public const int FLAG_FIRST_NAME = 8;
    /// <summary>Another part can stand behind this one, to make a longer name.</summary>
    public const int FLAG_RANDOM_FOWARD = 16;
    /// <summary>Another part can stand in front of this one, to make a longer name.</summary>
    public const int FLAG_RANDOM_BACK = 32;
    public const int FLAG_RANDOM_NONE = 64;

    public string name { get; set; } = "";

    /// <summary>
    /// Makes up a full name, the given name first. One half can be joined from two parts: with Latin letters the family name, otherwise the given name.
    /// </summary>
    public static string GenerateName(int gender)
    {
        List<NameData> firstParts = GetParts(gender, FLAG_FIRST_NAME, FLAG_LAST_NAME);
        List<NameData> secondParts = GetParts(gender, FLAG_LAST_NAME, FLAG_FIRST_NAME);
        NameData first = firstParts.Random();
        NameData second = secondParts.Random();
        return MyFormBase.Latin()
            ? first.name + " " + Join(second, secondParts)
            : Join(first, firstParts) + second.name;
    }

    /// <summary>The parts that suit the gender, without those that can only be used for the other half of the name (given or family name).</summary>
    private static List<NameData> GetParts(int gender, int otherPart, int thisPart)
    {
        int own = gender == JobData.Man ? FLAG_MAN_ONLY : FLAG_WOMAN_ONLY;
        int other = gender == JobData.Man ? FLAG_WOMAN_ONLY : FLAG_MAN_ONLY;
        var parts = new List<NameData>();
        foreach (NameData? row in Data.nameData)
            if (row != null && (row.Check(own) || !row.Check(other)) && (!row.Check(otherPart) || row.Check(thisPart)))
                parts.Add(row);
        return parts;
    }

    private static string Join(NameData part, List<NameData> parts)
    {
        if (part.Check(FLAG_RANDOM_FOWARD)) return part.name + PickName(parts, FLAG_RANDOM_BACK);
        return part.Check(FLAG_RANDOM_BACK) ? PickName(parts, FLAG_RANDOM_FOWARD) + part.name : part.name;
    }

    private static string PickName(List<NameData> parts, int flag) =>
        parts.FindAll(part => part.Check(flag)).RandomOrDefault(null!)?.name ?? "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        flag = row.GetInt();
    }

    public override string ToString() => name;
}
