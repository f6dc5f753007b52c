/*
 * Runs the language choice as a small state machine: Update calls the method for state_, and
 * ChangeState sets the state together with its soft keys. A choice ends up in results_ as the form
 * closes; leaving without one puts empty results there. In debug builds a sheet can be loaded too:
 * UpdateSheets starts a thread, Run fetches the pack on it, and UpdateLoading waits until th_ is
 * null before it looks at thSuccess_ and receiveBytes_. Messages are pushed as dialogs, and
 * dialogForm_ tells Update what to do after one has closed.
 */
using System.Text;
using java.lang;
using lumet.tarn.io;
using lumet.tarn.surface;
using lumet.tarn.type;

namespace lumet.tarn.form;

/// <summary>
/// Lets the player choose a language. Translators get two more keys in debug builds: one writes templates of language packs, the
/// other loads a pack from their online spreadsheet.
/// </summary>
public partial class LanguageSelectForm : LibraryFormBase, JRunnable
{
    public const int FRAME_MAX = 128;
    /// <summary>
    /// The values also index softLabels_, so a new state needs its pair of captions there.
    /// </summary>
    public const int STATE_SELECT = 0, STATE_SHEET_SELECT = 1, STATE_LOADING = 2, STATE_TEST = 3, STATE_END = 4;

    /// <summary>
    /// With 7 languages or more the list gets two columns. The dialog numbers tell Update which
    /// message was closed.
    /// </summary>
    private const int OneColumnMax = 6, DialogLoaded = 39, DialogFailed = 99;
    private const string BACK = "戻る", CANCEL = "ｷｬﾝｾﾙ", Write = "CSV出力", Read = "CSV入力", Pack = "CustomCsv";
    private const string OldHindi = "हिंदी", Hindi = "हिन्दी";

    /// <summary>
    /// Left and right caption for each state, at 2 * state and 2 * state + 1: STATE_LOADING finds
    /// Cancel at index 5.
    /// </summary>
    private static readonly string[] softLabels_ = ["", BACK, "", BACK, "", CANCEL, "", BACK, "", ""];

    private readonly string[] langs_ = [];
    private readonly int index_;
    private readonly string? location_;
    private readonly bool draw2rows_;
    private string?[] results_ = new string?[2];
    private int frame_, state_, sheetSelect_;
    private string accessID_ = "";
    private string[] sheets_ = [];
    /// <summary>
    /// Set while a message is shown; null otherwise.
    /// </summary>
    private (DialogForm Form, int Number)? dialogForm_;
    /// <summary>
    /// The loading thread writes these three fields and the form reads them, hence volatile. A null
    /// th_ means that no loading is under way.
    /// </summary>
    private volatile JThread? th_;
    private volatile bool thSuccess_;
    private volatile byte[][]? receiveBytes_;
    /// <summary>
    /// Where the pointer was last seen, so that a resting mouse doesn't undo a choice made with the
    /// keys.
    /// </summary>
    private Point mousePos_ = Point.Null;

    /// <summary>
    /// Leaves the list empty, so the form closes at its first update in STATE_SELECT.
    /// </summary>
    public LanguageSelectForm() : base(FORMID_LANGUAGESELECT) { }

    /// <param name="index">The language in use.</param>
    public LanguageSelectForm(string[] languages, int index, string? customPackLocation) : this()
    {
        // Changes the caller's array in place, as langs_ keeps that same array.
        for (int i = 0; i < languages.Length; i++)
            if (languages[i] == OldHindi) languages[i] = Hindi;
        (langs_, index_, location_, draw2rows_, select_) = (languages, index, customPackLocation, languages.Length > OneColumnMax, index);
        if (Config.PRINT) Log.Info($"{languages.Length} languages, own pack: {location_ ?? "none"}");
    }

    /// <summary>The first text is the number of the chosen language, or null without a choice. The second is always null.</summary>
    public string?[] GetResults() => results_;

    /// <summary>
    /// Clears what an earlier showing left behind. Sheet names are separated by slashes; an empty
    /// setting gives no sheets, which CheckSpreadsheetSetting then reports as missing.
    /// </summary>
    public override bool Init()
    {
        base.Init();
        (frame_, receiveBytes_, dialogForm_, th_, sheetSelect_, mousePos_) = (0, null, null, null, 0, Point.Null);
        (accessID_, sheets_) = (Config.CSV_ID, Config.CSV_NAMES == "" ? [] : StringUtil.Split(Config.CSV_NAMES, "/"));
        ChangeState(STATE_SELECT);
        return true;
    }

    /// <summary>
    /// Setting frame_ to 0 makes the waiting dots start from none.
    /// </summary>
    private void ChangeState(int state)
    {
        (state_, frame_) = (state, 0);
        if (state == STATE_SELECT && Config.DEBUG) SetSoftLabel(Write, BACK, Read, null);
        else SetSoftLabel(softLabels_[2 * state], softLabels_[2 * state + 1], null, null);
    }

    public override bool Update()
    {
        base.Update();
        // The pattern doesn't match null, so this runs when Show has pushed a dialog and the form
        // is updated again. The rest of the update is skipped, as the state has just changed or
        // the game is ending.
        if (dialogForm_ is var (_, number))
        {
            dialogForm_ = null;
            // The game ends, as it reads a new language pack only when it starts.
            if (number == DialogLoaded) app_.Gameover();
            else ChangeState(STATE_SELECT);
            return true;
        }
        frame_ = (frame_ + 1) % FRAME_MAX;
        switch (state_)
        {
            case STATE_SELECT: UpdateSelect(); break;
            case STATE_SHEET_SELECT: UpdateSheets(); break;
            case STATE_LOADING: UpdateLoading(); break;
        }
        return true;
    }

    private void UpdateSelect()
    {
        int count = langs_.Length;
        // Has to come first, as the remainder below would divide by zero.
        if (count == 0)
        {
            Leave();
            return;
        }
        // In two columns up and down move by 2 and left and right by 1; in one column left and
        // right do nothing.
        int row = draw2rows_ ? 2 : 1, step = canvas_.CheckKeyRepeat(Canvas.KEY_UP) ? -row : canvas_.CheckKeyRepeat(Canvas.KEY_DOWN) ? row
            : !draw2rows_ ? 0 : canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) ? -1 : canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) ? 1 : 0;
        // Adding count keeps the sum from going negative, so the choice wraps around: of 7
        // languages, up from 0 leads to 5 and down from 6 to 1.
        select_ = (select_ + step + count) % count;
        if (view_?.GetMouseCursor() is { IsEmpty: false } cursor) SelectUnder(cursor);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The caller gets the index in the list as text, not the language's name.
            results_[0] = select_.ToString();
            Pop();
        }
        else if (IsPushSoftLabel(Write, 0)) CreateLangPack();
        else if (IsPushSoftLabel(Read, 0))
        {
            if (CheckSpreadsheetSetting()) ChangeState(STATE_SHEET_SELECT);
            else Show("CSV ERROR", $"{LT("下記の設定を見直してください。")}\nConfig.CSV_ID = \"{Config.CSV_ID}\"\nConfig.CSV_NAMES = \"{Config.CSV_NAMES}\"", DialogFailed);
        }
        else if (IsPushSoftLabel(BACK, 0)) Leave();
    }

    /// <summary>Selects the language under the mouse pointer, if the pointer has moved.</summary>
    private void SelectUnder(Point cursor)
    {
        if (cursor.Equals(mousePos_)) return;
        mousePos_ = cursor;
        Columns columns = GetColumns();
        for (int i = 0; i < langs_.Length; i++)
        {
            (float left, float top) = columns.GetPlace(i);
            int x = (int)left + 14, y = (int)top + 3;
            // The area matches the drawn layer, 14 units in from each side. Between two rows the
            // choice stays as it was.
            if (cursor.X < x || cursor.X >= x + columns.Width - 28 || cursor.Y < y || cursor.Y >= y + columns.Row - 5) continue;
            select_ = i;
            return;
        }
    }

    private void Leave()
    {
        // A new array holds two nulls, which stands for no choice.
        results_ = new string?[2];
        Pop();
    }

    private void Show(string title, string message, int number)
    {
        var dialog = new DialogForm(Dialog.DIALOG_INFO, title, message, null, cmdsVertical: false);
        dialog.SetDrawBG(false);
        // Update finds the number here after the dialog has closed and so knows whether to end the
        // game or go back to the list.
        dialogForm_ = (dialog, number);
        Push(dialog);
    }

    // Loading a pack from the translators' online spreadsheet

    private bool CheckSpreadsheetSetting() => accessID_ != "" && sheets_.Length > 0;

    private void UpdateSheets()
    {
        int count = sheets_.Length;
        // Adding count - 1 goes back by one without a negative value: of 3 sheets, up from 0 leads
        // to 2.
        if (count > 1 && canvas_.CheckKeyRepeat(Canvas.KEY_UP)) sheetSelect_ = (sheetSelect_ + count - 1) % count;
        else if (count > 1 && canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) sheetSelect_ = (sheetSelect_ + 1) % count;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            ChangeState(STATE_LOADING);
            LoadLangPack();
        }
        else if (IsPushSoftLabel(BACK, 0)) ChangeState(STATE_SELECT);
    }

    /// <summary>
    /// While th_ is set, Cancel is the one key that works. Afterwards a failure shows a message; a
    /// success waits for the select key before the pack is saved, and the right key changes from
    /// Cancel to Back.
    /// </summary>
    private void UpdateLoading()
    {
        if (th_ != null)
        {
            if (!IsPushSoftLabel(CANCEL, 0)) return;
            th_ = null;
            Leave();
        }
        else if (!thSuccess_)
        {
            SetSoftLabel("", BACK, null, null);
            Show("CSV ERROR", "CSV読込に失敗しました。", DialogFailed);
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (Language.SetLanguagePack(Pack, receiveBytes_![0], save: true)) Show("CSV OK", "CSV読込が完了しました。", DialogLoaded);
        }
        else if (IsPushSoftLabel(BACK, 0)) ChangeState(STATE_SELECT);
        else if (GetRightSoftLabel() != BACK) SetSoftLabel("", BACK, null, null);
    }

    public static string GetSpreadsheetURL(string deployId, string sheetName) =>
        $"https://{Deployment.SheetHost}/macros/s/{deployId}/exec?sheetName={sheetName}";

    /// <summary>
    /// The old reply is cleared before the thread starts, so that it can't pass for the new one.
    /// th_ is set before Start too: a quick Run could otherwise clear it first, and the form would
    /// wait for a thread that had ended.
    /// </summary>
    private void LoadLangPack()
    {
        (receiveBytes_, thSuccess_) = (null, false);
        th_ = new JThread(this);
        th_.Start();
    }

    /// <summary>
    /// Runs on the loading thread. The results are stored before th_ becomes null, as the form
    /// takes that null for the end of the loading. On an exception thSuccess_ stays false, and
    /// UpdateLoading shows the error.
    /// </summary>
    public void Run()
    {
        try
        {
            byte[][] reply = Http.Connect(GetSpreadsheetURL(accessID_, sheets_[sheetSelect_]), null, check: false, split: false);
            // The form works with the first piece alone, so a reply in several pieces, or none,
            // counts as a failure.
            if (reply.Length != 1) throw new IOException($"The table came in {reply.Length} pieces.");
            receiveBytes_ = reply;
            thSuccess_ = true;
        }
        catch (Exception e)
        {
            Log.Info("The language pack couldn't be loaded.", e);
        }
        finally
        {
            th_ = null;
        }
    }

    // Templates for translators

    private void CreateLangPack()
    {
        // The two exact codes have to stand before the general zh case, which would take them as
        // well: zh-cn gives _SC, zh-tw gives _TC.
        string suffix = Language.GetLanguageCode().ToLowerInvariant() switch
        {
            "zh-cn" or "zh-sg" => "_SC",
            ['z', 'h', ..] => "_TC",
            ['k', 'o', ..] => "_ko",
            _ => ""
        };
        // Year and month become one number: May 2030 gives 203005.
        Language.MakeLangPackTemplate(suffix != "" || Language.Japanese(), DateTime.Now.Year * 100 + DateTime.Now.Month,
            out string file, out string data, out string? copy, separate: true);
        string folder = Path.GetFullPath(Path.Combine("..", "Localize"));
        Directory.CreateDirectory(folder);
        // Has to come before the name is taken from file, so that both names below carry the
        // suffix.
        if (suffix != "") file = file.Replace("_ja", suffix);
        string name = Path.GetFileNameWithoutExtension(file);
        // Without a copy there's one file under its own name; with one, the two texts are told
        // apart by (org) and (cpy).
        Write(copy == null ? file : name + "(org).csv", data);
        if (copy != null) Write(name + "(cpy).csv", copy);
        Log.Info("The template of the language pack lies in " + folder);

        // Writes Windows line ends and UTF-8 without a byte order mark. Inside this method the
        // name hides the constant Write.
        void Write(string target, string text) => File.WriteAllText(Path.Combine(folder, target), text.Replace("\n", "\r\n"), new UTF8Encoding(false));
    }

    // Touches

    public override int GetTouchValue(int type, int index) => (type & unchecked((int)0xFFFF0000)) switch
    {
        VALUE_SELECT => select_,
        VALUE_SELMENU => sheetSelect_,
        _ => 0,
    };

    public override void SetTouchValue(int type, int value)
    {
        // The upper 16 bits hold the kind and the lower ones the index. The sheet choice is kept
        // here; other kinds go to the base class.
        if ((type & unchecked((int)0xFFFF0000)) == VALUE_SELMENU) sheetSelect_ = value;
        else base.SetTouchValue(type, value);
    }

    protected override bool OnTouchEvent(TouchEvent e)
    {
        if (e.component is { id: ID_DLGCMD } component) OnTouchDlgCmd(e.type, component.value, e);
        return false;
    }
}
