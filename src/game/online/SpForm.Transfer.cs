/*
 * Moves reports and saves between the game and the support's server in the background. Begin
 * clears what's left of an earlier transfer, sets the state and calls Continue, which starts Send
 * or Receive through Work. EndWork looks for the end of the work and calls the matching handler,
 * which finishes, restores or offers another try. The parts, the bytes received and the counters
 * outlive a failure, and Continue goes on from them until DropWork clears them.
 */
using System.Globalization;
using System.Text;
using System.Threading.Tasks;
using java.net;
using java.util;
using lumet.tarn.io;
using lumet.tarn.system;
using system;

namespace form;

// What goes to the support's server and what comes from it, part by part. After a failure the transfer goes on with the part that failed.
public sealed partial class SpForm
{
    private const int PartSize = 5120000, NO_DATA = -200;

    private readonly record struct Part(byte[] Data, string File, int Index);

    private Task? th_;
    private Action<bool>? ended_;
    private volatile List<Part>? task_;
    private volatile int taskMax_, taskDone_;
    private MemoryStream? recv_;
    private int errorCode_;
    private int total_;

    /// <param name="done">Called between two frames, and told whether the work succeeded.</param>
    private void Work(Action work, Action<bool> done)
    {
        errorCode_ = 0;
        ended_ = done;
        th_ = Task.Run(work);
    }

    /// <summary>True in the frame that finds the work done.</summary>
    private bool EndWork()
    {
        if (th_ is not { IsCompleted: true } work) return false;
        // Cleared before the handler runs, as that may start new work, such as the deletion after
        // a restore, which would be lost otherwise.
        th_ = null;
        if (work.Exception?.GetBaseException() is { } failure) Log.Info("The support's server can't be reached.", failure);
        ended_?.Invoke(work.IsCompletedSuccessfully);
        return true;
    }

    private void DropWork()
    {
        (task_, recv_) = (null, null);
        taskMax_ = taskDone_ = 0;
    }

    private void Begin(int state)
    {
        DropWork();
        // The state comes first: Continue chooses by it, and Send and Receive read it for their
        // addresses.
        ChangeState(state);
        Continue();
    }

    private void Continue()
    {
        if (state_ == STATE_SEND) Work(Send, EndSend);
        else Work(Receive, EndReceive);
    }

    private void EndSend(bool isSent)
    {
        if (!isSent)
        {
            AskRetry();
            return;
        }
        ForgetErrors();
        Tell("完了", crashReport_
            ? "送信ありがとうございました。\n調査完了まで時間がかかる場合がございます。\n\n※ストアで最新版をご確認ください。\n※アプリは削除しないでください。"
            : "送信を完了しました。\nご協力ありがとうございます。\nサポートへのご連絡も\nお願い致します。", () => Pop());
    }

    private void EndReceive(bool isReceived)
    {
        // A missing file is told at once, since asking again wouldn't help; other failures offer
        // another try.
        if (isReceived) Restore(recv_!.ToArray());
        else if (errorCode_ == NO_DATA) Tell("失敗", "該当するデータが存在しません。", ReturnToMenu);
        else AskRetry();
    }

    // Sending and receiving, which run in the background

    private static string Script => Config.URL_SP + "&ver=" + AppData.APPLI_VERSION;

    private void Send()
    {
        bool isLight = state_ == STATE_SEND_LIGHT;
        string script = Script + (crashReport_ ? (isLight ? "&folder=info_crash_" : "&folder=crash_") + IApplication.GetCurrentApp()!.GetPackageName() : "");
        // Null only at the first attempt. Later ones keep the parts, so the report isn't packed
        // again.
        if (task_ == null)
        {
            List<Part> parts = MakeSendDataTask(isLight);
            taskMax_ = parts.Count;
            task_ = parts;
        }
        string country = JLocale.GetDefault().GetCountry() is { Length: > 0 } known ? known : "other";
        // The counter rises only after a part has gone through. If the second of three fails, it
        // stays at 1, and the next attempt begins with that part.
        for (; taskDone_ < taskMax_; taskDone_++)
        {
            Part part = task_[taskDone_];
            Http.Connect($"{script}&file={part.File}&index={part.Index}&date=({date_})&uid={LumetService.GetInstance().GetUserId()}&country={country}",
                part.Data, check: true);
            // The part that was sent is dropped, so that its memory is free again.
            task_[taskDone_] = default;
        }
    }

    private string Code => recvDataId_ == "" ? "save" : URLEncoder.Encode(recvDataId_);

    private void Receive()
    {
        string script = state_ == STATE_RECV
            ? Script + "&load=" + Code + ".bin"
            : LumetBase.GetSupportFolder() + $"gm{Config.PID}/backup_test.php?ver={AppData.APPLI_VERSION}&load={Code}.dat";
        if (recv_ == null)
        {
            // Only plain digits pass; a sign, a space or other text throws. recv_ is still null
            // then, so the next attempt asks for the size again.
            int size = int.Parse(Encoding.UTF8.GetString(Ask(script + "&size=1")), NumberStyles.None, CultureInfo.InvariantCulture);
            // Rounded up: 5,120,001 bytes take two parts. A size of 0 takes none, and Restore then
            // reports a missing file.
            taskMax_ = (size + PartSize - 1) / PartSize;
            (total_, recv_) = (size, new MemoryStream());
        }
        while (recv_.Length < total_)
        {
            int length = Math.Min(PartSize, total_ - (int)recv_.Length);
            byte[] part = Ask($"{script}&pos={recv_.Length}&len={length}");
            // Checked before writing, so recv_ holds only complete parts and its length is the
            // right place to go on from.
            if (part.Length != length) throw new IOException($"{part.Length} bytes came, not {length}.");
            recv_.Write(part);
            taskDone_++;
        }
    }

    /// <summary>
    /// A refusal arrives as an ordinary reply. Its code is kept for EndReceive, and the exception
    /// ends the work as failed.
    /// </summary>
    private byte[] Ask(string url)
    {
        byte[] reply = Http.Connect(url, null, check: false);
        if (!LumetBase.IsRefusal(reply, out int error, out string text)) return reply;
        errorCode_ = error;
        throw new IOException(text);
    }

    /// <summary>What the player has fetched isn't kept on the server.</summary>
    private void DeleteFetched() => Http.Connect(Script + "&delete=" + Code + ".bin", null, check: true);
}
