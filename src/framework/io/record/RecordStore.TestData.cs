namespace lumet.tarn.io;

// Saves that developers ship with a program for trying things out.
public partial class RecordStore
{
    private const string TestData = "save.bin";

    private static bool testDataDialog_;

    /// <summary>Asks once whether to use the saves that came with the program, if the player has none.</summary>
    private static void OfferTestData(RecordStore store)
    {
        if (testDataDialog_ || !Config.DEBUG || Config.TARN_EDITOR || store.GetNumRecords() > 0) return;
        testDataDialog_ = true;
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, TestData) is not { } data || !data.AsSpan().StartsWith("TEST"u8)) return;
        UiThread.Run(() =>
        {
            var dialog = new Dialog(Dialog.DIALOG_YESNO, "確認");
            dialog.SetText("テストデータを使いますか？");
            dialog.Show(answer =>
            {
                if (answer == Dialog.BUTTON_YES) ImportTestData(data, store.storage_);
            });
        });
    }

    /// <summary>The data is the word "TEST", how many files there are, then each one's name and bytes. Nothing is written unless all of it is sound.</summary>
    internal static void ImportTestData(byte[] data, Storage storage)
    {
        using var stream = new ByteArrayInputStream(data);
        stream.Skip("TEST"u8.Length);
        var files = new List<(string Name, byte[]? Data)>();
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
        {
            string name = StreamUtil.ReadString(stream) ?? "";
            byte[]? file = StreamUtil.Read(stream, size: true);
            if (name.Length == 0 || name[^1] is '/' or '\\') continue;
            if (!storage.Holds(name)) throw new IllegalFileException("The test data names a file outside the records: " + name);
            files.Add((name, file));
        }
        foreach (var (name, file) in files) storage.Write(name, file);
    }
}
