using model.battle;

namespace ecs;

// The grid: each team has five columns, and rows from its front, which faces the other team, to its back. Places are
// numbered row by row; one row ahead of the front the numbers are negative.
public sealed partial class FighterSystem
{
    public const int COLUMN_NUM = 5;

    private const int MinRowOffset = 3;

    /// <summary>The direction from a team's front to its back.</summary>
    public static int GetAligningDirection(int teamId) => teamId == 0 ? Direction.DOWN : Direction.UP;

    public static int GetOpponentTeamId(int teamId) => 1 - teamId;

    public Team GetOpponentTeam(Entity e) => teams_[GetOpponentTeamId(GetTeamId(e))];

    private static int GetTeamId(Entity e) => e.ai.bi[BKI.BATTLE_TEAM_ID];

    private static int GetDirection(Entity e) => GetAligningDirection(GetTeamId(e));

    private static int GetGrid(Entity e) => e.ai.bi[BKI.BATTLE_GRID];

    /// <summary>The row of cells where the rivals' front stands: behind it there's room for all of them.</summary>
    public int GetRowOffset() => Math.Max(RivalTeam.Member.Entities.Length / COLUMN_NUM + 1, MinRowOffset);

    /// <param name="member">Has no effect.</param>
    public static int CalcGrid(int index, Entity member) => index;

    public static int CalcGridRow(int grid) => grid / COLUMN_NUM;

    public static int CalcGridColumn(int grid) => grid % COLUMN_NUM;

    public static Location CalcGridCell(int dir, int rowOffset, int grid) => new(GridToCellXi(grid), GridToCellYi(dir, rowOffset, grid));

    public static int GridToCellXi(int grid) => CalcGridColumn(grid);

    public static int GridToCellYi(int dir, int rowOffset, int grid) => GetFront(dir, rowOffset) + Direction.OFFSETS[dir].y * CalcGridRow(grid);

    public int GridToPositionX(int grid) => CellXiToPositionX(GridToCellXi(grid));

    public int GridToPositionZ(int dir, int rowOffset, int grid) => CellYiToPositionZ(GridToCellYi(dir, rowOffset, grid));

    public int CellXiToPositionX(int xi) => xi * world_.map.stepX;

    public int CellYiToPositionZ(int yi) => yi * world_.map.stepZ;

    public static int CellToGrid(int dir, int rowOffset, int xi, int yi) =>
        xi + COLUMN_NUM * ((yi - GetFront(dir, rowOffset)) / Direction.OFFSETS[dir].y);

    private static int GetFront(int dir, int rowOffset) => rowOffset + (dir == Direction.DOWN ? 1 : 0);

    /// <summary>Whether a place is in its team's front row. The row ahead of the front row counts, too, except in column 0.</summary>
    public static bool IsMostFront(int grid) => CalcGridRow(grid) == 0;

    public static bool IsMostFront(Entity entity) => IsMostFront(GetGrid(entity));

    private void UpdateGrid(Entity e) => e.ai.bi[BKI.BATTLE_GRID] = CellToGrid(GetDirection(e), GetRowOffset(), e.cell.xi, e.cell.yi);
}
