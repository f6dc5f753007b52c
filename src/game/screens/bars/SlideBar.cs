namespace game.slideBar;

/// <summary>A notice that slides in from the left, stays for a while and slides out again.</summary>
public abstract class SlideBar(int id) : PassingBar(id)
{
    public const int STATE_SLIDE_IN = Comes;
    public const int STATE_WAIT = Waits;
    public const int STATE_SLIDE_OUT = Leaves;
    public const int SLIDE_IN_LENGTH = MoveFrames;
    public const int SLIDE_OUT_LENGTH = MoveFrames;

    public void SlideIn() => x = Move(-Width, 0, stateFrame);
    public void SlideOut() => x = Move(0, -Width, stateFrame);
    protected override void Come() => SlideIn();
    protected override void Leave() => SlideOut();
    public override void Wait() => x = 0;

    /// <summary>Whether the notice tells the same as another one.</summary>
    public abstract bool Equals(SlideBar? other);
}
