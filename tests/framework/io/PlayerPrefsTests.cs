/*
 * Puts a prepared preferences.json into the data folder of a NullHost and reads two settings
 * through PlayerPrefs. A null value costs only its own key, while text that is no whole JSON
 * object gives the defaults for both.
 */
using lumet.host;
using lumet.tarn.io;

namespace tests.io;

public sealed class PlayerPrefsTests
{
    /// <summary>They hold the language and the like: the game starts without them.</summary>
    [Theory]
    [InlineData("{\"_a\":null,\"_b\":\"kept\"}", "kept")]
    [InlineData("\uFEFF{\"_b\":\"kept\"}", "kept")]
    [InlineData("{\"_a\":\"cut", "new")]
    [InlineData("[1, 2]", "new")]
    [InlineData("null", "new")]
    public void Damaged_settings_cost_no_more_than_themselves(string text, string expected)
    {
        // The host is global, so the former one is put back in the finally block.
        IHost? before = Platform.HasHost ? Platform.Host : null;
        try
        {
            var host = new NullHost { IsLogging = false };
            Directory.CreateDirectory(host.DataFolder);
            File.WriteAllText(Path.Combine(host.DataFolder, "preferences.json"), text);
            Platform.Host = host;
            Assert.Equal(("new", expected), (PlayerPrefs.GetString("_a", "new"), PlayerPrefs.GetString("_b", "new")));
            PlayerPrefs.SetString("_a", "x");
            PlayerPrefs.Save();
            // Even after a damaged file, a new value can be saved.
            Assert.Contains("\"x\"", File.ReadAllText(Path.Combine(host.DataFolder, "preferences.json")));
        }
        finally
        {
            if (before == null) Platform.Clear();
            else Platform.Host = before;
        }
    }
}
