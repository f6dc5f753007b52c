using lumet.tarn.system;

namespace form;

/// <summary>Saves the game and says how that went.</summary>
[Menu(SubForm.TYPE_SAVE, Offset = 13, Window = AppData.WINDOW_DIALOG)]
public sealed class Save : SubForm
{
    private const int TellOfSave = 0, Saving = 1, Saved = 2;

    private int step_;

    public override bool ShowsChoice(int id) => id == GameView.ID_DLGSEL;

    protected override void OnInit()
    {
        text_ = LT("ゲームセーブ中");
        if (!apdat_.IsVisiting) return;
        // Another player's realm can only be visited, not saved. So the player is asked whether to go back to their own.
        apdat_.Push(MakeDialog(LT("自分の王国に戻りますか?"), ButtonHaiIIe, method: result =>
        {
            if (result == Yes) apdat_.ReturnHome();
        }));
        Pop();
    }

    protected override void OnUpdate()
    {
        switch (step_)
        {
            // The player is told first: the save itself holds up the next frame.
            case TellOfSave:
                step_ = Saving;
                break;
            case Saving:
                text_ = apdat_.SaveAndWait() is { } failure ? AppData.ExplainFailure(failure) : LT("ゲームセーブ完了");
                step_ = Saved;
                break;
            case Saved when LumetClub.SITE_URL != "" && canvas_.CheckKeyPulse(Canvas.KEY_USER1):
                Canvas.OpenBrowser(LumetClub.SITE_URL);
                break;
            case Saved when apdat_.IsPushSoftLabel(AppData.SOFT_MODORU, Canvas.KEY_SELECT):
                Pop();
                break;
        }
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("メッセージ"));
        Lib.FillBox2(g, DialogBoxX, DialogBoxY, DialogBoxWidth, DialogBoxHeight, dialogBorder_, dialogBox_);
        DialogTextRender(g, DialogBoxX, DialogBoxY);
        if (step_ != Saved) return;
        bool hasClub = LumetClub.SITE_URL != "";
        DrawButton2(g, LT("了解"), hasClub ? winW_ / 2 + 4 : (winW_ - DialogButtonW) / 2, ButtonY, key: -1, id: GameView.ID_DLGSEL,
            value: GameView.VALUE_SELECT);
        AddScreenTouch(g);
        if (hasClub) DrawKeyButton(g, LT("Club"), winW_ / 2 - 4 - DialogButtonW, ButtonY, Canvas.KEY_USER1);
    }
}
