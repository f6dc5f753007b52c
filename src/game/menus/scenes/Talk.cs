using game.popupBar;

namespace form;

/// <summary>Somebody speaks, page by page, letter by letter.</summary>
[Menu(SubForm.TYPE_TALK, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_TALK)]
public sealed class Talk(string[] pages, int charaIndex, string speaker, TextLayout textLay) : SubForm
{
    internal const int Speed = 2000;
    /// <summary>The first page stays for so many updates, in case somebody begins to speak while the player clicks elsewhere.</summary>
    private const int FirstLook = 30;

    private int seen_;
    /// <summary>Whether the player has seen the page since the last update: after a slow frame several updates follow at once.</summary>
    private bool isDrawn_;

    private static readonly int nameBorder_ = Graphics.GetColorOfRGB(135, 135, 135);

    private readonly string speaker_ = speaker;
    private readonly string[] pages_ = pages;
    private readonly TextLayout textLay_ = textLay;
    private readonly int charaId_ = charaIndex;

    public override bool IsUnasked => true;

    /// <summary>A bar at the edge of the map that goes on with the pages that haven't been turned yet.</summary>
    internal PopupBar CreateBar(InfoSystem edge) => edge.CreateLetterBar(pages_[page_..], Data.charaData[charaId_]);

    protected override void OnInit() => blur_ = apdat_.IsPortrait();

    protected override void OnUpdate()
    {
        textLay_.Frame();
        if (isDrawn_) seen_++;
        isDrawn_ = false;
        apdat_.resCom.seb[ResCom.NextMarker].Frame();
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (!textLay_.IsEnd()) textLay_.Flush();
        else if (page_ == 0 && seen_ < FirstLook) return;
        else if (++page_ < pages_.Length) textLay_.SetText(pages_[page_]);
        else Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        isDrawn_ = true;
        DrawWindow(g, "");
        textLay_.Draw(g, 17, 20);
        CharaData chara = Data.charaData[charaId_];
        if (chara.isAnimation) apdat_.DrawChara(g, 38, 127, ResCom2.GuideIdleRight, loopCounter_, chara.img);
        else if (apdat_.resCom2.seb[ResCom2.TalkPortrait].GetSprite(0, 0) is { } cell)
            g.DrawImage(apdat_.resCom2.GetImage(chara.img), 38 + cell[Seb.SP_TRANS_X], 127 + cell[Seb.SP_TRANS_Y],
                chara.imgU * cell[Seb.SP_W], chara.imgV * cell[Seb.SP_H],
                cell[Seb.SP_W], cell[Seb.SP_H]);
        g.SetColor(Lib.WHITE);
        if (speaker_ != "") g.DrawStringBold(LT(speaker_), winW_ / 2, 110, nameBorder_, Graphics.ANCHOR_CENTER);
        if (textLay_.IsEnd()) apdat_.resCom.DrawSeb(g, 204, 87, ResCom.NextMarker);
        AddScreenTouch(g);
    }
}
