using lumet.tarn.native;
using lumet.tarn.surface;

namespace lumet.tarn.form;

/// <summary>A darkened screen made for the button that sells the full game. Our game is whole: the button draws nothing.</summary>
public class ContentsForm(int state) : LibraryFormBase(FORMID_CONTENTS)
{
    public delegate void AddTouchDelegate(int id, int x, int y, int w, int h, int value, TouchOption? option);

    private const int FRAME_MAX = 24;

    private readonly int state_ = state;
    private int frame_;

    public override string ToString() => nameof(ContentsForm) + ":" + state_;

    public override bool Init()
    {
        base.Init();
        frame_ = 0;
        SetSoftLabel("", "戻る", null, null);
        return true;
    }

    public override bool Update()
    {
        base.Update();
        frame_ = (frame_ + 1) % FRAME_MAX;
        if (IsPushSoftLabel("戻る", 0)) Pop();
        return true;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, concat: false);
        DrawShade(g, 128);
        g.PopOrigin();
    }

    public static void DrawButtonUpgrade(Graphics g, int x, int y, int id, AddTouchDelegate method, int joystickID) { }

    /// <summary>Opens the store page of the full game.</summary>
    public static void JumpUpgrade() => LumetPlugin.JumpUpgrade();
}
