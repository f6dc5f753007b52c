/*
 * Lets the player name a ruler and choose one of two figures. The name lives in text_ and the
 * figure in value1_; GetEnteredName and GetChosenGender hand them to whoever opened the form.
 * Touch areas drawn by DrawNewgame and DrawKing come back as keys to UpdateNewgame or as events to
 * OnTouchNewgame.
 */
namespace form;

// The name and the figure of the ruler, before a first game. The result is 0 to start and −1 to go back.
public sealed partial class SubForm
{
    private static readonly MenuMode newGame_ = new(TYPE_NEW_GAME)
    {
        Init = form => form.InitNewgame(),
        Update = form => form.UpdateNewgame(),
        Draw = (form, g) => form.DrawNewgame(g),
        Touch = (form, e) => form.OnTouchNewgame(e),
    };

    private static readonly int nameBoxBorder_ = Graphics.GetColorOfRGB(255, 198, 165);

    /// <summary>
    /// The given names in the player's language, indexed by gender. They also serve to tell a given
    /// name from one the player typed.
    /// </summary>
    private string[] kingNames_ = [];

    public static SubForm CreateNewgame() => new(TYPE_NEW_GAME);

    public string GetEnteredName() => text_;

    public int GetChosenGender() => value1_;

    private void InitNewgame()
    {
        kingNames_ = Array.ConvertAll(Define.DEFAULT_KING_NAME, LT);
        text_ = kingNames_[0];
        resTitle_ = new ResourceManager("img_chara.inf", "seb_chara.inf");
        // The pictures come from a stored record; when there's none, nothing is loaded.
        if (lumet.tarn.io.RecordStore.ReadRecord(AppData.RS_RESOURCE, AppData.RSRES_TITLE) is { } data) resTitle_.Load(data, 3);
    }

    private void UpdateNewgame()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) Pop(0);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) AskName();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop(-1);
    }

    private void AskName()
    {
        string label = LT("国王の名前") + (Jp() ? LT("(全角<0>文字)", 7) : "");
        // A null answer keeps the name as it was.
        new MainPanel(label, text_).Show(canvas_, name => text_ = name ?? text_);
    }

    /// <summary>Another figure changes the name while it's one of those given.</summary>
    private bool OnTouchNewgame(TouchEvent e)
    {
        // DrawKing puts the gender into the lowest bit of the touch value, so & 1 gives the index
        // of the name. A typed name isn't among kingNames_ and stays. Backspace characters at its
        // ends don't count in the comparison. Only the name is changed here, not value1_.
        if (e.component!.id == GameView.ID_DLGSEL && Array.IndexOf(kingNames_, text_.Trim('\b')) >= 0) text_ = kingNames_[e.component.value & Number & 1];
        return true;
    }

    private void DrawNewgame(Graphics g)
    {
        int centre = winW_ / 2;
        DrawWindow(g, LT("ニューゲーム"), WINDOW_FLAG_CLOSE);
        g.DrawString2(LT("キャラクタの作成"), centre, 31, Graphics.ANCHOR_CENTER, Lib.BLACK);
        apdat_.resEvent.DrawSeb(g, 2, 49, ResEvent.StripNormal);
        Lib.FillBox2(g, 18, 60, 200, 24, nameBoxBorder_, Lib.WHITE);
        g.DrawString2(LT("国王の名前:"), 24, 66, TopLeft, brownEdge_);
        g.SetColor(Lib.BLACK);
        g.DrawText(text_, 90, 66, 124, Graphics.ANCHOR_CENTER);
        // Makes the name box act as KEY_USER2, which UpdateNewgame answers with AskName. The
        // margins let a touch up to 10 outside the box count too.
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 18, 60, 200, 24, GameView.VALUE_KEY | KEY_BIT_USER2, TouchOption.Create().Margin(10, 10, 10, 10));
        for (int gender = 0; gender < 2; gender++) DrawKing(g, gender == 0 ? 87 : 144, 156, gender);
        g.PushFont(10);
        DrawAssistFukidashi(g, LT("性別も選んでくださいね"), 8, 162, 220, 25);
        g.PopFont();
        DrawKeyButton(g, LT("建国開始"), 69, 190, Canvas.KEY_USER1);
    }

    private void DrawKing(Graphics g, int x, int y, int gender)
    {
        bool chosen = value1_ == gender;
        // The figure not chosen is mixed about half and half with the background. The pop below
        // needs the same condition as this push.
        if (!chosen) g.PushRenderMode(Graphics.OP_ADD, 128, 127);
        resTitle_!.DrawSebImg(g, x, y, ResTitle.PersonRight, loopCounter_, 13 + gender);
        if (!chosen) g.PopRenderMode();
        apdat_.resCom.DrawSebEx(g, x, y - 62, ResCom.GenderSign, gender, anchor: Centre);
        GameView.AddTouch(g, GameView.ID_DLGSEL, x - 26, y - 68, 52, 74, GameView.VALUE_1 | gender);
    }
}
