namespace main;

// Clamps, digits and comparisons.
public sealed partial class AppData
{
    /// <summary>Comparisons of this class. Event scripts have others.</summary>
    public const int COMP_OVER_UP = 0, COMP_OVER = 1, COMP_UNDER = 2, COMP_LESS = 3, COMP_EQUAL = 4, COMP_NOT_EQUAL = 5;

    public const int ERR_NUM = int.MinValue;

    public static int ClampMin(int val, int min) => val < min ? min : val;
    public static float ClampMin(float val, float min) => val < min ? min : val;
    public static long ClampMin(long val, long min) => val < min ? min : val;
    public static int ClampMax(int val, int max) => val > max ? max : val;
    public static long ClampMax(long val, long max) => val > max ? max : val;

    // When the limits are crossed, the lower one counts.

    public static int Clamp(int val, int min, int max) => ClampMin(ClampMax(val, max), min);
    public static long Clamp(long val, long min, long max) => ClampMin(ClampMax(val, max), min);
    public static float Clamp(float val, float min, float max) => ClampMin(val > max ? max : val, min);

    public static string YEN(long value) => YEN(value, true);
    public static string YEN(long value, bool comma) => YEN(Language.LT("円"), value, comma);

    public static string YEN(string text, long value, bool comma)
    {
        string number = Unit(value, comma);
        return text == "\\" ? text + number : number + text;
    }

    /// <summary>With blanks in front, so that the digits end in one column. A minus sign doesn't count.</summary>
    public static string GetRightAlingNumString(int num, int columnMax) => new string(' ', Math.Max(columnMax - GetFig(num), 0)) + num;

    /// <summary>How many digits a number has.</summary>
    public static int GetFig(long value)
    {
        int fig = 1;
        while ((value /= 10) != 0) fig++;
        return fig;
    }

    /// <summary>A digit, counted from the right.</summary>
    public static int GetFigNumber(int value, int fig) => value / LumetMath.Pow(10, fig - 1) % 10;
    public static int GetFigNumber(long value, int fig) => (int)(value / LumetMath.Pow(10, fig - 1) % 10);

    public static double Log10(float value) => Math.Log10(value);

    /// <summary>In whole numbers of 32 bits, which wrap.</summary>
    public static double Pow(int x, int y) => LumetMath.Pow(x, y);

    public static bool Comp(long num1, int sign, long num2) => sign switch
    {
        COMP_OVER_UP => num1 < num2,
        COMP_OVER => num1 <= num2,
        COMP_UNDER => num1 >= num2,
        COMP_LESS => num1 > num2,
        COMP_EQUAL => num1 == num2,
        COMP_NOT_EQUAL => num1 != num2,
        _ => false,
    };

    public static void ArrayChange(int[] list, int index1, int index2) => (list[index1], list[index2]) = (list[index2], list[index1]);
    public static void ArrayInit(int[] list, int value) => Array.Fill(list, value);
    public static string LT(string text) => Language.TranslateText(text, true);

    // These only take their argument, without a translation.
    public static string LT(string text, long arg) => StringUtil.Replace(text, arg.ToString());
    public static string LT(string text, string arg) => StringUtil.Replace(text, arg);
}
