/*
 * Draws the raid counter at a fixed place of the view, and level plates and marks at the monsters'
 * places on the screen. Draw runs for the counter only while a raid is shown, and DrawDynamic goes
 * through subset_ whenever the system is enabled. Covers, Draw and the touch area use the same
 * box, so they have to change together.
 */
namespace ecs;

// The marks over wild monsters, and how many raiders are left.
public sealed partial class EnemyBaseSystem
{
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, CounterTop = 44;

    public bool NeedsDraw() => enabled_ && showsAttackEnemyNumBox_;

    /// <summary>Whether the count of raiders covers a point of the view.</summary>
    public bool Covers(int x, int y) =>
        NeedsDraw() && apdat_.resGame.seb[ResGame.RaidCounter].GetBoundingRect(0) is var box && x < box[2] && y >= CounterTop && y < CounterTop + box[3];

    public void Draw(Graphics g)
    {
        apdat_.resGame.DrawSeb(g, 0, CounterTop, ResGame.RaidCounter);
        short[] box = apdat_.resGame.seb[ResGame.RaidCounter].GetBoundingRect(0);
        // RaidButton is the value OnButtonTouch looks for when it moves the camera to a raider.
        GameView.AddTouch(g, GameView.ID_BUTTON, 0, CounterTop, box[2], box[3], RaidButton);
        // Raiders without HP stay in attackEnemies_ until their entity is destroyed, so they are
        // left out here.
        int raiders = attackEnemies_.Count(e => Param.GetValue(e, Param.HP) > 0);
        apdat_.resCom.DrawNum(g, raiders, 33, 49, ResCom.DigitsMedium, Graphics.ANCHOR_RIGHT);
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        FriendCampaignSystem campaigns = world_.GetSystem<FriendCampaignSystem>();
        foreach (Entity e in subset_)
        {
            // The screen position below needs a position component.
            if (!e.hasPosition) continue;
            MonsterComponent monster = e.monster;
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            bool isLarge = monster.data.size == MonsterData.SIZE_XL;
            // IsInOffscreen is true for what lies within the picture. The box tested is 40 wide
            // and reaches 75 up from the monster's feet.
            if (e.ai.state is not (MonsterComponent.STATE_BATTLE or MonsterComponent.STATE_NONE or MonsterComponent.STATE_CARRIED
                or MonsterComponent.STATE_IDLE) && apdat_.IsInOffscreen(pos.x - 20, pos.y - 75, 40, 75))
                DrawLevelBox(g, monster.level, pos.x, pos.y + 2);
            // A boss that has lost has no mark any more: it blinks and goes.
            if (monster.isBoss && !e.hasModifyAnimation) DrawMark(g, ResGame.BossMark, pos.x, pos.y - (isLarge ? 150 : 60) + frame2_ / 10 % 2);
            if (campaigns.IsCampaignTargetMonster(monster.dataId))
                DrawMark(g, ResGame.CampaignTarget, pos.x, pos.y - (isLarge ? 80 : 35));
        }
    }

    /// <summary>
    /// The point is the middle of the sprite, so half its width and height are taken off to test
    /// whether it is in the picture.
    /// </summary>
    private static void DrawMark(Graphics g, int sprite, int x, int y)
    {
        short[] rect = apdat_.resGame.seb[sprite].GetBoundingRect(0);
        if (apdat_.IsInOffscreen(x - rect[2] / 2, y - rect[3] / 2, rect[2], rect[3]))
            apdat_.resGame.DrawSebAnchor(g, x, y, sprite, Center);
    }

    public static void DrawLevelBox(Graphics g, int level, int x, int y)
    {
        // Numbers of three digits would lie over the letters of the first plate.
        int frame = level < 100 ? 0 : 1, width = apdat_.resGame.seb[ResGame.LevelPlate].GetBoundingRect(frame)[2];
        apdat_.resGame.DrawSebAnchor(g, x, y, ResGame.LevelPlate, frame, Graphics.ANCHOR_CENTER);
        // The number ends 2 short of the plate's right edge. A plate 30 wide, centred on x, gives
        // x + 30 - 14 - 2 = x + 14.
        apdat_.resCom.DrawNum(
            g, level, x + width - (width - 1) / 2 - 2, y + 1, ResCom.DigitsClock, Graphics.ANCHOR_RIGHT);
    }
}
