namespace form;

/// <summary>The screen on which the player watches and runs the realm.</summary>
public sealed partial class GameForm() : MyFormBase(main.AppData.FORMID_GAME)
{
    public const int STATE_MAIN = 0;
    public const int STATE_BUILD = 1;
    public const int STATE_BUILD_ROAD = 2;
    public const int STATE_DESTRUCT = 3;
    public const int STATE_REPLACE = 4;
    public const int STATE_LAND_PLACE = 5;
    public const int STATE_DISPATCH = 6;
    public const int STATE_CAPTURE = 7;
    public const int STATE_CAPTURE_EXE = 8;
    public const int STATE_CAMERA_SCROLL = 9;

    public int state_;

    public void ChangeState(int state) => state_ = state;

    public bool IsCaptureState() => state_ is STATE_CAPTURE or STATE_CAPTURE_EXE;

    /// <summary>Has the picture of what doesn't move drawn again.</summary>
    public void UpdateStaticRender() { }
}
