namespace content.pack;

/// <summary>Something in the sources that people have to mend.</summary>
internal sealed class ContentException(string message) : Exception(message);
