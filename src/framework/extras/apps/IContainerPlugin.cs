namespace lumet.tarn.plugin;

/// <summary>What an application tells others that run in the same program.</summary>
public interface IContainerPlugin
{
    Dictionary<string, object?> GetGamePlayData(string[] args);
    /// <summary>The key that encrypts the application's records.</summary>
    byte[] GetEncryptionKey();
}
