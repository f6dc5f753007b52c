namespace lumet.tarn.task;

/// <summary>Runs a chain of tasks, frame by frame. What a task does is up to the method.</summary>
public class TaskController(TaskController.DoTaskMethod? method)
{
    /// <param name="finish">Set by the method when the task is over.</param>
    public delegate bool DoTaskMethod(TaskController controller, Task task, ref bool finish);

    private Task? first_, pointer_;
    private readonly Stack<Task> stack_ = new();
    private bool beginInsert_;
    private DoTaskMethod? doTask_ = method;

    public Task? First => first_;
    public Id FirstId => first_?.Id ?? Id.Empty;
    public bool Empty => first_ == null;
    public Task? Last => Chain.LastOrDefault();

    private IEnumerable<Task> Chain => From(first_);

    private static IEnumerable<Task> From(Task? task)
    {
        for (; task != null; task = task.Next) yield return task;
    }

    public void SetDoTaskMethod(DoTaskMethod? method) => doTask_ = method;

    public int GetTotal() => Chain.Count();

    public virtual void Clear() => first_ = pointer_ = null;

    /// <summary>The next task that's added becomes the first.</summary>
    public void BeginInsert() => beginInsert_ = true;

    /// <summary>Adds a task behind the present one: the one that runs, or that was added last. Without a present one the task comes at the end.</summary>
    public virtual Task Add(Task task)
    {
        if (beginInsert_) (task.Next, first_, beginInsert_) = (first_, task, false);
        else if (first_ == null) first_ = task;
        else if (pointer_ != null) (task.Next, pointer_.Next) = (pointer_.Next, task);
        else Last!.Next = task;
        return pointer_ = task;
    }

    /// <summary>The task doesn't run any more. It leaves the chain when its turn comes and its children have finished.</summary>
    public void Remove(Task task) => task.Id = Id.Empty;

    /// <summary>
    /// Tasks that are added between this call and <see cref="EndChilds"/> become children of the present task. They run in the same frames as that task, each
    /// time before it: it doesn't wait for their end.
    /// </summary>
    public void BeginChilds()
    {
        if (first_ == null) Add(new Task());
        Task parent = pointer_ ?? first_!, head = new();
        stack_.Push(parent);
        parent.Childs.Add(head);
        pointer_ = head;
    }

    public void EndChilds()
    {
        if (stack_.TryPop(out Task? parent)) pointer_ = parent;
    }

    public Task? Search(Id id) => All(first_).FirstOrDefault(task => task.Id == id);

    public Task[] SearchAll(Id id) => [.. All(first_).Where(task => task.Id == id)];

    private static IEnumerable<Task> All(Task? head) => From(head).SelectMany(task => task.Childs.SelectMany(All).Prepend(task));

    protected virtual void OnBeginTask() { }

    protected virtual void OnEndTask() { }

    public void Update()
    {
        if (first_ == null) return;
        OnBeginTask();
        while (first_ != null && Update(first_)) first_ = first_.Next;
        OnEndTask();
    }

    /// <summary>Answers whether a task and its children have finished.</summary>
    public bool Update(Task task)
    {
        do
            for (int i = 0; i < task.Childs.Count;)
            {
                if (!Update(task.Childs[i])) i++;
                else if (task.Childs[i].Next is { } next) task.Childs[i] = next;
                else task.Childs.RemoveAt(i);
            }
        while (task.Id != Id.Empty && Run(task));
        return task.Id == Id.Empty && task.Childs.Count == 0;
    }

    /// <summary>Runs a frame of the task. True when the task has got its first children in this frame: they begin at once.</summary>
    private bool Run(Task task)
    {
        bool hadChildren = task.Childs.Count > 0, finish = doTask_ == null;
        pointer_ = task;
        task.Frame++;
        task.Count++;
        if (task.Paint is { AutoReset: true } paint) paint.Reset();
        try
        {
            task.FrameChecker.Init(task);
            doTask_?.Invoke(this, task, ref finish);
        }
        catch (Exception e)
        {
            Log.Info($"タスクの実行に失敗しました:{task} : {e}");
            throw;
        }
        finally
        {
            pointer_ = null;
        }
        if (finish) task.Id = Id.Empty;
        return !hadChildren && task.Childs.Count > 0;
    }

    public virtual void Serialize(OutputStream stream)
    {
        StreamUtil.WriteBoolean(stream, first_ != null);
        first_?.Serialize(stream);
    }

    public virtual void Deserialize(InputStream stream)
    {
        if (StreamUtil.ReadBoolean(stream)) first_ = Task.Read(stream);
    }

    public override string ToString() => string.Join('\n', Chain.Select((task, i) => $"[{i}] {task}"));
}
