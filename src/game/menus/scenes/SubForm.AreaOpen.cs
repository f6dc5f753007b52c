/*
 * Celebrates a new area with a row of residents under a banner, faded in over the whole screen.
 * Init picks the residents into entities_ and Draw only reads them, so the row stays the same
 * while the scene is open. A press saves and closes it.
 */
namespace form;

// An area has become part of the realm.
public sealed partial class SubForm
{
    private const int AreaCelebrators = 9, CelebratorStep = 26, BelowBanner = 112;

    private static readonly MenuMode areaOpen_ = new(TYPE_AREA_OPEN)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Init = form =>
        {
            // Take accepts fewer than nine; with no residents the row is simply empty.
            form.entities_ = [.. RealmSystem.GetResidents(form.world_, true).Take(AreaCelebrators)];
            form.apdat_.PlayJingle(Sounds.JingleHappy);
        },
        Update = form =>
        {
            if (form.canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) form.SaveAndPop();
        },
        Draw = (form, g) => form.DrawAreaOpen(g),
    };

    public static SubForm CreateAreaOpen() => new(TYPE_AREA_OPEN);

    private void DrawAreaOpen(Graphics g)
    {
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80), centre = GetGameWidth() / 2;
        g.PushOrigin(0, 0, false);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        apdat_.resEvent.DrawSebAcross(g, centre, GetGameHeight(), ResEvent.FreedLand);
        DrawGarland(g, centre - 120, 27);
        apdat_.resEvent.DrawSebEx(g, centre - 120, 27, ResEvent.BannerCongratulations, loopCounter_);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("エリアをひとつ解放した!"), centre, BelowBanner, Lib.BLACK, Centre);
        // Half the row's width is taken off so that it's centred: nine people reach from 104 left
        // of the middle to 104 right of it, and one stands right on it.
        for (int i = 0; i < entities_.Count; i++)
            DrawHuman(g, entities_[i], centre + i * CelebratorStep - (entities_.Count - 1) * CelebratorStep / 2, GetGameHeight() - 48, 0, ResChara.Cheer, Direction.RIGHT, loopCounter_);
        g.PopRenderMode();
        g.PopOrigin();
        AddScreenTouch(g);
    }
}
