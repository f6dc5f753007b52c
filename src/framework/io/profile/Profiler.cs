using System.Diagnostics;

namespace lumet.tarn.util;

/// <summary>
/// Measures where a frame's time goes: code brackets its work with <see cref="BeginSample"/> and <see cref="EndSample"/>, samples
/// nest, and once a second they're summed up into rows for the overlay. Off, it costs one test a call.
/// </summary>
public static partial class Profiler
{
    public enum Modes
    {
        /// <summary>Samples may lie within others. The profiler's own time is taken off each sample that's still open.</summary>
        Normal,
        /// <summary>Samples may lie within others. The time of the outer sample then excludes that of the inner ones.</summary>
        Unit,
        /// <summary>Every name once, without nesting.</summary>
        Flat,
    }

    /// <summary>For a using statement: ends the sample when the statement is left, also by an exception.</summary>
    public struct Controller(bool enabled) : IDisposable
    {
        public bool Enabled = enabled;

        public void Dispose()
        {
            if (Enabled) EndSample();
            Enabled = false;
        }
    }

    private sealed class Record(string name, int rank)
    {
        public readonly string name_ = name;
        public readonly int rank_ = rank;
        public readonly Stopwatch timer_ = new();
        public readonly Dictionary<string, Record> childs_ = [];
        public int call_;
        public long subTicks_, secondTicks_;
        public int secondCount_;

        public void FrameUpdate()
        {
            secondTicks_ += timer_.ElapsedTicks - subTicks_;
            subTicks_ = 0;
            secondCount_++;
            timer_.Reset();
            foreach (var child in childs_.Values) child.FrameUpdate();
        }
    }

    private static readonly Dictionary<string, Record> records_ = [];
    private static readonly List<Record> stacks_ = [];
    private static readonly Stopwatch stopwatch_ = new();
    private static bool readySample_;
    private static Modes mode_;

    public static bool visible_;
    public static bool enabled_;

    /// <summary>The rows of the last second: indent, indented name and calls, time with unit, name, time.</summary>
    public static string[][] Logs { get; private set; } = [];

    public static bool Visible { set { visible_ = value; if (value) Reset(); } }
    public static bool Enabled { set { enabled_ = value; if (value) Reset(); } }
    public static Modes Mode { get => mode_; set { mode_ = value; Reset(); } }

    public static void Reset()
    {
        FrameUpdate();
        records_.Clear();
        Logs = [];
    }

    /// <summary>Goes on to the next way to look: hidden, then each of the three modes, first running and then frozen, then hidden again.</summary>
    public static void ChangePattern()
    {
        switch (visible_, enabled_, mode_)
        {
            case (false, _, _): (Visible, Enabled, Mode) = (true, true, Modes.Normal); break;
            case (true, true, _): enabled_ = false; break;
            case (true, false, Modes.Flat): (Mode, Visible) = (Modes.Normal, false); break;
            default: (Mode, Enabled) = (mode_ + 1, true); break;
        }
    }

    /// <summary>Called before the name of a sample is put together, so that the time for this isn't measured.</summary>
    public static void ReadySample()
    {
        if (!enabled_) return;
        if (mode_ == Modes.Normal) stopwatch_.Start();
        else if (stacks_.Count > 0) stacks_[^1].timer_.Stop();
        readySample_ = true;
    }

    public static bool BeginSample(string name)
    {
        if (!enabled_) return false;
        if (!readySample_) ReadySample();
        readySample_ = false;
        var parent = mode_ == Modes.Flat || stacks_.Count == 0 ? null : stacks_[^1];
        var siblings = parent?.childs_ ?? records_;
        if (!siblings.TryGetValue(name, out var record)) siblings[name] = record = new Record(name, (parent?.rank_ ?? -1) + 1);
        ChargeBack(null);
        record.timer_.Start();
        record.call_++;
        stacks_.Add(record);
        return true;
    }

    public static void EndSample()
    {
        if (!enabled_ || stacks_.Count == 0) return;
        if (mode_ == Modes.Normal) stopwatch_.Start();
        var record = stacks_[^1];
        record.timer_.Stop();
        stacks_.RemoveAt(stacks_.Count - 1);
        if (mode_ != Modes.Normal && stacks_.Count > 0) stacks_[^1].timer_.Start();
        ChargeBack(record);
    }

    private static void ChargeBack(Record? closed)
    {
        if (mode_ != Modes.Normal) return;
        stopwatch_.Stop();
        foreach (var open in stacks_) open.subTicks_ += stopwatch_.ElapsedTicks;
        if (closed != null) closed.subTicks_ += stopwatch_.ElapsedTicks;
        stopwatch_.Reset();
    }

    public static void FrameUpdate()
    {
        if (!enabled_) return;
        foreach (var record in records_.Values) record.FrameUpdate();
        stacks_.Clear();
    }

    public static void SecondUpdate()
    {
        if (!enabled_) return;
        var rows = new List<string[]>();
        foreach (var record in records_.Values) Collect(record, rows);
        Logs = [.. rows];
    }

    private static void Collect(Record record, List<string[]> rows)
    {
        if (record.call_ < 1) return;
        int frames = record.secondCount_;
        double time = frames < 1 ? 0 : (double)((record.secondTicks_ + record.timer_.ElapsedTicks) / frames) / Stopwatch.Frequency * 1000;
        int count = frames < 1 ? 0 : record.call_ / frames;
        record.secondTicks_ = record.secondCount_ = record.call_ = 0;
        if (time >= 1 || time >= 0.01 && count >= 1)
        {
            string indent = new string('\u3000', record.rank_);
            rows.Add([indent, $"{indent}{record.name_} ({count})", time.ToString(3, 2) + " ms ", record.name_, time.ToString(3, 2)]);
        }
        foreach (var child in record.childs_.Values) Collect(child, rows);
    }

    // Offered, but not used by this game.

    public static double GetSampleTime(string name)
    {
        double time = 0;
        foreach (string[] row in Logs)
            if (row[3] == name) time += double.Parse(row[4]);
        return time;
    }
}
