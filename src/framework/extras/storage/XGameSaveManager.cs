/*
 * Answers each call without storing anything: the void methods have empty bodies, and the others
 * return a fixed result whatever name is asked for. Even straight after a Write, Read gives null,
 * so callers must take that as the normal case.
 */
namespace lumet.tarn.io;

/// <summary>The save containers of a console. There are none here: nothing is kept, nothing is found.</summary>
public static class XGameSaveManager
{
    public const string DEFAULT_BLOB_NAME = "data";

    public static void Initialize() { }
    public static void OnResume() { }
    public static void OnSuspend() { }
    public static void CheckUpdateProviderHandle() { }
    public static void CloseGameSaveHandles() { }
    public static void Write(string container, byte[] data) { }
    public static void Write(string container, string name, byte[] data) { }
    public static void Delete(string container) { }
    public static void Delete(string container, string name) { }
    public static byte[]? Read(string container) => null;
    public static byte[]? Read(string container, string name) => null;
    public static bool Exists(string container) => false;
    public static bool Exists(string container, string name) => false;
    /// <summary>
    /// −1 can't be mistaken for the size of an empty save.
    /// </summary>
    public static long GetSize(string container) => -1;
    public static long GetSize(string container, string name) => -1;
    /// <summary>
    /// Null, not an empty array, so test it before looping.
    /// </summary>
    public static string[]? GetFiles() => null;
}
