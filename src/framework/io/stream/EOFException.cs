namespace java.io;

/// <summary>The data ended before all that was asked for.</summary>
public class EOFException(string message) : EndOfStreamException(message)
{
    internal EOFException(long asked, long got) : this($"request[{asked}] read[{got}]")
    {
    }
}
