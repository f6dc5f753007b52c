/*
 * Shows the manual's texts as one row of pages that the left and right keys turn in a circle.
 * OnInit flattens the chapters into pages_, and each page keeps its chapter's id for the picture
 * below the text. Turn moves page_ and prepares heading_ and textLay_ for it, so that OnDraw only
 * has to draw them. The last page is different: it shows a fixed picture, the game's title and
 * thanks instead of its text.
 */
namespace form;

/// <summary>How to play, page by page.</summary>
[Menu(SubForm.TYPE_MANUAL, Offset = 13, IsQuiet = true)]
public sealed class Manual : SubForm
{
    private static readonly int headingBorder_ = Graphics.GetColorOfRGB(255, 227, 170), headingBox_ = Graphics.GetColorOfRGB(255, 239, 202);

    /// <summary>For each chapter, the kind of building that is drawn below its text.</summary>
    private static readonly int[] sights_ =
    [
        MapChipData.CATEGORY_TORCH, MapChipData.CATEGORY_TOWN_HALL, MapChipData.CATEGORY_BED, MapChipData.CATEGORY_LAB, MapChipData.CATEGORY_WAREHOUSE,
        MapChipData.CATEGORY_STAMINA_PUMP, MapChipData.CATEGORY_TRAINING, MapChipData.CATEGORY_DUNGEON, MapChipData.CATEGORY_BLACKSMITH,
        MapChipData.CATEGORY_COIN_BOX,
        MapChipData.CATEGORY_SIGNBOARD, MapChipData.CATEGORY_MONSTER_HUT, MapChipData.CATEGORY_TROPHY, MapChipData.CATEGORY_DATE_SPOT,
        MapChipData.CATEGORY_MINE,
    ];

    private string heading_ = "";
    /// <summary>A chapter may have several pages.</summary>
    private (string Text, int Chapter)[] pages_ = [];
    /// <summary>
    /// Null until OnInit makes it. Turn writes into it, so the first Turn has to come after that.
    /// </summary>
    private TextLayout? textLay_;

    protected override void OnInit()
    {
        // Pages that show a gamepad's buttons are only for those who hold one.
        pages_ = [.. Data.manualData.SelectMany(row => row.texts.Select(text => (text, row.id)))
            .Where(page => Joystick.IsShown() || !page.text.Contains("<btn="))];
        textLay_ = new TextLayout();
        textLay_.SetSize(190, 112);
        textLay_.SetLineSpace(4);
        textLay_.SetColor(Lib.BLACK);
        Turn(0);
        ShowTermsLabel();
    }

    private void Turn(int step)
    {
        // Adding the length keeps the index from going below zero: with 20 pages, a step of -1
        // from page 0 gives 19 % 20 = 19. There has to be at least one page, since a remainder by
        // zero throws.
        page_ = (page_ + step + pages_.Length) % pages_.Length;
        // Only the first double break divides: "A<br><br>B<br><br>C" gives the heading A and the
        // text "B<br><br>C". Without a double break there is one part, which serves as both
        // heading and text.
        string[] parts = pages_[page_].Text.Split("<br><br>", 2);
        heading_ = parts[0];
        textLay_!.SetText(parts[^1]);
        textLay_.Flush();
    }

    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) Turn(1);
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) Turn(-1);
        // If OpenTermsWhenAsked returns true, the keys for closing aren't looked at in this
        // update.
        if (!OpenTermsWhenAsked() && apdat_.IsPushSoftLabel(AppData.SOFT_MODORU, Canvas.KEY_SELECT)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("遊び方") + " " + (page_ + 1) + " / " + pages_.Length);
        DrawArrowLR(g, 14, 150, 18, Graphics.ANCHOR_TOP, KEY_BIT_LEFT, KEY_BIT_RIGHT);
        DrawNoteBox(g, 2, 27, 232, 187);
        bool isLast = page_ == pages_.Length - 1;
        if (isLast) apdat_.resCom2.DrawSeb(g, 5, 30, ResCom2.ManualPicture);
        Lib.DrawTextBox(g, isLast ? LT("このゲームについて") : heading_, Lib.BLACK, 7, 32, 222, 18, [headingBorder_, headingBox_]);
        if (!isLast)
        {
            textLay_!.Draw(g, 26, 53);
            DrawSight(g);
        }
        else
        {
            g.DrawString2(Config.APPLI_TITLE, winW_ / 2, 177, Graphics.ANCHOR_CENTER, Lib.BLACK);
            g.DrawString2(LT("遊んでくれてありがとう!"), winW_ / 2, 193, Graphics.ANCHOR_CENTER, Lib.BLACK);
        }
        AddScreenTouch(g, option: TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY));
    }

    /// <summary>Draws the building that the page is about, with two people beside it.</summary>
    private void DrawSight(Graphics g)
    {
        const int top = 164, height = 48;
        DrawEventImage(g, ResEvent.Images.StripNormalPicture, 4, top, 0, 118 - height, 228, height);
        g.PushClip(4, top, 228, height);
        // This is the id from the manual's row, not the page's position, so the pages of one
        // chapter share a building. An id past the end of sights_ draws no building.
        int chapter = pages_[page_].Chapter;
        if (chapter < sights_.Length && MapChipData.FirstDataCategoryOf(sights_[chapter]) is { } chip)
            DrawScaledChipModel(g, chip, 118, top + 40, chip.sizeWidth > 1 || chip.sizeHeight > 1 ? 50 : 100);
        JobData[] jobs = Array.FindAll(Data.jobData, job => job is { type: JobData.TYPE_RESIDENT, isKing: false, isFound: true });
        // The two people are neighbours in the list and change with the page: with 5 jobs, page 4
        // shows jobs 4 and 0. A single job is drawn twice, and with none the strip has no people.
        for (int i = 0; i < 2 && jobs.Length > 0; i++)
            DrawHuman(g, jobs[(page_ + i) % jobs.Length], i, 56 + 124 * i, top + 42, 0, ResChara.ArmedWait,
                i == 0 ? Direction.RIGHT : Direction.DOWN, frame: loopCounter_);
        g.PopClip();
    }
}
