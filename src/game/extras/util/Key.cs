namespace ext.util;

/// <summary>One more user key than the canvas has.</summary>
public static class Key
{
    public const int KEYID_USER7 = 31;
    public const int KEY_USER7 = 1 << KEYID_USER7;
}
