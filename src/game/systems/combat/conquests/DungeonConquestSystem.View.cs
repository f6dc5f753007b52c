/*
 * Draws one conquest as a small side view, from the state, frame and positions that the updates
 * have left in it. DrawDungeon sets the order: background, members and objects are clipped to the
 * window, the frame covers their edges, and effects, numbers, boss marks and the fade come on top.
 * Positions in the conquest count from the corner (ox, oy) of the background. One-off motions such
 * as blows, falls and the chest's leap follow the conquest's frame, while walking, waiting and
 * spinning follow the shared loopCounter_.
 */
using model.conquest;
using DungeonMonster = model.conquest.MonsterComponent;
using State = model.conquest.DungeonConquest.State;

namespace ecs;

// The window over a cave, in which the party is seen from the side.
public sealed partial class DungeonConquestSystem
{
    private const int TopLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;
    private const int TreasurePose = 184;
    private const int WalkPose = 8;
    private const int WaitPose = 12;
    private const int MembersShown = 2;
    /// <summary>
    /// DrawObjects fades monsters over this width. In a window 100 wide, one at x 94 is unseen, at
    /// 88 it has a light of 127, and from 82 on it is fully drawn.
    /// </summary>
    private const int HalfDozer = 12;
    /// <summary>So much is added above the cave's picture, for tall Dozers.</summary>
    private const int Ceiling = 16, FrameCorner = 12;
    /// <summary>The mark of a boss stands above the frame, where it hides nobody's face.</summary>
    private const int BossMarkAbove = 112;

    private void DrawDungeon(Graphics g, DungeonConquest conquest, int sx, int sy)
    {
        (int ox, int oy) = (sx - 57, sy - 93);
        (int width, int height) = DrawBackground(g, conquest, ox, oy);
        g.PushClip(ox, oy - Ceiling, width, height + Ceiling);
        DrawMembers(g, conquest, ox, oy);
        DrawObjects(g, conquest, ox, oy, width);
        g.PopClip();
        DrawFrame(g, sx - 60, sy - 96);
        conquest.effectList.Draw(g, ox, oy);
        // What is placed by sy from here on moves up by the ceiling's 16. The values ox and oy
        // were taken before and stay as they are, so the floor's label, which uses oy, doesn't
        // move.
        sy -= Ceiling;

        apdat_.resCom.DrawNum(
            g, Language.LT("<0>%", conquest.progressRate), sx - 58, sy - 95, ResCom.DigitsStandard, TopLeft);
        // The depth counts from 0 and the label from 1: a depth of 0 reads B1F.
        if (conquest.isEndlessDungeon)
        {
            g.SetColor(AppData.ColorWhite);
            g.DrawStringBold(
                Language.LT("B<0>F", conquest.travelDepth + 1), sx + width - 61, oy, AppData.ColorBlack,
                Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP);
        }
        foreach (GameObject thing in conquest.dungeonObjectQueue!)
            if (thing.hasMonster && (thing.monster.flag & DungeonMonster.FLAG_BOSS) != 0)
            {
                // A clip of its own, since the mark lies above the one used for the monsters. It
                // still cuts off at the window's sides, so the mark of a boss further ahead isn't
                // seen before its monster comes near.
                g.PushClip(ox, sy - BossMarkAbove, width, height);
                apdat_.resGame.DrawSebAnchor(g, ox + thing.x, sy - BossMarkAbove, ResGame.BossMark, Graphics.ANCHOR_CENTER);
                g.PopClip();
            }
        if (conquest.gotTreasureDataIds!.Count > 0)
        {
            apdat_.resCom.DrawSeb(g, sx - 59, sy - 84, ResCom.ChestMini);
            apdat_.resCom.DrawNum(
                g, conquest.gotTreasureDataIds.Count, sx - 48, sy - 82, ResCom.DigitsSmall, TopLeft);
        }
        if (conquest.state == (int)State.FadeShift)
        {
            // Black grows until frame 20 and fades from there. Step changes the floor at that very
            // frame, when the alpha is 255, so the swap can't be seen. Both use FadeFrames and
            // must stay in time.
            int alpha = conquest.frame < FadeFrames
                ? Graph.Easing(0, 255, FadeFrames, conquest.frame, -100)
                : Graph.Easing(255, 0, FadeFrames, conquest.frame - FadeFrames, -100);
            g.SetColor(0, 0, 0, alpha);
            g.FillRect(sx - 59, sy - 95, width, height + Ceiling);
        }
    }

    /// <summary>The frame's picture isn't as high as the window, so its upper and its lower part are drawn apart.</summary>
    private static void DrawFrame(Graphics g, int x, int y)
    {
        // The two clips meet at y + 12 without overlapping. The upper one shows the picture's rows
        // 0 to 27, the lower one goes on from row 12, so 16 rows appear twice and make up for the
        // missing height.
        g.PushClip(x, y + FrameCorner, WindowWidth, WindowHeight - Ceiling - FrameCorner);
        apdat_.resGame.DrawSeb(g, x, y, ResGame.CaveWindow);
        g.PopClip();
        g.PushClip(x, y - Ceiling, WindowWidth, Ceiling + FrameCorner);
        apdat_.resGame.DrawSeb(g, x, y - Ceiling, ResGame.CaveWindow);
        g.PopClip();
    }

    /// <summary>The background moves on with each step of the party.</summary>
    private static (int Width, int Height) DrawBackground(Graphics g, DungeonConquest conquest, int ox, int oy)
    {
        Seb seb = apdat_.resGame.seb[ResGame.CaveScenery];
        int[] cell = seb.GetSprite(0, conquest.isEndlessDungeon ? 1 : 0)!;
        (int width, int height) = (cell[Seb.SP_W] - 1, cell[Seb.SP_H]);
        // With a width of 100 and a distance of 130 the shift is 30: columns 30 to 99 are drawn
        // first, then columns 0 to 29 to the right of them. A width of 0 must not reach the
        // remainder, which would throw.
        int shift = width == 0 ? conquest.travelDistance : conquest.travelDistance % width;
        Image? image = seb.GetImage(cell[Seb.SP_TEX_ID]);
        // The ceiling has no picture of its own: the scenery's top row, one pixel high, is
        // stretched over it. It isn't shifted along with the rest.
        if (image != null) g.DrawScaledImage(image, ox, oy - Ceiling, width, Ceiling, cell[Seb.SP_U], cell[Seb.SP_V], width, sheight: 1);
        g.DrawImage(image, ox, oy, cell[Seb.SP_U] + shift, cell[Seb.SP_V], width - shift, height);
        if (shift > 0) g.DrawImage(image, ox + width - shift, oy, cell[Seb.SP_U], cell[Seb.SP_V], shift, height);
        return (width, height);
    }

    private static bool IsFighting(DungeonConquest conquest) =>
        (State)conquest.state is State.Battling or State.MemberAttacking or State.EnemyAttacking;

    /// <summary>A defeated fighter flies backwards out of the window, spinning.</summary>
    private int Knock(DungeonConquest conquest, int backwards, ref int x, ref int y)
    {
        // Both ways are timed over 10 frames from the start of the knocked-out state. The caller's
        // x and y are changed, so what it draws later at that position, such as the friend's mark,
        // flies along.
        x += Graph.Easing(0, backwards, 10, conquest.frame, -100);
        y += Graph.Easing(0, -100, 10, conquest.frame, -100);
        return loopCounter_ % Direction.END;
    }

    private void DrawMembers(Graphics g, DungeonConquest conquest, int ox, int oy)
    {
        int index = 0;
        foreach (GameObject member in conquest.memberQueue!)
        {
            // Only the two at the front are drawn; the others move into view as the queue gets
            // shorter.
            if (index == MembersShown) break;
            (int x, int y, int dir) = (ox + member.x, oy + member.y, Direction.RIGHT);
            if (index == 0 && conquest.state == (int)State.MemberKnockedOut && conquest.frame < FallFrames)
                dir = Knock(conquest, -50, ref x, ref y);
            if (member.hasHuman) DrawHuman(g, conquest, member, x, y, dir, index);
            else DrawMonster(g, member, x, y, dir);
            if (index == 0 && IsFighting(conquest)) DrawMeters(g, member, x, y);
            if (member.hasHuman && member.human.entity is { isDestroyed: false, hasOwnerPlayer: true })
                apdat_.resCom.DrawSebAnchor(g, x, y - 45, ResCom.FriendMark, Graphics.ANCHOR_CENTER);
            index++;
        }
    }

    private void DrawObjects(Graphics g, DungeonConquest conquest, int ox, int oy, int width)
    {
        GameObject? head = conquest.dungeonObjectQueue!.Count > 0 ? conquest.dungeonObjectQueue.Peek() : null;
        foreach (GameObject thing in conquest.dungeonObjectQueue)
        {
            (int x, int y, int dir) = (ox + thing.x, oy + thing.y, Direction.DOWN);
            if (thing.hasTreasure)
            {
                // Only the chest being opened leaps: the rise is timed over 5 frames from frame
                // 25, about halfway through the 51 frames of the state.
                int jump = thing == head && conquest.state == (int)State.GettingTreasure ? Graph.Easing(0, -50, 5, conquest.frame - 25, -100) : 0;
                DrawChest(g, thing.treasure.data, x, y + jump);
                continue;
            }
            // Monsters fade in at the edge of the window, so that they don't seem to step out of its frame.
            int light = Math.Clamp((width - thing.x - HalfDozer / 2) * 255 / HalfDozer, 0, 255);
            // Full light replaces the fade here, so a beaten monster stays solid wherever it
            // stood.
            if (thing == head && conquest.state == (int)State.EnemyKnockedOut) (dir, light) = (Knock(conquest, 50, ref x, ref y), 255);
            if (light == 0) continue;
            // The light must not change between this push and the pop below, as both depend on the
            // same test; otherwise the render modes would get out of balance.
            if (light < 255) g.PushRenderMode(Graphics.OP_REPL, light, 255);
            DrawMonster(g, thing, x, y, dir);
            if (light < 255) g.PopRenderMode();
            // The head shows meters during a fight and never a level box. Those behind it show
            // their level once they have fully faded in.
            if (thing == head && IsFighting(conquest)) DrawMeters(g, thing, x, y);
            else if (thing != head && thing.battler.isAlive && light == 255)
                EnemyBaseSystem.DrawLevelBox(g, thing.monster.level, x, y - 3);
        }
    }

    private static void DrawChest(Graphics g, TreasureData data, int x, int y)
    {
        // The flip mode stays set on the Graphics object, so it has to go back to 0 or whatever is
        // drawn next is flipped too.
        g.SetFlipMode(1);
        apdat_.resMaterial.DrawSebImg(g, x, y, ResMaterial.Box, 0, data.img, anchor: TopLeft);
        g.SetFlipMode(0);
    }

    private static void DrawMeters(Graphics g, GameObject fighter, int x, int y)
    {
        Draw(1, 1, fighter.battler.hpRate);
        Draw(2, 4, fighter.battler.mpRate);
        // The same interval as in IsReady, so a full bar means ready: 30 of 120 gives 25. The
        // gauge can pass the interval while an enemy waits for its turn, hence the clamp.
        Draw(3, 3, Math.Clamp(fighter.battler.attackGauge * 100 / GetInterval(fighter), 0, 100));

        void Draw(int dy, int colour, int rate) => apdat_.DrawHorizontalMeter(g, apdat_.resGauge, ResGauge.FighterBars, x - 9, y + dy, rate, colour);
    }

    private void DrawHuman(Graphics g, DungeonConquest conquest, GameObject member, int x, int y, int dir, int index)
    {
        // Only the member at the front opens chests and strikes; the rest fall through to the
        // waiting pose meanwhile. Those two poses take the conquest's frame, so they begin with
        // their state.
        Entity? entity = member.human.entity;
        (int animType, int pose, int frame) = (State)conquest.state switch
        {
            State.GettingTreasure when index == 0 => (0, TreasurePose, conquest.frame),
            State.MemberAttacking when index == 0 => GetAttackPose(entity, conquest.frame),
            State.Advancing or State.FormationToFront => (0, WalkPose, loopCounter_),
            _ => (0, WaitPose, loopCounter_),
        };
        SubForm.DrawHuman(g, entity, x, y, animType, pose, dir, frame);
    }

    private static (int AnimType, int Pose, int Frame) GetAttackPose(Entity? entity, int frame)
    {
        // Without a living entity or equipment the motion is 0, so a pose is still found.
        int motion = entity is { isDestroyed: false, hasEquip: true } ? entity.equip.weapon.motion : 0;
        return (AnimationSet.GetHumanResourceSetType(motion), AnimationSet.GetSebId(AnimationSet.TYPE_HUMAN, motion, 0), frame);
    }

    private void DrawMonster(Graphics g, GameObject thing, int x, int y, int dir) =>
        SubForm.DrawMonsterEx(g, thing.monster.data, x, y, 0, dir, loopCounter_);
}
