/*
 * Paints the skirmish into an offscreen picture at twice the screen's measure and shrinks it by
 * half when it goes to the screen. Init hands StaticRender, DynamicRender and GetLayoutMethod to
 * the offscreen, and Draw then shows the picture above the bar and lays the world's own drawing,
 * the job list and a touch area over it.
 */
namespace form;

// Draws the skirmish, and below it the buttons that send fighters.
public sealed partial class ExpeditionBattleForm
{
    private const int Bar = 49, Ripple = 30;
    private static readonly int Sky = Graphics.GetColorOfRGB(149, 205, 232);

    public override int GetGameWidth() => GameView.GetInstance().GetGameWidth() * 100 / SCALE;
    /// <summary>
    /// The bar is measured in screen dots, so it is taken off before scaling: a height of 320 gives
    /// (320 - 49) * 100 / 50 = 542.
    /// </summary>
    public override int GetGameHeight() => (GameView.GetInstance().GetGameHeight() - Bar) * 100 / SCALE;

    /// <summary>
    /// Takes in the bar's height and one more dot each way, so the part that Draw reads fits
    /// inside: a screen of 240 by 320 gives 481 by 641, of which 480 by 542 are shown.
    /// </summary>
    public void GetLayoutMethod(out int width, out int height, out Image.Format format, out Image.Filter filterMode)
    {
        var view = GameView.GetInstance();
        (width, height, format, filterMode) = (view.GetGameWidth() * 100 / SCALE + 1, view.GetGameHeight() * 100 / SCALE + 1, Image.Format.ARGB32, 0);
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (apdat_.IsFullScreenForm(formMan_.GetTopForm())) return;
        int width = view_.GetGameWidth(), height = view_.GetGameHeight();
        g.BeginGLRender(true);
        if (offscreen_ is { IsEmpty: false }) g.DrawScaledImage(offscreen_.Image, 0, 0, width, height - Bar, 0, 0, GetGameWidth(), sheight: GetGameHeight());
        world_.Draw(g);
        SubForm.DrawScrollList(g, 3, height - 47, scrollList_, expeditionBattleSystem_.DrawJobListElement);
        // The arrows appear only while the list holds more jobs than it shows at once.
        if (scrollList_.GetWidth() < scrollList_.elementsNum)
        {
            Seb arrows = apdat_.resCom.seb[ResCom.ListArrows];
            arrows.DrawFrame(g, 9, height - 28, apdat_.resCom.img, loopCounter_ % arrows.GetMaxFrame(), 0);
            arrows.DrawFrame(g, width - 9, height - 28, apdat_.resCom.img, loopCounter_ % arrows.GetMaxFrame(), 1);
        }
        // A touch on the picture acts as KEY_USER1, which Update answers with the question about
        // going home. The area ends above the bar, so it doesn't cover the job buttons.
        GameView.AddTouch(
            g, GameView.ID_DLGCMD, 0, 0, width, height - Bar, GameView.VALUE_KEY | GameView.KEYID_USER1, TouchOption.Create().Margin(0, 0, 0, 0));
        g.EndGLRender(false);
    }

    private bool NeedsRender(Offscreen layer) => shouldDraw_ || layer.IsEmpty || Active();

    public bool StaticRender(Graphics g, Offscreen layer)
    {
        if (!NeedsRender(layer)) return false;
        apdat_.DrawStatics(g, world_.GetSystem<RenderSystem>());
        return true;
    }

    public bool DynamicRender(Graphics g, Offscreen layer)
    {
        if (!NeedsRender(layer)) return false;
        g.ClearClip();
        // The scenery has no sky of its own.
        layer.Clear(Sky);
        layer.SetStaticsTransform(0, 0, 0, 1, 1);
        (int viewWidth, int viewHeight) = (GameForm.VIEW_W, GameForm.VIEW_H);
        (GameForm.VIEW_W, GameForm.VIEW_H) = (GetGameWidth(), GetGameHeight());
        // The view's size is static and shared with other forms, so it must be put back even when
        // drawing throws.
        try
        {
            apdat_.DrawZSortObjects(g, AppData.ZSOP_TYPE_DYNAMIC, 1);
            g.GetMeshManager().SetDepthLayer(0);
            world_.DynamicDraw(g);
        }
        finally
        {
            (GameForm.VIEW_W, GameForm.VIEW_H) = (viewWidth, viewHeight);
            apdat_.ClearZSortObjects();
        }
        return true;
    }
}
