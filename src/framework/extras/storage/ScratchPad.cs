namespace lumet.tarn.io;

/// <summary>The numbered byte areas of the first phones. There are none here: what's written is gone, what's read is empty.</summary>
public static class ScratchPad
{
    public static DataInputStream? OpenDataInputStream(int spid, int pos, int length) => null;
    public static DataOutputStream? OpenDataOutputStream(int spid, int pos, int length) => null;
    public static object? Open(int spid, int pos, int length, int mode) => null;
    public static byte[]? ReadByteArray(int spid, int pos, int length) => null;
    public static int ReadInt(int spid, int pos) => 0;
    public static long ReadLong(int spid, int pos) => 0;
    public static void WriteByteArray(int spid, int pos, byte[] data) { }
    public static void WriteInt(int spid, int pos, int value) { }
    public static void WriteLong(int spid, int pos, long value) { }
    public static int GetSPSize(int spid) => 0;
}
