using lumet.tarn.form;

namespace form;

// Which menus of the stack are seen, and what lies between them.
public abstract partial class SubForm
{
    /// <summary>Whether a menu lies over a full screen without hiding it.</summary>
    private static bool IsOverlay(FormBase? form) =>
        form is SubForm { type_: TYPE_TALK or TYPE_DIALOG or TYPE_EVENT or TYPE_MESSAGE_BOX or TYPE_MESSAGE_BELT or TYPE_MATERIAL_BUY };

    protected bool IsOnTop => apdat_.IsTopForm(this);

    private bool IsFullBelow => apdat_.ExistsFormInBack(this, apdat_.IsFullScreenForm);

    private bool IsSeen()
    {
        if (apdat_.ExistsFormInFront(this, apdat_.IsFullScreenForm)) return false;
        if (winType_ == AppData.WINDOW_BASE && !IsOnTop && apdat_.ExistsFormInFront(this, f => apdat_.IsWindowTypeOf(f, AppData.WINDOW_BASE))) return false;
        return winType_ != AppData.WINDOW_FULL || IsOnTop || formMan_.GetTopForm() is not SubForm || IsOverlay(formMan_.GetTopForm());
    }

    private bool NeedsCurtain()
    {
        if (winType_ == AppData.WINDOW_FULL) return false;
        bool residentMenu = type_ == TYPE_RESIDENT_MENU;
        return (IsOnTop ? !IsOverlay(this) && !residentMenu
            : !residentMenu && IsOverlay(formMan_.GetTopForm()) || winType_ == AppData.WINDOW_BASE && apdat_.IsTopSubForm(TYPE_RESIDENT_MENU)) && IsFullBelow;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (!IsSeen()) return;
        if (NeedsCurtain()) DrawCurtain(g);
        // Each menu darkens what lies below it once more.
        if (apdat_.CountSubFormNum() > 1 && type_ != TYPE_CAMERA_MOVE) Lib.DrawScreenFilter(g, Lib.BLACK, Graph.Easing(0, Dim, DimFrames, loopCounter_, 80));
        (int x, int y) = GetLayoutPos();
        g.PushOrigin(x, y, concat: false);
        g.BeginGLRender(true);
        try
        {
            _draw(g);
            if (type_ is TYPE_TALK or TYPE_DIALOG) DrawStatus(g);
        }
        finally
        {
            g.EndGLRender(false);
            g.PopOrigin();
        }
    }

    /// <summary>Menus are laid out in an area of 240 dots, in the middle of the screen.</summary>
    private (int X, int Y) GetLayoutPos()
    {
        int x = x_, y = y_, width = GetGameWidth(), height = GetGameHeight();
        FormBase? bottom = formMan_.GetForm(0);
        if (bottom == apdat_.frmGame_) y += menu_.Offset;
        x += (width - AreaSize) / 2;
        if (bottom?.GetId() == AppData.FORMID_GAME && IsMenu()) return (x, y);
        y += (height - AreaSize) / 2;
        return (x, type_ == TYPE_CONFIG && y + 235 >= height ? (height - 238) / 2 : y);
    }

    /// <summary>Moves the origin to the upper edge of the screen, at the left end of the menu's 240 dots. For what stands above or below a window.</summary>
    protected static void PushColumn(Graphics g) => g.PushOrigin((GameView.GetInstance().GetGameWidth() - AreaSize) / 2, 0, concat: false);

    private void _draw(Graphics g)
    {
        if (untilActiveHide_ || wait_ > 0) return;
        if (winType_ == AppData.WINDOW_BASE && type_ != TYPE_GUERRILLA_DUNGEON && IsOnTop && !IsFullBelow && IsRealmThere)
        {
            g.PushOrigin(0, 0, concat: false);
            world_.GetSystem<StatusRenderSystem>().Draw(g, GetGameWidth() - 128, 0);
            g.PopOrigin();
        }
        OnDraw(g);
    }

    /// <summary>Behind a menu of the title screen there's no realm, and a new realm has no town yet.</summary>
    private bool IsRealmThere => formMan_.GetForm(0) == apdat_.frmGame_ && world_.GetSystem<TownSystem>().townsCount > 0;

    private void DrawStatus(Graphics g)
    {
        if (!IsOnTop || IsFullBelow || !IsRealmThere) return;
        g.PushOrigin(0, 0, concat: false);
        world_.GetSystem<StatusRenderSystem>().Draw(g);
        world_.GetSystem<StaminaSystem>().Draw(g);
        g.PopOrigin();
    }

    /// <summary>Covers all that was drawn before.</summary>
    public void DrawCurtain(Graphics g)
    {
        // Texts are only painted when BeginGLRender or EndGLRender is called: this call paints those that belong below the curtain.
        g.BeginGLRender(true);
        // The place of an enlarged picture is rounded to whole percentages. So the curtain is a little larger than the screen, and leaves no line uncovered.
        apdat_.DrawSebScale(g, GetGameWidth() / 2, GetGameHeight(), apdat_.resCom.seb[ResCom.Curtain], 0, Math.Max(GetGameWidth() + 8, CurtainSize),
            Math.Max(GetGameHeight() + 8, CurtainSize));
        g.EndGLRender(false);
    }
}
