namespace lfw.bsp;

/// <summary>Cells from one corner to the other, both included.</summary>
public readonly record struct BspRange(int X1, int Y1, int X2, int Y2)
{
    internal bool Contains(int x, int y) => x >= X1 && x <= X2 && y >= Y1 && y <= Y2;
}
