/*
 * Encodes typed values and passes them to another stream, in the form that DataInputStream reads
 * back. Single bytes go straight to the target, wider numbers through StreamUtil. Closing this
 * stream closes the target.
 */
using System.Text;

namespace java.io;

/// <summary>Typed writes, big-endian, each handed on at once.</summary>
public class DataOutputStream : OutputStream
{
    private readonly OutputStream target_;

    public DataOutputStream(OutputStream stream)
    {
        target_ = stream;
        Wrapped = new WrappedSystemStream(stream);
    }

    public void WriteBoolean(bool v) => target_.Write(v ? 1 : 0);
    public void WriteByte(int v) => target_.Write(v);
    public void WriteChar(int v) => WriteShort(v);
    public void WriteUnsignedShort(int v) => WriteShort(v);
    /// <summary>
    /// The cast keeps the low 16 bits: 40000 goes out as -25536, and ReadUnsignedShort turns the
    /// same two bytes into 40000 again.
    /// </summary>
    public void WriteShort(int v) => StreamUtil.WriteShort(target_, (short)v);
    public void WriteInt(int v) => StreamUtil.WriteInt(target_, v);
    public void WriteLong(long v) => StreamUtil.WriteLong(target_, v);
    public void WriteFloat(float v) => StreamUtil.WriteFloat(target_, v);
    public void WriteDouble(double v) => StreamUtil.WriteDouble(target_, v);

    public void WriteUTF(string s)
    {
        ArgumentNullException.ThrowIfNull(s);
        if (Config.SAVEDATA_LOCALIZE) StreamUtil.WriteTranslate(s);
        byte[] bytes = Encoding.UTF8.GetBytes(s);
        // The length has to fit the two bytes in front of the text. Checking before the first
        // write means that a refused text leaves nothing in the target.
        if (bytes.Length > ushort.MaxValue) throw new ArgumentException($"The text has {bytes.Length} bytes; {ushort.MaxValue} is the limit.", nameof(s));
        WriteShort(bytes.Length);
        target_.Write(bytes);
    }

    public override void Close() => target_.Close();
}
