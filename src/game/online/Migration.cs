using java.lang;
using lumet.tarn.system;
using R.Library;
using system.form;

namespace system.migration.ui;

/// <summary>
/// The old device's side of taking a game to another one. From the moment that the game has gone to the server, the title shows the
/// code instead of its menu: the game can't be played in two places.
/// </summary>
public abstract class Migration
{
    public const int MIGSAVEI_MIGRATION_VER = 0, MIGSAVEI_MIGRATION_STATE = 1, MIGSAVEI_FORCE_MIGRATION = 2, MIGSAVES_MIGRATION_CODE = 0;

    private const int FirstVersion = 100, TouchValue = 20180622, CheckMs = 10000;
    private const int PanelWidth = 210, PanelHeight = 80, PanelTop = 120, LogoHeight = 160;

    private static readonly int frameColor_ = Graphics.GetColorOfRGB(255, 255, 255), panelColor_ = Graphics.GetColorOfRGB(0, 60, 120);

    protected static Migration? instance_;

    /// <summary>The soft key that breaks the transfer off.</summary>
    protected int CANCEL_SOFT_KEY = AppData.SOFT_MODORU;

    private Property migSave_ = CreateSave();
    private long migrationCheckTime_;
    private bool cancels_;

    public static Migration GetInstance() => instance_ ?? MyMigration.GetInstance();

    private static Property CreateSave() => new([], [FirstVersion, LumetBase.MIGRATION_NONE, 0], [], [""], []);

    public virtual void Init() => (migrationCheckTime_, cancels_) = (0, false);

    public virtual byte[] Write()
    {
        migSave_.ints![MIGSAVEI_MIGRATION_VER] = AppData.APPLI_VERSION;
        return migSave_.ToByteArray();
    }

    /// <param name="data">Older saves have an empty one.</param>
    public virtual void Load(byte[]? data)
    {
        migSave_ = CreateSave();
        if (data is { Length: > 0 }) migSave_.Load(data);
    }

    /// <summary>Whether games can leave this device.</summary>
    public static bool IsAvailable => !LumetBase.OfflineMode;

    /// <summary>
    /// Whether the game is on its way to another device or has arrived there, so that it can't be played here. Never where no server was ever set up.
    /// </summary>
    public static bool IsMigrationStarted() =>
        Deployment.GameHost != "" && GetInstance().State is LumetBase.MIGRATION_START or LumetBase.MIGRATION_COMPLETE;

    public int State => migSave_.ints![MIGSAVEI_MIGRATION_STATE];
    public string Code => migSave_.strs![MIGSAVES_MIGRATION_CODE] ?? "";

    /// <summary>Keeps what the server has told about the transfer.</summary>
    internal void SetState(int state, string code)
    {
        if (state == State && code == Code) return;
        (migSave_.ints![MIGSAVEI_MIGRATION_STATE], migSave_.strs![MIGSAVES_MIGRATION_CODE]) = (state, code);
        if (state != LumetBase.MIGRATION_START) ClearForce();
        AppData.GetInstance().SaveSystem();
    }

    internal void ClearForce() => migSave_.ints![MIGSAVEI_FORCE_MIGRATION] = 0;

    /// <summary>Called once a frame by the title. False during a transfer: the title then has no menu.</summary>
    public bool Update(MyFormBase title)
    {
        if (!IsMigrationStarted()) return true;
        var state = AppData.GetInstance();
        title.SetSoftLabel(AppData.SOFT_NONE, CANCEL_SOFT_KEY);
        if (cancels_ || migSave_.ints![MIGSAVEI_FORCE_MIGRATION] == 1 && state.IsPushSoftLabel(CANCEL_SOFT_KEY))
        {
            cancels_ = false;
            title.Push(MigrationForm.CreateMigrationThread(MigrationForm.THMODE_MIG_CANCEL, Code));
            return false;
        }
        if (state.IsPushSoftLabel(CANCEL_SOFT_KEY))
        {
            title.Push(SubForm.MakeDialog(Language.LT("データ移行を中止します"), SubForm.ButtonHaiIIe, method: result => cancels_ = result == SubForm.Yes));
            return false;
        }
        long now = JSystem.CurrentTimeMillis();
        if (migrationCheckTime_ == 0) migrationCheckTime_ = now;
        if (LumetBase.OfflineMode || now - migrationCheckTime_ <= CheckMs || !title.Active()) return false;
        migrationCheckTime_ = now;
        title.Push(MigrationForm.CreateMigrationThread(MigrationForm.THMODE_MIG_STATE, Code));
        return false;
    }

    /// <summary>Draws the code, or that the transfer is done. True when there's no transfer, so that the title draws its menu.</summary>
    public bool Draw(Graphics g)
    {
        if (!IsMigrationStarted()) return true;
        var view = GameView.GetInstance();
        int x = (view.GetGameWidth() - PanelWidth) / 2, y = (view.GetGameHeight() - LogoHeight) / 2 + PanelTop;
        g.FillRoundRect(x, y, PanelWidth, PanelHeight, 3, frameColor_);
        g.FillRoundRect(x + 2, y + 2, PanelWidth - 4, PanelHeight - 4, 2, panelColor_);
        string text = State == LumetBase.MIGRATION_START
            ? "移行先の端末を起動して、\nﾃﾞｰﾀｺｰﾄﾞを入力してください。\n\nﾃﾞｰﾀｺｰﾄﾞ『<co=255,255,0><0></co>』"
            : "データの移行が完了しました。\nこちらのアプリは削除して下さい。\nﾃﾞｰﾀｺｰﾄﾞ『<0>』";
        TextLayout.Draw(g, Language.LT(text).Replace("<0>", Code), x + 5, y + 5, PanelWidth - 10, PanelHeight - 10, frameColor_, 6,
            anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        return false;
    }

    /// <summary>The title's button for a transfer; only where a server is.</summary>
    public static void DrawButton(Graphics g, int x, int y)
    {
        if (IsAvailable) AccountButton.Draw(g, Duzarezu.ButtonMigration, x, y, TouchValue);
    }

    /// <summary>False when the touch is dealt with.</summary>
    public static bool OnTouchEvent(TouchEvent e)
    {
        if (e.component is not { id: GameView.ID_DLGSEL, value: TouchValue }) return true;
        if (e.type == TouchEvent.TYPE_UP) FormManager.GetInstance().Push(MigrationForm.CreateMigration());
        return false;
    }
}
