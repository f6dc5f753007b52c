namespace ecs;

/// <summary>Marks on the cells of the map for whoever chooses a place.</summary>
public static class CellMark
{
    public const int Outline = 0, Possible = 5, First = 7, Free = 9, Taken = 10;

    public static void Draw(Graphics g, int x, int y, int mark) => AppData.GetInstance().resGame2.DrawSeb(g, x, y, ResGame2.CellMarks, mark);
}
