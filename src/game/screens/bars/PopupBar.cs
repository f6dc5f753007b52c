namespace game.popupBar;

/// <summary>A bar of information that rises from the bottom of the view, stays for a while and sinks again.</summary>
public abstract class PopupBar(int id) : PassingBar(id)
{
    public const int STATE_POPUP = Comes;
    public const int STATE_WAIT = Waits;
    public const int STATE_POPDOWN = Leaves;
    public const int POPUP_LENGTH = MoveFrames;
    public const int POPDOWN_LENGTH = MoveFrames;

    private readonly int came_ = IApplication.TotalFrames;

    /// <summary>The line that the bar rises from; its owner sets it in each frame.</summary>
    public int bottom;

    /// <summary>Of several bars, the one with the highest priority is shown in front.</summary>
    public abstract int Priority { get; }
    /// <summary>Whether only one bar of its category is shown at a time.</summary>
    public abstract bool Single { get; }
    public abstract bool Emphatic { get; }

    /// <summary>Negative while the bar is up.</summary>
    public int offsetY => y - bottom;

    public void Popup() => y = Move(bottom, bottom - Height, stateFrame);
    public void PopDown() => y = Move(bottom - Height, bottom, stateFrame);
    protected override void Come() => Popup();
    protected override void Leave() => PopDown();
    public override void Wait() => y = bottom - Height;

    /// <summary>Makes the bar sink before its time.</summary>
    public void Drop()
    {
        if (state == STATE_POPDOWN) return;
        frame = StartPopDownFrame;
        ChangeState(STATE_POPDOWN);
    }

    /// <summary>Whether the player has moved the mouse to the bar, to read it. A mouse that was there before the bar came doesn't count.</summary>
    protected bool IsUnderMouse =>
        IsByMouse && IApplication.TotalFrames - KInput.StillUpdates > came_ && GameView.GetInstance().MousePoint is var (mouseX, mouseY)
            && LumetMath.CheckHitPointRect(mouseX, mouseY, x, y, Width, Height);

    protected static bool IsByMouse => Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Mouse;

    protected void DrawAssistant(Graphics g, int sebId, int dx, int dy) => apdat_.DrawChara(g, dx, dy, sebId, frame, ResCom2.Images.GuideAssistant);

    /// <summary>Whether the bar tells the same as another one.</summary>
    public abstract bool Equals(PopupBar? other);
}
