using balance;

namespace tests.books;

/// <summary>Something that a player does, or that happens to them.</summary>
/// <param name="Do">Does it with whom or what the dice choose, and tells with whom. Null when it can't be done now.</param>
/// <param name="MayChange">What the realm may have more or less of afterwards, by the kinds of <see cref="Books.Count"/>: "gear+" only more, "gear-" only less,
/// "gear" both. All else must stay.</param>
internal sealed record Deed(string Name, Func<string?> Do, params string[] MayChange)
{
    public bool Allows((string Kind, string? Name) owned, long change) =>
        Array.Exists(MayChange, may => may == owned.Kind || may == owned.Kind + (change > 0 ? '+' : '-'));
}

/// <summary>Does whatever a realm's menus and tools allow, at any moment. A new deed is a line in the list of its file.</summary>
internal sealed partial class Deeds
{
    /// <summary>How often the dice are thrown for something that's possible.</summary>
    private const int Tries = 100;

    private readonly System.Random dice_;
    private readonly Findings findings_;
    private readonly Deed[] all_;
    private readonly SortedDictionary<string, int> done_ = [];

    public Deeds(System.Random dice, Findings findings)
    {
        (dice_, findings_) = (dice, findings);
        all_ = [.. GetPeopleDeeds(), .. GetBuildingDeeds(), .. GetOutingDeeds(), .. GetGoodsDeeds()];
    }

    /// <summary>How often what was done.</summary>
    public string Done => string.Join(", ", done_.Select(deed => $"{deed.Value} {deed.Key}"));

    /// <summary>One deed, as the dice fall. Whatever else changes by it is a finding.</summary>
    public void DoAny()
    {
        // What waits to be read or fought comes first.
        if (FormManager.GetInstance().GetTopForm() != Game.State.frmGame) return;
        var before = Books.Count();
        Deed deed = all_[0];
        string? told = null;
        // Many aren't possible at a given moment.
        for (int i = 0; told == null && i < Tries; i++) told = (deed = all_[dice_.Next(all_.Length)]).Do();
        if (told == null) return;
        done_[deed.Name] = done_.GetValueOrDefault(deed.Name) + 1;
        // Whoever closes a menu has what it would have given.
        while (FormManager.GetInstance().EnumerateForms().OfType<SubForm>().Any(menu => menu.HandOver())) { }
        Game.State.PopAllSubForms();
        findings_.Compare(before, Books.Count(), deed.Allows, $"with \"{deed.Name}\"", told);
    }

    private static World World => Game.World;
    private static T Get<T>() where T : BaseSystem => Game.Get<T>();
    private static Entity[] All(int component) => Books.All(component);

    private T? Any<T>(IEnumerable<T> all) where T : class
    {
        T[] list = [.. all];
        return list.Length == 0 ? null : list[dice_.Next(list.Length)];
    }

    /// <summary>One in so many times.</summary>
    private bool Rarely(int times) => dice_.Next(times) == 0;

    private static IEnumerable<Entity> People => TownSystem.GetOwnResidents(World).entities.Where(e => !e.isDestroyed && e.resident.town.IsAlive());

    /// <summary>Does something with people, who may be gone afterwards, and tells with whom.</summary>
    private string Do(string what, Action act, params Entity[] people)
    {
        string told = Note(what, people);
        act();
        return told;
    }

    /// <summary>Tells with whom something was done, and remembers it with what is found about them later.</summary>
    private string Note(string deed, params Entity?[] people)
    {
        foreach (Entity? e in people) if (e.IsAlive()) findings_.Note(e.id, $"({deed})");
        return string.Join(", ", people.Select(Findings.Describe));
    }
}
