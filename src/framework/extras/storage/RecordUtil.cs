namespace lumet.tarn.iOSsupport;

/// <summary>Saves that a phone kept in an older place. There are none here.</summary>
public static class RecordUtil
{
    public static byte[]? GetOldSave(string path) => null;
}
