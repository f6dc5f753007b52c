using System.Threading.Tasks;
using lumet.tarn.io;
using lumet.tarn.system;
using system.friend.ui;

namespace system.form;

// Questions to the server, and reports of what went wrong.
public sealed partial class FriendForm
{
    private const int ErrorFull = 205;

    /// <param name="Text">What the server says; null when it wasn't reached.</param>
    private sealed record Failure(string? Text, int Code);

    /// <summary>While it runs, the screen takes no keys.</summary>
    private Task<Failure?>? th_;
    private Action? done_;
    private Action<Failure>? failed_;

    /// <summary>Runs a request in the background, then one of the two callbacks between two frames.</summary>
    /// <param name="failed">Without it, a failure is reported to the player.</param>
    private void Ask(Action request, Action done, Action<Failure>? failed = null)
    {
        (done_, failed_) = (done, failed ?? (failure => Push(MakeErrorDialog(failure.Text, friend_?.name_, failure.Code))));
        th_ = Task.Run(() => Try(request));
    }

    private static Failure? Try(Action request)
    {
        try
        {
            request();
            return null;
        }
        catch (Exception e)
        {
            Log.Info("The friends' server doesn't do it.", e);
            // A request that was never sent has left no text about its error.
            return LumetBase.OfflineMode || e is InvalidOperationException ? new Failure(null, 0) : new Failure(Http.PopErrorText(), Http.GetErrorCode());
        }
    }

    private void TakeAnswer()
    {
        Failure? failure = th_!.Result;
        th_ = null;
        if (failure == null) done_!();
        else failed_!(failure);
    }

    // Reports

    private static MyFormBase MakeErrorDialog() => MakeErrorDialog(null, null, Http.GetErrorCode());

    /// <param name="msg">"&amp;" parts the message from a remark, "&lt;0&gt;" is filled; null tells that the connection failed.</param>
    internal static MyFormBase MakeErrorDialog(string? msg, string? args, int errorCode)
    {
        if (string.IsNullOrEmpty(msg)) msg = LT("通信できませんでした。|設定を確認し時間を|おいて挑戦して下さい。&ﾌﾚﾝﾄﾞは<friend_max>人まで登録できます");
        msg = msg.Replace("<friend_max>", FriendData.GetInstance().FRIEND_MAX.ToString());
        if (args != null) msg = StringUtil.Replace(msg, args);
        string[] parts = msg.Replace("|", "").Split('&');
        return parts.Length == 1 ? SubForm.MakeDialog(msg) : MakeErrorMsgForm(parts[0], parts[1], errorCode);
    }

    public static FriendForm MakeErrorMsgForm(string msg, string msg_sub, int errorCode) =>
        new(TYPE_ERROR_MSG) { message_ = msg, text_ = msg_sub, text2_ = errorCode == ErrorFull && Jp() ? LT("相手が上限の場合もあります") : "" };

    /// <summary>Closes a screen that only tells something, once the player has read it.</summary>
    private void UpdateReport()
    {
        apdat_.resCom.seb[ResCom.NextMarker].Frame();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) || IsBack()) Pop();
    }

    private void DrawErrorMsg(Graphics g)
    {
        int[] window = DrawWindow(g, 212, 118, LT("報告"), 5, 6, 7, WNDFLAG_BOX);
        int left = window[WNDRET_BOX_LEFT], top = window[WNDRET_BOX_TOP];
        DrawWarningMarks(g, window);
        TextLayout.Draw(g, message_, left + 34, top + 8, 140, 44, COLOR_BLACK, 4, anchor: Centre);
        DrawCentred(g, text_, top + 61, 196, remark_);
        DrawCentred(g, text2_, top + 73, 196, remark_);
        apdat_.resCom.DrawSeb(g, window[WNDRET_RIGHT] - 19, window[WNDRET_BOTTOM] - 17, ResCom.NextMarker);
        AddScreenTouch(g);
    }

    private static void DrawWarningMarks(Graphics g, int[] window)
    {
        resFriend_?.DrawSeb(g, window[WNDRET_BOX_LEFT] + 13, window[WNDRET_BOX_TOP] + 13, ResFriend.ExclamationMark, 0);
        resFriend_?.DrawSeb(g, window[WNDRET_BOX_RIGHT] - 34, window[WNDRET_BOX_TOP] + 13, ResFriend.ExclamationMark, 0);
    }
}
