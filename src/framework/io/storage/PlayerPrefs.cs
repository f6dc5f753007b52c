using System.Text.Json;

namespace lumet.tarn.io;

/// <summary>Small settings that live outside the saves, in one file of the data folder. Each application of the program has keys of its own.</summary>
public static class PlayerPrefs
{
    private const string FileName = "preferences.json";

    private static readonly object lock_ = new();
    private static Dictionary<string, string>? values_;
    private static string? loadedFrom_;

    private static string FilePath => Path.Combine(Storage.DataPath, FileName);

    private static Dictionary<string, string> Values
    {
        get
        {
            if (values_ != null && loadedFrom_ == FilePath) return values_;
            loadedFrom_ = FilePath;
            return values_ = Load();
        }
    }

    private static Dictionary<string, string> Load()
    {
        try
        {
            // Read as text, as some editors put a byte order mark before it.
            if (File.Exists(FilePath) && JsonSerializer.Deserialize<Dictionary<string, string?>>(File.ReadAllText(FilePath)) is { } values)
                return values.Where(pair => pair.Value != null).ToDictionary(pair => pair.Key, pair => pair.Value!);
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"The settings in {FileName} can't be read; the game begins with new ones.", e);
            Keep();
        }
        return [];
    }

    /// <summary>Renames the damaged file, so that it's kept. A copy would fail if the file belonged to another user.</summary>
    private static void Keep()
    {
        try
        {
            File.Move(FilePath, FilePath + ".damaged", overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("They aren't kept.", e);
        }
    }

    public static string GetKey(string key) =>
        Config.ROOT_FOLDER.Length > 0 ? Config.ROOT_FOLDER.Replace('/', '_') + key : Config.MULTIPLE_PACKAGE ? "root_" + key : key;

    public static bool HasKey(string key)
    {
        lock (lock_) return Values.ContainsKey(GetKey(key));
    }

    public static void DeleteKey(string key)
    {
        lock (lock_) Values.Remove(GetKey(key));
    }

    public static int GetInt(string key) => GetInt(key, 0);
    public static int GetInt(string key, int defaultValue) => int.TryParse(GetString(key), out int value) ? value : defaultValue;
    public static void SetInt(string key, int value) => SetString(key, value.ToString());
    public static string GetString(string key) => GetString(key, "");

    public static string GetString(string key, string defaultValue)
    {
        lock (lock_) return Values.GetValueOrDefault(GetKey(key), defaultValue);
    }

    public static void SetString(string key, string value)
    {
        lock (lock_) Values[GetKey(key)] = value;
    }

    /// <summary>Writes all settings into their file.</summary>
    public static void Save()
    {
        lock (lock_) SafeFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(Values));
    }
}
