namespace ecs;

// The explorer's reach around the cursor, what it costs to send the explorer there, and the buttons for that.
public sealed partial class DispatchAreaSelectSystem
{
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const int SurveyFrame = 6;
    private const int PanelHeight = 66, BelowButton = 74, BesideGoal = 64;
    private const int LabelWidth = 150, LabelHeight = 24;

    public bool NeedsDraw() => enabled_ && !skipDraw_;

    public void Draw(Graphics g)
    {
        if (!explorer_.IsAlive()) return;
        Pos pos = GetCursorPos();
        int x = pos.x * apdat_.frmGame.scale_ / 100, y = pos.y * apdat_.frmGame.scale_ / 100, step = world_.map.stepZ;
        int lifted = ChipPlaceSystem.KeepAboveBars(world_, x, y);
        // At the lower edge the button stands beside the goal, and not on it.
        if (y - lifted > step / 2) x += x < view_.GetGameWidth() / 2 ? BesideGoal : -BesideGoal;
        y = lifted;
        bool canSend = CheckDispatch(isSurvey: false, showToast: false);
        ChipPlaceSystem.StandOnGround(g, world_, x, y, side: int.MinValue);
        if (canSend)
        {
            apdat_.resGame.DrawSeb(g, x - 32, y + step / 2 + 12, ResGame.StaminaMini);
            int cost = PartyCost;
            apdat_.resCom.DrawNum(
                g, cost, x + 28, y + step / 2 + 21, apdat_.CheckStamina(cost) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed,
                Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_MIDDLE);
            bool hasSurvey = canSurvey_ && !isChangeLocation_;
            ChipPlaceSystem.DrawTick(g, hasSurvey ? x - 24 : x, y + 20 + step, available: true, "Send");
            if (hasSurvey) ChipPlaceSystem.DrawToolButton(g, x + 12, y + 20 + step, SurveyFrame, GameView.KEYID_USER1);
        }
        g.LeaveGround();
        SubForm.DrawAssistPopup(
            g, frame_, !canSend ? Language.LT(GetObstacle())
                : Party.Length is > 1 and var count ? Language.LT(IsMinded() ? "Where shall the <0> of them go?<br>You mind the town."
                    : "Where shall the <0> of them go?", count)
                : Language.LT("<0>さんを派遣\n場所を選んで下さい", explorer_.human.name));
    }

    /// <summary>Whether the ruler is at home in the explorer's town, and so minds the town while the party is away.</summary>
    private bool IsMinded() => !isChangeLocation_ && RealmSystem.GetKing(world_) is { isDestroyed: false, resident: { } ruler } king
        && ruler.town == explorer_!.resident?.town && !king.human.Check(HumanComponent.FLAG_DISPATCH);

    private Pos GetCursorPos() => ToPos(cursorLocation.x, cursorLocation.y);

    private Pos ToPos(int xi, int yi) => AppData.ToScreenPos(world_, xi * world_.map.stepX, 0, yi * world_.map.stepZ);

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        if (!explorer_.IsAlive() || explorer_.resident?.town is not { isDestroyed: false } town) return;
        bool canSend = CheckDispatch(isSurvey: false, showToast: false);
        foreach (Vector2D<int>[] cell in CellUtil.GetRange(cursorLocation.x, cursorLocation.y, GetDispatchRange(explorer_) + 1, includeCenter: true))
        {
            if (!IsExplorableChip(world_, cell[0].x, cell[0].y)) continue;
            Pos place = ToPos(cell[0].x, cell[0].y);
            if (canSend)
                apdat_.resGame2.DrawSeb(g, place.x, place.y, ResGame2.ReachTiles, Math.Min(Math.Abs(cell[1].x) + Math.Abs(cell[1].y), 2));
            else CellMark.Draw(g, place.x, place.y, CellMark.Taken);
        }
        Pos hall = AppData.ToScreenPos(town.town.townhall, offsetsByCamera: true), cursor = GetCursorPos();
        ChipPlaceSystem.DrawBallLine(g, hall.x, hall.y, cursor.x, cursor.y, 0, 0, canSend ? 0 : 2, ballsNum: 0, loopCounter: frame_, ballsNumRate: 100,
            fades: true);
        DrawPlace(g, cursor);
    }

    /// <summary>Whether the box that names the goal would cover a label of the map whose middle is at (x, y).</summary>
    internal bool Hides(int x, int y)
    {
        if (!enabled || !explorer_.IsAlive() || apdat_.resGame2.GetImage(ResGame2.Images.TargetBox) is not { } box) return false;
        Pos cursor = GetCursorPos();
        return Math.Abs(x - cursor.x) < (box.GetWidth() + LabelWidth) / 2
            && Math.Abs(y - GetBoxTop(cursor) - box.GetHeight() / 2) < (box.GetHeight() + LabelHeight) / 2;
    }

    /// <summary>
    /// The upper edge of the box that names the goal. The box lies above the goal. Near the top of the screen, where the realm's values would cover the box,
    /// the box lies below the goal.
    /// </summary>
    private int GetBoxTop(Pos cursor)
    {
        int scale = apdat_.frmGame.scale_, x = cursor.x * scale / 100, y = cursor.y * scale / 100;
        int lift = (y - ChipPlaceSystem.KeepAboveBars(world_, x, y)) * 100 / scale;
        return (cursor.y - 60) * scale / 100 < PanelHeight ? cursor.y + BelowButton * 100 / scale : cursor.y - 60 - lift;
    }

    /// <summary>What the place is, and how dangerous.</summary>
    private void DrawPlace(Graphics g, Pos cursor)
    {
        if (apdat_.resGame2.GetImage(ResGame2.Images.TargetBox) is not { } box) return;
        int top = GetBoxTop(cursor), middle = top + box.GetHeight() / 2;
        g.DrawImage(box, cursor.x - box.GetWidth() / 2, top);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(Language.LT("派遣先"), cursor.x, middle - 6, Center);
        if (world_.GetSystem<AreaSystem>().GetArea(cursorLocation.x, cursorLocation.y) is { } area && area.area.state != AreaData.STATE_UNPLAYABLE)
            g.DrawString(Language.LT("Lv.<0>", area.area.data.level.ToString()), cursor.x, middle + 6, Center);
    }
}
