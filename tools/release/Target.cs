namespace release;

/// <summary>A system that the game is packed for: as players call it, and as .NET does.</summary>
internal sealed record Target(string Name, string Runtime)
{
    public static readonly Target[] All =
    [
        new("linux-x64", "linux-x64"),
        new("linux-arm64", "linux-arm64"),
        new("windows-x64", "win-x64"),
        new("macos-arm64", "osx-arm64"),
        new("macos-x64", "osx-x64"),
    ];

    public string Family => Name[..Name.IndexOf('-')];

    public string Ending => Family == "windows" ? ".zip" : ".tar.gz";
}
