/*
 * Holds two scenes: the fall of a town hall, told with an animation and a key press to leave, and
 * the handover to the map's capture mode, which is over as soon as it begins. Their Create methods
 * fill text_ or itemData_, which the modes then read.
 */
namespace form;

// A town hall has fallen.
public sealed partial class SubForm
{
    /// <summary>
    /// The animation belongs to the shared resources and keeps its frame after the scene closes.
    /// Without Init winding it back, the next defeat would start with the last picture.
    /// </summary>
    private static readonly MenuMode lose_ = new(TYPE_LOSE)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Init = form => form.apdat_.resCom2.seb[ResCom2.Defeat].SetCurFrame(0),
        Update = form => form.UpdateLose(),
        Draw = (form, g) => form.DrawLose(g),
    };

    /// <summary>
    /// Needs no Update or Draw, since Init starts the capture mode with the item's id and pops the
    /// form.
    /// </summary>
    private static readonly MenuMode capture_ = new(TYPE_CAPTURE)
    {
        Window = AppData.WINDOW_NONE,
        Init = form =>
        {
            form.apdat_.frmGame.CaptureMode(false, true, form.itemData_!.id, 0);
            form.Pop();
        },
    };

    public static SubForm CreateLose(string? townName) => new(TYPE_LOSE) { text_ = townName ?? LT("街の名前1") };

    /// <summary>Hands the map over for a picture to share, which brings the item.</summary>
    public static SubForm CreateCapture(ItemData itemData) => new(TYPE_CAPTURE) { itemData_ = itemData };

    private void UpdateLose()
    {
        Seb fall = apdat_.resCom2.seb[ResCom2.Defeat];
        // The last picture is GetMaxFrame() - 1. Until it's reached, a press does nothing.
        if (fall.GetCurFrame() < fall.GetMaxFrame() - 1) fall.Frame();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
    }

    private void DrawLose(Graphics g)
    {
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80);
        g.PushOrigin(0, 0, false);
        // Halved, so that the map stays visible: the darkness ends at 127 of 255.
        Lib.DrawScreenFilter(g, Lib.BLACK, alpha / 2);
        g.PopOrigin();
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        apdat_.SetOffsetPosCenter(g, 208, 133);
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.TitlePlate);
        g.DrawString2(text_, 104, 15, Centre, Lib.WHITE);
        g.DrawImage(apdat_.resCom2.GetImage(ResCom2.Images.GuideAssistant), 7, 0, 120, 60, 30, 30);
        g.DrawImage(apdat_.resCom2.GetImage(ResCom2.Images.GuideTownsman), 173, -1, 120, 60, 30, 30);
        apdat_.resCom2.DrawSeb(g, 8, 30, ResCom2.Defeat);
        apdat_.resCom.DrawSeb(g, 0, 103, ResCom.TitlePlate);
        g.DrawString2(LT("蓄えていた資源が半減した…"), 104, 118, Centre, Lib.WHITE);
        g.PopRenderMode();
        AddScreenTouch(g);
    }
}
