using System.Threading.Tasks;
using java.lang;
using lumet.tarn.io;

namespace system.form;

/// <summary>
/// Runs a function that takes its time, while the player sees that the game is busy and reads a hint. What's to be done
/// afterwards belongs into the pop method, which runs between two frames.
/// </summary>
public class ConnectForm() : MyFormBase(FORMID_CONNECT)
{
    public delegate void DelegateFunction();

    public const int FORMID_CONNECT = 902;
    public const int DISP_TYPE_LOAD = 0, DISP_TYPE_CONNECT = 1, DISP_TYPE_GET_TIME = 2, DISP_TYPE_LOAD_RESOURCE = 3, DISP_TYPE_ATLAS = 4, DISP_TYPE_MAP = 5,
        DISP_TYPE_DEBUG = 6;
    public const int RESCONNECT_SEB_CONNECT_BG = 0, RESCONNECT_SEB_CONSTRUCT_WALL = 1;

    private const int NONE = -1, WIDTH = 240, HEIGHT = 120, FrameMs = 50, HintMs = 3000, QuietMs = 150, ConnectFrames = 40, M3dVersion = 3, FixedWeight = 1000;
    private const string Archive = "connect.dat";

    private static readonly int curtainColor_ = Graphics.GetColorOfRGB(74, 26, 52),
        labelColor_ = Graphics.GetColorOfRGB(240, 240, 240), headColor_ = Graphics.GetColorOfRGB(32, 32, 32),
        hintColor_ = Graphics.GetColorOfRGB(24, 24, 24);

    // Static, as there's only one box with a hint at a time, whichever form shows it.
    private static int hintId_, dispType_, hintFlag_, rate_ = NONE;
    private static long begin_, nextHint_;
    private static ConnectForm? form_;
    private static ResourceManager? resConnect_;
    private static Task? latest_;

    private DelegateFunction? func_;
    private Task? th_;

    /// <summary>How many hints have been shown since this form was last opened.</summary>
    public static int hintChangedCount { get; set; }

    /// <param name="hintId">The hint to begin with; −1 picks one by chance.</param>
    /// <param name="dateCheck">Has no effect.</param>
    public static ConnectForm MakeConnectForm(DelegateFunction func, int hintFlag = 0, int dispType = 0, bool dateCheck = true, OnPopMethod? onPop = null,
        int hintId = -1)
    {
        (dispType_, hintFlag_, hintId_) = (dispType, hintFlag, hintId);
        return new ConnectForm { func_ = func, OnPop = onPop };
    }

    public override string ToString() => nameof(ConnectForm);

    public override bool Init()
    {
        base.Init();
        if (resConnect_ == null && Storage.Read(Storage.MEDIA_RESOURCE, security: false, Archive) is { } archive)
        {
            resConnect_ = new ResourceManager();
            resConnect_.Load(archive, M3dVersion);
        }
        hintChangedCount = 0;
        if (this != form_) SetSoftLabel("", "", null, null);
        SetupConnectForm();
        if (func_ is { } function) latest_ = th_ = Task.Run(() => function());
        return true;
    }

    public static void SetupConnectForm()
    {
        begin_ = JSystem.CurrentTimeMillis();
        nextHint_ = begin_ + HintMs;
        if (hintId_ != NONE) return;
        rate_ = NONE;
        LotHintData();
    }

    /// <summary>Lets tests wait until the last form's work has ended or failed.</summary>
    internal static void AwaitWork()
    {
        if (latest_ != null) Task.WaitAny(latest_);
        latest_ = null;
    }

    /// <summary>The back key does nothing here: the form closes by itself.</summary>
    public override bool ProcessBackKey() => true;

    public override bool Update()
    {
        base.Update();
        bool isDone = th_ is { IsCompleted: true };
        if (th_?.Exception is { } failure) Log.Unanswered("The connection failed.", failure.GetBaseException());
        if (!isDone && !(dispType_ == DISP_TYPE_DEBUG && canvas_.CheckKeyPulse(Canvas.KEY_SELECT))) return true;
        th_ = null;
        return Pop();
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        // If the work ends within a moment, the box with the hint never appears.
        if (func_ != null && JSystem.CurrentTimeMillis() < begin_ + QuietMs) return;
        try
        {
            // The box stands in the middle of the full height. The view's own height is less while the map is loading: it leaves out the bar below the map.
            g.SetOrigin((GetGameWidth() - WIDTH) / 2, (GameView.GetInstance().FullHeight - HEIGHT) / 2);
            _draw(g);
        }
        finally
        {
            g.SetOrigin(0, 0);
        }
    }

    private static string GetLabel(int frame) => dispType_ switch
    {
        DISP_TYPE_CONNECT when frame < ConnectFrames => LumetText.LT("通信中"),
        DISP_TYPE_GET_TIME => LumetText.LT("時刻取得中"),
        DISP_TYPE_LOAD_RESOURCE => LumetText.LT("読込中") + " (1 / 2) ",
        DISP_TYPE_ATLAS => LumetText.LT("読込中") + " (2 / 2) ",
        DISP_TYPE_MAP => LumetText.LT("まもなく到着します"),
        _ => LumetText.LT("読込中"),
    };

    private static void _draw(Graphics g)
    {
        long now = JSystem.CurrentTimeMillis();
        // The clock may have been set back meanwhile.
        int frame = (int)(Math.Max(now - begin_, 0) / FrameMs);
        resConnect_?.DrawSeb(g, 0, 0, RESCONNECT_SEB_CONNECT_BG);
        g.PushFont(10);
        string label = GetLabel(frame);
        int width = g.StringWidth(label);
        if (rate_ != NONE) label += rate_ + "%";
        // The text is centred without the percentage and the dots: they change, and would make it tremble.
        g.DrawString(label + new string('.', (frame + 4) / 4 % 4), (WIDTH - width) / 2, 7, Graphics.ANCHOR_LEFT, labelColor_);
        g.PopFont();
        if (now >= nextHint_)
        {
            nextHint_ = now + HintMs;
            LotHintData();
        }
        if (hintId_ >= 0 && hintId_ < Data.hintsData?.Length && Data.hintsData[hintId_] is { } hint)
        {
            g.DrawString(LT("～ひつじさんのヒント日誌～"), 120, 30, Graphics.ANCHOR_CENTER, headColor_);
            TextLayout.Draw(g, hint.text, 14, 46, 210, 64, hintColor_, 2, anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        }
        if (dispType_ == DISP_TYPE_DEBUG) GameView.AddTouch(GameView.ID_DLGCMD);
    }

    /// <summary>Picks a hint by chance, by the weights of the table. It may be the same as before.</summary>
    public static void LotHintData()
    {
        if (Data.hintsData is not { } hints || dispType_ == DISP_TYPE_DEBUG) return;
        List<int[]> candidates = [];
        foreach (HintsData? hint in hints)
            if (hint != null && (hintFlag_ == 0 || hint.Check(hintFlag_)))
                candidates.Add([hint.id, (hintFlag_ & HintsData.FLAG_FIXED_AT_FIRST_GAME) != 0 && hint.Check(HintsData.FLAG_FIXED_AT_FIRST_GAME) ? FixedWeight
                    : hint.rate]);
        if (Lib.GetLottayArray(candidates, 1) is not { } chosen) return;
        hintId_ = chosen[0];
        hintChangedCount++;
    }

    /// <summary>Shows in any screen, without this form, that the game is busy. Call it once a frame.</summary>
    /// <param name="rate">Percent; −1 when it isn't known.</param>
    /// <param name="flag">Which hints may be shown. Only the first call after <see cref="Reset"/> can set it.</param>
    public static void DrawConnect(Graphics g, int type, int rate, int flag = 0)
    {
        if (form_ == null)
        {
            form_ = new ConnectForm();
            // A hint that has just appeared stays long enough to be read.
            (hintFlag_, hintId_) = (flag, JSystem.CurrentTimeMillis() < nextHint_ ? hintId_ : NONE);
            form_.Init();
        }
        (rate_, dispType_) = (rate, type);
        form_.Draw(g);
        rate_ = NONE;
    }

    /// <summary>Shows the box with the hint on an empty background, for screens that have nothing to draw yet.</summary>
    public static void DrawLoading(Graphics g, int type, int rate, int flag = 0)
    {
        var view = GameView.GetInstance();
        g.FillRect(0, 0, view.GetGameWidth(), view.FullHeight, curtainColor_);
        DrawConnect(g, type, rate, flag);
    }

    public static void Reset() => form_ = null;
}
