/*
 * Turns the published files into the tree of a macOS application bundle, all in memory. Arrange
 * first settles where the game's files and the links to them lie, then makes Info.plist and the
 * list of files, and signs the program last, because its signature holds hashes of both.
 * "Velmoria.app/Contents/" goes in front of the paths only at the end, since the list names files
 * relative to that folder.
 */
using System.Text;

namespace release;

/// <summary>A folder that macOS shows and starts as one program.</summary>
internal static class MacBundle
{
    /// <summary>
    /// Info.plist and the program's signature both take the name from here, so they can't differ.
    /// </summary>
    private const string Identifier = "velmoria.game";

    public static IEnumerable<Entry> Arrange(Entry[] files, byte[] icon, string version)
    {
        // Throws unless exactly one file has Runs set. Layout sets it for "velmoria", the name
        // that CFBundleExecutable gives below.
        Entry program = files.Single(file => file.Runs);
        Entry[] others = [.. files.Where(file => !file.Runs)];
        // Beside the program, where the game looks for its files, macOS allows only files with a signature of their own. So the game's files lie in
        // "Resources", and links beside the program lead to them.
        others =
        [
            new Entry("Resources/velmoria.icns", icon),
            .. others.Select(file => file with { Path = "Resources/" + file.Path }),
            .. others.Select(file => file.Path.Split('/')[0]).Distinct().Select(name => new Entry("MacOS/" + name, []) { LinkTo = "../Resources/" + name }),
        ];
        // The same bytes are hashed for the signature and stored in the bundle; making either
        // again with any difference would break it.
        byte[] info = Encoding.UTF8.GetBytes(Describe(version)), list = MacSignature.List(others);
        return others.Append(new Entry("Info.plist", info)).Append(new Entry("_CodeSignature/CodeResources", list))
            .Append(program with { Path = "MacOS/" + program.Path, Data = MacSignature.Sign(program.Data, Identifier, info, list) })
            .Select(entry => entry with { Path = "Velmoria.app/Contents/" + entry.Path });
    }

    /// <summary>
    /// The version goes in without escaping, so it must hold no XML markup; Program passes digits
    /// and a point.
    /// </summary>
    private static string Describe(string version) => $"""
        <?xml version="1.0" encoding="UTF-8"?>
        <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
        <plist version="1.0">
        <dict>
          <key>CFBundleExecutable</key><string>velmoria</string>
          <key>CFBundleIconFile</key><string>velmoria</string>
          <key>CFBundleIdentifier</key><string>{Identifier}</string>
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
