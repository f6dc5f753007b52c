/*
 * Moves button entities along with their parents, draws them, and turns touches into ButtonTouch
 * events. Update writes the positions that both drawing passes read: Draw takes the buttons that
 * aren't dynamic, DrawDynamic those that are. Drawing registers a touch area with the button's id
 * and value, and OnTouchEvent finds the entity again by that pair. The static methods draw buttons
 * that have no entity, whose touches are told apart by id and value alone.
 */
namespace ecs;

/// <summary>Buttons in the world, most of them fixed to something in it. All touches of the game's view pass through here.</summary>
public sealed class ButtonSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    [NotSerialized] private readonly Subset subset_ = world.GetSubSet(Filter.And(ComponentType.Button, ComponentType.Position, ComponentType.Seb));

    public void Init(World world) => world.AddEventHandler<TouchEvent>(EventType.TouchEvent, OnTouchEvent);

    /// <summary>
    /// Runs only for the update with count 0, not for further ones.
    /// </summary>
    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_;

    public void Update(int frameCount)
    {
        PositionComponent camera = world_.camera.position;
        // Finished buttons are gathered and destroyed after the loop, since destroying them inside
        // it could change the subset being walked.
        List<Entity>? finished = null;
        foreach (Entity e in subset_)
        {
            // A window that came meanwhile has got the end of the touch: without this the button would stay pressed.
            e.button.isHover &= view_.IsTouch();
            if (e.button.autoDestroy) (finished ??= []).Add(e);
            // Without a living parent that has a position, the button stays where it is.
            if (e.button.parent is not { isDestroyed: false, hasPosition: true } parent) continue;
            PositionComponent p = parent.position;
            // The parent's height p.y is subtracted because y grows downwards on the screen.
            float x = AppData.TransormIsometricViewX(p.x, p.z) - camera.x, y = AppData.TransormIsometricViewY(p.x, p.z) - p.y - camera.y;
            // Dynamic buttons are drawn with the world and get its zoom there. The others need it
            // here: at a scale_ of 200, an x of 50 becomes 100.
            float scale = e.button.dynamic ? 1 : apdat_.frmGame.scale_ / 100f;
            (e.position.x, e.position.y) = (x * scale, y * scale);
        }
        if (finished != null) world_.DestroyEntities(finished);
    }

    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g) => DrawButtons(g, dynamic: false);

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g) => DrawButtons(g, dynamic: true);

    private void DrawButtons(Graphics g, bool dynamic)
    {
        g.SetColor(AppData.ColorBlack);
        foreach (Entity e in subset_)
            if (e.button.dynamic == dynamic && !e.hasInvisible)
            {
                if (e.button.parent != null) g.StandOnGround(e.position.x, e.position.y);
                Draw(g, e, e.button);
                g.LeaveGround();
            }
    }

    private static void Draw(Graphics g, Entity e, ButtonComponent button)
    {
        // Without its resource a button is neither drawn nor open to touch.
        if (apdat_.GetResourceManager(e.seb.res) is not { } resource) return;
        // Entries 0 and 1 are the picture's offset, 2 and 3 its width and height.
        short[] rect = resource.seb[e.seb.id].GetBoundingRect(e.seb.frame);
        int x = rect[0] + (int)e.position.x + button.offsetX, y = rect[1] + (int)e.position.y + button.offsetY;
        if (button.isHover) g.PushRenderMode(Graphics.OP_ADD, 255, 255);
        if (button.scale == 100) resource.DrawSeb(g, x, y, e.seb.id, e.seb.frame);
        else resource.DrawScaledSeb(g, x, y, e.seb.id, e.seb.frame, button.scale);
        // Ends the brighter mode before the text, which is drawn the same whether pressed or not.
        if (button.isHover) g.PopRenderMode();
        if (!string.IsNullOrEmpty(button.text))
            g.DrawString(button.text, x + rect[2] / 2 + button.textOffsetX, y + rect[3] / 2 + button.textOffsetY,
                Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        // The touch area is registered in window pixels for dynamic buttons, hence ToTouch. For
        // the others it grows with the button's scale: 40 wide at 150 gives 60.
        if (button.dynamic) GameView.AddTouchDelay(g, button.id, ToTouch(x), ToTouch(y), resource.seb[e.seb.id], e.seb.frame, button.value, opt: null);
        else GameView.AddTouch(g, button.id, x, y, rect[2] * button.scale / 100, rect[3] * button.scale / 100, button.value, opt: null);
    }

    /// <summary>Turns dots of the map's picture into pixels of the window.</summary>
    internal static int ToTouch(int value) => (int)((long)value * apdat_.frmGame.scale_ * (int)view_.GetScaleRatio() / 10000);

    public static void DrawButton(Graphics g, int x, int y, int resId, int sebId, int frame, int value, int anchor, bool dynamic, TouchOption? option) =>
        DrawButton(g, GameView.ID_BUTTON, x, y, resId, sebId, frame, value, anchor, dynamic, option);

    /// <summary>Draws a button that isn't an entity.</summary>
    /// <param name="dynamic">Whether it's drawn with the world, at its zoom.</param>
    public static void DrawButton(Graphics g, int id, int x, int y, int resId, int sebId, int frame, int value, int anchor, bool dynamic = false,
        TouchOption? option = null)
    {
        if (apdat_.GetResourceManager(resId) is not { } resource) return;
        Seb seb = resource.seb[sebId];
        short[] rect = seb.GetBoundingRect(frame);
        // Without a flag, x and y mean the left and top edge; centre goes before right, and middle
        // before bottom. A picture 40 wide, centred at 100, starts at 80.
        if ((anchor & Graphics.ANCHOR_CENTER) != 0) x -= rect[2] / 2;
        else if ((anchor & Graphics.ANCHOR_RIGHT) != 0) x -= rect[2];
        if ((anchor & Graphics.ANCHOR_MIDDLE) != 0) y -= rect[3] / 2;
        else if ((anchor & Graphics.ANCHOR_BOTTOM) != 0) y -= rect[3];
        resource.DrawSeb(g, x, y, sebId, frame);
        if (dynamic) GameView.AddTouchDelay(g, id, ToTouch(x), ToTouch(y), seb, frame, value, option);
        else GameView.AddTouch(g, id, x, y, seb, frame, value, option);
    }

    public static void DrawGameButton(Graphics g, int x, int y, int sebId, int frame, int buttonValue, bool enabled, int[] args,
        bool dynamic = true)
    {
        // The given point is the middle of the button's lower edge.
        const int anchor = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM;
        if (enabled)
        {
            TouchOption option = TouchOption.Create(args).Margin(5, 5, 5, 5);
            apdat_.resGame.DrawTouchButton(g, GameView.ID_BUTTON, x, y, sebId, frame, buttonValue, anchor, dynamic, option, resize: false);
            return;
        }
        // The grey button does nothing, but keeps the touch from what lies behind it.
        g.PushRenderMode(Graphics.OP_REPL, 128, 255);
        // A value of 0 replaces the button's own, so listeners can't take the touch for the real
        // command.
        apdat_.resGame.DrawTouchButton(g, GameView.ID_BUTTON, x, y, sebId, frame, value: 0, anchor, dynamic,
            TouchOption.Create(TouchOption.FLAG_CANCEL_TOUCH), resize: false);
        g.PopRenderMode();
    }

    private void OnTouchEvent(TouchEvent e)
    {
        // A touch that hit no component is of no concern here and isn't sent on.
        if (e.component is not { } touched) return;
        Entity? button = null;
        // The first match wins, so two buttons with the same id and value can't be told apart.
        foreach (Entity candidate in subset_)
            if (candidate.button.id == touched.id && candidate.button.value == touched.value)
            {
                button = candidate;
                break;
            }
        // Any type other than TYPE_ON, a click included, ends the highlight.
        if (button != null) button.button.isHover = e.type == TouchEvent.TYPE_ON;
        // Sent even when no entity was found: BonusButtonSystem, for one, goes by the component's
        // value and ignores the entity.
        world_.Send(EventType.ButtonTouch, e, button);
        if (e.type == TouchEvent.TYPE_CLICK && touched.id == GameView.ID_BUTTON) apdat_.PlaySe(Sounds.SeClickLow);
    }
}
