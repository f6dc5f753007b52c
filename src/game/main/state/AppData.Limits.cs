namespace main;

// Clamps, digits and comparisons.
public sealed partial class AppData
{
    /// <summary>What <c>Comp</c> can ask of its second number: is it more than the first, at least as much, at most as much, less, equal, not equal?</summary>
    public const int COMP_OVER_UP = 0, COMP_OVER = 1, COMP_UNDER = 2, COMP_LESS = 3, COMP_EQUAL = 4, COMP_NOT_EQUAL = 5;

    public const int ERR_NUM = int.MinValue;

    public static int ClampMin(int val, int min) => val < min ? min : val;
    public static int ClampMax(int val, int max) => val > max ? max : val;

    // When the lower limit is above the upper one, the lower one counts.

    public static int Clamp(int val, int min, int max) => ClampMin(ClampMax(val, max), min);
}
