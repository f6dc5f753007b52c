using System.Text;

namespace release;

/// <summary>A folder that macOS shows and starts as one program.</summary>
internal static class MacBundle
{
    private const string Contents = "Velmoria.app/Contents/";

    public static IEnumerable<Entry> Arrange(Entry[] files, byte[] icon, string version)
    {
        yield return new Entry(Contents + "Info.plist", Encoding.UTF8.GetBytes(Describe(version)));
        yield return new Entry(Contents + "Resources/velmoria.icns", icon);
        // Beside the program macOS allows only programs. The game looks for its files there, and finds links.
        foreach (Entry file in files) yield return file with { Path = Contents + (IsCode(file) ? "MacOS/" : "Resources/") + file.Path };
        foreach (string name in files.Where(file => !IsCode(file)).Select(file => file.Path.Split('/')[0]).Distinct())
            yield return new Entry(Contents + "MacOS/" + name, []) { LinkTo = "../Resources/" + name };
    }

    private static bool IsCode(Entry file) => file.Runs || file.Path.EndsWith(".dylib", StringComparison.Ordinal);

    private static string Describe(string version) => $"""
        <?xml version="1.0" encoding="UTF-8"?>
        <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
        <plist version="1.0">
        <dict>
          <key>CFBundleExecutable</key><string>velmoria</string>
          <key>CFBundleIconFile</key><string>velmoria</string>
          <key>CFBundleIdentifier</key><string>velmoria.game</string>
          <key>CFBundleInfoDictionaryVersion</key><string>6.0</string>
          <key>CFBundleName</key><string>Velmoria</string>
          <key>CFBundlePackageType</key><string>APPL</string>
          <key>CFBundleShortVersionString</key><string>{version}</string>
          <key>CFBundleVersion</key><string>{version}</string>
          <key>LSApplicationCategoryType</key><string>public.app-category.simulation-games</string>
          <key>LSMinimumSystemVersion</key><string>14.0</string>
          <key>NSHighResolutionCapable</key><true/>
          <key>NSPrincipalClass</key><string>NSApplication</string>
        </dict>
        </plist>

        """;
}
