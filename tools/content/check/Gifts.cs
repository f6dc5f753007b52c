using data;
using Type = ext.util.Script.Type;

namespace content.check;

/// <summary>
/// The buildings that a realm has been given by the time its best town has a certain rank: through letters, and through studies, each of them done once.
/// </summary>
internal sealed class Gifts
{
    /// <summary>For each building, how many come at which rank of the best town.</summary>
    private readonly Dictionary<int, List<(int Rank, int Count)>> buildings_ = [];

    public Gifts()
    {
        foreach (EventData row in TableSet.Rows<EventData>())
            if (GetRank(row.termScript) is { } rank) Note(row.execScript, rank, [row.id]);
        foreach (ResearchData row in TableSet.Rows<ResearchData>())
            if (GetRank(row.findTermScript) is { } rank) Note(row.effectScript, rank, []);
    }

    /// <summary>The rank that the best town must have reached for a study to be found; null when something else decides that.</summary>
    public static int? GetRank(ResearchData row) => GetRank(row.findTermScript);

    private static int? GetRank(int[][]? terms) => terms is [[(int)Type.Rank, var rank, ..]] ? rank : null;

    /// <summary>Notes the buildings that a script gives, also through the events that it starts.</summary>
    private void Note(int[][]? script, int rank, HashSet<int> told)
    {
        foreach (int[] line in script ?? [])
            if (line is [(int)Type.Building, var chip, var count, ..])
            {
                if (!buildings_.TryGetValue(chip, out List<(int, int)>? gifts)) buildings_[chip] = gifts = [];
                gifts.Add((rank, count));
            }
            else if (line is [(int)Type.Event, var next, ..] && told.Add(next)) Note(TableSet.Find<EventData>(next)?.execScript, rank, told);
    }

    /// <summary>The lowest rank of the best town at which a building is given; null for what only chests, draws and districts bring.</summary>
    public int? GetFirstRank(int chip) => buildings_.TryGetValue(chip, out List<(int Rank, int Count)>? gifts) ? gifts.Min(gift => gift.Rank) : null;

    public int Count(int chip, int rank) =>
        buildings_.TryGetValue(chip, out List<(int Rank, int Count)>? gifts) ? gifts.Where(gift => gift.Rank <= rank).Sum(gift => gift.Count) : 0;
}
