using model.battle;

namespace ecs;

// How the grid is shown: spread out, with room between the two fronts, so that each fighter can be seen. The rules know
// only cells.
public sealed partial class FighterSystem
{
    /// <summary>
    /// How far the places of fighters lie apart in the picture: from one column to the next, from a row to the one behind it, and from one team's front to the
    /// other's. In pixels of the view.
    /// </summary>
    private static readonly (float x, float y) ColumnStep = (17, 14), RowStep = (-30, 3), Gap = (-66, 9);

    /// <summary>
    /// Replaces ColumnStep.y beside the grid, where the fallen lie and fighters come and go. With ColumnStep.y these fighters would be in the sky.
    /// </summary>
    private const float LevelY = 3;

    /// <summary>How far the middle column of the own team's front row is shown from its place on the ground, in pixels of the view.</summary>
    private static readonly (float x, float y) Middle = (-20, -9);

    private const int LungeFrames = 4, LungeX = 14, LungeY = 3;
    private const int BarWidth = 19, BarHeight = 3, BarLift = 38, SmallBarLift = 32, LargeBarLift = 46, HugeBarLift = 140;
    private static readonly int Frame = Graphics.GetColorOfRGB(24, 20, 37), Lost = Graphics.GetColorOfRGB(94, 82, 104),
        OwnLife = Graphics.GetColorOfRGB(99, 214, 87), RivalLife = Graphics.GetColorOfRGB(240, 92, 66);

    /// <summary>In a wide field the fighters stand farther from one another.</summary>
    private static float Spread => BattleForm.IsBand ? 1 : Math.Clamp(GameView.GetInstance().GetGameWidth() / 420f, 1, 1.5f);

    /// <summary>Where on the screen a point of the ground is shown.</summary>
    public Pos ToStage(float x, float z)
    {
        int front = GetRowOffset() + 1, stepX = world_.map.stepX, stepZ = world_.map.stepZ;
        float column = x / stepX, row = z / stepZ - front, gap = Math.Clamp(row, -1, 0);
        // Small teams stand in the middle of their side.
        float middle = GetMiddle(OwnTeam) * (1 + gap) - GetMiddle(RivalTeam) * gap;
        float right = column - middle, level = Math.Min(column, 0);
        float behind = row - gap;
        const int MiddleColumn = COLUMN_NUM / 2;
        // However wide the spread, the middle between the fronts stays where it is, and nobody stands in the sky.
        float spread = Spread;
        float screenX = spread * (ColumnStep.x * right + RowStep.x * behind + Gap.x * (gap + 0.5f)) - Gap.x * 0.5f;
        float screenY = spread * (ColumnStep.y * (right - level + MiddleColumn) + LevelY * level + RowStep.y * behind
            + Gap.y * gap) - ColumnStep.y * MiddleColumn;
        return new Pos(
            (int)MathF.Floor(screenX + Middle.x + MiddleColumn * stepX - front * stepZ),
            (int)MathF.Floor(screenY + Middle.y + (MiddleColumn * stepX + front * stepZ) / 2f));
    }

    /// <summary>The middle of a team's front, in columns.</summary>
    private static float GetMiddle(Team team) => (Math.Clamp(team.Member.Entities.Length, 1, COLUMN_NUM) - 1) / 2f;

    /// <summary>Who strikes with a hand weapon leaps ahead and is back when the blow is done.</summary>
    private static void Lunge(Entity e)
    {
        int frame = GetFrame(e);
        float far = frame <= BlowFrame ? Math.Clamp((frame - BlowFrame + LungeFrames) / (float)LungeFrames, 0, 1)
            : Math.Clamp((AttackFrames - frame) / (float)LungeFrames, 0, 1);
        if (!e.hasModifyAnimation) e.AddModifyAnimation(ModifyAnimationComponent.Type.None, loop: true);
        int ahead = GetTeamId(e) == 0 ? 1 : -1;
        (e.modifyAnimation.x, e.modifyAnimation.y) = (ahead * LungeX * far, -ahead * LungeY * far - 6 * MathF.Sin(far * MathF.PI));
    }

    private static void EndLunge(Entity e)
    {
        if (e is { hasModifyAnimation: true, modifyAnimation.type: ModifyAnimationComponent.Type.None }) e.RemoveModifyAnimation();
    }

    private static int GetBarLift(Entity e) => !e.hasMonster ? BarLift : e.monster.data.size switch
    {
        MonsterData.SIZE_S => SmallBarLift,
        MonsterData.SIZE_M => BarLift,
        MonsterData.SIZE_L => LargeBarLift,
        _ => HugeBarLift,
    };

    /// <summary>What is left of a fighter's life, over the head.</summary>
    private static void DrawLife(Graphics g, Pos pos, Entity e)
    {
        if (!IsStanding(e)) return;
        int x = pos.x - BarWidth / 2, y = Math.Max(pos.y - GetBarLift(e), HighestBar), rate = Param.GetRate(e, Param.HP);
        Fill(Frame, -1, -1, BarWidth + 2, BarHeight + 2);
        Fill(Lost, 0, 0, BarWidth, BarHeight);
        if (rate > 0) Fill(GetTeamId(e) == 0 ? OwnLife : RivalLife, 0, 0, Math.Max(BarWidth * rate / 100, 1), BarHeight);

        void Fill(int colour, int dx, int dy, int width, int height)
        {
            g.SetColor(colour);
            g.FillRect(x + dx, y + dy, width, height);
        }
    }
}
