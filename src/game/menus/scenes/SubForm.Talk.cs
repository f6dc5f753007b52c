/*
 * Shows a character's speech page by page in a talk window. The MakeTalkForm overloads lead to the
 * last one, which splits the text into pages, fills in arg and gives the first page to a
 * TextLayout. After that the menu runs through talk_, whose Update and Draw call UpdateTalk and
 * DrawTalk. Both work on the same page_ and textLay_, but only UpdateTalk turns pages or closes
 * the menu.
 */
namespace form;

// Somebody speaks, page by page, letter by letter.
public sealed partial class SubForm
{
    private const int TalkSpeed = 2000;

    private static readonly MenuMode talk_ = new(TYPE_TALK)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_TALK,
        Update = form => form.UpdateTalk(),
        Draw = (form, g) => form.DrawTalk(g),
    };

    private static readonly int nameBorder_ = Graphics.GetColorOfRGB(135, 135, 135);

    /// <summary>
    /// Index into Data.charaData. DrawTalk takes the picture from it, while the name was already
    /// settled in MakeTalkForm.
    /// </summary>
    private int charaId_;

    public static SubForm MakeTalkForm(int talkId, string arg) => MakeTalkForm(talkId, Data.talkData[talkId].charaId, arg);

    public static SubForm MakeTalkForm(int talkId, int charaIndex, string arg) =>
        MakeTalkForm(charaIndex, string.Join('\t', Data.talkData[talkId].text), arg, Data.charaData[Data.talkData[talkId].charaId].type);

    /// <param name="text">Pages, parted by tabs.</param>
    /// <param name="charaType">Of the special characters the name is told.</param>
    public static SubForm MakeTalkForm(int charaIndex, string text, string arg, int charaType)
    {
        // The text is split before arg is filled in, so a tab inside arg can't add a page.
        string[] pages = Array.ConvertAll(StringUtil.Split(text, "\t"), page => AppData.GetInstance().Replace(LT(page), arg));
        var layout = new TextLayout();
        layout.SetSize(192, 68);
        layout.SetSpeed(TalkSpeed);
        layout.SetColor(dialogText_);
        layout.SetLineSpace(6);
        layout.SetText(pages.Length > 0 ? pages[0] : "");
        return new SubForm(TYPE_TALK)
        {
            textAry_ = pages,
            charaId_ = charaIndex,
            text_ = charaType == CharaData.TYPE_SPECIAL ? Data.charaData[charaIndex].name : "",
            textLay_ = layout,
        };
    }

    private void UpdateTalk()
    {
        textLay_!.Frame();
        apdat_.resCom.seb[ResCom.NextMarker].Frame();
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        // A press while letters are still coming completes the page, and only the next one turns
        // it. With two pages, page_ goes from 0 to 1 and shows the second; the next turn makes it
        // 2, which is past the end, so the menu closes.
        if (!textLay_.IsEnd()) textLay_.Flush();
        else if (++page_ < textAry_.Length) textLay_.SetText(textAry_[page_]);
        else Pop();
    }

    private void DrawTalk(Graphics g)
    {
        DrawWindow(g, "");
        textLay_!.Draw(g, 17, 20);
        CharaData chara = Data.charaData[charaId_];
        // A still portrait is cut from a sheet of equal cells: with cells 40 wide, imgU 2 starts
        // at 80.
        if (chara.isAnimation) apdat_.DrawChara(g, 38, 127, ResCom2.GuideIdleRight, loopCounter_, chara.img);
        else if (apdat_.resCom2.seb[ResCom2.TalkPortrait].GetSprite(0, 0) is { } cell)
            g.DrawImage(apdat_.resCom2.GetImage(chara.img), 38 + cell[Seb.SP_TRANS_X], 127 + cell[Seb.SP_TRANS_Y], chara.imgU * cell[Seb.SP_W], chara.imgV * cell[Seb.SP_H],
                cell[Seb.SP_W], cell[Seb.SP_H]);
        g.SetColor(Lib.WHITE);
        if (text_ != "") g.DrawStringBold(LT(text_), winW_ / 2, 110, nameBorder_, Graphics.ANCHOR_CENTER);
        if (textLay_.IsEnd()) apdat_.resCom.DrawSeb(g, 204, 87, ResCom.NextMarker);
        AddScreenTouch(g);
    }
}
