/*
 * Builds the report that goes to the support and puts received saves in place of the player's own.
 * For sending, MakeSendDataTask joins a description of the game with a packed copy of the records
 * and cuts it into parts. For receiving, Restore tells the kinds of data apart and has
 * ReceivedSaves check them before anything is written. Store then writes them, has the server's
 * copy deleted where there is one to delete, and ends with TellDone.
 */
using System.Text;
using lumet.tarn.io;
using lumet.tarn.system;
using system;
using system.friend.ui;

namespace form;

// The report with its copy of the saves, and the saves that come back from the support.
public sealed partial class SpForm
{
    /// <summary>A copy of the saves begins with so many bytes: <see cref="Mark"/>, a character and the platform. The next byte tells its kind.</summary>
    private const int Head = 6;
    /// <summary>
    /// Written as the byte 255; Restore casts what it reads to sbyte and so gets -1 again.
    /// </summary>
    private const sbyte KindStore = -1;

    private static ReadOnlySpan<byte> Mark => "save"u8;

    private static List<Part> MakeSendDataTask(bool infoOnly)
    {
        var text = new StringBuilder();
        // Has to run before the first part is built, as it adds the records that failed to the
        // text that goes into that part.
        byte[] saves = infoOnly ? [] : PackSaves(text);
        List<Part> parts = [new(Encoding.UTF8.GetBytes(DescribeGame(infoOnly ? "save1" : "system0") + text), "info", 0)];
        // 12,000,000 bytes give three parts with the indexes 0 to 2, the last of 1,760,000 bytes.
        // Without saves only the info part is sent.
        for (int at = 0; at < saves.Length; at += PartSize) parts.Add(new Part(saves[at..Math.Min(at + PartSize, saves.Length)], "save", at / PartSize));
        return parts;
    }

    private static string DescribeGame(string content)
    {
        var state = AppData.GetInstance();
        Property system = state.sysSave;
        // These values stand if the game can't be loaded, so that a report about a broken save
        // still goes out.
        string version = AppData.APPLI_VERSION + ",e", saveVersion = "", rank = "", date = "";
        try
        {
            Property game = AppData.CreateSave();
            game.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!);
            int[] ints = game.ints!;
            version = AppData.APPLI_VERSION + "," + ints[AppData.SAVEI_SAVEDATA_VERSION];
            (saveVersion, rank) = (ints[AppData.SAVEI_SAVEDATA_APPLI_VERSION].ToString(), ints[AppData.SAVEI_BEST_TOWN_RANK].ToString());
            date = Lib.FormatDateString(game.lngs![AppData.SAVEL_SAVEDATA_DATE], "yyyy-MM-dd HH:mm:ss");
        }
        catch (Exception e)
        {
            Log.Info("The report goes without the game's data.", e);
        }
        // Split without leading zeros: 3725 seconds give 1:2:5.
        long seconds = state.GetPlayTimeMillis() / 1000;
        return $"dev={Config.GetPlatform()}\nlanguage={Language.Get() switch { 0 => "Japanese", 1 => "English", _ => "Other" }}\npkg={IApplication.GetCurrentApp()!.GetPackageName()}"
            + $"\nfirst{system.ints![AppData.SYSSAVEI_FIRST_VERSION]}\nver{version}\nsavever={saveVersion}\nsavedate={date}"
            + $"\nerr={system.strs![AppData.SYSSAVES_ERROR]}\nsaveErr={system.strs[AppData.SYSSAVES_SAVE_ERROR]}\n{content}"
            + $"\nplayTime={seconds / 3600}:{seconds / 60 % 60}:{seconds % 60}\ntownRank={rank}"
            + $"\nuserId={LumetService.GetInstance().GetUserId()}\nfriendId={FriendData.GetFriendID()}\nfriendName={FriendData.GetInstance().GetFriendName()}"
            + $"\nlastPvpFriendId={system.ints[AppData.SYSSAVEI_LAST_PVP_FRIEND_ID]}\ncreatedEntitesNum={system.lngs![AppData.SYSSAVEL_CREATED_ENTITES_NUM]}";
    }

    /// <summary>Packs all saved records. One that can't be read is missing from the copy, and the report tells of it.</summary>
    private static byte[] PackSaves(StringBuilder text)
    {
        // Four bytes of mark, the character and the platform make up the six of Head. The kind
        // follows, then the records, each after its size.
        using var stream = new ByteArrayOutputStream();
        StreamUtil.Write(stream, Mark.ToArray());
        StreamUtil.WriteByte(stream, '0');
        StreamUtil.WriteByte(stream, Config.APPLI_TYPE);
        StreamUtil.WriteByte(stream, KindStore);
        using var store = RecordStore.OpenRecordStore(AppData.RS_SYSTEM);
        int count = store.GetNumRecords();
        for (int i = 0; i < count; i++)
        {
            byte[]? record = null;
            try
            {
                record = store.ReadRecord(i);
            }
            catch (Exception e)
            {
                text.Append($"\nfailed-read[{i}: {e.Message}]");
            }
            // An unreadable record is written as null, not skipped: a record's place in the copy
            // is its number when it's stored again.
            StreamUtil.Write(stream, record, size: true);
        }
        return stream.ToByteArray();
    }

    // Restoring

    private void Restore(byte[] data)
    {
        try
        {
            // The order of the cases matters. A backup is told by the state alone, as it's a
            // compressed pair. Other data without the mark, or too short to hold a kind after it,
            // are taken for a bare game.
            if (data.Length == 0) TellMissing();
            else if (state_ == STATE_RECV_BACKUP) Store(ReceivedSaves.FromPair(LumetBase.Expand(data)!), keepsPlayer: false);
            else if (data.Length <= Head || !data.AsSpan().StartsWith(Mark)) Store(ReceivedSaves.FromGame(data), keepsPlayer: false);
            else
            {
                var stream = new ByteArrayInputStream(data, Head, data.Length - Head);
                int kind = (sbyte)StreamUtil.ReadByte(stream);
                // From zero up, a single game follows after its size; a missing one becomes an
                // empty array for FromGame to check.
                if (kind >= 0) Store(ReceivedSaves.FromGame(StreamUtil.Read(stream, size: true) ?? []), keepsPlayer: false);
                else if (kind == KindStore) AskWhatToKeep(ReceivedSaves.FromStore(stream));
                else TellMissing();
            }
        }
        catch (Exception e)
        {
            FailToRestore(e);
        }
    }

    private void TellMissing() => Tell("失敗", "ファイルが見つかりません。", ReturnToMenu);

    /// <summary>
    /// Were the bytes kept, Receive would find them complete, fetch nothing and hand over the same
    /// ones again.
    /// </summary>
    private void FailToRestore(Exception e)
    {
        Log.Error("What came from the support can't be used.", e);
        // The next attempt fetches the saves anew.
        DropWork();
        AskRetry();
    }

    /// <summary>
    /// The saves have been read and checked by now, and nothing is written until an answer asks for
    /// it.
    /// </summary>
    private void AskWhatToKeep(ReceivedSaves saves)
    {
        AskThree("システムデータも上書きしますか", answer =>
        {
            if (answer == Dialog.BUTTON_YES) TryStore(saves, keepsPlayer: false);
            else
                AskThree("ﾌﾚﾝﾄﾞID以外を上書きしますか", second =>
                {
                    if (second is Dialog.BUTTON_YES or Dialog.BUTTON_NO) TryStore(saves, keepsPlayer: true);
                    else ReturnToMenu();
                });
        });

        static void AskThree(string text, Dialog.OnFinishMethod then)
        {
            var dialog = new Dialog(Dialog.DIALOG_YESNOCANCEL, "ﾒｯｾｰｼﾞ") { FirstChoice = Dialog.BUTTON_CANCEL };
            dialog.SetText(text);
            dialog.Show(then);
        }
    }

    /// <summary>
    /// The answers come after Restore has returned, when its catch no longer applies, so failures
    /// are caught here.
    /// </summary>
    private void TryStore(ReceivedSaves saves, bool keepsPlayer)
    {
        try
        {
            Store(saves, keepsPlayer);
        }
        catch (Exception e)
        {
            FailToRestore(e);
        }
    }

    private void Store(ReceivedSaves saves, bool keepsPlayer)
    {
        saves.Store(keepsPlayer);
        // The server's copy goes only after the saves are written, so a failure before that leaves
        // it there to fetch again. The outcome of the deletion is ignored, as the player has the
        // saves either way.
        if (state_ == STATE_RECV && recvDataId_ != "") Work(DeleteFetched, _ => TellDone(saves.IsWhole));
        else TellDone(saves.IsWhole);
    }

    /// <summary>
    /// Received settings concern the whole game, so all forms are closed then; a game alone only
    /// closes this one.
    /// </summary>
    private void TellDone(bool restarts) => Tell("完了", LT("受信完了しました。<0>", restarts ? LT("\nｱﾌﾟﾘを終了します") : ""), () =>
    {
        if (restarts) formMan_.RemoveAllForms();
        else Pop();
    });
}
