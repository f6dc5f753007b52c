namespace game.slideBar;

/// <summary>A notice that slides in from the left, stays for a while and slides out again.</summary>
public abstract class SlideBar(int id) : IDisposable
{
    public const int STATE_SLIDE_IN = 0;
    public const int STATE_WAIT = 1;
    public const int STATE_SLIDE_OUT = 2;
    public const int DURATION_INFINITE = -1;
    public const int SLIDE_IN_LENGTH = 8;
    public const int SLIDE_OUT_LENGTH = 8;

    private const int Edging = 80;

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

    public int StartPopDownFrame => Duration + SLIDE_IN_LENGTH;
    public int MaxFrame => Duration + SLIDE_IN_LENGTH + SLIDE_OUT_LENGTH;

    /// <summary>True when the bar has gone.</summary>
    public bool Update()
    {
        frame++;
        stateFrame++;
        switch (state)
        {
            case STATE_SLIDE_IN:
                SlideIn();
                if (frame > SLIDE_IN_LENGTH) ChangeState(STATE_WAIT);
                return false;
            case STATE_WAIT:
                Wait();
                if (Duration != DURATION_INFINITE && frame > StartPopDownFrame) ChangeState(STATE_SLIDE_OUT);
                return false;
            default:
                if (stateFrame >= SLIDE_OUT_LENGTH) return true;
                SlideOut();
                return false;
        }
    }

    public void SlideIn() => x = Graph.Easing(-Width, 0, SLIDE_IN_LENGTH, stateFrame, Edging);
    public void SlideOut() => x = Graph.Easing(0, -Width, SLIDE_OUT_LENGTH, stateFrame, Edging);
    public virtual void Wait() => x = 0;

    private void ChangeState(int state)
    {
        stateFrame = 0;
        this.state = state;
    }

    public abstract void Draw(Graphics g);
    public virtual void Dispose() { }
    /// <summary>Tells the same as another one.</summary>
    public abstract bool Equals(SlideBar? other);
}
