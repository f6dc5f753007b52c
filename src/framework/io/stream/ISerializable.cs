namespace lumet.tarn.util;

/// <summary>A value that writes and reads itself. Readers create it with its constructor without arguments.</summary>
public interface ISerializable
{
    void Serialize(OutputStream stream);
    void Deserialize(InputStream stream);
}
