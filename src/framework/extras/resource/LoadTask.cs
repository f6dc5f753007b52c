/*
 * Describes a single load and carries it out in Execute; the constructor used decides which kind
 * it is. With a field, Execute loads a ResourceManager from a record or a directory and stores it
 * there; without one it calls Method with Name. ResourceLoader runs it on its worker thread and
 * keeps state_ and error_, which Execute doesn't touch.
 */
using System.Reflection;
using lumet.tarn.io;

namespace lumet.tarn.util;

/// <summary>One job of a <see cref="ResourceLoader"/>: fills a field with a resource set, or calls a function by its name.</summary>
public sealed class LoadTask
{
    public delegate void TaskMethod(string name);

    public enum States { None, Loading, Complete, Failure }

    private const int ResourceStore = 1, VERSION = 3;

    public readonly object? Object;
    public readonly string? Name;
    public readonly FieldInfo? FieldInfo;
    /// <summary>
    /// −1 means that no record was given and that ResDirectory is used instead.
    /// </summary>
    public readonly int ResRecord = -1;
    public readonly string? ResDirectory;
    public readonly TaskMethod? Method;
    public readonly ResourceManager? Resource;
    public States state_;
    public Exception? error_;

    public LoadTask(FieldInfo slot, int resRecord, object? owner, ResourceManager? res) =>
        (FieldInfo, ResRecord, Object, Resource) = (slot, resRecord, owner, res);

    public LoadTask(FieldInfo slot, string resDirectory, object? owner, ResourceManager? res) =>
        (FieldInfo, ResDirectory, Object, Resource) = (slot, resDirectory, owner, res);

    public LoadTask(TaskMethod? method, string name) => (Method, Name) = (method, name);

    /// <summary>A field that is filled already stays as it is.</summary>
    public void Execute()
    {
        if (FieldInfo == null)
        {
            Method?.Invoke(Name!);
            return;
        }
        if (FieldInfo.GetValue(Object) != null) return;
        ResourceManager set = Resource ?? new ResourceManager();
        if (ResRecord == -1) set.Load(ResDirectory!, VERSION);
        else set.Load(RecordStore.ReadRecord(ResourceStore, ResRecord) ?? throw new FileNotFoundException($"There's no resource set {ResRecord}."), VERSION);
        // Assigned only after the load has succeeded, so after a failure the field is still null
        // and the job can run again.
        FieldInfo.SetValue(Object, set);
    }
}
