using System.Linq.Expressions;
using System.Reflection;
using System.Threading;

namespace lumet.tarn.util;

/// <summary>Runs loading jobs one after another beside the engine thread, and waits for them.</summary>
public sealed class ResourceLoader
{
    private const int PollMs = 10;

    private readonly List<LoadTask> tasks_ = [];

    /// <summary>How many of the jobs are done, in percent.</summary>
    public int Progress => tasks_.Count == 0 ? 0 : Math.Min(tasks_.FindAll(task => task.state_ == LoadTask.States.Complete).Count * 100 / tasks_.Count, 100);

    public void Add(LoadTask.TaskMethod method, string name) => Add(new LoadTask(method, name));

    /// <summary>A job for the same name or field takes the earlier one's place.</summary>
    public void Add(LoadTask task)
    {
        int same = tasks_.FindIndex(other => task.Name != null ? other.Name == task.Name : other.FieldInfo != null && other.FieldInfo.Equals(task.FieldInfo));
        if (same >= 0) tasks_[same] = task;
        else tasks_.Add(task);
    }

    public void Add<T>(Expression<Func<T>> expression, string resName, object? owner) => Add(new LoadTask(GetField(owner, expression), resName, owner, null));

    public void Add<T>(Expression<Func<T>> expression, int resRecord, object? owner, ResourceManager? res) =>
        Add(new LoadTask(GetField(owner, expression), resRecord, owner, res));

    /// <summary>The field that an expression such as <c>() => form.resource_</c> names.</summary>
    public static FieldInfo GetField<T>(object? owner, Expression<Func<T>> expression)
    {
        if (expression.Body is not MemberExpression { Member: FieldInfo field } member) throw new ArgumentException("見つかりません");
        if (!field.IsStatic && owner == null)
            throw new ArgumentException((member.Expression is MemberExpression of ? of.Member.Name : "this") + " を引数 obj に渡して下さい。");
        return field;
    }

    /// <summary>Returns when all jobs are done, and throws the first failure. Not to be called on the engine thread, which the jobs need.</summary>
    public void StartLoading()
    {
        List<LoadTask> open = tasks_.FindAll(task => task.state_ != LoadTask.States.Complete);
        foreach (LoadTask task in open) (task.state_, task.error_) = (LoadTask.States.Loading, null);
        var worker = new Thread(() => open.ForEach(CallBack)) { IsBackground = true, Name = "Loading" };
        worker.Start();
        while (!worker.Join(PollMs))
        {
        }
        if (tasks_.Find(task => task.state_ == LoadTask.States.Failure) is { error_: { } error }) throw error;
    }

    public void CallBack(LoadTask task)
    {
        try
        {
            task.Execute();
            task.state_ = LoadTask.States.Complete;
        }
        catch (Exception e)
        {
            (task.error_, task.state_) = (e, LoadTask.States.Failure);
        }
    }
}
