using System.Security.Cryptography;
using System.Text;
using System.Xml.Linq;
using static System.Buffers.Binary.BinaryPrimitives;

namespace release;

/// <summary>
/// Signs a bundle in nobody's name, as "codesign --sign -" does on a Mac. If a downloaded bundle has no signature, macOS calls it damaged and offers no way
/// to open it.
/// </summary>
internal static class MacSignature
{
    /// <summary>
    /// The rules that say which files are signed: old ones for Macs until 2013, and today's. All bundles must have the same rules; macOS checks that.
    /// </summary>
    private static readonly Dictionary<string, object> oldRules_ = new()
    {
        ["^Resources/"] = true,
        [@"^Resources/.*\.lproj/"] = Rule(1000, "optional"),
        [@"^Resources/Base\.lproj/"] = Rule(1010),
        [@"^Resources/.*\.lproj/locversion.plist$"] = Rule(1100, "omit"),
        ["^version.plist$"] = true,
    }, rules_ = new()
    {
        ["^.*"] = true,
        ["^[^/]+$"] = Rule(10, "nested"),
        ["^(Frameworks|SharedFrameworks|PlugIns|Plug-ins|XPCServices|Helpers|MacOS|Library/(Automator|Spotlight|LoginItems))/"] = Rule(10, "nested"),
        [@".*\.dSYM($|/)"] = Rule(11),
        ["^Resources/"] = Rule(20),
        [@"^Info\.plist$"] = Rule(20, "omit"),
        ["^PkgInfo$"] = Rule(20, "omit"),
        [@"^embedded\.provisionprofile$"] = Rule(20),
        [@"^version\.plist$"] = Rule(20),
        [@"^Resources/.*\.lproj/"] = Rule(1000, "optional"),
        [@"^Resources/Base\.lproj/"] = Rule(1010),
        [@"^Resources/.*\.lproj/locversion.plist$"] = Rule(1100, "omit"),
        [@"^(.*/)?\.DS_Store$"] = Rule(2000, "omit"),
    };

    private static Dictionary<string, object> Rule(int weight, string? kind = null) =>
        kind == null ? new() { ["weight"] = weight } : new() { [kind] = true, ["weight"] = weight };

    /// <summary>The list of a bundle's files, which lies in it as _CodeSignature/CodeResources.</summary>
    /// <param name="files">all but the program and Info.plist. They lie in "Resources"; elsewhere there are only links</param>
    public static byte[] List(Entry[] files)
    {
        var lists = new Dictionary<string, object>
        {
            ["files"] = files.Where(file => file.LinkTo == null).ToDictionary(file => file.Path, file => (object)SHA1.HashData(file.Data)),
            ["files2"] = files.ToDictionary(file => file.Path, file => (object)(file.LinkTo == null
                ? new Dictionary<string, object> { ["hash2"] = SHA256.HashData(file.Data) }
                : new Dictionary<string, object> { ["symlink"] = file.LinkTo })),
            ["rules"] = oldRules_,
            ["rules2"] = rules_,
        };
        return Encoding.UTF8.GetBytes("""
            <?xml version="1.0" encoding="UTF-8"?>
            <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
            <plist version="1.0">

            """ + Write(lists, "") + "</plist>\n");
    }

    private static string Write(object value, string indent) => indent + value switch
    {
        true => "<true/>\n",
        int number => $"<real>{number}</real>\n",
        string text => $"<string>{new XText(text)}</string>\n",
        byte[] data => $"<data>\n{indent}{Convert.ToBase64String(data)}\n{indent}</data>\n",
        _ => $"<dict>\n{string.Concat(((Dictionary<string, object>)value).OrderBy(pair => pair.Key, StringComparer.Ordinal)
            .Select(pair => $"{indent}\t<key>{new XText(pair.Key)}</key>\n{Write(pair.Value, indent + "\t")}"))}{indent}</dict>\n",
    };

    /// <summary>Signs the program, and with it Info.plist and the list of the other files.</summary>
    /// <param name="program">for one kind of processor, and with the signature that .NET gave it</param>
    public static byte[] Sign(byte[] program, string name, byte[] info, byte[] list)
    {
        const int segment = 0x19, signature = 0x1D, pageLength = 4096, hashLength = SHA256.HashSizeInBytes, headLength = 88;
        int command = Find(signature, ""u8), code = Find(segment, "__TEXT\0"u8), last = Find(segment, "__LINKEDIT"u8);
        int start = Read(command + 8), pages = (start + pageLength - 1) / pageLength, hashes = headLength + name.Length + 1 + 3 * hashLength;

        // The signature lies in the program's last segment. The program's head holds the lengths of both and is signed itself, so they're written first.
        byte[] signed = [.. program.AsSpan(0, start), .. new byte[Align(36 + hashes + pages * hashLength + 12 + 8, 16)]];
        int lastLength = signed.Length - Read(last + 40);
        foreach ((int at, int number) in new[] { (command + 12, signed.Length - start), (last + 32, Align(lastLength, 0x4000)), (last + 48, lastLength) })
            WriteInt32LittleEndian(signed.AsSpan(at), number);

        byte[] requirements = Blob(0xFADE0C01, Words(0)), directory = Blob(0xFADE0C02,
        [
            // version, flag for "no certificate", where the hashes and the name are, how many hashes of files and of pages, how much is signed
            .. Words(0x20400, 2, hashes, headLength, 3, pages, start),
            // length and kind of the hashes, length of a page as a power of two
            hashLength, 2, 0, 12,
            // how long the code is, and that it's a program
            .. Words(0, 0, 0, 0, 0, 0, 0, 0, 0, Read(code + 48), 0, 1),
            .. Encoding.ASCII.GetBytes(name), 0,
            .. SHA256.HashData(list), .. SHA256.HashData(requirements), .. SHA256.HashData(info),
            .. signed[..start].Chunk(pageLength).SelectMany(page => SHA256.HashData(page)),
        ]);
        Blob(0xFADE0CC0,
        [
            .. Words(3, 0, 36, 2, 36 + directory.Length, 0x10000, 36 + directory.Length + requirements.Length),
            .. directory, .. requirements, .. Blob(0xFADE0B01, []),
        ]).CopyTo(signed, start);
        return signed;

        int Read(int at) => ReadInt32LittleEndian(program.AsSpan(at));

        int Find(int kind, ReadOnlySpan<byte> name)
        {
            for (int at = 32, left = Read(16); left > 0; at += Read(at + 4), left--)
                if (Read(at) == kind && program.AsSpan(at + 8).StartsWith(name)) return at;
            throw new InvalidDataException("The program has no signature for macOS.");
        }
    }

    private static int Align(int length, int step) => (length + step - 1) / step * step;

    private static byte[] Blob(uint kind, byte[] content) => [.. Words((int)kind, 8 + content.Length), .. content];

    private static byte[] Words(params int[] words)
    {
        byte[] bytes = new byte[4 * words.Length];
        for (int i = 0; i < words.Length; i++) WriteInt32BigEndian(bytes.AsSpan(4 * i), words[i]);
        return bytes;
    }
}
