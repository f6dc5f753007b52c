using System.Buffers.Binary;
using System.Diagnostics;

namespace lumet.tarn.util;

/// <summary>
/// The framework's own packing: a Huffman tree, written in front of the codes. Servers and other programs read it, so the bits are
/// fixed, down to which of two equally rare bytes comes first.
/// </summary>
public static class Compressor
{
    private const int HeadBits = 32;
    /// <summary>A tree whose leaves are the 256 values of a byte can't be deeper.</summary>
    private const int MaxDepth = 256;

    private sealed class Node(int value, int weight, Node? left = null, Node? right = null)
    {
        public readonly int Value = value, Weight = weight;
        public readonly Node? Left = left, Right = right;
        /// <summary>A node with only one child isn't a leaf: it comes from damaged data.</summary>
        public bool IsLeaf => Left == null && Right == null;
    }

    private sealed class BitWriter
    {
        private byte[] buffer_ = new byte[1024];

        public int Count { get; private set; }

        public void Write(int bit)
        {
            if (Count == buffer_.Length * 8) Array.Resize(ref buffer_, buffer_.Length * 2);
            buffer_[Count / 8] |= (byte)(bit << Count % 8);
            Count++;
        }

        public byte[] ToByteArray()
        {
            byte[] data = new byte[4 + (Count + 7) / 8];
            BinaryPrimitives.WriteInt32BigEndian(data, Count);
            Array.Copy(buffer_, 0, data, 4, data.Length - 4);
            return data;
        }
    }

    private ref struct BitReader(byte[] data)
    {
        public int Point = HeadBits;

        /// <summary>−1 at the end of the data.</summary>
        public int Read()
        {
            if (Point / 8 >= data.Length) return -1;
            int bit = data[Point / 8] >> Point % 8 & 1;
            Point++;
            return bit;
        }
    }

    public static byte[]? Compress(byte[]? data)
    {
        if (data == null || data.Length == 0) return data;
        long start = Stopwatch.GetTimestamp();
        var root = BuildTree(data);
        LogTime("符号化時間=", start);
        start = Stopwatch.GetTimestamp();
        var writer = new BitWriter();
        WriteTree(writer, root);
        var codes = new List<byte>[256];
        CollectCodes(root, [], codes);
        foreach (byte value in data)
            foreach (byte bit in codes[value]) writer.Write(bit);
        LogTime("圧縮時間=", start);
        return writer.ToByteArray();
    }

    private static void LogTime(string text, long start)
    {
        if (Config.PRINT && Config.LOG_COMPRESS) Log.Info(text + (long)Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }

    private static Node BuildTree(byte[] data)
    {
        int[] weights = new int[256];
        foreach (byte value in data) weights[value]++;
        var nodes = new List<Node>();
        for (int value = 0; value < weights.Length; value++)
            if (weights[value] > 0) nodes.Add(new Node(value, weights[value]));
        if (nodes.Count == 1) return new Node(0, nodes[0].Weight * 2, nodes[0], nodes[0]);
        while (nodes.Count > 1)
        {
            var lowest = TakeLowest(nodes);
            var second = TakeLowest(nodes);
            nodes.Add(new Node(0, lowest.Weight + second.Weight, second, lowest));
        }
        return nodes[0];
    }

    /// <summary>Takes the node with the lowest weight out of the list; of equal ones the later one.</summary>
    private static Node TakeLowest(List<Node> nodes)
    {
        int at = 0;
        for (int i = 1; i < nodes.Count; i++)
            if (nodes[i].Weight <= nodes[at].Weight) at = i;
        var node = nodes[at];
        nodes.RemoveAt(at);
        return node;
    }

    private static void WriteTree(BitWriter writer, Node node)
    {
        if (node.IsLeaf)
        {
            writer.Write(1);
            for (int bit = 0; bit < 8; bit++) writer.Write(node.Value >> bit & 1);
            return;
        }
        writer.Write(0);
        WriteTree(writer, node.Left!);
        writer.Write(0);
        WriteTree(writer, node.Right!);
    }

    /// <summary>
    /// Goes to the left child first. When the data has only one byte value, both children of the root are the same leaf, and the code of the left one counts.
    /// </summary>
    private static void CollectCodes(Node node, List<byte> path, List<byte>[] codes)
    {
        if (node.IsLeaf)
        {
            codes[node.Value] ??= [.. path];
            return;
        }
        CollectCodes(node.Left!, [.. path, 0], codes);
        CollectCodes(node.Right!, [.. path, 1], codes);
    }

    /// <summary>Null when the data is damaged; an error when it ends within the tree.</summary>
    public static byte[]? Expand(byte[]? data)
    {
        if (data == null || data.Length == 0) return data;
        long start = Stopwatch.GetTimestamp();
        long end = BinaryPrimitives.ReadInt32BigEndian(data) + (long)HeadBits;
        if (end > data.Length * 8L) return null;
        var reader = new BitReader(data);
        // At least one code must follow the tree. If there's none, the data is damaged; it doesn't stand for an empty text.
        if (ReadTree(ref reader, 0) is not { IsLeaf: false } root || reader.Point >= end) return null;
        var output = new java.io.ByteArrayOutputStream(data.Length);
        while (reader.Point < end)
        {
            var node = root;
            while (node.Left != null)
            {
                int bit = reader.Read();
                if (bit == -1 || (bit == 1 ? node.Right : node.Left) is not { } next) return null;
                node = next;
            }
            output.Write(node.Value);
        }
        LogTime("解凍時間=", start);
        return output.ToByteArray();
    }

    private static Node? ReadTree(ref BitReader reader, int depth)
    {
        if (depth > MaxDepth) return null;
        if (TreeBit(ref reader) == 1)
        {
            int value = 0;
            for (int i = 0; i < 8; i++) value |= TreeBit(ref reader) << i;
            return new Node(value, 0);
        }
        if (ReadTree(ref reader, depth + 1) is not { } left) return null;
        if (TreeBit(ref reader) == 1) return new Node(0, 0, left);
        return ReadTree(ref reader, depth + 1) is { } right ? new Node(0, 0, left, right) : null;
    }

    private static int TreeBit(ref BitReader reader) => reader.Read() is >= 0 and var bit ? bit : throw new java.io.EOFException("The code tree is cut.");
}
