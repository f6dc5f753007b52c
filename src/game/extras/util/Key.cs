namespace ext.util;

/// <summary>A seventh user key: the canvas has six.</summary>
public static class Key
{
    public const int KEYID_USER7 = 31;
    public const int KEY_USER7 = 1 << KEYID_USER7;
}
