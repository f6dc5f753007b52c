namespace game.popupBar;

/// <summary>A bar of information that rises from the bottom of the view, stays for a while and sinks again.</summary>
public abstract class PopupBar(int id) : IDisposable
{
    public const int STATE_POPUP = 0;
    public const int STATE_WAIT = 1;
    public const int STATE_POPDOWN = 2;
    public const int DURATION_INFINITE = -1;
    public const int POPUP_LENGTH = 8;
    public const int POPDOWN_LENGTH = 8;

    private const int Edging = 80;

    public int x, y;
    /// <summary>The line that the bar rises from; its owner sets it in each frame.</summary>
    public int bottom;
    public int frame, stateFrame, state;

    protected static AppData apdat_ => AppData.GetInstance();

    public int id => id_;
    public readonly int id_ = id;

    public abstract int Category { get; }
    public abstract int Type { get; }
    /// <summary>The highest is shown in front.</summary>
    public abstract int Priority { get; }
    /// <summary>Only one of its category is shown.</summary>
    public abstract bool Single { get; }
    public abstract int Width { get; }
    public abstract int Height { get; }
    public abstract int Duration { get; }
    public abstract bool Emphatic { get; }

    /// <summary>Negative while the bar is up.</summary>
    public int offsetY => y - bottom;
    public int StartPopDownFrame => Duration + POPUP_LENGTH;
    public int MaxFrame => Duration + POPUP_LENGTH + POPDOWN_LENGTH;

    /// <summary>True when the bar has gone.</summary>
    public bool Update()
    {
        frame++;
        stateFrame++;
        switch (state)
        {
            case STATE_POPUP:
                Popup();
                if (frame > POPUP_LENGTH) ChangeState(STATE_WAIT);
                return false;
            case STATE_WAIT:
                Wait();
                if (Duration != DURATION_INFINITE && frame > StartPopDownFrame) ChangeState(STATE_POPDOWN);
                return false;
            default:
                if (stateFrame >= POPDOWN_LENGTH) return true;
                PopDown();
                return false;
        }
    }

    public void Popup() => y = Graph.Easing(bottom, bottom - Height, POPUP_LENGTH, stateFrame, Edging);
    public void PopDown() => y = Graph.Easing(bottom - Height, bottom, POPDOWN_LENGTH, stateFrame, Edging);
    public virtual void Wait() => y = bottom - Height;

    /// <summary>Sinks before its time.</summary>
    public void Drop()
    {
        if (state == STATE_POPDOWN) return;
        frame = StartPopDownFrame;
        ChangeState(STATE_POPDOWN);
    }

    public void ChangeState(int state)
    {
        stateFrame = 0;
        this.state = state;
    }

    protected const int SEB_ASSISTANT = 38, SEB_ASSISTANT_SIDE = 39;

    protected void DrawAssistant(Graphics g, int sebId, int dx, int dy) => apdat_.DrawChara(g, dx, dy, sebId, frame, ResCom2.Images.GuideAssistant);

    public abstract void Draw(Graphics g);
    public virtual void Dispose() { }
    /// <summary>Tells the same as another one.</summary>
    public abstract bool Equals(PopupBar? other);
}
