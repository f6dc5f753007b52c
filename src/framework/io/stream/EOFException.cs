namespace java.io;

/// <summary>The data ended before all that was asked for.</summary>
public class EOFException(string message) : EndOfStreamException(message);
