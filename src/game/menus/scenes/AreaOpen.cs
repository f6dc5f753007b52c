/*
 * Fills the screen with a celebration when land has been freed, with residents cheering in a row
 * under a banner. OnInit picks the residents once and starts the jingle, OnDraw fades the whole
 * picture in by loopCounter_, and select saves and closes it.
 */
namespace form;

/// <summary>An area has become part of the realm.</summary>
[Menu(SubForm.TYPE_AREA_OPEN, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class AreaOpen : SubForm
{
    private const int MostCelebrators = 9, CelebratorStep = 26, BelowBanner = 112;

    private List<Entity> celebrators_ = [];

    protected override void OnInit()
    {
        celebrators_ = [.. RealmSystem.GetResidents(world_, includeFriend: true).Take(MostCelebrators)];
        apdat_.PlayJingle(Sounds.JingleHappy);
    }

    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) SaveAndPop();
    }

    protected override void OnDraw(Graphics g)
    {
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80), centre = GetGameWidth() / 2;
        g.PushOrigin(0, 0, concat: false);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        apdat_.resEvent.DrawSebAcross(g, centre, GetGameHeight(), ResEvent.FreedLand);
        DrawGarland(g, centre - 120, 27);
        apdat_.resEvent.DrawSebEx(g, centre - 120, 27, ResEvent.BannerCongratulations, loopCounter_);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("エリアをひとつ解放した!"), centre, BelowBanner, Lib.BLACK, Centre);
        // Half the row's width is taken off so that it stays centred: three residents stand at
        // -26, 0 and 26 from the middle, nine reach from -104 to 104, and an empty list draws
        // nobody.
        for (int i = 0; i < celebrators_.Count; i++)
            DrawHuman(g, celebrators_[i], centre + i * CelebratorStep - (celebrators_.Count - 1) * CelebratorStep / 2, GetGameHeight() - 48,
                0, ResChara.Cheer, Direction.RIGHT, loopCounter_);
        DrawNextMarker(g, centre - 6, GetGameHeight() - 16);
        g.PopRenderMode();
        g.PopOrigin();
        AddScreenTouch(g);
    }
}
