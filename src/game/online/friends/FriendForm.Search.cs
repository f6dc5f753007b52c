/*
 * Lets the player look up another player by id, send that player a request, and tell a friend
 * about it by mail. The search screen checks the typed id locally, asks the server through Ask,
 * and pushes the apply screen with the player found. A successful request replaces that screen
 * with the confirmation. On each screen the update method reads select_, and the matching draw
 * method shows the same choice, so their numbering must agree.
 */
using System.Globalization;
using lumet.tarn.panel;
using system.friend.ui;

namespace system.form;

// Finding a player by friend id, and asking them to be a friend.
public sealed partial class FriendForm
{
    /// <summary>
    /// Nine digits always fit an int, which Search parses the id into.
    /// </summary>
    private const int IdMax = 9;

    private static readonly int ownBorder_ = Graphics.GetColorOfRGB(106, 106, 106), ownFill_ = Graphics.GetColorOfRGB(152, 152, 152);

    private void UpdateSearch()
    {
        // There are two entries, so up and down do the same: both swap 0 and 1.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP) || canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % 2;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (select2_ != 0)
            {
                // A touch on the player's own id sets select2_, and the select key then lands
                // here. It is cleared first, or the next press of select would open the mail again
                // instead of searching.
                select2_ = 0;
                SendInvitation();
            }
            else if (select_ == Field) ShowPanel(LT("フレンドのID"), IdMax, TextBox.NUMBER, LT("フレンドのID "));
            else Search();
        }
        else if (IsBack()) Pop();
    }

    private void SendInvitation() =>
        FriendData.ActionSendMail(friendData_.INTRODUCTION_SUBJECT, Replace(friendData_.INTRODUCTION_TEXT, FriendData.GetFriendID()));

    private void Search()
    {
        // Removing the commas lets an id be typed the way FormatId shows it, such as
        // "123,456,789".
        text2_ = text_.TrimEnd('\b').Replace(",", "");
        if (text2_ == "") Push(SubForm.MakeDialog(LT("フレンドIDを入力してください")));
        else if (!int.TryParse(text2_, NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite,
            CultureInfo.InvariantCulture, out int id)
            || id.ToString() == FriendData.GetFriendID()) TellNotFound();
        else
        {
            // The background request writes this variable, and the callback reads it only after
            // the task has ended. Parsing has normalised the id by then, so "0012" is sent as
            // "12". The player's own id never gets this far.
            FriendData.Friend? found = null;
            Ask(() => found = friendData_.CgiSearchFriend(id.ToString()), () =>
            {
                // Null here means that the server answered but gave no player. A failed request
                // doesn't reach this callback; Ask reports it.
                if (found == null) TellNotFound();
                else Push(new FriendForm(TYPE_APPLY) { friend_ = found });
            });
        }
    }

    /// <summary>
    /// The "&amp;" makes MakeErrorDialog split the text into a message and a remark. Code 0 keeps
    /// out the hint about a full list.
    /// </summary>
    private void TellNotFound() => Push(MakeErrorDialog(LT("フレンドが<br>見つかりませんでした。&入力内容を確認してください。"), null, 0));

    /// <summary>"123,456,789"; nothing for what isn't a number.</summary>
    internal static string FormatId(string id) => long.TryParse(id, out long number) ? number.ToString("#,0", CultureInfo.InvariantCulture) : "";

    private void DrawSearch(Graphics g)
    {
        DrawPlainPanel(g);
        DrawCentred(g, LT("あなたのIDはこちら(ﾀｯﾁしてね)"), 70, 200, plainText_);
        FillRect2(g, 36, 85, 171, 24, ownBorder_, ownFill_);
        string id = FormatId(FriendData.GetFriendID());
        DrawCentred(g, id == "" ? "---" : id, 92, 163, COLOR_WHITE);
        // The box can be touched only when there is an id to send. The low 1 is the number that
        // marks it as chosen in select2_.
        if (id != "") GameView.AddTouch(g, GameView.ID_DLGSEL, 36, 85, 171, 24, ValueOwnId | 1, TouchOption.Create().Margin(40, 40, 10, 10));
        DrawCentred(g, LT("検索はこちら"), 116, 200, plainText_);
        FillRect2(g, 36, 131, 171, 24, plainEntry_, COLOR_WHITE);
        DrawEntry(g, 36, 131, 171, 137, LT("ここに入力"), 20, 5);
        DrawOk(g, LT("検索"));
    }

    // The request

    /// <summary>Moves the choice between the two buttons.</summary>
    private void MoveChoice()
    {
        // This works only while select_ is 0 or 1.
        if (canvas_.CheckKeyPulse(Canvas.KEY_LEFT) || canvas_.CheckKeyPulse(Canvas.KEY_RIGHT)) select_ = 1 - select_;
    }

    private void UpdateApply()
    {
        MoveChoice();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // friend_ must be set before this screen is pushed, as Search does. If the request
            // fails, the error is pushed over this screen, so the player can try again.
            if (select_ == 0) Ask(() => friendData_.CgiApplyFriend(friend_!.friendId_), () => GoOn(TYPE_APPLY_CONFIRM));
            else Pop();
        }
        else if (IsBack()) Pop();
    }

    /// <summary>The next screen about the same player takes this one's place.</summary>
    private void GoOn(int type)
    {
        // A new form starts without a player, so friend_ has to be handed on.
        Push(new FriendForm(type) { friend_ = friend_ });
        Pop();
    }

    private void UpdateApplyConfirm()
    {
        MoveChoice();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // Opening the mail leaves the screen up; only the second choice or the back key closes
            // it.
            if (select_ == 0) FriendData.ActionSendMail(friendData_.INTRODUCTION_APPLY_SUBJECT, friendData_.INTRODUCTION_APPLY_TEXT);
            else Pop();
        }
        else if (IsBack()) Pop();
    }

    private void DrawApplyConfirm(Graphics g)
    {
        int[] window = DrawWindow(g, 232, 118, LT("報告"), 4, 6, 7, WNDFLAG_BOX);
        int left = window[WNDRET_BOX_LEFT], top = window[WNDRET_BOX_TOP], width = window[WNDRET_BOX_WIDTH], bottom = window[WNDRET_BOX_BOTTOM];
        // In Japanese the sentence begins with the name, in other languages it ends with it.
        DrawCentred(g, GetHonorific(friend_?.name_), top + (Jp() ? 11 : 27), 210, COLOR_BLACK);
        DrawCentred(g, LT("に申請しました。"), top + (Jp() ? 27 : 11), 210, COLOR_BLACK);
        DrawCentred(g, LT("許可されるまでお待ちください"), top + 46, 210, remark_);
        // The last argument is the button's number, and UpdateApplyConfirm expects 0 for the mail
        // and 1 for closing.
        DrawChoice(g, LT("友達に知らせよう"), left + width / 3 - 8, bottom - 19, 0);
        DrawChoice(g, LT("閉じる"), left + 2 * width / 3 + 24, bottom - 19, 1);
    }
}
