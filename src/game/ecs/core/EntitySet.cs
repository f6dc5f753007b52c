using System.Collections;
using System.Runtime.CompilerServices;

namespace lumet.tarn.ecs;

/// <summary>
/// A set of entities that is walked from its first place to its last. A new entity takes the place that was freed last; when none
/// is free, it goes to the end. The rules of the game depend on this order.
/// <para>Entities are told apart by identity and found by id. A set read from a save may hold one null
/// for the members that are gone.</para>
/// </summary>
public sealed class EntitySet : IReadOnlyCollection<Entity>
{
    private const int None = -1;

    /// <summary>
    /// What a search reads about an entity. These values lie close together, apart from the entities: a search in a large set mostly waits for memory.
    /// </summary>
    private struct Slot
    {
        public int Hash;
        /// <summary>
        /// For a place in use, the next place in the same bucket. For a free place, the one that was freed before, encoded by <see cref="Free"/>.
        /// </summary>
        public int Next;
    }

    private readonly bool restartsWhenEmpty_;
    private Entity[] places_ = [];
    private Slot[] slots_ = [];
    private int[] buckets_ = [];
    private Entity[] packed_ = [];
    private Entity[] copy_ = [];
    private bool isPacked_;
    private int used_;
    private int freed_ = None;
    private int count_;

    public EntitySet() : this(true) { }

    /// <param name="restartsWhenEmpty">Whether the next entity takes the first place once all others have left.</param>
    public EntitySet(bool restartsWhenEmpty) => restartsWhenEmpty_ = restartsWhenEmpty;

    public int Count => count_;

    /// <summary>The first entity in the set's order; null when the set is empty.</summary>
    public Entity? First
    {
        get
        {
            for (int i = 0; i < used_; i++)
                if (slots_[i].Next >= None) return places_[i];
            return null;
        }
    }

    /// <summary>The entities in their order. They are copied only when the set has gaps. Valid until the set changes.</summary>
    public ReadOnlySpan<Entity> Span
    {
        get
        {
            if (!isPacked_) packed_ = Pack(places_, ref copy_);
            isPacked_ = true;
            return packed_.AsSpan(0, count_);
        }
    }

    public bool Contains(Entity? entity) => PlaceOf(entity) != None;

    /// <summary>The entity with this id, or null.</summary>
    public Entity? Get(long id)
    {
        if (count_ == 0) return null;
        Slot[] slots = slots_;
        for (int i = buckets_[Bucket((int)id)]; (uint)i < (uint)slots.Length; i = slots[i].Next)
            if (slots[i].Hash == (int)id && places_[i] is { } entity && entity.id == id) return entity;
        return null;
    }

    public bool Add(Entity? entity) => Add(entity, out _);

    public bool Remove(Entity? entity) => Remove(entity, out _);

    public void Clear()
    {
        Array.Clear(places_, 0, used_);
        Array.Fill(buckets_, None);
        used_ = 0;
        freed_ = None;
        count_ = 0;
        isPacked_ = false;
    }

    public Entity[] ToArray() => Span.ToArray();

    /// <summary>A copy to walk while the set changes, in an array that is used again.</summary>
    public ReadOnlySpan<Entity> CopyTo(ref Entity[] buffer)
    {
        ReadOnlySpan<Entity> span = Span;
        if (buffer.Length < span.Length) buffer = new Entity[span.Length * 2];
        span.CopyTo(buffer);
        buffer.AsSpan(span.Length).Clear();
        return buffer.AsSpan(0, span.Length);
    }

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<Entity> IEnumerable<Entity>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>The place of an entity, -1 when it isn't here.</summary>
    internal int PlaceOf(Entity? entity)
    {
        if (count_ == 0) return None;
        int i = buckets_[Bucket(Hash(entity))];
        while (i != None && !ReferenceEquals(places_[i], entity)) i = slots_[i].Next;
        return i;
    }

    internal bool Add(Entity? entity, out int place)
    {
        if (count_ == places_.Length) Grow();
        int hash = Hash(entity);
        ref int bucket = ref buckets_[Bucket(hash)];
        for (place = bucket; place != None; place = slots_[place].Next)
            if (ReferenceEquals(places_[place], entity)) return false;
        place = freed_;
        if (place != None) freed_ = Free(slots_[place].Next);
        else place = used_++;
        // Written through a span, as a write into the array itself would check the entity's class each time.
        places_.AsSpan()[place] = entity!;
        slots_[place] = new Slot { Hash = hash, Next = bucket };
        bucket = place;
        count_++;
        isPacked_ = false;
        return true;
    }

    internal bool Remove(Entity? entity, out int place)
    {
        place = None;
        if (count_ == 0) return false;
        ref int link = ref buckets_[Bucket(Hash(entity))];
        while (link != None && !ReferenceEquals(places_[link], entity)) link = ref slots_[link].Next;
        if (link == None) return false;
        place = link;
        link = slots_[place].Next;
        places_[place] = null!;
        slots_[place].Next = Free(freed_);
        freed_ = place;
        count_--;
        isPacked_ = false;
        if (count_ == 0 && restartsWhenEmpty_)
        {
            used_ = 0;
            freed_ = None;
        }
        return true;
    }

    /// <summary>
    /// The elements of <paramref name="places"/> that belong to the set's entities, in the same order and without gaps. That's
    /// <paramref name="places"/> itself while it has no gaps, else <paramref name="copy"/>, which grows when it's too small.
    /// </summary>
    internal T[] Pack<T>(T[] places, ref T[] copy) where T : class
    {
        if (count_ == used_) return places;
        if (copy.Length < count_) copy = new T[places.Length];
        Span<T> packed = copy;
        int count = 0;
        for (int i = 0; i < used_; i++)
            if (slots_[i].Next >= None) packed[count++] = places[i];
        packed[count..].Clear();
        return copy;
    }

    /// <summary>
    /// Encodes the number of a place, or decodes it again: 0, 1, 2 become -3, -4, -5, and -1, which is no place, becomes -2. Numbers below -1 show that a slot
    /// is free.
    /// </summary>
    private static int Free(int place) => -3 - place;

    private static int Hash(Entity? entity) => entity == null ? 0 : (int)entity.id;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private int Bucket(int hash) => hash & (buckets_.Length - 1);

    private void Grow()
    {
        int size = Math.Max(4, places_.Length * 2);
        Array.Resize(ref places_, size);
        Array.Resize(ref slots_, size);
        buckets_ = new int[size];
        Array.Fill(buckets_, None);
        for (int i = 0; i < used_; i++)
        {
            ref int bucket = ref buckets_[Bucket(slots_[i].Hash)];
            slots_[i].Next = bucket;
            bucket = i;
        }
    }

    /// <summary>Walks the places as they are at each step: an entity that leaves meanwhile is not met any more.</summary>
    public struct Enumerator : IEnumerator<Entity>
    {
        private readonly EntitySet set_;
        private int place_ = None;

        internal Enumerator(EntitySet set) => set_ = set;

        public readonly Entity Current => set_.places_[place_];

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            EntitySet set = set_;
            int place = place_ + 1;
            while (place < set.used_ && set.slots_[place].Next < None) place++;
            place_ = place;
            return place < set.used_;
        }

        public void Reset() => place_ = None;

        public readonly void Dispose() { }
    }
}
