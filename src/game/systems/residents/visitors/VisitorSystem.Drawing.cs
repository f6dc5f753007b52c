/*
 * Draws the ships, then the call buttons over ports that can take one, then the marks over
 * visitors. Ships and ports are only read here; Update moves them on and also advances frame_,
 * which drives the swaying and bobbing. Each button carries the id of its port, and OnButtonTouch
 * takes it out again to find the port.
 */
using game;
using lumet.tarn.m3d4.util3d;

namespace ecs;

// Ships at the ports, the buttons that call them, and the marks over visitors.
public sealed partial class VisitorSystem
{
    private static readonly int[] TimerColors = [Graphics.GetColorOfRGB(185, 144, 15), Graphics.GetColorOfRGB(244, 196, 41)];
    private const int TouchMargin = 5;

    /// <summary>
    /// Kept to avoid a new matrix per frame; its values are set anew for each ship.
    /// </summary>
    private readonly Matrix swaying_ = new();

    public void DrawDynamic(Graphics g)
    {
        foreach (Ship ship in ships_) DrawShip(g, ship);
        foreach (Entity port in ports_)
            if (CanCallShip(port)) DrawPortButton(g, port);
        foreach (Entity visitor in subset_.Span) DrawVisitorMark(g, visitor);
    }

    private void DrawShip(Graphics g, Ship ship)
    {
        ResourceManager? vehicles = apdat_.GetResourceManager(AppData.RSRES_VEHICLE);
        Pos pos = AppData.ToScreenPos(world_, ship.X, ship.Y, ship.Z);
        // The rectangle is relative to the ship's screen position. Without the picture, or out of
        // view, the ship and its timer are skipped.
        if (vehicles == null || vehicles.seb[ResVehicle.Ship].GetBoundingRect(0) is not { } rect
            || !apdat_.IsInOffscreen(pos.x + rect[0], pos.y + rect[1], rect[2], rect[3]))
            return;
        Entity? port = GetPort(ship);
        bool isMoving = ship.State != SHIP_STATE_STAY;
        if (isMoving)
        {
            // Fades in from 0 to 255 on arrival and back on departure. The two weights add up to
            // 255, so the ship blends with the background. The mode must be popped under the same
            // condition below.
            int alpha = ship.State == SHIP_STATE_ARRIVAL
                ? Graph.Easing(0, 255, MovingFrames, ship.Frame, 80)
                : Graph.Easing(255, 0, MovingFrames, ship.Frame, 80);
            g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        }
        // An airship floats by at most 2.7 pixels, cut to whole ones: from -2 to 2.
        if (IsAirDepot(port))
            vehicles.DrawSeb(g, pos.x, pos.y + (int)(FastMath.Sin(5 * frame_) * 0.9f * 3), ResVehicle.Airship);
        else if (port.IsAlive())
        {
            // Slants the picture by a slope that swings with the frame, so that the ship rocks.
            // The matrix is popped before the timer is drawn, or the timer would lean too.
            swaying_.SetValues([1, FastMath.Tan(2 * FastMath.Cos(2 * frame_)), 0, 0, 1, 0, 0, 0, 1]);
            g.PushMatrix(swaying_);
            vehicles.DrawSeb(g, pos.x, pos.y, ResVehicle.Ship);
            g.PopMatrix();
        }
        if (isMoving) g.PopRenderMode();
        else if (IsAirDepot(port)) DrawStayTimer(g, ship, pos.x - 20, pos.y - 118);
        else DrawStayTimer(g, ship, pos.x + 22, pos.y - 78);
    }

    private static void DrawStayTimer(Graphics g, Ship ship, int x, int y)
    {
        Lib.FillBox(g, x, y, 40, 24, TimerColors);
        g.PushFont(8);
        g.SetColor(AppData.ColorBlack);
        g.DrawString(Language.LT("滞在", ""), x + 20, y + 3, Graphics.ANCHOR_CENTER);
        g.PopFont();
        // Whole seconds, rounded down: 1999 milliseconds show as 1.
        apdat_.resCom.DrawNum(
            g, Lib.TimeToString((int)(ship.RemainingStayTimeMillis / 1000)), x + 23, y + 14, ResCom.DigitsClock, Graphics.ANCHOR_CENTER, layer: -1);
    }

    private bool CanCallShip(Entity port) =>
        port.IsAlive() && !IsShipStayingAtPort(port) && !port.facility.isIndependence
        && !port.facility.Check(FacilityComponent.FLAG_LOCK) && !port.facility.isUpgrading;

    private void DrawPortButton(Graphics g, Entity port)
    {
        Pos pos = AppData.ToScreenPos(port, offsetsByCamera: true);
        if (!apdat_.IsInOffscreen(pos.x - 25, pos.y - 20, 50, 46)) return;
        // Changes between 0 and 1 every ten frames; the cost above the button uses it too, so both
        // move together.
        int bob = frame_ / 10 % 2;
        // The 64-bit id is split into its upper and lower half, at places 4 and 5, where
        // OnButtonTouch joins them.
        TouchOption option = TouchOption.Create([AppData.RSRES_GAME, ResGame.CallShip, 0, 0, (int)(port.id >> 32), (int)port.id])
            .Margin(TouchMargin, TouchMargin, TouchMargin, TouchMargin);
        apdat_.resGame.DrawTouchButton(
            g, ButtonId, pos.x, pos.y - 20 + bob, ResGame.CallShip, 0, ButtonValue, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM, dynamic: true, option,
            resize: false);
        FacilityData data = port.facility.data;
        SubForm.DrawPointCost(
            g, pos.x, pos.y - 73 + bob, data.workCostType, data.GetWorkCost(port.facility.limitLevel), Graphics.ANCHOR_CENTER,
            town: port.facility.belongTown);
    }

    private void DrawVisitorMark(Graphics g, Entity visitor)
    {
        Pos pos = AppData.ToScreenPos(visitor, offsetsByCamera: true);
        // Wanderers are marked all the time, others only while they are looked at.
        if (visitor.human.job.isWanderer || MapSigns.IsLookedAt(pos.x, pos.y))
            apdat_.resGame.DrawSebAnchor(g, pos.x, pos.y - 35, ResGame.VisitorMark, Graphics.ANCHOR_CENTER);
    }
}
