namespace surface;

// Registering touch areas.
public sealed partial class GameView
{
    public static TouchComponent? AddTouch(int id) => AddTouch(id, 0, null);
    public static TouchComponent? AddTouch(int id, int value) => AddTouch(id, value, null);

    /// <summary>Makes an area of the whole screen.</summary>
    public static TouchComponent? AddTouch(int id, int value, TouchOption? opt)
    {
        GameView view = GetInstance();
        return AddTouch(g: null, id, 0, 0, view.GetGameWidth(), view.GetGameHeight(), value, opt);
    }

    public static TouchComponent? AddTouch(Graphics? g, int id, int x, int y, int w, int h, int value) => AddTouch(g, id, x, y, w, h, value, opt: null);

    /// <summary>With a context it also draws the control's own picture, if its kind has one.</summary>
    public static TouchComponent? AddTouch(Graphics? g, int id, int x, int y, int w, int h, int value, TouchOption? opt) =>
        GetInstance().Register(g, id, x, y, w, h, value, opt);
}
