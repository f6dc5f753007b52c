/*
 * Turns bytes into text and back. PackSendData compresses, puts a CRC64 of the compressed bytes in
 * front, enciphers and writes Base64; UnpackReceivedData undoes these steps in reverse order, so a
 * change to one side needs its counterpart.
 */
namespace lumet.tarn.util;

/// <summary>Packs data that is handed to other programs as text: compressed, with a checksum, ciphered with the shared key.</summary>
public static class IntentUtil
{
    public static string PackSendData(byte[] data) => EncodeSendData(AddCrcTo(Compressor.Compress(data)!));
    public static byte[]? UnpackReceivedData(string text) => Compressor.Expand(RemoveCrcFrom(DecodeReceivedData(text)));

    public static byte[] AddCrcTo(byte[] data) => [.. EncodeUtil.LongToByteAry(CRC64.GetValue(data), endian: true), .. data];

    public static byte[] RemoveCrcFrom(byte[] data)
    {
        // The length is checked first, since shorter data has no complete checksum to read.
        if (data.Length < CRC64.SIZE || EncodeUtil.ByteAryToLong(data, endian: true) != CRC64.GetValue(data.AsSpan(CRC64.SIZE)))
            throw new IllegalFileException("The received data is damaged.");
        return data[CRC64.SIZE..];
    }

    public static string EncodeSendData(byte[] data)
    {
        // Works in place: the caller's array holds the enciphered bytes afterwards.
        Encrypter.Encode(data, Deployment.ExchangeKey);
        return Base64.Encode(data);
    }

    public static byte[] DecodeReceivedData(string text)
    {
        byte[] data = Base64.Decode(text) ?? throw new FormatException("The received text isn't valid.");
        Encrypter.Decode(data, Deployment.ExchangeKey);
        return data;
    }
}
