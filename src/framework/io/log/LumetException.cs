namespace lumet.tarn.util;

/// <summary>A failure that has a text for the player beside the technical one.</summary>
public class LumetException : Exception
{
    protected string displayMessage_;

    public LumetException(string displayMessage) : base("") => displayMessage_ = displayMessage;
    public LumetException(string? message, string displayMessage, Exception? inner) : base(message, inner) => displayMessage_ = displayMessage;

    public string DisplayMessage => displayMessage_;
}
