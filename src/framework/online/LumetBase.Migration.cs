using java.lang;

namespace lumet.tarn.system;

// Taking a game to another device: the old one sends it and gets a code, the new one fetches it with the code.
public abstract partial class LumetBase
{
    /// <summary>No game is being moved; the game lies on the server until the new device fetches it; the new device has it.</summary>
    public const int MIGRATION_NONE = -1, MIGRATION_START = 0, MIGRATION_COMPLETE = 1;

    private static ReadOnlySpan<byte> Packed => "ZIP"u8;

    /// <summary>Packs the data if that makes it smaller.</summary>
    /// <param name="verify">Whether to try first that it can be unpacked again.</param>
    public static byte[] Compress(byte[] data, bool verify)
    {
        if (data is not { Length: > 0 }) return data;
        try
        {
            if (Compressor.Compress(data) is not { } packed || packed.Length >= data.Length) return data;
            return verify && !data.AsSpan().SequenceEqual(Compressor.Expand(packed)) ? data : [.. Packed, .. packed];
        }
        catch (Exception e)
        {
            Log.Info("Data goes as it is.", e);
            return data;
        }
    }

    public static byte[]? Expand(byte[]? data) =>
        data?.Length > Packed.Length && data.AsSpan().StartsWith(Packed) ? Compressor.Expand(data[Packed.Length..]) : data;

    private static byte[]? AskMigration(string mode, string? pw, string more, byte[]? send) =>
        Connect("migration.php" + MakeQuery("mode", mode) + MakeQuery("pw", pw) + more, send);

    private static string AskMigrationText(string mode, string? pw, string more = "", byte[]? send = null) =>
        JString.New(AskMigration(mode, pw, more, send) ?? throw new IOException("There's no answer."));

    /// <summary>Sends the game and returns the code for the other device.</summary>
    public string? ConnectMigrationStart(byte[] data) => OfflineMode ? null : AskMigrationText("start", null, "", data);

    public byte[]? ConnectMigrationRead(string pw) => OfflineMode ? null : Expand(AskMigration("read", pw, "", null));

    /// <param name="userId">The number that the receiving player had before the transfer: the saves that were received can bring another number.</param>
    public int ConnectMigrationComplete(string pw, string userId) => AskMigrationState("complete", pw, MakeQuery("userid", userId));
    /// <summary>Gives the transfer up and returns how it stands afterwards.</summary>
    public int ConnectMigrationCancel(string pw) => AskMigrationState("cancel", pw);
    public int ConnectMigrationState(string pw) => AskMigrationState("state", pw);

    private static int AskMigrationState(string mode, string pw, string more = "") =>
        OfflineMode ? MIGRATION_NONE : JInteger.ParseInt(AskMigrationText(mode, pw, more));

    /// <summary>When the player <paramref name="backUserid"/> began the transfer with this code, in seconds; −1 when the code isn't that player's.</summary>
    public long ConnectMigrationCheck(string pw, int backUserid) =>
        !OfflineMode && long.TryParse(AskMigrationText("check", pw, MakeQuery("back_userid", backUserid)), out long time) && time >= 1 ? time : -1;
}
