/*
 * Tests, sets and clears bits by mask, and packs two narrow integers into one of double width or
 * cuts it back, with the high half first both ways. Split writes into one static array per element
 * type and returns that same array, so the next call of the same overload overwrites the earlier
 * result, on whatever thread it runs.
 */
namespace lumet.tarn.util;

/// <summary>Flags, and numbers joined from two halves or split into them. The arrays that <c>Split</c> answers are shared: copy what you keep.</summary>
public static class BitUtil
{
    private static readonly sbyte[] split_tmpB = new sbyte[2];
    private static readonly short[] split_tmpS = new short[2];
    private static readonly int[] split_tmpI = new int[2];

    /// <summary>
    /// The ushort cast keeps a negative low half from spreading its sign over the high one: high 1
    /// and low -1 give 0x0001FFFF, not -1.
    /// </summary>
    public static int Join(short high, short low) => high << 16 | (ushort)low;
    public static long Join(int high, int low) => (long)high << 32 | (uint)low;

    // Offered, but not used by this game.

    public static bool Check(long v, long bit) => (v & bit) != 0;
    public static bool Check(int v, int bit) => (v & bit) != 0;
    /// <summary>
    /// Needs the whole mask, where Check is content with one bit: v = 4 with mask 6 passes Check
    /// but fails here. A mask of 0 fails Check and passes here.
    /// </summary>
    public static bool CheckAll(long v, long bit) => (v & bit) == bit;
    public static bool CheckAll(int v, int bit) => (v & bit) == bit;

    public static long On(long v, long bit) => v | bit;
    public static int On(int v, int bit) => v | bit;
    public static int On(byte v, byte bit) => v | bit;
    /// <summary>
    /// Both operands widen to int with their sign, so -128 with bit 1 gives -127, not 129.
    /// </summary>
    public static int On(sbyte v, sbyte bit) => v | bit;
    public static short On(short v, short bit) => (short)((ushort)v | (ushort)bit);

    public static long Off(long v, long bit) => v & ~bit;
    public static int Off(int v, int bit) => v & ~bit;
    public static byte Off(byte v, byte bit) => (byte)(v & ~bit);
    public static sbyte Off(sbyte v, sbyte bit) => (sbyte)(v & ~bit);
    public static short Off(short v, short bit) => (short)(v & ~bit);

    public static short Join(byte high, byte low) => (short)(high << 8 | low);
    public static short Join(sbyte high, sbyte low) => (short)(high << 8 | (byte)low);

    /// <summary>
    /// 0x12FF gives 0x12 and -1; Join of two sbytes restores it.
    /// </summary>
    public static sbyte[] Split(short value)
    {
        (split_tmpB[0], split_tmpB[1]) = ((sbyte)(value >> 8), (sbyte)value);
        return split_tmpB;
    }

    public static short[] Split(int value)
    {
        (split_tmpS[0], split_tmpS[1]) = ((short)(value >> 16), (short)value);
        return split_tmpS;
    }

    public static int[] Split(long value)
    {
        (split_tmpI[0], split_tmpI[1]) = ((int)(value >> 32), (int)value);
        return split_tmpI;
    }
}
