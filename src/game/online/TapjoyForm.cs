/*
 * Runs in one of two ways, chosen by type_: the report types draw a window and wait for the select
 * key, while the offer types start a placement in Tapjoy and close once its state is None or
 * Failed. Each instance comes from Open, which needs the service and allows one open form of a
 * type. Init notes the balance, Update counts frame_ or polls the service, and Draw derives the
 * report's animation from frame_. When the content closes, Tapjoy itself asks for the earnings;
 * they reach the player later, through AcquireBalance.
 */
using lumet.tarn.io;
using system.coin;
using system.tapjoy;

namespace system.form;

/// <summary>Waits while the player looks at offers, and hands over what they have brought. Without the outside service none of it opens.</summary>
public sealed class TapjoyForm : MyFormBase
{
    public const int FORMID_TAPJOY = 907;
    public const int TYPE_GET_TAP_JOY = 0, TYPE_OFFERWALL = 1, TYPE_MOVIEAD = 2, TYPE_FREEMOVIE = 3, TYPE_CURRENCYSALE = 4;

    /// <summary>
    /// Skipped is the frame from which the select key closes a report. An earlier press only jumps
    /// to it.
    /// </summary>
    private const int Skipped = 50, SIZE = 240, Top = 13, M3dVersion = 3;
    private const int RESBILLING_TICKET = 2, RESBILLING_FOUNDATION = 5, RESBILLING_JUMP_ASSIST01 = 7, RESBILLING_GET = 8, RESBILLING_EFFECT00 = 9;
    private const string Archive = "billing.dat";

    private static readonly int textColor_ = Graphics.GetColorOfRGB(55, 55, 55), amountColor_ = Graphics.GetColorOfRGB(0, 128, 255);

    private readonly int type_;
    private readonly string text_ = "";
    private readonly Tapjoy tapjoy_ = Tapjoy.GetInstance()!;
    /// <summary>
    /// The amount noted in Init. Giving and subtracting both use it, so what is earned while the
    /// report is open stays in the balance for the next report.
    /// </summary>
    private int balance_, frame_;
    /// <summary>
    /// Null for the offer types, and when the archive can't be read. The report then appears
    /// without its figures.
    /// </summary>
    private ResourceManager? resBilling_;

    /// <summary>
    /// The field tapjoy_ is taken without a null check, so a service has to exist by now. Open sees
    /// to that.
    /// </summary>
    private TapjoyForm(int type, string text = "") : base(FORMID_TAPJOY) => (type_, text_) = (type, text);

    public static bool IsAvailable => Tapjoy.GetInstance() != null;

    /// <summary>Gives the player the glints that offers and videos have earned. False when there are none, or they're being handed over already.</summary>
    public static bool AcquireBalance() => !AppData.GetInstance().IsVisiting && Tapjoy.GetInstance()?.GetBalance() > 0 && Open(TYPE_GET_TAP_JOY);

    public static void ShowOfferwall() => Open(TYPE_OFFERWALL);
    public static void ShowMovieAd() => Open(TYPE_MOVIEAD);

    /// <param name="value">The value of a notice from the server. Behind its first "_" there may be a text to show.</param>
    public static void ShowCurrencySale(string value) => Open(TYPE_CURRENCYSALE, StringUtil.Split(value, "_") is [_, var text, ..] ? text : "");

    /// <summary>
    /// Answers false if nothing was opened. The check by type also protects the balance: glints
    /// leave it only when the report closes, so a second report before that would give the same
    /// amount again.
    /// </summary>
    private static bool Open(int type, string text = "")
    {
        if (!IsAvailable || AlreadyTapjoyForm(type)) return false;
        return FormManager.GetInstance().Push(new TapjoyForm(type, text));
    }

    public static bool AlreadyTapjoyForm(int type)
    {
        foreach (lumet.tarn.form.FormBase form in FormManager.GetInstance().EnumerateForms())
            if (form is TapjoyForm open && open.type_ == type) return true;
        return false;
    }

    public override string ToString() => nameof(TapjoyForm);

    public override bool CheckMainWindow() => false;

    private bool IsReport => type_ is TYPE_GET_TAP_JOY or TYPE_CURRENCYSALE;

    public override bool Init()
    {
        base.Init();
        balance_ = tapjoy_.GetBalance();
        if (IsReport && Storage.Read(Storage.MEDIA_RESOURCE, security: false, Archive) is { } archive)
        {
            resBilling_ = new ResourceManager();
            resBilling_.Load(archive, M3dVersion);
        }
        // Each of these first sets the offer state to Start or Failed, so a None left by earlier
        // content can't close this form in its first update.
        if (type_ == TYPE_OFFERWALL) tapjoy_.ShowOffers();
        else if (type_ == TYPE_MOVIEAD) tapjoy_.ShowMovie();
        else if (type_ == TYPE_FREEMOVIE) tapjoy_.ShowFreeMovie();
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        resBilling_?.Dispose();
        resBilling_ = null;
        return true;
    }

    public override bool Update()
    {
        base.Update();
        if (IsReport) UpdateReport();
        else if (tapjoy_.GetOfferState() is Tapjoy.OfferState.None or Tapjoy.OfferState.Failed)
        {
            Pop();
            if (tapjoy_.GetOfferState() == Tapjoy.OfferState.Failed) apdat_.Push(SubForm.MakeDialog(LT("通信に失敗しました")));
        }
        return true;
    }

    private void UpdateReport()
    {
        // Comes before the count goes up, so that the sound starts with the first update.
        if (frame_ == 0) apdat_.PlaySe(Sounds.SeGift);
        frame_ = (frame_ + 1) % int.MaxValue;
        if (frame_ >= Skipped) apdat_.resCom.seb[ResCom.NextMarker].Frame();
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        // A press at frame 12 sets frame_ to 50 and shows the rest of the report; the next press
        // closes it. Without the return, one press would do both.
        if (frame_ < Skipped)
        {
            frame_ = Skipped;
            return;
        }
        Pop();
        // A sale has no glints to hand over. It leads to the offer wall, which is another type, so
        // Open doesn't take it for this form.
        if (type_ == TYPE_CURRENCYSALE)
        {
            ShowOfferwall();
            return;
        }
        apdat_.AddCoin(balance_, MyCoin.LOGTYPE_TAPJOY);
        apdat_.Save();
        // The player has these glints now, even if saving has failed. They leave the balance, so that they aren't given twice.
        tapjoy_.SubBalance(balance_);
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (!IsReport)
        {
            ConnectForm.DrawConnect(g, ConnectForm.DISP_TYPE_LOAD, rate: -1);
            return;
        }
        try
        {
            g.SetOrigin((GetGameWidth() - SIZE) / 2, (GetGameHeight() - SIZE) / 2 + Top);
            DrawReport(g);
        }
        finally
        {
            // Put back even if drawing throws, else whatever is drawn next would be shifted.
            g.SetOrigin(0, 0);
        }
        GameView.AddTouch(GameView.ID_DLGCMD);
    }

    private void DrawReport(Graphics g)
    {
        int[] r = DrawWindow(g, 214, 118, LT("報告"), 6, 4, 7, WNDFLAG_BOX);
        int left = r[WNDRET_BOX_LEFT], top = r[WNDRET_BOX_TOP];
        DrawFigures(g, left, top);
        if (type_ == TYPE_GET_TAP_JOY)
        {
            g.SetColor(amountColor_);
            g.PushClip(117, top + 16, 100, 16);
            // The amount slides in from the left within 10 frames: its centre goes from 167 - 80 =
            // 87 to 167, the middle of the clip, which spans 117 to 217 and hides what is still
            // outside.
            g.DrawString(LT("<0> <1>個", AppData.MEDAL_NAME + "\t" + balance_), 167 + Graph.Easing(-80, 0, 10, frame_, -80), top + 16, Graphics.ANCHOR_CENTER);
            g.PopClip();
            // Uncovered by one row per update from frame 26 on. The 30 rows are complete at frame
            // 55, a little after the closing key is accepted.
            DrawMessage(g, LT("アイテムが無事に\n届きました"), left + 98, top + 41, 100, 30, frame_ - 25, Graphics.ANCHOR_LEFT);
        }
        else
            DrawMessage(g, LT("カレンシーセールが\n始まりました！") + (text_ == "" ? "" : "\n\n" + text_), left + 90, top + 9, 108, 68, 2 * frame_ - 20,
                Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        // The marker, and the hint for a sale, appear just when a press would close the report.
        if (frame_ < Skipped) return;
        if (type_ == TYPE_CURRENCYSALE) DrawNext(g, left, r[WNDRET_BOX_RIGHT], r[WNDRET_BOX_BOTTOM]);
        apdat_.resCom.DrawSeb(g, r[WNDRET_RIGHT] - 17, r[WNDRET_BOTTOM] - 14, ResCom.NextMarker);
    }

    private void DrawNext(Graphics g, int left, int right, int bottom)
    {
        g.PushFont(10);
        apdat_.DrawBox(g, left, bottom + 12, right, bottom + 36);
        g.DrawString2(LT("この後、オファーウォールが表示されるよ"), left + (right - left) / 2, bottom + 19, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        g.PopFont();
    }

    private void DrawFigures(Graphics g, int left, int top)
    {
        if (resBilling_ is not { } res) return;
        res.DrawSeb(g, left + 4, top + 6, RESBILLING_FOUNDATION, 0);
        res.DrawSeb(g, left + 46, top + 70, RESBILLING_JUMP_ASSIST01, frame_ < 20 ? 0 : frame_ % res.seb[RESBILLING_JUMP_ASSIST01].GetMaxFrame());
        if (type_ == TYPE_GET_TAP_JOY) res.DrawSeb(g, left + 24, top + 15, RESBILLING_TICKET);
        res.DrawSeb(g, left + 44, top + 18, RESBILLING_GET);
        // Four pictures of four updates each: frame 4 gives (4 - 4) / 4 = 0, and frame 19 gives 15
        // / 4 = 3.
        if (frame_ is >= 4 and <= 19) res.DrawSeb(g, left + 32, top + 23, RESBILLING_EFFECT00, (frame_ - 4) / 4);
    }

    /// <summary>The message appears from above.</summary>
    private void DrawMessage(Graphics g, string text, int x, int y, int width, int height, int shown, int anchor)
    {
        // Until its first row is due, the message would have a clip of zero or negative height.
        if (shown <= 0) return;
        g.PushClip(0, y, GetGameWidth(), shown);
        TextLayout.Draw(g, text, x, y, width, height, textColor_, 4, anchor);
        g.PopClip();
    }

    // Offered, but not used by this game.

    public static void ShowFreeMovie() => Open(TYPE_FREEMOVIE);
}
