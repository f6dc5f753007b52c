using System.Threading;
using java.lang;
using lumet.tarn.system;

namespace lumet.tarn.ui;

/// <summary>Waits without holding up the work that other threads have for the engine, and sends requests in the background.</summary>
public abstract partial class IApplication
{
    public delegate bool WaitMethod();

    private const int SleepStep = 50;

    private JThread? ExecuteAsyncConnectThread_;
    private bool isWaiting_;

    /// <summary>Whether the engine thread waits for something. While waiting, it still does what other threads hand over to it.</summary>
    public bool IsWaiting() => isWaiting_;

    /// <summary>Waits until the method answers yes. False when the time was over first, or the game ended; with a timeout of 0 there's no limit.</summary>
    public bool Wait(WaitMethod wait, long interval, long timeout)
    {
        bool isEngine = CheckUiThread();
        long start = JSystem.CurrentTimeMillis();
        if (isEngine) isWaiting_ = true;
        try
        {
            while (!wait())
            {
                if (timeout > 0 && JSystem.CurrentTimeMillis() - start > timeout || termination_ && isEngine || closed_) return false;
                if (isEngine)
                {
                    ExecuteUIMethods();
                    Canvas.GetInstance().surfaceManager?.DoAdjustSurfaceLayout();
                }
                if (interval > 0) Thread.Sleep((int)interval);
            }
            return true;
        }
        finally
        {
            if (isEngine) isWaiting_ = false;
        }
    }

    public static void Sleep(int ms)
    {
        long start = JSystem.CurrentTimeMillis();
        do
        {
            long step = JSystem.CurrentTimeMillis();
            if (instance_?.CheckUiThread() != false) Canvas.GetInstance().surfaceManager?.DoAdjustSurfaceLayout();
            if (step + SleepStep - JSystem.CurrentTimeMillis() is var rest and > 0) Thread.Sleep((int)rest);
        }
        while (JSystem.CurrentTimeMillis() - start is var elapsed && elapsed >= 0 && elapsed <= ms);
    }

    /// <summary>Sends the requests that still wait for the server, then saves those that are left.</summary>
    public void StartAsyncConnectThread()
    {
        if (ExecuteAsyncConnectThread_ is not null || LumetBase.GetInstance() is not { } client || !client.IsLogin() || client.GetAsyncConnectNum() < 1) return;
        ExecuteAsyncConnectThread_ = new JThread(() =>
        {
            try
            {
                client.ExecuteAsyncConnects();
            }
            catch (Exception e) when (e is not ThreadStopException)
            {
                Log.Info("Requests wait for another time.", e);
            }
            finally
            {
                ExecuteAsyncConnectThread_ = null;
            }
            if (!termination_) RunOnUiThread(client.Save, wait: true);
        });
        ExecuteAsyncConnectThread_.Start();
    }
}
