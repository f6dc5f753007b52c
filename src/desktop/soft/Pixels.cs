using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace desktop;

/// <summary>Rows of pixels, eight at a time. A pixel has blue in its lowest and alpha in its highest byte, as windows have it.</summary>
internal static unsafe class Pixels
{
    /// <summary>How many pixels are read and written at once. Memory for as many must lie before and behind each source.</summary>
    public const int Step = 8;

    public const uint Opaque = 0xFF000000;

    private const uint Even = 0x00FF00FF;

    /// <summary>A way to mix pixels with those that they are put on.</summary>
    public interface IWay
    {
        static abstract Vector256<uint> Put(Vector256<uint> pixels, Vector256<uint> ground);
    }

    public readonly struct Copy : IWay
    {
        public static Vector256<uint> Put(Vector256<uint> pixels, Vector256<uint> ground) => pixels;
    }

    public readonly struct Keep : IWay
    {
        public static Vector256<uint> Put(Vector256<uint> pixels, Vector256<uint> ground) => ground;
    }

    public readonly struct Cover : IWay
    {
        public static Vector256<uint> Put(Vector256<uint> pixels, Vector256<uint> ground)
        {
            Vector256<uint> opaque = Vector256.Create(Opaque), alpha = pixels & opaque, isOpaque = Vector256.Equals(alpha, opaque);
            // Most pixels are opaque or clear and needn't be mixed; only light and shadow are anything between.
            return (isOpaque | Vector256.Equals(alpha, Vector256<uint>.Zero)) == Vector256<uint>.AllBitsSet
                ? Vector256.ConditionalSelect(isOpaque, pixels, ground) : Mix(ground, pixels | opaque, GetAlpha(pixels));
        }
    }

    public readonly struct Darken : IWay
    {
        public static Vector256<uint> Put(Vector256<uint> pixels, Vector256<uint> ground) => Mix(ground, Vector256.Create(Opaque), GetAlpha(pixels));
    }

    public readonly struct Add : IWay
    {
        public static Vector256<uint> Put(Vector256<uint> pixels, Vector256<uint> ground) =>
            Vector256.AddSaturate(ground.AsByte(), Multiply(pixels, GetAlpha(pixels)).AsByte()).AsUInt32();
    }

    public readonly struct Subtract : IWay
    {
        public static Vector256<uint> Put(Vector256<uint> pixels, Vector256<uint> ground) =>
            Vector256.SubtractSaturate(ground.AsByte(), Multiply(pixels, GetAlpha(pixels)).AsByte()).AsUInt32();
    }

    /// <summary>Subtracts the colours, and lowers the alpha of the pixels below as well.</summary>
    public readonly struct SubtractAndCover : IWay
    {
        public static Vector256<uint> Put(Vector256<uint> pixels, Vector256<uint> ground)
        {
            Vector256<uint> alpha = GetAlpha(pixels);
            Vector256<uint> left = Vector256.SubtractSaturate(Multiply(ground, ~alpha).AsByte(), alpha.AsByte()).AsUInt32();
            return Vector256.ConditionalSelect(Vector256.Create(Opaque), left, Subtract.Put(pixels, ground));
        }
    }

    /// <summary>Pixels in memory: the first one, and how many lie from one row to the next. With a stride of 0 the same row comes again and again.</summary>
    public readonly struct Rows(uint* first, int stride)
    {
        public readonly uint* First = first;
        public readonly int Stride = stride;
    }

    /// <summary>Puts a rectangle on another. Nothing is written from <paramref name="end"/> on, where the ground's memory ends.</summary>
    public static void Put<T>(Rows pixels, Rows ground, int width, int height, uint* end) where T : IWay
    {
        uint* from = pixels.First, to = ground.First;
        int whole = width & -Step, rest = width - whole;
        for (int y = 0; y < height; y++, from += pixels.Stride, to += ground.Stride)
        {
            for (int x = 0; x < whole; x += Step)
            {
                var next = Vector256.Load(from + x);
                // Fully transparent pixels change nothing, and most pictures have many of them.
                if (typeof(T) == typeof(Copy) || (next & Vector256.Create(Opaque)) != Vector256<uint>.Zero) T.Put(next, Vector256.Load(to + x)).Store(to + x);
            }
            if (rest == 0) continue;
            int last = whole - (int)Math.Max(0, to + whole + Step - end);
            var old = Vector256.Load(to + last);
            var isMeant = Vector256.LessThan(Vector256<uint>.Indices - Vector256.Create((uint)(whole - last)), Vector256.Create((uint)rest));
            Vector256.ConditionalSelect(isMeant, T.Put(Vector256.Load(from + last), old), old).Store(to + last);
        }
    }

    /// <summary>Copies a row past the caches, which a whole window would fill for nothing.</summary>
    public static void Stream(uint* pixels, uint* ground, int count)
    {
        for (; count > 0 && ((nint)ground & 31) != 0; count--) *ground++ = *pixels++;
        for (; count >= Step; count -= Step, pixels += Step, ground += Step) Vector256.Load(pixels).StoreAlignedNonTemporal(ground);
        for (; count > 0; count--) *ground++ = *pixels++;
    }

    /// <summary>Tints pixels, then multiplies them by these colours.</summary>
    public static void Shade(uint* pixels, uint* colors, uint* to, int count, uint tint, float ratio)
    {
        Vector256<uint> towards = Vector256.Create(tint | Opaque), share = Vector256.Create((uint)(ratio * 255 + 0.5f) * 0x01010101);
        for (int i = 0; i < count; i += Step)
        {
            var p = Vector256.Load(pixels + i);
            if (ratio > 0) p = Mix(p, Multiply(towards, GetAlpha(p)), share);
            Multiply(p, Vector256.Load(colors + i)).Store(to + i);
        }
    }

    /// <summary>Shares of a mix: all of it, and half of it.</summary>
    public const uint Whole = 256, Half = Whole / 2;

    /// <summary>Puts the share of a mix into both halves of a number, as <see cref="Pick(uint*, int*, uint*, uint*, int, bool)"/> needs it.</summary>
    public static uint Spread(uint share) => share * 0x00010001;

    /// <summary>Mixes two rows into a third. The share is that of row b, from 0 to <see cref="Whole"/>.</summary>
    public static void Mix(uint* a, uint* b, uint* to, int count, uint share)
    {
        var shares = Vector256.Create(Spread(share));
        for (int i = 0; i < count; i += Step) Share(Vector256.Load(a + i), Vector256.Load(b + i), shares).Store(to + i);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> Share(Vector256<uint> a, Vector256<uint> b, Vector256<uint> shares)
    {
        Vector256<ushort> even = Vector256.Create(Even).AsUInt16(), times = shares.AsUInt16(), from = a.AsUInt16(), to = b.AsUInt16();
        Vector256<ushort> low = from & even, high = from >> 8;
        // A difference below zero comes right again, as the sum always fits into 16 bits.
        low = (low << 8) + ((to & even) - low) * times >> 8;
        high = (from & ~even) + ((to >> 8) - high) * times & ~even;
        return (low | high).AsUInt32();
    }

    /// <summary>
    /// Makes a row from the pixels at these places. With <paramref name="areNear"/> it's quicker, but then every eight places in a row must lie within eight
    /// pixels.
    /// </summary>
    public static void Pick(uint* pixels, int* places, uint* to, int count, bool areNear)
    {
        for (int i = 0; i < count; i += Step) Pick(pixels, places + i, areNear).Store(to + i);
    }

    /// <summary>Makes a row from the pixels at these places, each mixed with a share of its right neighbour.</summary>
    public static void Pick(uint* pixels, int* places, uint* shares, uint* to, int count, bool areNear)
    {
        for (int i = 0; i < count; i += Step)
            Share(Pick(pixels, places + i, areNear), Pick(pixels + 1, places + i, areNear), Vector256.Load(shares + i)).Store(to + i);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> Pick(uint* pixels, int* at, bool areNear)
    {
        if (!areNear)
            return Vector256.Create(pixels[at[0]], pixels[at[1]], pixels[at[2]], pixels[at[3]], pixels[at[4]], pixels[at[5]], pixels[at[6]], pixels[at[7]]);
        int first = Math.Min(at[0], at[Step - 1]);
        return Vector256.Shuffle(Vector256.Load(pixels + first), (Vector256.Load(at) - Vector256.Create(first)).AsUInt32());
    }

    /// <summary>Changes between red first and blue first.</summary>
    public static void Turn(ReadOnlySpan<uint> from, Span<uint> to)
    {
        for (int i = 0; i < from.Length; i++) to[i] = Turn(from[i]);
    }

    public static uint Turn(uint pixel) => pixel & ~Even | uint.RotateLeft(pixel & Even, 16);

    public static uint Mix(uint a, uint b, uint share) => Mix(Vector256.Create(a), Vector256.Create(b), Vector256.Create(share * 0x01010101)).ToScalar();

    /// <summary>Mixes each channel by itself: a ratio of 0 gives a, one of 255 gives b.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector256<uint> Mix(Vector256<uint> a, Vector256<uint> b, Vector256<uint> ratio)
    {
        Vector256<uint> even = Vector256.Create(Even), rest = ~ratio;
        return MixHalf(a & even, b & even, ratio & even, rest & even) | MixHalf(a >> 8 & even, b >> 8 & even, ratio >> 8 & even, rest >> 8 & even) << 8;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> MixHalf(Vector256<uint> a, Vector256<uint> b, Vector256<uint> ratio, Vector256<uint> rest) =>
        Divide(a.AsUInt16() * rest.AsUInt16() + b.AsUInt16() * ratio.AsUInt16());

    /// <summary>Multiplies each channel by itself, where 255 stands for one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> Multiply(Vector256<uint> a, Vector256<uint> b)
    {
        var even = Vector256.Create(Even);
        return Divide((a & even).AsUInt16() * (b & even).AsUInt16()) | Divide((a >> 8 & even).AsUInt16() * (b >> 8 & even).AsUInt16()) << 8;
    }

    /// <summary>Divides by 255, rounded.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> Divide(Vector256<ushort> product)
    {
        product += Vector256.Create((ushort)128);
        return ((product + (product >> 8)) >> 8).AsUInt32();
    }

    /// <summary>The alpha of each pixel, in all four of its channels.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> GetAlpha(Vector256<uint> pixels) => Vector256.Shuffle(pixels.AsByte(), Vector256.Create(
        (byte)3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15, 19, 19, 19, 19, 23, 23, 23, 23, 27, 27, 27, 27, 31, 31, 31, 31)).AsUInt32();
}
