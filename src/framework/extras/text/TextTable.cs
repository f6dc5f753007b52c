using System.Text;

namespace lumet.tarn.util;

/// <summary>
/// Texts by numbers: those of the file "strtbl.txt", and from <see cref="USERHEAD"/> on those registered while the program runs, which
/// keep their numbers in stored data.
/// </summary>
public static class TextTable
{
    public const int USERHEAD = 1000000;

    private sealed record TextData(string Tag, string Text);

    private static readonly List<TextData?> systemTable_ = [], userTable_ = [];
    private static string tag_ = "";

    /// <summary>Registers a text under the present tag and returns its number. A text that is there already keeps the number that it has.</summary>
    public static int Regist(string text)
    {
        var data = new TextData(tag_, text);
        int slot = userTable_.IndexOf(data);
        if (slot >= 0) return slot + USERHEAD;
        slot = userTable_.IndexOf(null);
        if (slot < 0) slot = userTable_.Count;
        Put(userTable_, slot, data);
        return slot + USERHEAD;
    }

    public static string? Get(int id)
    {
        List<TextData?> table = id < USERHEAD ? systemTable_ : userTable_;
        int slot = id < USERHEAD ? id : id - USERHEAD;
        return slot >= 0 && slot < table.Count ? table[slot]?.Text : null;
    }

    private static void Put(List<TextData?> table, int slot, TextData data)
    {
        while (table.Count <= slot) table.Add(null);
        table[slot] = data;
    }

    private const string File = "strtbl.txt";

    /// <summary>Chooses the tag under which texts are registered and cleared from here on.</summary>
    public static void SetTag(string tag) => tag_ = tag;

    /// <summary>Drops the texts that were registered under the chosen tag. All other texts keep their numbers.</summary>
    public static void Clear()
    {
        for (int i = 0; i < userTable_.Count; i++)
            if (userTable_[i]?.Tag == tag_) userTable_[i] = null;
    }

    /// <summary>Lines of a number, a tag and a text, parted by tabs; others are skipped.</summary>
    public static void Load(JarInflater archive)
    {
        systemTable_.Clear();
        if (!archive.Exist(File) || archive.GetData(File) is not { } data) return;
        foreach (string line in Encoding.UTF8.GetString(data).Split('\n'))
        {
            string[] cells = line.Split('\t', 3);
            if (cells.Length == 3 && Language.TryReadNumber(cells[0], out int id) && id is >= 0 and < USERHEAD)
                Put(systemTable_, id, new TextData(cells[1].Replace("\\n", "\n"), cells[2].Replace("\\n", "\n")));
        }
    }

    public static void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, userTable_.FindAll(data => data != null).Count);
        for (int i = 0; i < userTable_.Count; i++)
        {
            if (userTable_[i] is not { } data) continue;
            StreamUtil.WriteInt(stream, i);
            StreamUtil.WriteString(stream, data.Tag);
            StreamUtil.WriteString(stream, data.Text);
        }
    }

    public static void Deserialize(InputStream stream)
    {
        userTable_.Clear();
        if (stream.Available() < 1) return;
        for (int count = StreamUtil.ReadInt(stream); count > 0; count--)
        {
            int slot = StreamUtil.ReadInt(stream);
            if (slot is < 0 or >= USERHEAD) throw new InvalidDataException("A table of texts has no place " + slot);
            Put(userTable_, slot, new TextData(StreamUtil.ReadString(stream) ?? "", StreamUtil.ReadString(stream) ?? ""));
        }
    }
}
