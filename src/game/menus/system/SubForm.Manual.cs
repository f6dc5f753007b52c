/*
 * Shows the manual with one page for each row of Data.manualData, turned in a circle by the left
 * and right keys. InitManual collects the texts and makes the layout, TurnManual puts the text of
 * page_ into it, and DrawManual draws it. The last row counts as a page, but a picture, the title
 * and thanks take the place of its text.
 */
namespace form;

// How to play, page by page.
public sealed partial class SubForm
{
    private static readonly MenuMode manual_ = new(TYPE_MANUAL)
    {
        Offset = 13,
        Init = form => form.InitManual(),
        Update = form => form.UpdateManual(),
        Draw = (form, g) => form.DrawManual(g),
    };

    private static readonly int manualBorder_ = Graphics.GetColorOfRGB(141, 187, 207), headingBorder_ = Graphics.GetColorOfRGB(255, 227, 170),
        headingBox_ = Graphics.GetColorOfRGB(255, 239, 202);

    private void InitManual()
    {
        // Only the first text of a row is used, so each row needs at least one.
        textAry_ = Array.ConvertAll(Data.manualData, row => row.texts[0]);
        textLay_ = new TextLayout();
        textLay_.SetSize(180, 172);
        textLay_.SetLineSpace(4);
        textLay_.SetColor(Lib.BLACK);
        // A step of 0 stays on the page and only fills the layout, which has to exist by now.
        TurnManual(0);
        ShowTermsLabel();
    }

    private void TurnManual(int step)
    {
        // With 15 pages, -1 from page 0 gives (0 - 1 + 15) % 15 = 14. An empty array would throw
        // here.
        page_ = (page_ + step + textAry_.Length) % textAry_.Length;
        textLay_!.SetText(textAry_[page_]);
        textLay_.Flush();
    }

    private void UpdateManual()
    {
        if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) TurnManual(1);
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) TurnManual(-1);
        if (!OpenTermsWhenAsked() && apdat_.IsPushSoftLabel(AppData.SOFT_MODORU, Canvas.KEY_SELECT)) Pop();
    }

    private void DrawManual(Graphics g)
    {
        DrawWindow(g, LT("遊び方") + " " + (page_ + 1) + " / " + textAry_.Length);
        DrawArrowLR(g, 14, 150, 18, Graphics.ANCHOR_TOP, KEY_BIT_LEFT, KEY_BIT_RIGHT);
        Lib.FillBox3(g, 2, 27, 232, 187, Lib.WHITE, manualBorder_, Lib.WHITE);
        if (page_ < textAry_.Length - 1) textLay_!.Draw(g, 28, 35);
        else
        {
            apdat_.resCom2.DrawSeb(g, 5, 30, ResCom2.ManualPicture);
            Lib.DrawTextBox(g, LT("このゲームについて"), Lib.BLACK, 7, 32, 222, 18, [headingBorder_, headingBox_]);
            g.DrawString2(Config.APPLI_TITLE, winW_ / 2, 177, Graphics.ANCHOR_CENTER, Lib.BLACK);
            g.DrawString2(LT("遊んでくれてありがとう!"), winW_ / 2, 193, Graphics.ANCHOR_CENTER, Lib.BLACK);
        }
        AddScreenTouch(g, option: TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY));
    }
}
