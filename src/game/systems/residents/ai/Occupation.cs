using System.Runtime.CompilerServices;

namespace ecs;

/// <summary>
/// What people can be doing: a state with its name, its steps, and what may call somebody away from it. Each stands with its steps in a file of
/// <see cref="AISystem"/> and puts itself into the table.
/// </summary>
internal sealed class Occupation
{
    /// <summary>Which states may call somebody away from an occupation. <see cref="HumanComponent.STATE_THINKING"/> always may.</summary>
    public enum Calls
    {
        None,
        /// <summary>Only leaving the realm calls somebody away.</summary>
        Leaving,
        /// <summary>Duties call somebody away, and so does leaving the realm.</summary>
        Duties,
        All,
    }

    /// <summary>
    /// Who or what can call people away from their occupation, such as builders who need help. Each occupation says which of these calls it ignores.
    /// </summary>
    [Flags]
    public enum Callers { None = 0, Builders = 1, Farmers = 2, Rescuers = 4, Fighters = 8, Bed = 16, All = 31 }

    /// <summary>Whether somebody has a place in a building, as its guest or as its worker.</summary>
    public enum Building { None, Guest, Worker }

    private static readonly SortedList<int, Occupation> all_ = [];
    private static Occupation[]? table_;

    // The occupations are fields of AISystem: this makes them before anybody asks for one.
    static Occupation() => RuntimeHelpers.RunClassConstructor(typeof(AISystem).TypeHandle);

    private readonly int state_;
    private readonly string name_;

    /// <summary>Whether this occupation may call people away from those that give way to duties: see <see cref="GivesWayTo"/>.</summary>
    public bool IsDuty { get; init; }
    public Calls GivesWayTo { get; init; } = Calls.Duties;
    /// <summary>The states that may call somebody away besides those that <see cref="GivesWayTo"/> allows.</summary>
    public int[] AlsoTo { get; init; } = [];
    /// <summary>Those whose calls are ignored by people with this occupation.</summary>
    public Callers Ignores { get; init; }
    /// <summary>Whether customers who want to pay have to wait for somebody with this occupation. That may depend on the present step.</summary>
    public Predicate<AIComponent>? KeepsCustomersWaiting { get; init; }
    /// <summary>Steps that end only with the commands queued for them. If somebody in such a step has no commands left, the occupation begins again.</summary>
    public int[] Ways { get; init; } = [];
    /// <summary>Whether the player has put people there for good: meanwhile they can't be sent exploring or on a date.</summary>
    public bool IsPost { get; init; }
    /// <summary>
    /// Whether people with this occupation have a place in a building as its guests or as its workers. Guests lose their place when the occupation ends. When
    /// the building moves, guests and workers who are on the way to it set out anew.
    /// </summary>
    public Building Uses { get; init; }

    // What a resident does when the occupation begins, in every update, and when it ends; and what a visitor does.
    public Action<AISystem, Entity>? Enter { get; init; }
    public Action<AISystem, Entity>? Update { get; init; }
    public Action<AISystem, Entity>? Exit { get; init; }
    public Action<AISystem, Entity>? EnterVisitor { get; init; }
    public Action<AISystem, Entity>? UpdateVisitor { get; init; }
    public Action<AISystem, Entity>? ExitVisitor { get; init; }

    /// <param name="state">One of the states of <see cref="HumanComponent"/>. It's saved.</param>
    /// <param name="name">What the player reads when somebody is too busy for something else.</param>
    public Occupation(int state, string name)
    {
        (state_, name_) = (state, name);
        if (!all_.TryAdd(state, this)) throw new ArgumentException($"Two occupations have the state {state}.");
    }

    /// <summary>The index is the state. If a number in between has no occupation, the game fails as soon as it starts.</summary>
    public static Occupation[] All => table_ ??= [.. Enumerable.Range(0, all_.Keys[^1] + 1).Select(state => all_[state])];

    public static Occupation? Get(int state) => (uint)state < (uint)All.Length ? All[state] : null;

    public static bool Hears(Entity e, Callers who) => Get(e.ai.state) is not { } occupation || (occupation.Ignores & who) == 0;

    /// <summary>Who was called from a post to a fight still has it, and goes back there.</summary>
    public static bool HasPost(Entity e) =>
        Get(e.ai.priorityState) is { IsPost: true } || Get(e.ai.bi.Get(BKI.PRIORITY_STATE_BACK_UP, 0)) is { IsPost: true };

    /// <summary>What the player has sent somebody to do, or what has befallen them. Null when it's neither.</summary>
    public static string? FindErrand(Entity e)
    {
        int state = e.human.Check(HumanComponent.FLAG_DATE) ? HumanComponent.STATE_DATING
            : e.human.Check(HumanComponent.FLAG_SURVEY) ? HumanComponent.STATE_SURVEYING
            : e.human.Check(HumanComponent.FLAG_CONQUEST) ? HumanComponent.STATE_CONQUERING
            : e.ai.state == HumanComponent.STATE_DOWN ? HumanComponent.STATE_DOWN
            : HasPost(e) ? e.ai.priorityState
            : e.world.GetSystem<ResearchSystem>().IsAttached(e) ? HumanComponent.STATE_RESEARCHING : -1;
        return Get(state)?.name_;
    }

    /// <summary>What keeps somebody busy who can't be called away now. If it's only their place at a building, the building is named.</summary>
    public static string NameWork(Entity e) => FindErrand(e) ?? StateTable.FindHindrance(e, HumanComponent.STATE_DELETE)
        ?? (e.world.GetEntity(e.human.staffId) ?? e.world.GetEntity(e.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1)))?.mapChip?.data.name ?? "Has work";

    public static string[] MakeNames() => Array.ConvertAll(All, occupation => occupation.name_);

    public bool MayBeLeftFor(Occupation other) => other.state_ == HumanComponent.STATE_THINKING || Array.IndexOf(AlsoTo, other.state_) >= 0 || GivesWayTo switch
    {
        Calls.All => true,
        Calls.Duties => other.IsDuty,
        Calls.Leaving => other.state_ == HumanComponent.STATE_DELETE,
        _ => false,
    };
}
