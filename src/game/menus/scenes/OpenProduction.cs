namespace form;

/// <summary>A new button of the map pops up: the screen darkens, the button swells and shrinks into its place.</summary>
[Menu(SubForm.TYPE_OPEN_PRODUCTION, SoftRight = AppData.SOFT_NONE)]
public sealed class OpenProduction(int button, int newMenu) : SubForm, IGift
{
    private const int Darkening = 0, Swelling = 1, Shrinking = 2, ButtonOpened = 3;
    /// <summary>Updates from a step's beginning to its end: the screen darkens, the button swells, the button shrinks.</summary>
    private const int DarkEnd = 16, SwellEnd = 21, ShrinkEnd = 11;

    private readonly int newMenu_ = newMenu;
    private int step_;
    /// <summary>One of PRODUCTION_MODE_….</summary>
    private readonly int button_ = button;

    protected override void OnUpdate()
    {
        if (step_ == ButtonOpened)
        {
            Give();
            Pop();
        }
        else _UpdateOpenProductionBase();
    }

    public void Give()
    {
        if (button_ == PRODUCTION_MODE_MENU) apdat_.OpenMenu(world_, newMenu_, reset: true);
    }

    private void _UpdateOpenProductionBase()
    {
        int end = step_ switch { Darkening => DarkEnd, Swelling => SwellEnd, _ => ShrinkEnd };
        if (frame_++ < end) return;
        frame_ = 0;
        step_++;
    }

    protected override void OnDraw(Graphics g)
    {
        int top = world_.GetSystem<InfoSystem>().GetButtonsBottom();
        g.PushOrigin(0, 0, concat: false);
        Lib.DrawScreenFilter(g, Lib.BLACK, step_ == Darkening ? Graph.Easing(0, 128, 15, frame_, 80) : 128);
        switch (button_)
        {
            case PRODUCTION_MODE_MENU when MenuSystem.IndexOf(newMenu_) is >= 0 and var index:
                Pos pos = world_.GetSystem<MenuSystem>().GetMenuPos(index);
                _DrawOpenProductionBase(g, pos.x, pos.y, 136, 136, apdat_.resGame2, ResGame2.MainMenuButtons, newMenu_, scale: 25, layer: -1);
                break;
            case PRODUCTION_MODE_GACHA:
                _DrawOpenProductionBase(g, x: -1, top - 33, 128, 128, apdat_.resGame, ResGame.LotteryOpen, 0, scale: 25, layer: -1);
                break;
            case PRODUCTION_MODE_HIGH_SPEED:
                _DrawOpenProductionBase(g, GetGameWidth(), top - 40, 40, 70, apdat_.resGame, ResGame.FastForward, 0, scale: 100, layer: 0);
                break;
        }
        g.PopOrigin();
        AddScreenTouch(g);
    }

    /// <param name="scale">The size of the button once it's in its place, in percent of its picture.</param>
    private void _DrawOpenProductionBase(Graphics g, int x, int y, int w, int h, ResourceManager res, int seb, int frame, int scale, int layer)
    {
        int s = step_ switch
        {
            Darkening => 0,
            Swelling => Easing.BackOut(0, 2 * scale, 10, Math.Min(frame_, 10)),
            Shrinking => Graph.Easing(2 * scale, scale, 10, frame_, 100),
            _ => scale
        };
        int cx = x + w * scale / 200, cy = y + h * scale / 200, more = Math.Max(s - scale, 0);
        // The button is larger at first than later in its place. The larger it is, the nearer to the middle of the screen it's drawn.
        cx += more * w / 100 * (x > GetGameWidth() / 2 ? -1 : 1);
        cy += more * h / 100 * (y > GetGameHeight() / 2 ? -1 : 1);
        if (s <= 0) return;
        res.DrawScaledSeb(g, cx, cy, seb, frame, layer, s, anchor: Centre);
        if (step_ != Swelling) return;
        g.PushRenderMode(Graphics.OP_ADD, Graph.Easing(255, 0, 10, frame_ - 10, -100), 255);
        res.DrawScaledSeb(g, cx, cy, seb, frame, layer, s, anchor: Centre);
        g.PopRenderMode();
    }
}
