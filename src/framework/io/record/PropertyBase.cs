namespace lumet.tarn.util;

/// <summary>What the save recorder knows of a record: its byte blocks.</summary>
public abstract class PropertyBase
{
    public const int TYPE_PRO = 0;
    public const int TYPE_INT = 1;
    public const int TYPE_LNG = 2;
    public const int TYPE_STR = 3;
    public const int TYPE_BIN = 4;
    public const int TYPE_END = 5;

    private static readonly string[] tags_ = ["pro", "int", "lng", "str", "bin"];

    public byte[]?[]? bins;

    public abstract byte[] ToByteArray();
    public abstract Property ToProperty();

    // Offered, but not used by this game.

    public static int GetTypeNum() => TYPE_END;
    public static string? GetTypeTag(int type) => type is >= 0 and < TYPE_END ? tags_[type] : null;
}
