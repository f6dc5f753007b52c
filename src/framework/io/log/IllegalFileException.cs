namespace lumet.tarn.util;

/// <summary>A stored file doesn't match its checksum.</summary>
public class IllegalFileException : IOException
{
    public IllegalFileException()
    {
    }

    public IllegalFileException(string message) : base(message)
    {
    }
}
