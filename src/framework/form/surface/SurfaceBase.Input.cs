/*
 * Takes touch events in under locks, keeps the first and the newest for the frame and, with
 * multi-touch on, follows a two-finger pinch. A host event is copied into a shared record and
 * passed to the record overload. While lock_ is set, that overload only queues a copy in delay_
 * and leaves start_, last_ and the pinch alone.
 */
namespace lumet.tarn.surface;

/// <summary>The intake of motion events. They may come from another thread than the one that runs the frame.</summary>
public abstract partial class SurfaceBase
{
    private const int ActionNone = -1;

    public virtual void OnReceiveTouchEvent(MotionEvent e)
    {
        lock (OnReceiveTouchEvent_lock1)
        {
            onReceiveTouchEvent_tmp.Copy(this, e);
            OnReceiveTouchEvent(onReceiveTouchEvent_tmp);
        }
    }

    public void OnReceiveTouchEvent(MotionEventRecord r)
    {
        lock (OnReceiveTouchEvent_lock2)
        {
            if (lock_)
            {
                Delay(r);
                return;
            }
            if (start_.IsEmpty()) start_.Copy(this, r);
            last_.Copy(this, r);
            if (multiTouchEnable_) TrackPinch(r);
        }
    }

    private void Delay(MotionEventRecord r)
    {
        // Grows by one slot, and only when full. The event is copied because r may be the shared
        // record, which the next event overwrites.
        if (delayNum_ == delay_.Length)
        {
            Array.Resize(ref delay_, delayNum_ + 1);
            delay_[delayNum_] = new MotionEventRecord();
        }
        delay_[delayNum_++].Copy(this, r);
    }

    /// <summary>A pinch advances on events that carry both fingers; any other event ends it.</summary>
    private void TrackPinch(MotionEventRecord r)
    {
        if (r.action is MotionEvent.ACTION_CANCEL or MotionEvent.ACTION_OUTSIDE)
        {
            EmptyPinch();
            pinchDistance_ = 0;
            return;
        }
        // Measured before the slots are emptied. A length is never negative, so −1 can mark that
        // no pinch was running.
        int before = HasPinch() ? PinchLength() : ActionNone;
        EmptyPinch();
        for (int i = 0; i < r.pointerCount && i < pinchPointer_.Length; i++)
        {
            int id = r.pointerIds[i];
            // Action 6 drops id 0 only; 0x106 passes both tests and drops both ids. Either way the
            // pinch ends.
            if (id > 1 || id == 0 && (r.action & 6) == 6 || id == 1 && (r.action & 0x106) == 0x106) continue;
            pinchPointer_[i][0] = (int)r.GetX(i);
            // Pointer positions are stored without the touch offset, unlike the record's own y, so
            // it is added here.
            pinchPointer_[i][1] = (int)r.GetY(i) + (r.isMousePointer ? 0 : GetTouchOffset());
            pinchPointer_[i][2] = id;
        }
        if (!HasPinch())
        {
            pinchDistance_ = 0;
            return;
        }
        if (before == ActionNone)
        {
            for (int i = 0; i < pinchStartPoint_.Length; i++) Array.Copy(pinchPointer_[i], pinchStartPoint_[i], 2);
            pinchStart_ = true;
            pinchDistance_ = 0;
        }
        else pinchDistance_ += PinchLength() - before;
    }

    private void EmptyPinch() => pinchPointer_[0][2] = pinchPointer_[1][2] = -1;

    private bool HasPinch() => pinchPointer_[0][2] != -1 && pinchPointer_[1][2] != -1;

    private int PinchLength()
    {
        double dx = pinchPointer_[0][0] - pinchPointer_[1][0], dy = pinchPointer_[0][1] - pinchPointer_[1][1];
        return (int)Math.Sqrt(dx * dx + dy * dy);
    }

    /// <summary>Pixels added to the y of touches, not of the mouse.</summary>
    public int GetTouchOffset()
    {
        var app = IApplication.GetCurrentApp();
        int offset = app is { TouchOffset: true }
            ? (int)(DisplayMetrics.DensityDPI * touchOffset_ / 320 * app.resolutionScaleRatio_ / 100f)
            : 0;
        var canvas = Canvas.GetInstance();
        // Subtracting the status bar's height can make the result negative.
        return canvas.IsFullscreen() || canvas.GetStatusBarPosition() != 0 ? offset : offset - canvas.GetStatusBarHeight();
    }
}
