namespace lumet.tarn.ecs;

/// <summary>
/// The living set of a world's entities that match one filter. Nothing may join or leave it while it is walked:
/// walk <c>entities.ToArray()</c> where that can happen.
/// </summary>
public sealed class Subset
{
    /// <summary>
    /// Raised at every component event after which the entity matches, also when it already was a member.
    /// Test the component type to hear of one kind only.
    /// </summary>
    public event EntityAddedEvent? OnEntityAdded
    {
        add
        {
            added_ += value;
            careChanged_?.Invoke();
        }
        remove => added_ -= value;
    }

    public event EntityRemovedEvent? OnEntityRemoved
    {
        add
        {
            removed_ += value;
            careChanged_?.Invoke();
        }
        remove => removed_ -= value;
    }

    /// <summary>Raised for every entity of the world, members or not.</summary>
    public event EntityComponentChangedEvent? OnEntityComponentChanged;

    private readonly IFilter filter_;
    private readonly Filter? maskFilter_;
    private readonly EntitySet entities_ = new();
    private readonly Action? careChanged_;
    private EntityAddedEvent? added_;
    private EntityRemovedEvent? removed_;
    private ComponentColumn[] columns_ = [];

    /// <param name="careChanged">Called when <see cref="CaresFor"/> or <see cref="IsLeftUnheard"/> may answer otherwise than before.</param>
    public Subset(IFilter filter, Action? careChanged = null)
    {
        filter_ = filter;
        careChanged_ = careChanged;
        maskFilter_ = filter as Filter;
    }

    public int count => entities_.Count;

    public EntitySet entities => entities_;

    /// <summary>The members as a span: the way to walk them in every frame.</summary>
    public ReadOnlySpan<Entity> Span => entities_.Span;

    /// <summary>The first member, or null: for kinds of which a world has only one.</summary>
    public Entity? entity => entities_.First;

    public EntitySet.Enumerator GetEnumerator() => entities_.GetEnumerator();

    /// <summary>
    /// A component of each member, in the order of <see cref="Span"/>: the fastest way through large subsets, as nothing
    /// else of the entities is touched. Ask for kinds that the filter demands; others can be null.
    /// </summary>
    public ReadOnlySpan<T> Components<T>() where T : IComponent
    {
        foreach (ComponentColumn known in columns_)
            if (known is ComponentColumn<T> column) return column.Span;
        return AddColumn<T>().Span;
    }

    /// <summary>
    /// Whether the subset must hear when an entity gets or loses a component of this kind. That's true of all kinds while <see cref="OnEntityAdded"/> has
    /// listeners, or when the filter demands no kind.
    /// </summary>
    internal bool CaresFor(int componentType) =>
        maskFilter_ == null || added_ != null || maskFilter_.Names(componentType) || Array.Exists(columns_, column => column.ComponentType == componentType);

    /// <summary>Whether a change of an entity's components leaves the members and their columns here as they are: most changes do.</summary>
    internal bool IsSettled(ulong before, ulong now)
    {
        if (maskFilter_ is not { DemandsAny: true } filter) return false;
        bool matches = filter.Matches(now);
        return matches == filter.Matches(before) && (!matches || added_ == null && columns_.Length == 0);
    }

    /// <summary>The kinds of component that each member has.</summary>
    internal ulong Demanded => maskFilter_?.Demanded ?? 0;

    /// <summary>Whether entities with these kinds of component are in here.</summary>
    internal bool Holds(ulong kinds) => maskFilter_!.Matches(kinds);

    /// <summary>
    /// Whether an entity with these kinds of component can be destroyed unnoticed: no listener of the subset has to be told, and the entity doesn't join the
    /// subset while it loses one component after the other.
    /// </summary>
    internal bool IsLeftUnheard(ulong kinds)
    {
        if (maskFilter_ is not { DemandsAny: true } filter) return false;
        bool isMember = filter.Matches(kinds);
        if (isMember) return added_ == null && removed_ == null;
        for (; kinds != 0; kinds &= kinds - 1)
            if (filter.Matches(kinds)) return false;
        return true;
    }

    /// <summary>Adds the entity if it matches the filter, without raising an event. Answers whether it does.</summary>
    public bool Add(Entity entity)
    {
        if (!Matches(entity)) return false;
        Join(entity, componentType: -1);
        return true;
    }

    public bool Add(Entity entity, int componentType, IComponent component)
    {
        if (!Matches(entity)) return false;
        Join(entity, componentType);
        added_?.Invoke(entity, componentType, component);
        return true;
    }

    public void Remove(Entity entity, int componentType, IComponent component)
    {
        if (Leave(entity)) removed_?.Invoke(entity, componentType, component);
    }

    /// <summary>Takes an entity out without raising an event. False when it wasn't a member.</summary>
    internal bool Leave(Entity entity)
    {
        if (!entities_.Remove(entity, out int place)) return false;
        foreach (ComponentColumn column in columns_) column.Set(place, null);
        return true;
    }

    public void ChangeComponent(Entity entity, int componentType, IComponent oldComponent, IComponent newComponent)
    {
        if (columns_.Length > 0 && entities_.PlaceOf(entity) is var place and >= 0) Keep(entity, place, componentType);
        OnEntityComponentChanged?.Invoke(entity, componentType, oldComponent, newComponent);
    }

    public override string ToString() => "Subset : " + filter_ + ", " + filter_.GetHashCode();

    private bool Matches(Entity entity) => maskFilter_ != null ? maskFilter_.Matches(entity) : filter_.Matches(entity);

    private void Join(Entity entity, int componentType)
    {
        bool isNew = entities_.Add(entity, out int place);
        if (columns_.Length > 0) Keep(entity, place, isNew ? -1 : componentType);
    }

    /// <summary>Takes the entity's component of one type into the subset's columns, or, with -1, those of all types.</summary>
    private void Keep(Entity entity, int place, int componentType)
    {
        foreach (ComponentColumn column in columns_)
            if (componentType == -1 || componentType == column.ComponentType)
                column.Set(place, entity.GetComponent(column.ComponentType));
    }

    private ComponentColumn<T> AddColumn<T>() where T : IComponent
    {
        var column = new ComponentColumn<T>(entities_);
        foreach (Entity entity in entities_)
            column.Set(entities_.PlaceOf(entity), entity.GetComponent(column.ComponentType));
        columns_ = [.. columns_, column];
        careChanged_?.Invoke();
        return column;
    }
}
