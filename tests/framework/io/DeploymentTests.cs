/*
 * Loads a settings file once while an exclusive stream holds it and once after that stream is
 * closed: the first load must leave the address empty without throwing.
 */
using lumet.common.cfg;

namespace tests.io;

public class DeploymentTests
{
    /// <summary>Another program may hold it, or it belongs to somebody else.</summary>
    [Fact]
    public void A_file_that_cant_be_read_leaves_the_game_offline()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory();
        string file = Path.Combine(folder.FullName, Deployment.FILE);
        File.WriteAllText(file, "UpdateHelpPage = https://example.org");
        using (new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None)) Deployment.Load(folder.FullName);
        Assert.Equal("", Deployment.UpdateHelpPage);
        Deployment.Load(folder.FullName);
        Assert.Equal("https://example.org", Deployment.UpdateHelpPage);
        // The property is static and would otherwise keep its value for later tests.
        Deployment.UpdateHelpPage = "";
        folder.Delete(recursive: true);
    }
}
