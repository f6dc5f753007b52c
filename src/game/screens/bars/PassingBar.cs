/*
 * Moves a bar through three states: it comes, waits and leaves. Each Update advances both counters
 * and calls Come, Wait or Leave, where subclasses set the position that Draw uses. The counter
 * frame runs through the whole life and ends the wait, while stateFrame restarts with each state
 * and times the movements.
 */
namespace game;

/// <summary>A bar that comes into the view, stays for a while and leaves again.</summary>
public abstract class PassingBar(int id) : IDisposable
{
    public const int DURATION_INFINITE = -1;

    protected const int Comes = 0, Waits = 1, Leaves = 2, MoveFrames = 8;

    public int x, y;
    public int frame, stateFrame, state;

    protected static AppData apdat_ => AppData.GetInstance();

    public int id => id_;
    public readonly int id_ = id;

    public abstract int Category { get; }
    public abstract int Type { get; }
    public abstract int Width { get; }
    public abstract int Height { get; }
    public abstract int Duration { get; }

    /// <summary>
    /// With a Duration of 100 this is 108. For DURATION_INFINITE it means nothing as a time, so
    /// Update tests for that first.
    /// </summary>
    public int StartPopDownFrame => Duration + MoveFrames;
    public int MaxFrame => Duration + 2 * MoveFrames;

    /// <summary>True when the bar has gone.</summary>
    public bool Update()
    {
        frame++;
        stateFrame++;
        switch (state)
        {
            case Comes:
                Come();
                if (frame > MoveFrames) ChangeState(Waits);
                return false;
            case Waits:
                Wait();
                // Checked after Wait, because a subclass may turn frame back there to stay longer.
                // PopupBar.Drop sets frame to exactly this limit, so a drop during Wait doesn't
                // change the state twice.
                if (Duration != DURATION_INFINITE && frame > StartPopDownFrame) ChangeState(Leaves);
                return false;
            default:
                // Leave runs for stateFrame 1 to 7, and the eighth update reports the end.
                if (stateFrame >= MoveFrames) return true;
                Leave();
                return false;
        }
    }

    protected abstract void Come();
    public abstract void Wait();
    protected abstract void Leave();

    protected static int Move(int from, int to, int frame) => Graph.Easing(from, to, MoveFrames, frame, edging: 80);

    public void ChangeState(int state)
    {
        stateFrame = 0;
        this.state = state;
    }

    public abstract void Draw(Graphics g);
    public virtual void Dispose() { }
}
