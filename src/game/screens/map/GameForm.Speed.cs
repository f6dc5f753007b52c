using java.lang;

namespace form;

// On a slow machine some frames run more update passes, so that the realm keeps its speed.
public partial class GameForm
{
    private const int SampleMs = 1000;
    /// <summary>If two updates lie farther apart than this, a menu lay over the map or the computer has slept. The speed is then measured anew.</summary>
    private const int PauseMs = 400;
    private const int SlowFps = 12, SteadyFps = 18;

    private readonly int[] fpsAve_ = new int[5];
    private long nextTime_, lastTime_;
    private int fpsCount_, fpsAveFocus_, frameSkipCount_;
    private int[] frameSkipList_ = [1];

    public int aveFps_;
    public bool frameSkip_;

    public void InitFpsBoost()
    {
        nextTime_ = 0;
        fpsCount_ = fpsAveFocus_ = aveFps_ = 0;
        frameSkip_ = false;
        Array.Clear(fpsAve_);
    }

    public bool CheckFpsBoost()
    {
        long now = JSystem.CurrentTimeMillis();
        bool isPaused = now - lastTime_ is < 0 or > PauseMs;
        lastTime_ = now;
        if (isPaused) (nextTime_, fpsCount_) = (now + SampleMs, 0);
        if (now <= nextTime_)
        {
            fpsCount_++;
            return frameSkip_;
        }
        nextTime_ = now + SampleMs;
        fpsAve_[fpsAveFocus_] = fpsCount_;
        fpsAveFocus_ = (fpsAveFocus_ + 1) % fpsAve_.Length;
        fpsCount_ = 1;
        int sum = 1, count = 0;
        foreach (int fps in fpsAve_)
        {
            if (fps <= 0) continue;
            sum += fps;
            count++;
        }
        if (count == 0) return frameSkip_ = false;
        aveFps_ = sum / count;
        Spread();
        return frameSkip_ = aveFps_ < 15;
    }

    private void Spread()
    {
        if (aveFps_ > SlowFps) frameSkipCount_ = 0;
        if (aveFps_ is <= SlowFps or >= SteadyFps)
        {
            frameSkipList_ = aveFps_ <= SlowFps ? [2] : [1];
            return;
        }
        int[] list = new int[aveFps_];
        for (int i = 0; i < list.Length; i++) list[i] = i < (Define.UPDATES_PER_SECOND - aveFps_) / 2 ? 2 : 1;
        for (int i = 0; i < list.Length; i++)
        {
            int other = Lib.Random(list.Length);
            (list[i], list[other]) = (list[other], list[i]);
        }
        frameSkipList_ = list;
    }

    /// <summary>How many update passes this frame runs in place of one.</summary>
    public int GetFpsSkipNum() => frameSkipList_[frameSkipCount_ = (frameSkipCount_ + 1) % frameSkipList_.Length];
}
