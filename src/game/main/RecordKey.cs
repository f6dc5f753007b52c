using System.Buffers.Binary;

namespace main;

/// <summary>The key of the game's records and data files. The content build enciphers with it, so a new one makes old saves unreadable.</summary>
public static class RecordKey
{
    private static readonly uint[] words_ =
    [
        0x19904D75, 0x879DCE09, 0xC2F035F6, 0x3F3E1980, 0x02CED99E, 0x377D7F6D, 0x4FF39430,
        0xF97768B3, 0x8941EA18, 0x2DD31B29, 0xF2445EF7, 0x96E0B3A4, 0x2A5AEBBC,
    ];

    public static byte[] Make()
    {
        byte[] key = new byte[words_.Length * 4];
        for (int i = 0; i < words_.Length; i++) BinaryPrimitives.WriteUInt32LittleEndian(key.AsSpan(i * 4), words_[i]);
        return key;
    }
}
