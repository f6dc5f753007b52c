using java.lang;

namespace lumet.tarn.ui;

public sealed partial class TextLayout
{
    private const int Unit = 1000, StepMillis = 50;

    // How much of the text is shown so far, in thousandths of a letter.
    private long pos_;
    private int speed_ = Unit;
    // When the first letter began to show; 0 before that.
    private long beginTime_;
    private int timeOffset_, lastAppFrame_ = -1;

    /// <summary>Thousandths of a letter in 50 ms; languages with longer words go faster.</summary>
    public void SetSpeed(int speed) => speed_ = Language.IsShortWords() ? speed : speed * 3 / 2;

    /// <summary>Called once in every update. A second call within the same frame shows the text faster.</summary>
    public void Frame()
    {
        long now = JSystem.CurrentTimeMillis();
        // The clock may have been set back.
        if (beginTime_ == 0 || now < beginTime_) beginTime_ = now - StepMillis;
        if (lastAppFrame_ == IApplication.TotalFrames) timeOffset_ += StepMillis;
        lastAppFrame_ = IApplication.TotalFrames;
        pos_ = Math.Clamp(speed_ * (now + timeOffset_ - beginTime_) / StepMillis, 0, (long)length_ * Unit);
        foreach (TextBlock block in textBlocks_) block.Frame();
    }

    /// <summary>Begins again with the first letter.</summary>
    public void Reset()
    {
        pos_ = beginTime_ = 0;
        (timeOffset_, lastAppFrame_) = (0, -1);
    }

    /// <summary>Shows the whole text at once.</summary>
    public void Flush()
    {
        pos_ = (long)length_ * Unit;
        beginTime_ = JSystem.CurrentTimeMillis() - (speed_ == 0 ? 0 : pos_ * StepMillis / speed_ + StepMillis);
    }

    public bool IsEnd() => pos_ >= (long)length_ * Unit;

    // Offered, but not used by this game.

    public int GetSpeed() => speed_;
}
