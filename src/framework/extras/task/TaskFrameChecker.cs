namespace lumet.tarn.task;

/// <summary>
/// Cuts the time of a task into parts that follow one another: <c>Check(10)</c> is true in frames 0 to 9, the next <c>Check(20)</c> in frames 10 to 29.
/// </summary>
public sealed class TaskFrameChecker
{
    private Task? task_;
    private int frame_;

    /// <summary>The present frame, counted from the beginning of the part that was checked last.</summary>
    public int Frame { get; private set; }
    /// <summary>How many frames the parts that were checked so far take together.</summary>
    public int Length { get; private set; }

    public static implicit operator int(TaskFrameChecker checker) => checker.Frame;

    public void Init(Task task) => (task_, frame_, Length) = (task, task.Frame, 0);

    public bool Check(int length) => Next(length) && (length == 0 || Frame < length);

    /// <summary>Like <see cref="Check"/>, but for the last part, which never ends once it has begun.</summary>
    public bool End(int length) => Next(length);

    private bool Next(int length)
    {
        Frame = frame_;
        frame_ -= length;
        Length += length;
        return length == 0 ? Frame == 0 : Frame >= 0;
    }

    public bool IsFinished() => Length <= task_!.Frame;
}
