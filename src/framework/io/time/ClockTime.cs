using System.Diagnostics;
using java.lang;
using lumet.tarn.system;

namespace lumet.tarn.util;

/// <summary>
/// The trusted clock. Until the server has told the time it's the device's; afterwards it runs on from the server's, and changes of
/// the device's clock can't move it.
/// </summary>
public static class ClockTime
{
    private static readonly int[] waits_ = [5, 15, 30, 60];
    private static readonly object lock_ = new();

    private const int SleepMs = 60000;

    private static long device_, frame_;
    private static bool isSetTime_;
    private static long now_;
    private static long lastUpdateTime_;
    private static JThread? thServer_;
    private static volatile bool serverTimeUpdating_;

    public static void SetTime(long time, int precision)
    {
        lock (lock_)
        {
            now_ = time;
            lastUpdateTime_ = Stopwatch.GetTimestamp();
            isSetTime_ = true;
        }
    }

    /// <summary>Milliseconds since 1970, UTC.</summary>
    public static long GetTime()
    {
        lock (lock_) return isSetTime_ ? now_ + (long)Stopwatch.GetElapsedTime(lastUpdateTime_).TotalMilliseconds : JSystem.CurrentTimeMillis();
    }

    /// <summary>Back to the device's clock.</summary>
    public static void Destroy()
    {
        serverTimeUpdating_ = false;
        lock (lock_) isSetTime_ = false;
    }

    /// <summary>
    /// Called once a frame. After the computer has slept, the server is asked for the time again, as the trusted clock has stood still meanwhile.
    /// </summary>
    public static void WatchSleep()
    {
        long device = JSystem.CurrentTimeMillis(), frame = Stopwatch.GetTimestamp();
        bool hasSlept = frame_ != 0 && device - device_ - Stopwatch.GetElapsedTime(frame_, frame).TotalMilliseconds > SleepMs;
        (device_, frame_) = (device, frame);
        if (hasSlept) UpdateServerTime();
    }

    /// <summary>Sets the clock anew after a pause, with longer and longer waits until the server answers.</summary>
    public static void UpdateServerTime()
    {
        if (thServer_ is not null || !isSetTime_ || LumetBase.GetInstance() == null) return;
        thServer_ = new JThread(_updateServerTime);
        thServer_.Start();
    }

    private static void _updateServerTime()
    {
        serverTimeUpdating_ = true;
        for (int i = 0; serverTimeUpdating_; i = Math.Min(i + 1, waits_.Length - 1))
            try
            {
                var client = LumetBase.GetInstance();
                using (client.ReadyConnection()) client.ConnectTime();
                break;
            }
            catch (Exception e) when (e is not ThreadStopException)
            {
                if (e.Message.Contains("404"))
                {
                    Log.Info("time.php : " + e.Message);
                    break;
                }
                for (int second = 0; second < waits_[i] && serverTimeUpdating_; second++) JThread.Sleep(1000);
            }
        serverTimeUpdating_ = false;
        thServer_ = null;
    }
}
