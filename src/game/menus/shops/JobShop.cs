/*
 * Sells the right to call people of a job, with one tab for each rank in TAB_JOB_RANK_LIST.
 * RefreshJobShopList turns the current tab into a row of job ids, and both the key handling and
 * the drawing find their job through that row. Choosing a job that is still in stock asks before
 * buying; choosing a sold-out one restocks it for the town's copper coins if the job allows that.
 * The list has to be rebuilt after each purchase, restock or change of town or tab, because stock
 * decides the order of the rows.
 */
using game.gacha;

namespace form;

/// <summary>The right to call somebody of a job, for glints. Most jobs are only for sale on one day of the week.</summary>
[Menu(SubForm.TYPE_JOB_SHOP_LIST, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class JobShop() : TabMenu(GameView.VALUE_SELECT2)
{
    public const int JOB_SHOP_LIST_BOX_WIDTH = 222;
    public const int JOB_SHOP_LIST_BOX_HEIGHT = 37;

    /// <summary>The rank of each tab.</summary>
    public static readonly int[] TAB_JOB_RANK_LIST = [2, 3, 4, 5];

    private static readonly int restockBorder_ = Graphics.GetColorOfRGB(119, 118, 117), restockFill_ = Graphics.GetColorOfRGB(84, 81, 78);

    /// <summary>
    /// Job ids in the order of the rows on screen. Entry and the index given to DrawJobShopListBox
    /// count in this array, while the ids in it are indexes of Data.jobData.
    /// </summary>
    private int[] jobsOnSale_ = [];

    protected override int TabEffect => NoEffect;

    /// <summary>
    /// The longest list among all the tabs, not just the open one: with 3, 7, 2 and 5 jobs on sale
    /// it is 7.
    /// </summary>
    protected override int MostListed => TAB_JOB_RANK_LIST.Max(rank => GetJobsOnSale(rank).Count());

    protected override void OnInit() => RefreshJobShopList();

    protected override void ShowTab() => RefreshJobShopList();

    public void RefreshJobShopList()
    {
        // The order may change below, so an old index could point to another job; −1 means that
        // none is chosen.
        Entry = -1;
        // False sorts before true and OrderBy is stable, so sold-out jobs sink to the end and the
        // rest keep the order of the data. With A sold out, A, B, C becomes B, C, A.
        jobsOnSale_ = [.. GetJobsOnSale(TAB_JOB_RANK_LIST[Tab]).OrderBy(job => job.IsBuyLimit).Select(job => job.id)];
        int height = GetMaxListHeight();
        ShowList(DrawJobShopListBox, jobsOnSale_.Length, JOB_SHOP_LIST_BOX_WIDTH, JOB_SHOP_LIST_BOX_HEIGHT, area: height, lineSpace: 1).MarkFirst();
    }

    /// <summary>
    /// Evaluated anew whenever it is enumerated, so a change of IsForSale shows at the next
    /// refresh.
    /// </summary>
    private static IEnumerable<JobData> GetJobsOnSale(int rank) => Data.jobData.Where(job => job.rank == rank && job.IsForSale);

    protected override void OnUpdate()
    {
        if (SwitchTown(UpdateList(ref Entry))) RefreshJobShopList();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // As an unsigned number −1 becomes 4294967295, so one comparison rejects both "none
            // chosen" and an index past the end.
            if ((uint)Entry >= (uint)jobsOnSale_.Length) return;
            JobData job = Data.jobData[jobsOnSale_[Entry]];
            if (!job.IsBuyLimit)
                AskToBuy(job.name, job.GetCoinPrice(), () =>
                {
                    // Runs only when AskToBuy calls back. The refresh after it moves the job to
                    // the end if this purchase used up its stock.
                    job.Buy();
                    RefreshJobShopList();
                });
            else if (job.canRestock) RestockJob(job);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void RestockJob(JobData job)
    {
        // Asked before Restock, which does the paying; a false from Restock is then reported as a
        // lack of copper coins.
        if (!view_.MayPay()) return;
        if (!job.Restock(CurrentTown))
        {
            PushShortage(ItemData.CopperCoinItem!, job.restockCopperCoinCost);
            return;
        }
        // Put together once, as the function passed to CreateMessageBelt may be called for every
        // frame drawn.
        string text = LT("<0> <1>回を<br>再入荷しました", [job.name, Define.JOB_SHOP_RESTOCK_NUM]);
        apdat_.Push(CreateMessageBelt((g, x, y) =>
        {
            for (int gender = 0; gender < 2; gender++) DrawHuman(g, job, gender, x + 48 + 15 * gender, y + 44, 0, ResChara.ArmedWait,
                Direction.RIGHT, frame: loopCounter_);
            TextLayout.Draw(g, text, x + 74, y, 155, 64, Lib.BLACK, 4, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        }));
        RefreshJobShopList();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        DrawTownStatusBar(g, arrows: true);
        for (int i = 0; i < TAB_JOB_RANK_LIST.Length; i++)
        {
            // The tabs' centres lie 58 apart, at 34, 92, 150 and 208.
            int rank = TAB_JOB_RANK_LIST[i], x = 34 + 58 * i;
            // The touch value carries the tab's index on top of VALUE_SELECT2, the same base that
            // the constructor hands to TabMenu; the two have to agree.
            apdat_.resCom.DrawTouchButton(g, GameView.ID_DLGSEL, x - 29, 51, ResCom.JobShopTab, i == Tab ? 0 : 1, GameView.VALUE_SELECT2 | i, TopLeft);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT("<0>ランク", GachaPrize.RANK_ALPHABETS[rank]), x - 1, 52, Lib.BLACK, Graphics.ANCHOR_CENTER);
            // One star fewer than the rank: rank 2 shows one, rank 5 four.
            DrawMiniStars(g, x, 63, rank - 1, Graphics.ANCHOR_CENTER);
        }
        if (jobsOnSale_.Length == 0) DrawEmptyShop(g, LT("現在、販売品はありません。"));
        else DrawScrollList(g, 4, 79);
        DrawAssistPopup(g, loopCounter_, (uint)Entry < (uint)jobsOnSale_.Length ? Data.jobData[jobsOnSale_[Entry]].explain : LT(Define.JOB_SHOP_POPUP_TEXT));
    }

    private void DrawJobShopListBox(Graphics g, int index, int x, int y)
    {
        JobData job = Data.jobData[jobsOnSale_[index]];
        bool isChosen = index == Entry, isSoldOut = job.IsBuyLimit;
        int color = isSoldOut ? AppData.ColorGray : AppData.ColorBrown;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.JobShopRow, isChosen ? 0 : 1);
        // Keeps the figures inside the picture at the row's left; they stand at y + 34, just below
        // the clip's lower edge at y + 33. PopClip has to follow before the text is drawn.
        g.ClipRect(x + 1, y + 1, 56, 32);
        for (int gender = 0; gender < 2; gender++)
            DrawHuman(g, job, gender, x + 14 + 22 * gender, y + 34, 0, ResChara.ArmedWait, Direction.RIGHT, frame: isChosen ? loopCounter_ : 0);
        g.PopClip();
        g.PushFont(10);
        g.DrawString2(job.name, x + 64, y + 4, TopLeft, color);
        g.DrawString2(LT("所持 <0>", job.recruitChancesNum), x + 212, y + 4, Graphics.ANCHOR_RIGHT, color);
        apdat_.resCom.DrawNum(g, "x" + job.RestBuyCount, x + 58, y, isSoldOut ? ResCom.DigitsStandardRed : ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
        if (isSoldOut) DrawSoldOutJob(g, job, x, y);
        else
        {
            int cost = job.GetCoinPrice();
            g.DrawString2(LT("購入"), x + 138, y + 21, TopLeft, AppData.ColorBlack);
            apdat_.resCom.DrawNum(g, cost, x + 216, y + 21, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
            // The coin picture moves 8 to the left for each digit, to stay clear of the
            // right-aligned price: with Lib.Digit giving 3 it stands at x + 178.
            g.DrawString2("<pic=money>", x + 202 - 8 * Lib.Digit(cost), y + 22);
        }
        g.PopFont();
    }

    private void DrawSoldOutJob(Graphics g, JobData job, int x, int y)
    {
        // The shade covers the finished row, so the restock offer is drawn after it and stays
        // bright. Without canRestock only the shade is seen, and OnUpdate ignores a press on the
        // row.
        Lib.FillAlpha(g, Lib.BLACK, x, y, JOB_SHOP_LIST_BOX_WIDTH, JOB_SHOP_LIST_BOX_HEIGHT);
        if (!job.canRestock) return;
        ItemData copper = ItemData.CopperCoinItem!;
        Lib.FillBox2(g, x + 59, y + 17, 161, 16, restockBorder_, restockFill_);
        g.DrawString2("<pic=" + copper.GetIconTag() + ">", x + 63, y + 17);
        apdat_.resCom.DrawNum(g, "x" + job.restockCopperCoinCost, x + 80, y + 20,
            apdat_.CheckCoinDeposit(CurrentTown, copper, job.restockCopperCoinCost) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed, TopLeft);
        g.DrawString2(LT("再入荷 +<0>", Define.JOB_SHOP_RESTOCK_NUM), x + 214, y + 20, Graphics.ANCHOR_RIGHT, Lib.WHITE);
    }
}
