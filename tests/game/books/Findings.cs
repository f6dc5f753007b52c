namespace tests.books;

/// <summary>What was found in a realm: how often, and the first cases of each kind.</summary>
internal sealed class Findings
{
    /// <summary>How many cases of a rule are told, and how many letters of what somebody has done before.</summary>
    private const int Cases = 3, Trail = 300;

    private readonly SortedDictionary<string, (int Count, string Cases)> found_ = [];
    /// <summary>What is wrong with whom at the moment, and since which frame.</summary>
    private readonly Dictionary<(string Rule, long Id), (int Since, string First)> wrong_ = [];
    private readonly HashSet<(string Rule, long Id)> seen_ = [];
    private readonly HashSet<(string Rule, long Id)> told_ = [];
    private readonly Dictionary<long, string> trails_ = [];

    /// <summary>How many frames the realm has lived.</summary>
    public int Frame { get; set; }

    public string? Text => found_.Count == 0 ? null
        : string.Join('\n', found_.OrderByDescending(kind => kind.Value.Count).Select(kind => $"{kind.Value.Count} x {kind.Key}:{kind.Value.Cases}"));

    public void Tell(string rule, string detail)
    {
        (int count, string? cases) = found_.GetValueOrDefault(rule);
        found_[rule] = (count + 1, count < Cases ? $"{cases}\n    after {Frame / 1200.0:F1} minutes: {detail}" : cases!);
    }

    /// <summary>What the realm had when it was last counted, and what it has more or less of since the time before.</summary>
    public Ledger? Owned { get; private set; }
    public Dictionary<(string Kind, string? Name), long> Changes { get; private set; } = [];

    /// <summary>Counts all that the realm has, and tells what there is more or less of, and shouldn't.</summary>
    /// <param name="may">Whether there may be so much more or less of something.</param>
    public void Count(Func<(string Kind, string? Name), long, bool> may, string when = "", string detail = "")
    {
        Ledger now = new();
        Changes = now.GetChanges(Owned ?? now);
        Owned = now;
        foreach (((string Kind, string? Name) owned, long change) in Changes)
            if (!may(owned, change)) Tell($"{owned.Kind} {(change > 0 ? "appears" : "is lost")} {when}", $"{owned.Name} {change:+0;-0} {detail}");
    }

    /// <param name="id">Of whom or what it's told.</param>
    public void TellOnce(string rule, long id, string detail)
    {
        if (told_.Add((rule, id))) Tell(rule, detail + (trails_.TryGetValue(id, out string? trail) ? "\n      before:" + trail : ""));
    }

    /// <summary>Something that may be so for a moment, while somebody is on their way to what has been decided.</summary>
    /// <param name="patience">For how many frames it may be so.</param>
    public void TellLasting(string rule, long id, int patience, string detail)
    {
        (string, long) key = (rule, id);
        seen_.Add(key);
        if (!wrong_.TryGetValue(key, out var wrong)) wrong_[key] = wrong = (Frame, detail);
        if (Frame - wrong.Since >= patience) TellOnce(rule, id, $"{wrong.First}\n      now {detail}");
    }

    /// <summary>All have been looked at: who wasn't told of is well again.</summary>
    public void EndLook()
    {
        foreach ((string, long) key in wrong_.Keys.Where(key => !seen_.Contains(key)).ToArray()) wrong_.Remove(key);
        seen_.Clear();
    }

    /// <summary>Remembers what somebody does and what happens to them. It's told with what is found about them.</summary>
    public void Note(long id, string what)
    {
        string trail = trails_.GetValueOrDefault(id, "");
        if (!trail.EndsWith(what)) trails_[id] = (trail.Length > 2 * Trail ? trail[^Trail..] : trail) + " " + what;
    }

    /// <summary>What somebody does: state and step, then what they have to do first, and next.</summary>
    public static string TellState(Entity e) =>
        $"{e.ai.state}/{e.ai.phase}{(e.ai.priorityState == 0 ? "" : $"p{e.ai.priorityState}")}{(e.ai.nextState == 0 ? "" : $"n{e.ai.nextState}")}";

    /// <summary>Whom or what something is about.</summary>
    public static string Describe(object? what) => what switch
    {
        Entity { isDestroyed: true } => "(gone)",
        Entity { hasHuman: true } e => $"{e.human.name}, {e.human.job.name} {e.id} [{TellState(e)}, flags {e.human.flag:x}] at {e.cell?.xi},{e.cell?.yi}",
        Entity { hasMonster: true } e => $"{e.monster.data.name} {e.id} [{e.ai?.state}]",
        Entity { hasMapChip: true } e => $"{e.mapChip.data.name} {e.id} at {e.cell?.xi},{e.cell?.yi}",
        Entity { hasTown: true } e => e.town.name,
        Entity { hasLand: true } e => $"{e.land.houseData.name} at {e.land.xi},{e.land.yi}",
        Entity { hasProduct: true } e => $"{e.product.name} {e.id} at {e.cell?.xi},{e.cell?.yi}",
        Entity { hasTreasure: true } e => $"{e.treasure.data.name} {e.id} at {e.cell?.xi},{e.cell?.yi}",
        Entity e => $"{(e.hasMaterial ? e.material.data.name : e.hasEgg ? "Egg" : $"Picture {e.seb?.id},")} {e.id} at {e.cell?.xi},{e.cell?.yi}",
        _ => what?.ToString() ?? "",
    };
}
