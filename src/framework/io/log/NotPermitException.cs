/*
 * Carries the kind of refused permission, and builds the player's text from it unless the caller
 * brings one.
 */
namespace lumet.tarn.util;

/// <summary>The system refused access to the game's files.</summary>
public class NotPermitException : LumetException
{
    public enum PermissionType
    {
        Storage = 0,
    }

    private readonly PermissionType type_;

    public NotPermitException(PermissionType type, string? message, string displayMessage, Exception? inner) : base(message, displayMessage, inner) =>
        type_ = type;

    /// <summary>
    /// Hands on an empty text first and replaces it once the type has chosen the sentence; a null
    /// message adds nothing after the break.
    /// </summary>
    public NotPermitException(PermissionType type, string? message, Exception? inner) : this(type, message, "", inner)
    {
        string text = type == PermissionType.Storage
            ? "デバイスに設定済みのメインアカウントに切り替えてゲームを再起動してください。"
            : "アプリの設定画面から「アプリの権限」をすべてオンにして再起動して下さい。";
        displayMessage_ = Language.LT(text) + "<br>" + message;
    }

    public PermissionType Type => type_;

    /// <summary>
    /// With an inner exception, the log shows that one in place of this message.
    /// </summary>
    public override string ToString() => InnerException?.ToString() ?? base.ToString();
}
