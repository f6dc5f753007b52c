/*
 * Holds the data of one step and saves it together with all that hangs on it. TaskController runs
 * the tasks: it raises Frame and Count from -1 before it calls the method, runs the chains in
 * Childs, and follows Next when a task is over. An empty Id is what marks a task as finished.
 * Serialize and Deserialize walk the same tree recursively and must agree field by field, because
 * the data doesn't name its fields.
 */
using lumet.tarn.type;

namespace lumet.tarn.task;

/// <summary>One step of a scripted sequence. It knows the next one, and may have chains of its own that run before it.</summary>
public sealed class Task : ISerializable
{
    /// <summary>How a task is drawn.</summary>
    public sealed class PaintInfo(bool autoReset)
    {
        public delegate void RenderMethod(Graphics g, float x, float y, float h, int seb, int frame);

        public PointF Pos = new(0, 0, 0);
        public int Seb = -1, Frame = -1, Dir = -1, State = -1;
        public int[]? Args;
        /// <summary>Whether place and look are forgotten before each frame, so that the task has to set them anew.</summary>
        public bool AutoReset = autoReset;
        public RenderMethod? Render;

        /// <summary>
        /// Sets place and look back to their starting values, -1 for the numbers. Args, AutoReset
        /// and Render stay, so these need setting only once.
        /// </summary>
        public void Reset()
        {
            Pos = new PointF(0, 0, 0);
            Seb = Frame = Dir = State = -1;
        }

        public void SetSeb(int seb, int frame) => (Seb, Frame) = (seb, frame);

        public PaintInfo SetArgs(int[]? args)
        {
            Args = args;
            return this;
        }

        public PaintInfo SetRender(RenderMethod? render)
        {
            Render = render;
            return this;
        }
    }

    /// <summary>
    /// Makes an empty option from the full name of its type. A type has to be registered before a
    /// task with such an option is saved or loaded, as both look here.
    /// </summary>
    private static readonly Dictionary<string, Func<ISerializable>> options_ = [];

    /// <summary>Lets options of a type be saved with their tasks.</summary>
    public static void RegistOption<T>() where T : ISerializable, new() => options_[typeof(T).FullName!] = () => new T();

    /// <summary>Empty for a task that has finished.</summary>
    public Id Id = Id.Empty;
    /// <summary>0 in the first frame.</summary>
    public int Frame = -1, Count = -1;
    public int[]? I;
    public long[]? L;
    public float[]? F;
    public string?[]? S;
    /// <summary>
    /// Saved only when it's ISerializable. Any other option is left out without an error and is
    /// null after loading.
    /// </summary>
    public object? Opt;
    public Task? Next;
    /// <summary>
    /// Each entry is the present head of a chain, not a single task. When a head has finished, the
    /// controller puts its Next in the same place, or removes the entry if there is none.
    /// </summary>
    public List<Task> Childs = [];
    public PaintInfo? Paint;

    public Task()
    {
    }

    public Task(Id id, params int[] param) : this(id, param, null, null, null, null)
    {
    }

    /// <summary>
    /// The ints and longs are copied, so writing through the indexer doesn't change the caller's
    /// array. The floats, the texts and the option are shared with the caller.
    /// </summary>
    public Task(Id id, int[]? ints, long[]? longs, float[]? floats, string[]? strs, object? option)
    {
        Id = id;
        (I, L, F, S, Opt) = ((int[]?)ints?.Clone(), (long[]?)longs?.Clone(), floats, strs, option);
    }

    /// <summary>
    /// Not saved: the controller calls its Init before each run of the task, which sets it up from
    /// Frame.
    /// </summary>
    public TaskFrameChecker FrameChecker { get; } = new();

    public int Length => I!.Length;

    public int this[int index]
    {
        get => I![index];
        set => I![index] = value;
    }

    public override string ToString() => $"[{Id},Frame={Frame}] ";

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteObject(stream, Id);
        StreamUtil.WriteInt(stream, Frame);
        StreamUtil.WriteInt(stream, Count);
        StreamUtil.WriteArray(stream, I, sizeof(int));
        StreamUtil.WriteArray(stream, L, sizeof(int));
        StreamUtil.WriteArray(stream, F, sizeof(int));
        StreamUtil.WriteArray(stream, S, sizeof(int));
        StreamUtil.WriteBoolean(stream, Opt is ISerializable);
        if (Opt is ISerializable option)
        {
            string type = option.GetType().FullName!;
            if (!options_.ContainsKey(type)) throw new InvalidOperationException($"{type} can't be read back: register it with {nameof(RegistOption)}.");
            // The data holds the type's number in TextTable, not its name. Reading works only if
            // that table still has, or has got back, the same text under the number.
            StreamUtil.WriteInt(stream, TextTable.Regist(type));
            StreamUtil.WriteObject(stream, option);
        }
        StreamUtil.WriteBoolean(stream, Next != null);
        // The follower is written inside this task's record, so saving the first task saves the
        // whole chain.
        Next?.Serialize(stream);
        StreamUtil.WriteInt(stream, Childs.Count);
        foreach (Task child in Childs) child.Serialize(stream);
        StreamUtil.WriteBoolean(stream, Paint != null);
        // Render isn't written, as a delegate has no stored form here. After loading it's null
        // until SetRender is called.
        if (Paint == null) return;
        StreamUtil.WritePointF(stream, Paint.Pos);
        foreach (int value in (ReadOnlySpan<int>)[Paint.Seb, Paint.Frame, Paint.Dir, Paint.State]) StreamUtil.WriteInt(stream, value);
        StreamUtil.WriteArray(stream, Paint.Args, sizeof(int));
        StreamUtil.WriteBoolean(stream, Paint.AutoReset);
    }

    public void Deserialize(InputStream stream)
    {
        // Without a stored Id the task counts as finished, and the controller passes over it once
        // its children are done.
        Id = StreamUtil.ReadObject(stream, new Id()) ?? Id.Empty;
        Frame = StreamUtil.ReadInt(stream);
        Count = StreamUtil.ReadInt(stream);
        I = StreamUtil.ReadArray<int[]>(stream, sizeof(int));
        L = StreamUtil.ReadArray<long[]>(stream, sizeof(int));
        F = StreamUtil.ReadArray<float[]>(stream, sizeof(int));
        S = StreamUtil.ReadArray<string?[]>(stream, sizeof(int));
        Opt = StreamUtil.ReadBoolean(stream) ? ReadOption(stream) : null;
        Next = StreamUtil.ReadBoolean(stream) ? Read(stream) : null;
        Childs = [];
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--) Childs.Add(Read(stream));
        Paint = null;
        if (!StreamUtil.ReadBoolean(stream)) return;
        // The initializer runs from top to bottom, so the order of its lines is the order of
        // reading and must match Serialize. The true given here is overwritten by the stored
        // AutoReset.
        Paint = new PaintInfo(true)
        {
            Pos = StreamUtil.ReadPointF(stream),
            Seb = StreamUtil.ReadInt(stream),
            Frame = StreamUtil.ReadInt(stream),
            Dir = StreamUtil.ReadInt(stream),
            State = StreamUtil.ReadInt(stream),
            Args = StreamUtil.ReadArray<int[]>(stream, sizeof(int)),
            AutoReset = StreamUtil.ReadBoolean(stream),
        };
    }

    /// <summary>The data names the option's type. A type that wasn't registered is refused.</summary>
    private static object? ReadOption(InputStream stream)
    {
        int id = StreamUtil.ReadInt(stream);
        // Fails in two cases: the number has no text in the table, or the text isn't a registered
        // type. The name only picks a maker from options_, so the data can't bring in other types.
        if (TextTable.Get(id) is not { } type || !options_.TryGetValue(type, out Func<ISerializable>? make))
            throw new InvalidDataException($"The type {id} of a task's option isn't known.");
        return StreamUtil.ReadObject(stream, make());
    }

    internal static Task Read(InputStream stream)
    {
        var task = new Task();
        task.Deserialize(stream);
        return task;
    }
}
