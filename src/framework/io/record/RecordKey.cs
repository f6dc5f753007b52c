namespace lumet.tarn.io;

/// <summary>The key that encrypts records and data files. The game hands it to <see cref="Encrypter"/> at its start; the content build uses it, too.</summary>
public static class RecordKey
{
    /// <summary>Thirteen numbers, each giving four bytes, the low one first.</summary>
    private static readonly uint[] words_ =
    [
        0x6F4C1D93, 0x21B87E05, 0xD3590FA6, 0x7A06E34B, 0x98F12C7D, 0x3EC5A810, 0xB4729D6E,
        0x05DE4BF1, 0xE98A3657, 0x5C13F7C8, 0xA760D22B, 0x1FB5894E, 0xC23E70D9,
    ];

    public static byte[] Get()
    {
        if (Deployment.RecordKey.Length > 0) return Convert.FromHexString(Deployment.RecordKey);
        byte[] key = new byte[words_.Length * 4];
        for (int i = 0; i < key.Length; i++) key[i] = (byte)(words_[i / 4] >> i % 4 * 8);
        return key;
    }
}
