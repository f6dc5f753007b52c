/*
 * Holds a mutable pair of ints; unlike Location it defines no == operator.
 */
namespace lumet.tarn.math;

public struct Pos(int x, int y)
{
    public int x = x;
    public int y = y;
}
