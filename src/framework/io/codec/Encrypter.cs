using System.Numerics;
using System.Runtime.InteropServices;

namespace lumet.tarn.util;

/// <summary>The cipher of records and data files: a key that repeats. It keeps curious players out, not more.</summary>
public static class Encrypter
{
    private static byte[] key_ = [0];
    private static byte[]? storedKey_;
    private static readonly Stack<byte[]> keyStack_ = new();

    public static void SetEncryptionKey(byte[] key)
    {
        key_ = key;
        keyStack_.Clear();
    }

    public static void PushEncryptionKey(byte[] key)
    {
        keyStack_.Push(key_);
        key_ = key;
    }

    public static void SetEncryptionKey(sbyte[] key) => SetEncryptionKey(ToBytes(key));
    public static void PushEncryptionKey(sbyte[] key) => PushEncryptionKey(ToBytes(key));

    private static byte[] ToBytes(sbyte[] key) => MemoryMarshal.AsBytes(key.AsSpan()).ToArray();

    public static void BackupKey() => storedKey_ = key_;
    public static void RestoreKey() => key_ = storedKey_ ?? key_;

    public static void Encode(byte[] src) => Encode(src.AsSpan(), key_);
    public static void Encode(Span<byte> src) => Encode(src, key_);
    public static void Decode(byte[] src) => Encode(src, key_);
    public static void Decode(byte[] src, byte[] key) => Encode(src, key);

    public static void Encode(byte[] src, byte[] key) => Encode(src.AsSpan(), key);

    /// <summary>Changes the bytes in place; the same call changes them back.</summary>
    public static void Encode(Span<byte> src, byte[] key)
    {
        if (src.Length == 0) return;
        if (key.Length == 0) throw new IndexOutOfRangeException("The key is empty.");
        // The key is repeated until it fills a whole number of vectors: so the processor can take many bytes at once.
        byte[] row = new byte[key.Length * Vector<byte>.Count];
        for (int i = 0; i < row.Length; i++) row[i] = key[i % key.Length];
        int at = 0;
        for (; at + row.Length <= src.Length; at += row.Length)
            for (int i = 0; i < row.Length; i += Vector<byte>.Count)
                (new Vector<byte>(src[(at + i)..]) ^ new Vector<byte>(row, i)).CopyTo(src[(at + i)..]);
        for (int i = 0; at < src.Length; at++, i++) src[at] ^= row[i];
    }

    // Offered, but not used by this game.

    public static void Encode(byte[] src, sbyte[] key) => Encode(src, ToBytes(key));
    public static void Decode(byte[] src, sbyte[] key) => Encode(src, ToBytes(key));

    public static void PopEncryptionKey()
    {
        if (keyStack_.Count > 0) key_ = keyStack_.Pop();
    }
}
