/*
 * Shows the framework's language screen on the first update after opening, then polls it and turns
 * the single answer into an action before closing. An answer is either an index into the languages
 * followed by the translators' entries, or a negative code for a download, an upload or help. Take
 * carries it out: it switches packs, notes one for the next start, or pushes an HttpForm whose
 * first delegate does the transfer and whose second handles the outcome. The callback and the
 * download address are static, because they're still needed when a download ends. DrawButton and
 * OnTouchEvent form the way in and have to agree on the touch value.
 */
using System.Text;
using lumet.tarn.io;
using lumet.tarn.native;
using lumet.tarn.panel;
using lumet.tarn.system;
using system.panel;

namespace system.form;

/// <summary>Lets the player choose a language, through the framework's screen for it, and translators exchange packs with the server.</summary>
public sealed class LanguageForm() : MyFormBase(FORMID_LANGUAGE)
{
    public const int FORMID_LANGUAGE = 908;
    /// <summary>
    /// Together with ID_DLGSEL this marks the button's touch area: DrawButton registers it and
    /// OnTouchEvent looks for it.
    /// </summary>
    public const int TOUCH_VALUE = 20160614;

    /// <summary>
    /// ModeCreate is zero and so the mode of a new form unless its maker sets another. The number
    /// goes to the framework's screen as it is.
    /// </summary>
    private const int ModeCreate = 0, ModeFailed = 1, ModeSelect = 2;
    /// <summary>
    /// Negative, so that they can't be mistaken for an index into the list, which counts from 0.
    /// </summary>
    private const int AnswerDownload = -1, AnswerUpload = -2, AnswerHelp = -3;
    private const int Button = 0, Edge = 20, NewFrame = 8, AddressMax = 200;
    /// <summary>
    /// CustomPack is both the file's name in storage and the key of the downloaded bytes in the
    /// result data. Original and COPY are keys for the names of the uploaded files.
    /// </summary>
    private const string CustomPack = "_custom_lang_pack.csv", Original = "orgFile", COPY = "copyFile";

    /// <summary>
    /// Set by each DrawButton that gets as far as drawing, so the button drawn last decides what
    /// runs after a change of language.
    /// </summary>
    private static Action? callback_;
    /// <summary>
    /// Kept for as long as the program runs. It is offered as the address next time, and
    /// TakeDownload passes it on as the location of the new pack.
    /// </summary>
    private static string? langDownloadUrl_;
    private static bool warningTextLayout_;

    /// <summary>
    /// The order matters: the screen answers with an index into this list, and indexes from its
    /// Count on belong to exchange_.
    /// </summary>
    private List<(string Title, string? File)> languages_ = [];
    /// <summary>The entries for translators below the languages: to download and upload packs, and help.</summary>
    private List<(string Title, int Answer, string? Argument)> exchange_ = [];
    private bool start_, isForNextStart_;
    private int mode_;

    public override string ToString() => nameof(LanguageForm);

    public override bool CheckMainWindow() => false;

    public override bool Init()
    {
        base.Init();
        // Creating is kept only where the game allows it. ModeFailed passes through unchanged, so
        // a failed download still shows its own mode.
        if (mode_ == ModeCreate && !Language.IsLanguageCreate()) mode_ = ModeSelect;
        return true;
    }

    public override bool Update()
    {
        base.Update();
        if (!start_)
        {
            start_ = true;
            ShowPanel();
        }
        else if (LumetPlugin.IsLanguagePanelFinish())
        {
            string?[] answer = LumetPlugin.GetLanguagePanelResult();
            // An answer that isn't a number changes nothing, and the form just closes.
            if (int.TryParse(answer[0], out int choice))
            {
                // With 5 languages, 5 is the first entry of exchange_, 6 the second. Past the end,
                // ElementAtOrDefault gives a tuple whose Title is null, so the choice goes to Take
                // as it is, which ignores it. Negative codes also go there directly, with the
                // screen's second value as their argument.
                if (choice >= languages_.Count && exchange_.ElementAtOrDefault(choice - languages_.Count) is { Title: not null } deed)
                    Take(deed.Answer, deed.Argument);
                else Take(choice, answer[1]);
            }
            Pop();
        }
        return true;
    }

    private void ShowPanel()
    {
        languages_ = [.. from row in Language.GetSystemLanguagePackFiles() select (row.Title, (string?)row.Files)];
        string? location = Language.GetCustomLanguagePackLocation();
        // The custom pack is listed only if its location is known and its bytes are in storage. It
        // comes after the system's packs.
        if (location != null && Storage.Read(Storage.MEDIA_DATAFOLDER, security: true, CustomPack) is { } pack)
        {
            LanguagePackInfo info = Language.GetLanguagePackInfo(pack);
            // A title "A" by author "B" is shown as "A@B"; without an author, the title stands
            // alone.
            languages_.Add((string.IsNullOrEmpty(info.Author) ? info.Title ?? "" : info.Title + "@" + info.Author, location));
        }
        // An address entered earlier in this run takes precedence over the saved location.
        langDownloadUrl_ ??= location;
        // For the next start, the mark belongs on the pack already noted for it, which may differ
        // from the one in use.
        string? chosen = isForNextStart_ ? PlayerPrefs.GetString(Language.PREF_LANG_PACK) : Language.GetLanguagePackFile();
        // If no entry matches, this is -1, and the first language is marked instead.
        int index = languages_.FindLastIndex(language => language.File == chosen);
        exchange_ = mode_ == ModeSelect ? [] : GetExchange();
        LumetPlugin.StartLanguagePanel(
            [.. languages_.Select(language => language.Title), .. exchange_.Select(deed => Language.LT(deed.Title))], Math.Max(index, 0),
            langDownloadUrl_, mode_);
    }

    private static List<(string Title, int Answer, string? Argument)> GetExchange()
    {
        // Titles stay untranslated here; ShowPanel translates them. As entries can be missing,
        // each carries its own answer: offline with a help page, help is second instead of fourth.
        List<(string Title, int Answer, string? Argument)> deeds = [("Pack from the web", AnswerDownload, null)];
        if (!LumetBase.OfflineMode) deeds.AddRange([("Send the English", AnswerUpload, "en"), ("Send the Japanese", AnswerUpload, "ja")]);
        if (Deployment.LanguageHelpPage != "") deeds.Add(("Help", AnswerHelp, null));
        return deeds;
    }

    private void Take(int choice, string? argument)
    {
        if (choice == AnswerUpload)
            apdat_.Push(new HttpForm((_, data) => Upload(argument == "ja", data),
                (_, data) => LumetBase.ConnectLangPackWeb((string)data.Get(Original)!, (string?)data.Get(COPY))));
        else if (choice == AnswerHelp) Canvas.OpenBrowser(Deployment.LanguageHelpPage);
        else if (choice == AnswerDownload && argument != null) Download(argument);
        else if (choice == AnswerDownload)
        {
            var panel = new InputPanel(Language.LT("Address of the pack"), langDownloadUrl_ ?? "https://", AddressMax, TextBox.ALPHA, "");
            panel.SetProhibition(null);
            panel.Show(canvas_, address =>
            {
                if (address != null) Download(address);
            });
        }
        else if (isForNextStart_)
        {
            // Only noted: the current language stays, and callback_ isn't run. An index out of
            // range or an entry without a file is ignored.
            if (languages_.ElementAtOrDefault(choice) is { File: { } next }) Language.ChooseForNextStart(next);
        }
        else if (choice >= 0 && choice < languages_.Count && languages_[choice].File is var file && file != Language.GetLanguagePackFile()
            && (Language.SetLanguagePack(file, null, save: true) || Language.IsPackLost && Language.SetLanguagePack(Language.LUMET_ENGLISH, null, save: true)))
            callback_?.Invoke();
    }

    private static void Download(string address)
    {
        langDownloadUrl_ = address;
        // ProcessError is off because TakeDownload deals with failure itself.
        AppData.GetInstance().Push(new HttpForm((_, data) => data.Add(CustomPack, Http.Connect(address, null, check: false)),
            (_, data) => TakeDownload(data))
        { ProcessError = false });
    }

    /// <summary>Sends only texts that the server doesn't have yet.</summary>
    private static void Upload(bool japanese, HttpForm.ResultData data)
    {
        Language.MakeLangPackTemplate(japanese, AppData.APPLI_VERSION, out string file, out string original, out string? copy, separate: true);
        // Without a second text, the file keeps its name. Otherwise "a.csv" becomes "a(org).csv"
        // and "a(cpy).csv".
        if (copy == null)
        {
            Send(Original, file, original);
            return;
        }
        string name = Path.GetFileNameWithoutExtension(file);
        Send(Original, name + "(org).csv", original);
        Send(COPY, name + "(cpy).csv", copy);

        void Send(string key, string target, string text)
        {
            // The check and the sending must use the same hash, as the server judges by it whether
            // it has this text.
            int hash = (int)CRC64.GetValue(Encoding.UTF8.GetBytes(text));
            if (LumetBase.ConnectLangPackCheck(target, AppData.APPLI_VERSION, hash)) LumetBase.ConnectLangPackSet(target, AppData.APPLI_VERSION, hash, text);
            // Added even if nothing had to be sent, since the web page needs the name in either
            // case.
            data.Add(key, target);
        }
    }

    private static void TakeDownload(HttpForm.ResultData data)
    {
        if (!data.Succeed)
        {
            // The form goes first and the message after it, so that the player is back at the
            // language screen once the message is closed.
            AppData.GetInstance().Push(new LanguageForm { mode_ = ModeFailed });
            AppData.GetInstance().Push(SubForm.MakeDialog(data.Error));
        }
        else if (Language.SetLanguagePack(langDownloadUrl_, (byte[]?)data.Get(CustomPack), save: true)) callback_?.Invoke();
    }

    /// <summary>Opens this screen during a game. The choice counts from the next start on, as the data tables keep their language until then.</summary>
    public static void OpenForNextStart()
    {
        if (Language.IsLanguageSwitch()) AppData.GetInstance().Push(new LanguageForm { isForNextStart_ = true, mode_ = ModeSelect });
    }

    // The button that opens this screen

    /// <param name="callback">Runs when the language has changed.</param>
    public static void DrawButton(Graphics g, Action callback, int anchor)
    {
        int width = GameView.GetInstance().GetGameWidth(), height = GameView.GetInstance().GetGameHeight();
        // Centre wins over right, and left is what remains; likewise middle, bottom and top. At a
        // width of 240, right gives x = 220.
        DrawButton(
            g, (anchor & Graphics.ANCHOR_CENTER) != 0 ? width / 2 : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? width - Edge : Edge,
            (anchor & Graphics.ANCHOR_MIDDLE) != 0 ? height / 2 : (anchor & Graphics.ANCHOR_BOTTOM) != 0 ? height - Edge : Edge, callback);
    }

    public static void DrawButton(Graphics g, int x, int y, Action callback)
    {
        if (!Language.IsLanguageSwitch() || IApplication.GetCurrentApp()?.GetResource() is not { } library) return;
        callback_ = callback;
        g.PushOrigin(0, 0, concat: false);
        bool isPressed = GameView.GetInstance().CheckTouch(GameView.ID_DLGSEL, TOUCH_VALUE);
        if (isPressed) g.PushRenderMode(Graphics.OP_REPL, 255, 128);
        float scale = isPressed ? 0.55f : 0.5f;
        g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        library.DrawSeb(g, x, y, Button);
        g.PopMatrix();
        if (isPressed) g.PopRenderMode();
        // Whoever already plays in a translation needn't be told that the game has translations.
        if (Language.GetLanguageCode() is "" or "en-US") Language.DrawNewLanguage(g, x, y, yFrame: -1, NewFrame);
        int[] cell = library.seb[Button].GetSprite(0, 0)!;
        // The cell's measures are halved to match the scale of 0.5. The area doesn't grow with the
        // pressed button.
        GameView.AddTouch(g, GameView.ID_DLGSEL, x + cell[6] / 2, y + cell[7] / 2, cell[4] / 2, cell[5] / 2, TOUCH_VALUE);
        g.PopOrigin();
        // Warns developers if long texts aren't made to fit automatically: in other languages, texts are often too long for their places.
        if (!Config.DEBUG || warningTextLayout_ || Graphics.PeekAutoTextLayout()) return;
        // Set before the message, so that it appears once per run and not at every drawing.
        warningTextLayout_ = true;
        LumetPlugin.ShowToast(Language.LT("自動テキストレイアウトが無効になっています。\nGraphics.SetAutoTextLayout() を使って有効にする事を推奨します。"), 0);
    }

    /// <summary>False when the touch was for the button that opens this screen.</summary>
    public static new bool OnTouchEvent(TouchEvent e)
    {
        if (e.component is not { id: GameView.ID_DLGSEL, value: TOUCH_VALUE }) return true;
        // Opens on release; the other touches on the button are swallowed without effect.
        if (e.type == TouchEvent.TYPE_UP) FormManager.GetInstance().Push(new LanguageForm());
        return false;
    }
}
