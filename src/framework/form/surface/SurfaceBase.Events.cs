/*
 * Turns the pointer input gathered for a frame into touch events. DoEvent queues an area's events
 * in taskBuffer_, and DoEnd completes them with leave and on events, moves them to touchEvents_
 * and delivers them. Two lists live on between frames: lastTouchList_ has the areas touched in the
 * last frame, startTouchList_ those on which the touch is pressed. Both are matched by key, not by
 * object. CloseFrame clears the input and then replays the events waiting in delay_.
 */
using java.util;
using lumet.tarn.form;

namespace lumet.tarn.surface;

/// <summary>
/// One frame of touch processing: <see cref="DoBegin"/> on all surfaces, <see cref="DoEvent"/> for the areas of all surfaces
/// in order of priority until one consumes the touch, <see cref="DoEnd"/> on all surfaces, which delivers the events.
/// </summary>
public abstract partial class SurfaceBase
{
    /// <summary>A release this near to where the touch went down is a click, in local units.</summary>
    private const int ClickDistance = 15;

    /// <summary>
    /// The touch in this surface's coordinates. DoEvent sets them before it calls Move, Release or
    /// Pinch, and the drag methods rely on them.
    /// </summary>
    private int localX_, localY_;

    /// <summary>
    /// Takes events from a pool, with pinch events in a pool of their own because of their point
    /// arrays. DoBegin starts both pools over, so an event is only valid until then: whoever needs
    /// it longer must copy its values.
    /// </summary>
    public TouchEvent CreateTouchEvent(int type, TouchComponent? component)
    {
        bool isPinch = type is TouchEvent.TYPE_PINCH_START or TouchEvent.TYPE_PINCH;
        int pool = isPinch ? 1 : 0;
        var buffer = touchEventBuffer_[pool];
        if (touchEventBufferNum_[pool] == buffer.Size()) buffer.Add(new TouchEvent());
        var e = buffer.ElementAt(touchEventBufferNum_[pool]++);
        if (isPinch)
        {
            e.pinchPointBegin_ ??= [new int[2], new int[2]];
            e.pinchPointNow_ ??= [new int[2], new int[2]];
        }
        e.Init();
        e.type = type;
        e.component = component;
        return e;
    }

    /// <summary>
    /// Reuses the first point that is in neither touch list. A new point must therefore be put in
    /// one of them before the next call, or the same object is handed out twice.
    /// </summary>
    public TouchPoint CreateTouchPoint(long key, float x, float y, TouchComponent component)
    {
        TouchPoint? point = null;
        for (int i = 0; i < touchListBuffer_.Size() && point == null; i++)
        {
            var free = touchListBuffer_.ElementAt(i);
            if (!startTouchList_.Contains(free) && !lastTouchList_.Contains(free)) point = free;
        }
        if (point == null) touchListBuffer_.Add(point = new TouchPoint());
        point.Init(key, x, y, component);
        return point;
    }

    public virtual void DoBegin()
    {
        lock (OnReceiveTouchEvent_lock2) lock_ = true;
        touchEvents_.RemoveAllElements();
        taskBuffer_.RemoveAllElements();
        // Has to happen before CancelMissing, which takes cancel events from the pool and puts
        // them in the list just emptied.
        touchEventBufferNum_[0] = touchEventBufferNum_[1] = 0;
        CancelMissing(startTouchList_);
        CancelMissing(lastTouchList_);
        SortByPriority(components_);
        if (last_.IsEmpty()) return;
        lastTouchX = ToLocal(last_.x, x_);
        lastTouchY = ToLocal(last_.y, y_);
    }

    /// <summary>
    /// Drops touches whose area is no longer registered. The event gets the area object remembered
    /// in the point, as there is no current one. An area in both lists gets one event for each.
    /// </summary>
    private void CancelMissing(Vector<TouchPoint> touches)
    {
        // Runs backwards, so that a removal doesn't shift entries still to be checked.
        for (int i = touches.Size() - 1; i >= 0; i--)
        {
            var point = touches.ElementAt(i);
            if (FindComponent(point.key) != null) continue;
            touchEvents_.Add(CreateTouchEvent(TouchEvent.TYPE_CANCEL, point.component));
            touches.RemoveElementAt(i);
        }
    }

    /// <summary>Lowest priority first; equal ones keep the order in which they were registered.</summary>
    private static void SortByPriority(Vector<TouchComponent> components)
    {
        for (int i = 1; i < components.Size(); i++)
        {
            var component = components.ElementAt(i);
            int priority = component.GetPriority();
            int at = i;
            // Only strictly higher priorities move up. That keeps equal ones in order: with
            // priorities 2, 1, 2 the two areas of 2 don't change places.
            for (; at > 0 && priority < components.ElementAt(at - 1).GetPriority(); at--) components.SetElementAt(components.ElementAt(at - 1), at);
            if (at != i) components.SetElementAt(component, at);
        }
    }

    /// <summary>Carries out a <see cref="TouchDown"/> of the last frame.</summary>
    public void ProcessTouchDown()
    {
        if (touchDownComponent_ is not { } component) return;
        // Without new input the touch is placed where the last known one was, or at 0, 0 if there
        // has been none.
        var record = !last_.IsEmpty() ? last_ : last2_;
        var (x, y) = record.IsEmpty() ? (0, 0) : (ToLocal(record.x, x_), ToLocal(record.y, y_));
        AddTask(TouchEvent.TYPE_ENTER, component);
        AddTask(TouchEvent.TYPE_DOWN, component);
        // From now on areas with FLAG_SAME_ID other than this one refuse the touch, so that a
        // finger that slides off keeps hold of it.
        touchDownComponentId_ = component.id;
        startTouchList_.Add(CreateTouchPoint(component.GetKey(), x, y, component));
        touchDownComponent_ = null;
    }

    private TouchEvent AddTask(int type, TouchComponent component)
    {
        var e = CreateTouchEvent(type, component);
        taskBuffer_.Add(e);
        return e;
    }

    /// <summary>Offers this frame's touch to an area; true when the area consumes it.</summary>
    public virtual bool DoEvent(TouchComponent area)
    {
        if (last_.IsEmpty() || IgnoresPress && !IsGround(area)) return false;
        localX_ = ToLocal(last_.x, x_);
        localY_ = ToLocal(last_.y, y_);
        if (!area.Contains(localX_, localY_)) return false;
        if (last_.action != MotionEvent.ACTION_DOWN && area.Check(TouchOption.FLAG_SAME_ID)
            && touchDownComponentId_ != -1 && touchDownComponentId_ != area.id)
            return false;

        int startX = ToLocal(start_.x, x_);
        int startY = ToLocal(start_.y, y_);
        // CloseFrame clears start_, so a down action in it means that the touch began in this very
        // frame.
        bool wentDownHere = start_.action == MotionEvent.ACTION_DOWN && area.Contains(startX, startY);
        long key = area.GetKey();
        // From here on wasTouched tells whether the area was touched in the last frame, and start
        // is the index of its press, or -1 if it isn't pressed.
        bool wasTouched = CheckTouchKey(lastTouchList_, key);
        int start = SearchTouchKey(startTouchList_, key);
        int mark = taskBuffer_.Size();
        switch (last_.action)
        {
            case MotionEvent.ACTION_MOVE:
                Move(area, wasTouched, start, wentDownHere, startX, startY);
                break;
            case MotionEvent.ACTION_UP:
                Release(area, wasTouched, start, wentDownHere);
                break;
            case MotionEvent.ACTION_DOWN:
                if (!wasTouched) AddTask(TouchEvent.TYPE_ENTER, area);
                // An area that is pressed already gets no second down event.
                if (start != -1) break;
                touchDownComponentId_ = area.id;
                AddTask(TouchEvent.TYPE_DOWN, area);
                startTouchList_.Add(CreateTouchPoint(key, localX_, localY_, area));
                break;
        }
        if (multiTouchEnable_) Pinch(area, mark);
        // Other actions, such as cancel, queue nothing above, but the area still consumes the
        // touch unless it has FLAG_THROUGH.
        return !area.Check(TouchOption.FLAG_THROUGH);
    }

    /// <summary>
    /// An area that the touch merely slides onto gets enter and later move events; only one on
    /// which it went down gets drags.
    /// </summary>
    private void Move(TouchComponent area, bool wasTouched, int start, bool wentDownHere, int startX, int startY)
    {
        if (!wasTouched)
        {
            AddTask(TouchEvent.TYPE_ENTER, area);
            if (!wentDownHere) return;
            touchDownComponentId_ = area.id;
            AddTask(TouchEvent.TYPE_DOWN, area);
            // Down and movement came in one frame, so the way already covered is reported at once:
            // from 100 to 108 gives dx 8.
            var drag = AddTask(TouchEvent.TYPE_DRAG, area);
            drag.dx = localX_ - startX;
            drag.dy = localY_ - startY;
            // Removes the old press first, so that there's only one point for the key.
            if (start != -1) startTouchList_.RemoveElementAt(start);
            startTouchList_.Add(CreateTouchPoint(area.GetKey(), localX_, localY_, area));
        }
        else if (start == -1) AddTask(TouchEvent.TYPE_MOVE, area);
        else Drag(area, startTouchList_.ElementAt(start));
    }

    private void Release(TouchComponent area, bool wasTouched, int start, bool wentDownHere)
    {
        if (!wasTouched)
        {
            if (wentDownHere)
            {
                // The touch went down and up within one frame: all events of the tap come at once.
                touchDownComponentId_ = area.id;
                AddTask(TouchEvent.TYPE_DOWN, area);
                if (!IgnoresPress) AddTask(TouchEvent.TYPE_CLICK, area);
                AddTask(TouchEvent.TYPE_UP, area);
                AddTask(TouchEvent.TYPE_LEAVE, area);
                AddTask(TouchEvent.TYPE_LOST, area);
                return;
            }
            // AddLeaves only goes through areas of the last frame, so an area first reached at the
            // release must get its leave event here.
            AddTask(TouchEvent.TYPE_ENTER, area);
            AddTask(TouchEvent.TYPE_UP, area);
            AddTask(TouchEvent.TYPE_LEAVE, area);
            return;
        }
        if (start != -1)
        {
            var point = startTouchList_.ElementAt(start);
            float dx = point.x - localX_, dy = point.y - localY_;
            // Compares squares, which saves the root. An offset of 10, 10 gives 200, less than
            // 225, and is a click; 9, 12 gives exactly 225 and is a drag.
            if (dx * dx + dy * dy >= ClickDistance * ClickDistance) Drag(area, point);
            else if (!IgnoresPress) AddTask(TouchEvent.TYPE_CLICK, area);
        }
        AddTask(TouchEvent.TYPE_UP, area);
    }

    public virtual void DoEnd()
    {
        if (clearTouchEvent_)
        {
            // Must come before the lists are emptied: it finds the touched areas in one and the
            // pressed ones in the other.
            AddLeaves();
            lastTouchList_.RemoveAllElements();
            startTouchList_.RemoveAllElements();
            touchEvents_.RemoveAllElements();
            for (int i = 0; i < taskBuffer_.Size(); i++) touchEvents_.Add(taskBuffer_.ElementAt(i));
        }
        if (invalidTouchFrames_ > 0)
        {
            // Throws away the input of this frame. The events go too, except when a clear was
            // asked for, since its leave events must still arrive.
            last_.Clear();
            if (!clearTouchEvent_) touchEvents_.RemoveAllElements();
            invalidTouchFrames_--;
        }
        // What lies before the mark was in the list already, such as cancel events; on events are
        // only put behind it.
        int mark = touchEvents_.Size();
        // After a clear the tasks are in touchEvents_ already, and taking them again would deliver
        // them twice.
        if (!last_.IsEmpty() && !clearTouchEvent_) TakeTasks();
        AddOns(mark);
        // Runs after AddOns, so that on events get a position too, and before CloseFrame clears
        // the input.
        PlaceEvents();
        Dispatch(FindActiveHook());
        CloseFrame();
    }

    /// <summary>Adds a leave event for each area that was touched in the last frame, but not in this one.</summary>
    private void AddLeaves()
    {
        for (int i = lastTouchList_.Size() - 1; i >= 0; i--)
        {
            var point = lastTouchList_.ElementAt(i);
            int at = taskBuffer_.Size();
            for (int t = 0; t < taskBuffer_.Size(); t++)
            {
                var e = taskBuffer_.ElementAt(t);
                // The last task of the area decides. If it's positive, the area is still touched
                // and gets no leave event; otherwise the leave goes right behind it, or at the end
                // if the area has no task.
                if (e.component!.GetKey() == point.key) at = e.IsPositive() ? -1 : t + 1;
            }
            if (at == -1 || FindComponent(point.key) is not { } area) continue;
            taskBuffer_.InsertElementAt(CreateTouchEvent(TouchEvent.TYPE_LEAVE, area), at);
            // A pressed area also loses its press, which it is told straight after the leave
            // event.
            if (CheckTouchKey(startTouchList_, point.key)) taskBuffer_.InsertElementAt(CreateTouchEvent(TouchEvent.TYPE_LOST, area), at + 1);
        }
    }

    private void TakeTasks()
    {
        // Needs lastTouchList_ as the last frame left it, so it runs before the list is built
        // anew.
        AddLeaves();
        lastTouchList_.RemoveAllElements();
        int x = ToLocal(last_.x, x_), y = ToLocal(last_.y, y_);
        for (int i = 0; i < components_.Size(); i++)
            if (HasPositiveTask(components_.ElementAt(i)))
                lastTouchList_.Add(CreateTouchPoint(components_.ElementAt(i).GetKey(), x, y, components_.ElementAt(i)));
        // A press ends when the touch leaves its area: coming back gives enter and move events,
        // but no drag or click.
        for (int i = startTouchList_.Size() - 1; i >= 0; i--)
            if (!CheckTouchKey(lastTouchList_, startTouchList_.ElementAt(i).key)) startTouchList_.RemoveElementAt(i);
        pinchStart_ = false;
        bool pinching = false;
        for (int i = 0; i < taskBuffer_.Size(); i++) pinching |= taskBuffer_.ElementAt(i).type is TouchEvent.TYPE_PINCH_START or TouchEvent.TYPE_PINCH;
        // While two fingers pinch, only leave, lost, cancel and pinch events pass, so the same
        // movement doesn't also drag or click.
        for (int i = 0; i < taskBuffer_.Size(); i++)
            if (!pinching || taskBuffer_.ElementAt(i).type is TouchEvent.TYPE_LEAVE or TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL
                    or TouchEvent.TYPE_PINCH_START or TouchEvent.TYPE_PINCH)
                touchEvents_.Add(taskBuffer_.ElementAt(i));
        touch_ = last_.action is MotionEvent.ACTION_DOWN or MotionEvent.ACTION_MOVE;
        if (touch_) return;
        // After a release or a cancel nothing is touched any more, so AddOns, which comes next,
        // adds nothing.
        lastTouchList_.RemoveAllElements();
        startTouchList_.RemoveAllElements();
    }

    private bool HasPositiveTask(TouchComponent area)
    {
        for (int i = 0; i < taskBuffer_.Size(); i++)
            if (taskBuffer_.ElementAt(i) is var e && e.component == area && e.IsPositive()) return true;
        return false;
    }

    /// <summary>Adds an event for each area that is still touched, also in frames without new input.</summary>
    private void AddOns(int mark)
    {
        for (int i = 0; i < lastTouchList_.Size(); i++)
        {
            var point = lastTouchList_.ElementAt(i);
            // Looks for the first positive event behind the mark and inserts after it. With
            // cancel, enter, down and mark 1 this gives cancel, enter, on, down; without a
            // positive event it goes to the end.
            int at = mark;
            while (at < touchEvents_.Size() && !touchEvents_.ElementAt(at).IsPositive()) at++;
            var e = CreateTouchEvent(TouchEvent.TYPE_ON, FindComponent(point.key) ?? point.component);
            touchEvents_.InsertElementAt(e, Math.Min(at + 1, touchEvents_.Size()));
        }
    }

    /// <summary>All events of a frame carry the latest position.</summary>
    private void PlaceEvents()
    {
        // A frame without input takes the last known record, so on events of a resting finger
        // still have a position.
        var record = last_.IsEmpty() ? last2_ : last_;
        if (record.IsEmpty()) return;
        int x = ToLocal(record.x, x_), y = ToLocal(record.y, y_);
        float time = record.deltaTime;
        for (int i = 0; i < touchEvents_.Size(); i++)
        {
            var e = touchEvents_.ElementAt(i);
            if (e.type == TouchEvent.TYPE_CANCEL) continue;
            e.x = x;
            e.y = y;
            // Speed is movement divided by time, or 0 if no time has passed. Unlike the position,
            // the movement isn't converted with ToLocal.
            e.speedX = time > 0 ? record.deltaX / time : 0;
            e.speedY = time > 0 ? record.deltaY / time : 0;
        }
    }

    private TouchEventHook? FindActiveHook()
    {
        var top = FormManagerBase.GetInstance()?.GetTopForm();
        // Goes from the newest hook to the oldest, so the newest one of the top form wins and
        // removals don't upset the index. Hooks of finished forms are only removed as far as the
        // search gets.
        for (int i = touchEventHooks_.Count - 1; i >= 0; i--)
        {
            var hook = touchEventHooks_[i];
            if (hook.form_.GetProcessMode() == FormManagerBase.MODE_FINISH) touchEventHooks_.RemoveAt(i);
            else if (hook.form_ == top) return hook;
        }
        return null;
    }

    /// <summary>The events stay in the list after their delivery, for the queries of the rest of the frame.</summary>
    private void Dispatch(TouchEventHook? hook)
    {
        // The order of the checks matters: FLAG_CANCEL_TOUCH drops an event altogether, and an
        // area's own callback gets it before the hook or touchCancelOnce can hold it back.
        for (int i = 0; i < touchEvents_.Size(); i++)
        {
            var e = touchEvents_.ElementAt(i);
            var option = e.component?.option;
            if (option != null && option.Check(TouchOption.FLAG_CANCEL_TOUCH)) continue;
            if (option?.onTouchEvent is { } callback)
            {
                callback(e);
                continue;
            }
            if (hook != null && !hook.method_(e)) continue;
            if (touchCancelOnce)
            {
                // Swallows events until a down, leave or cancel comes. That one is delivered and
                // ends the swallowing.
                if (e.type is not (TouchEvent.TYPE_DOWN or TouchEvent.TYPE_LEAVE or TouchEvent.TYPE_CANCEL)) continue;
                touchCancelOnce = false;
            }
            if (e.component != null && e.component.id == scrollBgComponent_) OnScrollBg(e);
            else OnTouchEvent(e);
        }
    }

    private void CloseFrame()
    {
        lock (OnReceiveTouchEvent_lock2)
        {
            if (!last_.IsEmpty()) last2_.Copy(this, last_);
            start_.Clear();
            last_.Clear();
            lock_ = clearTouchEvent_ = false;
            // Only now, with last_ and start_ cleared and lock_ released, are the waiting events
            // replayed, so that what they record belongs to the next frame.
            for (int i = 0; i < delayNum_; i++) OnReceiveTouchEvent(delay_[i]);
            delayNum_ = 0;
        }
        // Once neither finger nor mouse button is down, the id is kept until the end of the
        // following frame, so FLAG_SAME_ID areas are still checked against it there.
        if (delayEraseTouchDownComponentId_)
        {
            touchDownComponentId_ = -1;
            delayEraseTouchDownComponentId_ = false;
        }
        else if (touchDownComponentId_ != -1 && !Canvas.GetInstance().IsFingerTouch() && !KInput.GetMouseButton(0))
            delayEraseTouchDownComponentId_ = true;
    }
}
