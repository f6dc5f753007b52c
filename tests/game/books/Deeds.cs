using balance;
using model.conquest;
using model.research;
using model.resident;
using model.survey;
using ComponentType = ecs.ComponentType;
using HumanComponent = ecs.HumanComponent;

namespace tests.books;

/// <summary>Something that a player does, or that happens to them.</summary>
/// <param name="With">With whom or what it may be possible now.</param>
/// <param name="Do">Does it with one of them; false when it can't be done now, and nothing has changed.</param>
/// <param name="MayChange">What the realm may have more or less of afterwards, by the kinds of <see cref="Ledger"/>: "gear+" only more, "gear-" only less,
/// "gear" both. All else must stay.</param>
internal sealed record Deed(string Name, Func<IEnumerable<object>> With, Func<object, bool> Do, string[] MayChange)
{
    public bool Allows((string Kind, string? Name) owned, long change) =>
        Array.Exists(MayChange, may => may == owned.Kind || may == owned.Kind + (change > 0 ? '+' : '-'));
}

/// <summary>
/// Does whatever a realm's menus and tools allow, and each deed first at the moment at which it was done least. A new deed is a line in the list of its file.
/// </summary>
/// <param name="done">How often which deed was done at which moment, and at any; and how often a moment was seen, under no deed. It outlasts the game.</param>
internal sealed partial class Deeds(System.Random dice, Findings findings, Dictionary<(string? Deed, string? Moment), int> done)
{
    /// <summary>How many deeds come into question at a time, and how often a place is looked for.</summary>
    private const int Ideas = 10, Tries = 100;
    /// <summary>For how many frames at most somebody is left alone after a deed, so that what follows from it can happen.</summary>
    private const int Rest = 800;

    /// <summary>What a deed counts that was done. Those that weren't possible count one.</summary>
    public const int Whole = 4;

    private Deed[]? all_;
    private readonly Dictionary<object, int> restsUntil_ = [];
    private readonly Dictionary<object, string> moments_ = [];
    private ILookup<Entity?, Entity> users_ = null!;
    /// <summary>Who and what the last deed was about, and their homes.</summary>
    private object[] last_ = [];

    /// <summary>
    /// Of some deeds, the one that was done least, with somebody or something at a moment at which it was done least. Whatever else changes by it is a finding.
    /// </summary>
    /// <param name="end">What comes in the same frame.</param>
    /// <returns>False when nothing can be done now.</returns>
    public bool DoRarest(Action? end = null)
    {
        // What waits to be read or fought comes first, and while the view is led to a fight nobody can press anything.
        if (FormManager.GetInstance().GetTopForm() != Game.State.frmGame || CameraScrollSystem.duringCamera) return false;
        all_ ??= [.. GetPeopleDeeds(), .. GetBuildingDeeds(), .. GetOutingDeeds(), .. GetGoodsDeeds()];
        moments_.Clear();
        users_ = All(ComponentType.AI).ToLookup(e => e.ai.subject);
        // Most deeds are about the same as the last one: what goes wrong is often what one has begun, and another ends.
        return dice.Next(3) > 0 && DoRarest(end, goesOn: true) || DoRarest(end, goesOn: false);
    }

    private bool DoRarest(Action? end, bool goesOn)
    {
        foreach ((Deed deed, object subject, _) in all_!.OrderBy(_ => dice.Next()).Take(goesOn ? 3 * Ideas : Ideas)
            .Select(deed => FindRarest(deed, goesOn)).OfType<(Deed, object, int Count)>().OrderBy(pair => pair.Count).ToArray())
        {
            string moment = moments_[subject], told = Findings.Describe(subject);
            due_ = 0;
            Entity[] people = [.. GetThose(subject).OfType<Entity>()];
            long[] ids = Array.ConvertAll(people, e => e.id);
            bool isDone = deed.Do(subject);
            // What can't be done counts less, and is tried again later.
            foreach (string at in (string[])[moment, GetKind(moment), Ever])
                done[(deed.Name, at)] = done.GetValueOrDefault((deed.Name, at)) + (isDone ? Whole : 1);
            done[(deed.Name, null)] = done.GetValueOrDefault((deed.Name, null)) + (isDone ? 1 : 0);
            if (!isDone) continue;
            last_ = [subject, .. people, .. people.Select(e => e.resident?.land).OfType<Entity>()];
            foreach (long id in ids) findings.Note(id, $"({deed.Name})");
            foreach (Entity e in people) restsUntil_[e] = findings.Frame + dice.Next(dice.Next(1, Rest));
            end?.Invoke();
            // Whoever closes a menu has what it would have given.
            while (FormManager.GetInstance().EnumerateForms().OfType<SubForm>().Any(menu => menu.HandOver())) { }
            Game.State.PopAllSubForms();
            // Whoever closes the game has what still waited for them.
            findings.Count((owned, change) => deed.Allows(owned, change) || end != null && change > 0, $"with \"{deed.Name}\"",
                $"{told}, now {Findings.Describe(subject)}");
            if (findings.Changes.Values.Where(change => change > 0).Sum() is var got && got < due_)
                findings.Tell($"Not all comes with \"{deed.Name}\"", $"{got} of {due_}, {told}");
            return true;
        }
        return false;
    }

    private (Deed, object, int Count)? FindRarest(Deed deed, bool goesOn)
    {
        object? rarest = deed.With().Where(subject => goesOn ? GetThose(subject).Append(subject).Any(e => last_.Contains(e))
            : restsUntil_.GetValueOrDefault(subject) <= findings.Frame).OrderBy(_ => dice.Next()).MinBy(subject =>
            {
                if (!moments_.TryGetValue(subject, out string? moment))
                {
                    moments_[subject] = moment = GetMoment(subject);
                    done[(null, moment)] = done.GetValueOrDefault((null, moment)) + 1;
                }
                return (Count(GetKind(moment)), Count(moment), done[(null, moment)]);
            });
        return rarest == null ? null : (deed, rarest, Count(Ever));

        int Count(string moment) => done.GetValueOrDefault((deed.Name, moment));
    }

    /// <summary>What may matter about somebody or something: a deed that went well a hundred times may go wrong at another moment.</summary>
    private string GetMoment(object? subject) => subject switch
    {
        null or Entity { isDestroyed: true } => "gone",
        Entity { hasHuman: true, hasAI: true } e => $"{e.human.flag & Flags:x} {e.human.job.isKing} {Studies.IsAttached(e)} "
            + $"{e.ai.subject4?.position?.parent == e}|{Findings.TellState(e)} {e.ai.scripts.FirstOrDefault()?[0]}",
        Entity { hasMonster: true } dozer => $"{dozer.ai?.state} {dozer.hasInvisible} {Param.GetValue(dozer, Param.HP) < 1}",
        Entity { hasEgg: true } egg => $"egg {egg.egg.isGrowing} {egg.egg.remainingHatchTimeMillis > 0} {egg.egg.itemChargeNum > 0}",
        Entity { hasTown: true } town => $"town {Dozers.SearchAllyMonstersInTown(town).Any()}|{Game.State.GetHour() / 6} "
            + $"{Param.GetValue(town, Param.Rank) / 10} {town.town.townhall.facility.isUpgrading}",
        Entity { hasLand: true } plot => $"{plot.land.houseData.category} {GetMoment(Any(plot.land.residents))}",
        Entity { hasConstruction: true } site => $"site {site.construction.data.category} {site.construction.passingFrame > 0} {GetUsers(site)}",
        Entity { hasMapChip: true, hasFacility: true } place => $"{place.mapChip.data.type}.{place.mapChip.data.category} {place.facility.isUpgrading} "
            + $"{place.facility.isRecovering} {place.cell.HasChildren()} {GetUsers(place)}",
        Entity { hasMapChip: true } chip => $"{chip.mapChip.data.type}.{chip.mapChip.data.category}",
        Conquest party => $"{party.GetType().Name} {party.state} {ConquestParty.CountArrived(party)}/{party.membersNum}",
        MapChipData row => $"{row.type}.{row.category}",
        ItemData item => $"{item.bonusCategory}.{item.bonusType}",
        _ => string.Join('+', GetThose(subject).Select(GetMoment).Prepend(subject.GetType().Name)),
    };

    /// <summary>Stands for all moments of a deed together.</summary>
    private const string Ever = "";

    /// <summary>What comes first: whether somebody is out, and for what. What they do there comes second.</summary>
    private static string GetKind(string moment) => moment.IndexOf('|') is var end and >= 0 ? moment[..(end + 1)] : "|";

    private const int Flags = AISystem.FlagsAway | HumanComponent.FLAG_DISPATCH | HumanComponent.FLAG_EXPLORE_SUSPENDED | HumanComponent.FLAG_LOOKOUT
        | HumanComponent.FLAG_HORSE | HumanComponent.FLAG_RECALL | HumanComponent.FLAG_TENT;

    /// <summary>Who works there, and who is on the way.</summary>
    private string GetUsers(Entity place) => string.Join('+', users_[place].Concat(place.facility?.EnumerateAssignedStaffs() ?? [])
        .Where(e => e is { isDestroyed: false, hasAI: true }).Select(e => $"{e.ai.state}/{e.ai.phase}").Distinct().Order().Take(2));

    /// <summary>Who takes part.</summary>
    private static IEnumerable<Entity?> GetThose(object subject) => subject switch
    {
        Entity e => [e],
        Conquest party => [.. ConquestParty.GetMembers(party)],
        Research study => [study.researcher],
        Survey survey => [survey.Surveyor],
        Couple couple => [couple.Resident1, couple.Resident2],
        _ => [],
    };

    private static Deed On<T>(string name, Func<IEnumerable<T>> with, Func<T, bool> act, params string[] mayChange) where T : class =>
        new(name, with, subject => act((T)subject), mayChange);

    /// <summary>A deed that needs nobody else: its moment is the town's.</summary>
    private static Deed On(string name, Func<bool> act, params string[] mayChange) => On(name, () => Towns, _ => act(), mayChange);

    private static World World => Game.World;
    private static T Get<T>() where T : BaseSystem => Game.Get<T>();
    private static Entity[] All(int component) => Books.All(component);
    private static IEnumerable<Entity> Towns => Get<TownSystem>().townsCache;
    private static IEnumerable<Entity> People => TownSystem.GetOwnResidents(World).entities.Where(e => !e.isDestroyed && e.resident.town.IsAlive()).ToArray();

    private T? Any<T>(IEnumerable<T> all) where T : class
    {
        T[] list = [.. all];
        return list.Length == 0 ? null : list[dice.Next(list.Length)];
    }

    /// <summary>Remembers what happens to somebody else by a deed. It's told with what is found about them later.</summary>
    private void Note(string what, Entity? e)
    {
        if (e.IsAlive()) findings.Note(e.id, $"({what})");
    }

    private static bool Do(Action act)
    {
        act();
        return true;
    }

    /// <summary>How much a deed brings at least.</summary>
    private long due_;

    private bool Bring(long least, Action act)
    {
        due_ = least;
        return Do(act);
    }
}
