using model.conquest;
using resource;
using State = model.conquest.DungeonConquest.State;

namespace ecs;

// What is seen of the conquests over the caves.
public sealed partial class DungeonConquestSystem
{
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const int PlateWidth = 58;

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        foreach (DungeonConquest conquest in conquestTable_.Values)
        {
            if (conquest.dungeon is not { isDestroyed: false, hasPosition: true } dungeon) continue;
            Pos pos = AppData.ToScreenPos(dungeon, offsetsByCamera: true);
            var state = (State)conquest.state;
            if (state is State.None or State.WaitingForMember) DrawConquestButton(g, conquest, dungeon, pos);
            if (state == State.None) continue;
            if (state == State.WaitingForMember) ConquestButtons.DrawMembers(g, conquest);
            DrawPlate(g, conquest, pos);
            if (state is >= State.Advancing and <= State.GettingTreasure or State.FadeShift or State.GettingExp)
                TryDrawDungeon(g, conquest, pos);
        }
    }

    private void DrawConquestButton(Graphics g, DungeonConquest conquest, Entity dungeon, Pos pos)
    {
        if (ConquestButtons.AreHidden(world_) || !apdat_.IsInOffscreen(pos.x - 25, pos.y, 50, 46)) return;
        int height = dungeon.hasMapChip ? dungeon.mapChip.data.height : 0;
        buttons_.Draw(
            g, conquest, pos.x, pos.y - height + loopCounter_ / 10 % 2, ButtonIds.Conquest, conquest.state == (int)State.WaitingForMember);
    }

    private static void DrawPlate(Graphics g, DungeonConquest conquest, Pos pos)
    {
        if (!apdat_.IsInOffscreen(pos.x, pos.y - 30, 60, 40)) return;
        apdat_.resGame.DrawSebAnchor(g, pos.x, pos.y + 1, ResGame.ExplainPlate, Center);
        g.SetColor(AppData.ColorWhite);
        g.DrawText(Language.LT("参加 <0>人", conquest.membersNum), pos.x - PlateWidth / 2, pos.y + 1, PlateWidth, Center);
    }

    /// <summary>One view that fails must not take the others with it.</summary>
    private void TryDrawDungeon(Graphics g, DungeonConquest conquest, Pos pos)
    {
        try
        {
            DrawDungeon(g, conquest, pos.x, pos.y);
        }
        catch (Exception error)
        {
            Log.Error("[DungeonConquestSystem] " + conquest, error);
        }
    }
}
