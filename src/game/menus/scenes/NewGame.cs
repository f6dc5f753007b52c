/*
 * Lets the player name the ruler and pick one of two figures, then closes with a result. name_
 * starts as the first default name and changes through AskName or, in OnTouch, with the figure.
 * The chosen figure is kept in the inherited value1_, which the code here only reads; DrawKing
 * sets up the touch areas that carry the choice.
 */
namespace form;

/// <summary>The name and the figure of the ruler, before a first game. The result is 0 to start and −1 to go back.</summary>
[Menu(SubForm.TYPE_NEW_GAME)]
public sealed class NewGame : SubForm
{
    private static readonly int nameBoxBorder_ = Graphics.GetColorOfRGB(255, 198, 165);

    private string name_ = "";
    private string[] kingNames_ = [];

    public string GetEnteredName() => name_;

    public int GetChosenGender() => value1_;

    protected override void OnInit()
    {
        // Translated once, since OnTouch finds out whether name_ is still a default by comparing
        // it with these same strings.
        kingNames_ = Array.ConvertAll(Define.DEFAULT_KING_NAME, LT);
        name_ = kingNames_[0];
        resTitle_ = new ResourceManager("img_chara.inf", "seb_chara.inf");
        if (lumet.tarn.io.RecordStore.ReadRecord(AppData.RS_RESOURCE, AppData.RSRES_TITLE) is { } data) resTitle_.Load(data, 3);
    }

    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) Pop(0);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) AskName();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop(-1);
    }

    private void AskName()
    {
        string label = LT("国王の名前") + (Jp() ? LT("(全角<0>文字)", 7) : "");
        // The panel answers through the callback; null leaves the old name.
        new MainPanel(label, name_).Show(canvas_, name => name_ = name ?? name_);
    }

    /// <summary>Choosing the other figure also changes the name, unless the player has entered one.</summary>
    protected override bool OnTouch(TouchEvent e)
    {
        // The lowest bit of the touch value is the gender that DrawKing stored, so the list needs
        // a name at 0 and at 1. A typed name that equals a default counts as a default.
        if (e.component!.id == GameView.ID_DLGSEL && Array.IndexOf(kingNames_, name_.Trim('\b')) >= 0) name_ = kingNames_[e.component.value & Number & 1];
        return true;
    }

    protected override void OnDraw(Graphics g)
    {
        int centre = winW_ / 2;
        DrawWindow(g, LT("ニューゲーム"), WINDOW_FLAG_CLOSE);
        g.DrawString2(LT("キャラクタの作成"), centre, 31, Graphics.ANCHOR_CENTER, Lib.BLACK);
        apdat_.resEvent.DrawSeb(g, 2, 49, ResEvent.StripNormal);
        Lib.FillBox2(g, 18, 60, 200, 24, nameBoxBorder_, Lib.WHITE);
        g.DrawString2(LT("国王の名前:"), 24, 66, TopLeft, brownEdge_);
        g.SetColor(Lib.BLACK);
        g.DrawText(name_, 90, 66, 124, Graphics.ANCHOR_CENTER);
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
        // The figure not chosen is mixed about half and half with the background; push and pop
        // share one condition so that they stay paired.
        if (!chosen) g.PushRenderMode(Graphics.OP_ADD, 128, 127);
        resTitle_!.DrawSebImg(g, x, y, ResTitle.PersonRight, loopCounter_, 13 + gender);
        if (!chosen) g.PopRenderMode();
        apdat_.resCom.DrawSebEx(g, x, y - 62, ResCom.GenderSign, gender, anchor: Centre);
        // The figures stand at 87 and 144, so their areas span 61 to 113 and 118 to 170 and don't
        // overlap.
        GameView.AddTouch(g, GameView.ID_DLGSEL, x - 26, y - 68, 52, 74, GameView.VALUE_1 | gender);
    }
}
