/*
 * Lets the player enter a name, checks it and registers it with the server. The touch areas carry
 * the same numbers that select_ takes: Field opens the input panel, OK runs Confirm and Terms
 * opens the terms in the browser. Confirm refuses a bad name through CheckName, else it goes
 * through Ask to KeepName or OnRefused. text_ holds the entered name throughout, and type_ tells
 * the first registration from a later change, which differ in texts, in the request and in what
 * follows.
 */
using lumet.tarn.panel;
using lumet.tarn.system;
using system.friend.ui;
using system.panel;

namespace system.form;

// The name by which other players know the player, and the terms of use.
public sealed partial class FriendForm
{
    /// <summary>
    /// Field, OK and Terms are values of select_. Terms lies far from the other two because the
    /// arrow keys go round only between 0 and 1.
    /// </summary>
    private const int NameMax = 12, Field = 0, OK = 1, Terms = 100;

    private static readonly int windowBorder_ = Graphics.GetColorOfRGB(109, 84, 51), windowFill_ = Graphics.GetColorOfRGB(183, 152, 106),
        termsBorder_ = Graphics.GetColorOfRGB(173, 98, 4),
        termsTop_ = Graphics.GetColorOfRGB(251, 160, 46), termsBottom_ = Graphics.GetColorOfRGB(250, 142, 6),
        termsText_ = Graphics.GetColorOfRGB(255, 251, 195),
        hint_ = Graphics.GetColorOfRGB(231, 231, 231), fieldBorder_ = Graphics.GetColorOfRGB(116, 90, 57), entry_ = Graphics.GetColorOfRGB(166, 167, 179),
        startBorder_ = Graphics.GetColorOfRGB(148, 90, 1), startTop_ = Graphics.GetColorOfRGB(251, 134, 23),
        startBottom_ = Graphics.GetColorOfRGB(251, 158, 75),
        startText_ = Graphics.GetColorOfRGB(72, 45, 1), plainEntry_ = Graphics.GetColorOfRGB(213, 160, 98), plainText_ = AppData.ColorBrown;

    // For developers, who often start anew, the name is filled in with one of these.
    private static readonly string[] testNames_ =
        ("acorn amber apple aspen badger basil birch bramble brook cedar clover comet copper daisy ember fern finch ginger hazel heron holly ivy juniper lark "
        + "linden maple marble meadow mint moss otter pebble pepper plum poppy quill raven reed rowan sage sparrow thistle walnut willow").Split(' ');

    private void InitNameAndKiyaku()
    {
        // Outside such a developer build the field starts empty, and DrawEntry then shows its
        // prompt.
        text_ = Config.DEBUG && !Config.PTW
            ? $"{Random.Pick(testNames_)}_{(char)('a' + Random.Rand(26))}_{DateTime.Now:MMdd}"
            : "";
        // Set when the screen opens; Confirm neither reads nor changes it.
        apdat_.sysSave.ints![AppData.SYSSAVEI_AGREE_KIYAKU] = 1;
    }

    private void UpdateNameAndKiyaku()
    {
        frame_ = (frame_ + 1) % int.MaxValue;
        // Terms is handled before UpdateName, which knows only the field and the button.
        if (select_ == Terms && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) OpenTerms();
        else UpdateName();
    }

    private void OpenTerms()
    {
        string page = $"https://{Deployment.PortalHost}/android/{(Jp() ? "" : "en/")}policy/app_gm{Config.PID}_kiyaku.html";
        // Without a host the browser isn't tried at all. That case and a browser that doesn't open
        // end in the same message.
        if (Deployment.PortalHost == "" || !Canvas.OpenBrowser(page)) Push(SubForm.MakeDialog(LT("通信に失敗しました")));
    }

    private void UpdateName()
    {
        // With two choices up and down do the same. From Terms the arrows lead to OK, since 101 %
        // 2 = 1.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP) || canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % 2;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (select_ == Field) AskName();
            else if (select_ == OK) Confirm();
        }
        else if (IsBack()) Pop();
    }

    private void AskName()
    {
        string label = LT("ﾆｯｸﾈｰﾑ");
        // The label gives half of NameMax, 6, as the limit for full-width characters.
        if (type_ == TYPE_NAME_AND_KIYAKU && Jp()) label += LT("(全角<0>文字)", NameMax / 2);
        ShowPanel(label, NameMax, TextBox.KANA, LT("ﾆｯｸﾈｰﾑ "));
    }

    /// <summary>Opens the input panel for a line of text. If it's left empty, nothing changes.</summary>
    private void ShowPanel(string label, int length, int mode, string item) => new InputPanel(label, text_, length, mode, item.Trim()).Show(canvas_, text =>
    {
        // After a new text the OK button is selected.
        if (!string.IsNullOrEmpty(text) && text != text_) (text_, select_) = (text, OK);
        ShowSoftLabel();
        formMan_.DrawAllForms();
    });

    /// <summary>Why a name doesn't do; null for a good one.</summary>
    private string? CheckName()
    {
        // Trailing backspace characters don't count as a name. The empty name is tested before the
        // blank one, because after Trim both would be empty and get the message about blanks.
        string name = text_.TrimEnd('\b');
        if (name == "") return LT("ﾆｯｸﾈｰﾑを入力してください");
        if (name.Trim() == "") return LT("空白以外で入力してください");
        return FriendData.IsEffectiveRegistName(name) ? null : type_ == TYPE_NAME_AND_KIYAKU ? LT(", % \" は利用できません") : LT("利用できない文字があります");
    }

    private void Confirm()
    {
        if (CheckName() is { } refusal) Push(SubForm.MakeDialog(refusal));
        else if (type_ == TYPE_RENAME && !GameNetwork.HasServer)
        {
            // Without a server no other player knows the name, so only the king is renamed. The next start with a server sends it the name.
            ecs.RealmSystem.RenamePlayer(apdat_.frmGame.world_, SubForm.GetPlayerName(), text_);
            KeepName();
        }
        else if (type_ == TYPE_RENAME && text_ == friendData_.GetFriendName()) Pop();
        else
        {
            string name = text_;
            // A change of name passes −1 in place of the minutes; a registration passes the
            // player's own playing time.
            int minute = type_ == TYPE_RENAME ? -1 : friendData_.friSave_.ints![FriendData.FRISAVEI_MINUTE_MY];
            Ask(() => friendData_.CgiRegistFriend(name, minute), KeepName, _ => OnRefused());
        }
    }

    private void KeepName()
    {
        friendData_.SetFriendName(text_);
        LumetBase.GetInstance().Save();
        // The list of friends follows a first registration only if no boot form is open. During
        // the start this screen just closes, and so it does after a change of name.
        bool showsFriends = type_ != TYPE_RENAME && formMan_.EnumerateForms().All(form => form.GetId() != AppData.FORMID_BOOT);
        if (showsFriends) Push(new FriendForm(TYPE_FRIEND_LIST));
        Pop();
    }

    /// <summary>Before the game begins, this screen has no way back. So a player whom the server refuses may do without a name until the next start.</summary>
    private void OnRefused()
    {
        // The screen stays open below the error with text_ unchanged, so the player can correct
        // the name and try again.
        Push(MakeErrorDialog());
        // The question opens right above this screen, and so below the report of the error: the player sees the question once the report is closed.
        if (type_ == TYPE_NAME_AND_KIYAKU)
            Push(SubForm.MakeDialog(LT("ﾆｯｸﾈｰﾑなしで始めますか?"), "いいえ\tはい", method: result =>
            {
                if (result == SubForm.Yes) Pop();
            }));
    }

    // Drawing

    private void DrawNameAndKiyaku(Graphics g)
    {
        int top = BeginFade(g, frame_);
        int[] window = FillCaption4(g, 6, top, 228, 144, windowBorder_, windowBorder_, windowFill_, color4: windowFill_);
        int x = window[0], y = window[1], middle = x + window[2] / 2;
        DrawCentred(g, LT("ゲームの前に…"), middle, y + 6, 200, COLOR_WHITE);

        int[] terms = FillCaption(g, x + (window[2] - 188) / 2, y + 22, 188, 22, termsBorder_);
        // Starts one pixel further in and is two smaller each way, so that the frame drawn before
        // it stays visible.
        FillGradientRect(g, terms[0] + 1, terms[1] + 1, terms[2] - 2, terms[3] - 2, termsTop_, termsBottom_, 0);
        TextLayout.Draw(g, LT("利用規約を確認する"), terms[0], terms[1], terms[2], terms[3], termsText_, 0, anchor: Centre);
        GameView.AddTouch(g, GameView.ID_DLGSEL, terms[0], terms[1], terms[2], terms[3], GameView.VALUE_SELECT | Terms,
            TouchOption.Create(TouchOption.FLAG_TOUCH_LIGHT).Margin(0));

        DrawCentred(g, LT("ﾆｯｸﾈｰﾑを入力"), x + 60, top + 50, 104, hint_);
        DrawCentred(g, LT("※あとで変更可"), x + 166, top + 50, 104, hint_);
        FillRect2(g, middle - 94, top + 66, 188, 24, fieldBorder_, COLOR_WHITE);
        // The field is drawn at top + 66 and its text 6 lower. The touch area gets the same left
        // edge, top and width, so they must be moved together.
        DrawEntry(g, middle - 94, top + 66, 188, top + 72);

        int[] start = FillCaption(g, middle - 94, y + 94, 188, 42, startBorder_);
        FillGradientRect(g, start[0] + 1, start[1] + 1, start[2] - 2, start[3] - 2, startTop_, startBottom_, 0);
        DrawStartText(g, LT("規約に同意して"), 11, start, -10);
        DrawStartText(g, LT("スタート"), 17, start, 8);
        GameView.AddTouch(g, GameView.ID_DLGSEL, start[0], start[1], start[2], start[3], GameView.VALUE_SELECT | OK,
            TouchOption.Create(TouchOption.FLAG_TOUCH_LIGHT).Margin(0));
        EndFade(g);
    }

    private static void DrawStartText(Graphics g, string text, int size, int[] button, int offset)
    {
        g.PushFont(size);
        g.SetColor(COLOR_WHITE);
        // The offset counts from the middle of the button: −10 for the small upper line and 8 for
        // the large lower one.
        g.DrawStringBold(text, button[0] + button[2] / 2, button[1] + button[3] / 2 + offset, startText_, Centre);
        g.PopFont();
    }

    /// <summary>Draws the text that has been entered. A touch on it opens the input panel.</summary>
    private void DrawEntry(Graphics g, int x, int y, int width, int textY, string? empty = null, int top = 10, int bottom = 10)
    {
        // Shows the prompt while text_ is empty; a caller can give its own, else the player is
        // asked to touch here. The limit is 8 less than the field, so 180 for a width of 188.
        DrawCentred(g, text_ != "" ? text_ : empty ?? LT("ここをタッチ"), textY, width - 8, entry_);
        GameView.AddTouch(g, GameView.ID_DLGSEL, x, y, width, 24, GameView.VALUE_SELECT | Field, TouchOption.Create().Margin(5, 5, top, bottom));
    }

    private static void DrawPlainPanel(Graphics g) => SubForm.DrawNoteBox(g, 12, 60, 216, 128);

    private void DrawName(Graphics g)
    {
        // Serves both the first name and a change of it; only the first gets the heading and the
        // ornament.
        bool isNew = type_ == TYPE_INPUT_NAME;
        DrawPlainPanel(g);
        if (isNew) DrawCentred(g, LT("ゲームの前に"), 70, 200, plainText_);
        DrawCentred(g, isNew ? LT("あなたのﾆｯｸﾈｰﾑを入力してね") : LT("新しいﾆｯｸﾈｰﾑを入力してね"), 88, 200, plainText_);
        FillRect2(g, 36, 107, 171, 24, plainEntry_, COLOR_WHITE);
        DrawEntry(g, 36, 107, 171, 113);
        DrawCentred(g, LT("※あとで変更できます※"), 137, 200, plainText_);
        DrawOk(g, "OK");
        if (isNew) resFriend_?.DrawSeb(g, 154, 169, ResFriend.Ornament, 0);
    }

    private static void DrawOk(Graphics g, string text)
    {
        // The touch carries OK, the number for which UpdateName calls Confirm.
        SubForm.DrawButton2(g, text, Middle - 49, 156, key: -1, id: GameView.ID_DLGSEL, value: GameView.VALUE_SELECT | OK);
    }
}
