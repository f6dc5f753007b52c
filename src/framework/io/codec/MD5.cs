namespace lumet.tarn.util;

public static class MD5
{
    /// <summary>The digest as 32 small hexadecimal digits.</summary>
    public static string GetValue(byte[] bytes) => Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData(bytes));
}
