/*
 * Draws a copy of what was touched over it, growing and fading in steps of 50 ms. Init fills an
 * object and starts its clock, Frame then moves it and reports when 400 ms have passed, and Draw
 * works out the step from the same start time. TouchEffectManager calls Init again on used
 * objects, so Init has to overwrite what the last effect left. The id picks the branch in Draw,
 * and arg_ must have the type that the branch expects: a Picture for a button, an Entity for a
 * resident.
 */
using java.lang;
using lumet.tarn.graphics;

namespace surface;

/// <summary>What was touched grows and fades.</summary>
public sealed class TouchEffect
{
    public const int ID_BUTTON = 0;
    public const int ID_BUILDTAB = 1;
    public const int ID_HUMAN = 2;
    public const int ID_MAPCHIP = 3;
    public const int ID_TAB = 4;
    public const int ID_TOWN_SHOP_TAB = 5;
    public const int ID_COLLECTION_LIST_TAB = 6;

    /// <summary>
    /// The three belong together: 400 / 50 = 8. The alphas in Draw are still above 0 at step 8 (20,
    /// 16 and 8) but not at step 9, so a longer life needs gentler slopes too.
    /// </summary>
    private const int LifeMs = 400, StepMs = 50, LastStep = 8;

    private static readonly int[] tabColors_ = [Graphics.GetColorOfRGB(227, 149, 75), Graphics.GetColorOfRGB(187, 114, 60)];

    public SurfaceBase surface_ = null!;
    /// <summary>In the surface's units, and per second.</summary>
    public float x_, y_, vx_, vy_, ax_, ay_;
    /// <summary>The key of the area that was touched.</summary>
    public long key_;
    public int id_;
    public object? arg_;

    private long time_, lastFrameTime_;

    /// <summary>A picture for <see cref="ID_BUTTON"/>: its size on the surface, and its place in the image.</summary>
    public sealed record Picture(Image? Image, float Width, float Height, float U, float V, float W, float H, float Scale = 1);

    public void Init(SurfaceBase surface, int id, float x, float y, TouchComponent? component, object? arg)
    {
        (surface_, id_, x_, y_, arg_) = (surface, id, x, y, arg);
        // Used objects come back with their old motion. A caller that wants movement has to set
        // the speeds after Init.
        vx_ = vy_ = ax_ = ay_ = 0;
        key_ = component?.GetKey() ?? 0;
        time_ = lastFrameTime_ = JSystem.CurrentTimeMillis();
    }

    /// <summary>True when it's over.</summary>
    public bool Frame()
    {
        long now = JSystem.CurrentTimeMillis();
        float seconds = (now - lastFrameTime_) / 1000f;
        // The place moves by the old speed, before the speed changes. A change that would flip the
        // sign gives 0: speed 10 with change −15 would be −5, so it stops.
        x_ += vx_ * seconds;
        y_ += vy_ * seconds;
        vx_ = Accelerate(vx_, ax_ * seconds);
        vy_ = Accelerate(vy_, ay_ * seconds);
        lastFrameTime_ = now;
        return now - time_ >= LifeMs;
    }

    /// <summary>The speed after a change. What moves stops rather than turns back.</summary>
    private static float Accelerate(float speed, float change) => speed * (speed + change) < 0 ? 0 : speed + change;

    public void Draw(Graphics g)
    {
        int step = (int)((JSystem.CurrentTimeMillis() - time_) / StepMs);
        // Draw reads the clock itself, so it can run after the 400 ms but before Frame has ended
        // the effect; from 450 ms on nothing is drawn.
        if (step > LastStep) return;
        // On the title the map's pictures are no longer there. Only the effect of a button brings its own picture.
        if (id_ != ID_BUTTON && AppData.GetInstance() is ({ resChara_: null } or { resCom_: null })) return;
        // From the surface's units to pixels: at a ratio of 200, x_ = 30 lands 60 to the right of
        // the surface's left edge. At step 4 grow is then 24; the branches take half of it off the
        // left and top, so that the shape swells around its middle.
        float scale = surface_.GetScaleRatio() / 100, x = x_ * scale + surface_.GetX(), y = y_ * scale + surface_.GetY(), grow = 3 * step * scale;
        int alpha = 180 - 20 * step;
        switch (id_)
        {
            case ID_BUTTON when arg_ is Picture { Image: { } image } picture:
                alpha = 160 - 18 * step;
                g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
                DrawPicture(g, image, picture, x, y, 2.5f * step * scale, scale);
                break;
            case ID_BUILDTAB:
                g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
                int[] tab = AppData.GetInstance().resCom.seb[ResCom.BuildTab].GetSprite(0, 0)!;
                Shape.DrawBox(
                    g, (int)(x + scale * tab[Seb.SP_TRANS_X] - grow / 2), (int)(y + scale * tab[Seb.SP_TRANS_Y] - grow / 2), (int)(57 * scale + grow),
                    (int)(22 * scale + grow), tabColors_);
                break;
            case ID_TOWN_SHOP_TAB:
                g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
                Seb seb = AppData.GetInstance().resCom.seb[ResCom.ListArrows];
                int[] cell = seb.GetSprite(0, 0)!;
                g.DrawScaledImage(
                    seb.GetImage(cell[Seb.SP_TEX_ID]), x + scale * cell[Seb.SP_TRANS_X] - grow / 2, y + scale * cell[Seb.SP_TRANS_Y] - grow / 2,
                    cell[Seb.SP_W] * scale + grow, cell[Seb.SP_H] * scale + grow, cell[Seb.SP_U], cell[Seb.SP_V], cell[Seb.SP_W], sheight: cell[Seb.SP_H]);
                break;
            case ID_COLLECTION_LIST_TAB:
                g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
                SubForm.DrawCollectionListTab(
                    g, (int)(x - grow / 2), (int)(y - grow / 2), (int)(55 * scale + grow), (int)(18 * scale + grow), focus: true);
                break;
            case ID_HUMAN when arg_ is Entity { isDestroyed: false } human:
                alpha = 128 - 15 * step;
                g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
                DrawHuman(g, human, step, scale);
                break;
            // Also reached by a button without an image and by a resident who has been destroyed.
            // It returns before the render mode is touched, so nothing has to be reset.
            default:
                return;
        }
        g.SetRenderMode();
    }

    private static void DrawPicture(Graphics g, Image image, Picture picture, float x, float y, float grow, float scale) =>
        g.DrawScaledImage(
            image, (x - grow / 2) * picture.Scale, (y - grow / 2) * picture.Scale, (picture.Width * scale + grow) * picture.Scale,
            (picture.Height * scale + grow) * picture.Scale, Round(picture.U), Round(picture.V), Round(picture.W), sheight: Round(picture.H));

    private static int Round(float value) => (int)(value + 0.5f);

    /// <summary>The resident who was touched on the map, larger than they are there.</summary>
    private void DrawHuman(Graphics g, Entity human, int step, float scale)
    {
        // Worked out anew in each draw, so the effect follows a resident who walks on; x_ and y_
        // play no part.
        var pos = AppData.ToScreenPos(human, offsetsByCamera: true);
        int left = surface_.GetX(), top = surface_.GetY();
        float zoom = AppData.GetInstance().frmGame.scale_ / 100f, size = 2 + 0.3f * step;
        var matrix = new Matrix();
        matrix.PostScale(scale, scale, 0, 0);
        matrix.PostTranslate(left, top);
        matrix.PostScale(size, size, scale * pos.x + left, scale * (pos.y - 11) + top);
        matrix.PostScale(zoom, zoom, left, top);
        // Together with the zoom around the top edge this keeps the height VIEW_Y in place: at
        // zoom 0.5 a point there moves to half of VIEW_Y, and the shift adds the other half.
        matrix.PostTranslate(0, scale * (1 - zoom) * GameForm.VIEW_Y);
        bool isLinear = g.IsLinearFilter();
        g.LinearFilter(true);
        g.PushMatrix(matrix);
        // TouchEffectManager.Draw catches what is thrown here and goes on with the next effect,
        // which would otherwise inherit this matrix and filter.
        try
        {
            SubForm.DrawHuman(g, human, pos.x, pos.y, human.human.animType, human.seb.id, human.direction.dir, human.seb.frame);
        }
        finally
        {
            g.PopMatrix();
            g.LinearFilter(isLinear);
        }
    }

    // Offered, but not used by this game.

    public void Init(SurfaceBase surface, int id, float x, float y, TouchComponent? component) => Init(surface, id, x, y, component, arg: null);
}
