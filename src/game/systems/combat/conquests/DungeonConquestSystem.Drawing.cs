using model.conquest;
using resource;
using State = model.conquest.DungeonConquest.State;

namespace ecs;

// What is seen of the conquests over the caves.
public sealed partial class DungeonConquestSystem
{
    /// <summary>How far the window's lower edge is above the cave's foot.</summary>
    private const int WindowAbove = 32, WindowWidth = 120, WindowHeight = 64 + Ceiling;

    [NotSerialized] private DungeonConquest? enlarged_;
    [NotSerialized] private readonly List<(int X, int Y, int Width, int Height)> windows_ = [];

    /// <summary>The windows over the caves, in which the player watches fights.</summary>
    internal IReadOnlyList<(int X, int Y, int Width, int Height)> Windows => windows_;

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
            if (state == State.WaitingForMember)
            {
                ConquestButtons.DrawMembers(g, conquest);
                ConquestButtons.DrawGathering(g, conquest, pos);
            }
            else ConquestButtons.DrawPlate(g, Language.LT("参加 <0>人", conquest.membersNum), pos.x, pos.y);
        }
    }

    public bool NeedsDraw() => enabled_ && apdat_.IsTopForm(AppData.FORMID_GAME) && !apdat_.frmGame.IsCaptureState();

    /// <summary>
    /// Draws the windows over the caves, and the two buttons that start or cancel a conquest: over the map's marks, and in the same size at every zoom.
    /// </summary>
    public void Draw(Graphics g)
    {
        windows_.Clear();
        foreach (DungeonConquest conquest in conquestTable_.Values)
        {
            if (conquest.dungeon is not { isDestroyed: false, hasPosition: true } dungeon) continue;
            Pos pos = AppData.ToScreenPos(dungeon, offsetsByCamera: true);
            var state = (State)conquest.state;
            if (state == State.WaitingForMember && !ConquestButtons.AreHidden(world_)) buttons_.DrawChoices(g, conquest, pos.x, GetButtonY(dungeon, pos));
            if (HasWindow(conquest))
                TryDrawDungeon(g, conquest, pos);
        }
    }

    private static bool HasWindow(DungeonConquest conquest) =>
        (State)conquest.state is >= State.Advancing and <= State.GettingTreasure or State.FadeShift or State.GettingExp;

    /// <summary>A touch makes the window large, so that more can be seen, and small again.</summary>
    private void DrawWindow(Graphics g, DungeonConquest conquest, Pos foot)
    {
        if (!LumetMath.CheckHitRect(foot.x - WindowWidth / 2, foot.y - WindowHeight, WindowWidth, WindowHeight, 0, 0, GameForm.VIEW_W, GameForm.VIEW_H)) return;
        g.StandOnGround(foot.x, foot.y);
        int scale = conquest == enlarged_ ? 2 : 1, width = scale * WindowWidth, height = scale * WindowHeight;
        if (scale > 1)
        {
            // The enlarged window stays on the screen as a whole.
            int right = Math.Max(GameForm.VIEW_W - width / 2, width / 2);
            foot = new Pos(Math.Clamp(foot.x, width / 2, right), Math.Max(foot.y, height));
            g.StandOnGround(foot.x, foot.y, (width / 2, height, right, float.MaxValue));
            g.PushMatrixOfPlace(Matrix.ScaleTemporary(scale, scale, foot.x, foot.y));
        }
        DrawDungeon(g, conquest, foot.x, foot.y + WindowAbove);
        if (scale > 1) g.PopMatrixOfPlace();
        windows_.Add((foot.x - width / 2, foot.y - height, width, height));
        buttons_.AddTouch(g, conquest, foot.x - width / 2, foot.y - height, width, height, ButtonIds.Conquest);
    }

    private void DrawConquestButton(Graphics g, DungeonConquest conquest, Entity dungeon, Pos pos)
    {
        if (!ConquestButtons.AreHidden(world_)) buttons_.Draw(g, conquest, pos.x, GetButtonY(dungeon, pos), ButtonIds.Conquest);
    }

    private int GetButtonY(Entity dungeon, Pos pos) => pos.y - ConquestButtons.GetHeight(dungeon) + loopCounter_ / 10 % 2;

    /// <summary>If the window of one cave can't be drawn, the others still are.</summary>
    private void TryDrawDungeon(Graphics g, DungeonConquest conquest, Pos pos)
    {
        try
        {
            DrawWindow(g, conquest, AppData.ToViewPos(pos.x, pos.y - WindowAbove));
        }
        catch (Exception error)
        {
            Log.Error("[DungeonConquestSystem] " + conquest, error);
        }
    }
}
