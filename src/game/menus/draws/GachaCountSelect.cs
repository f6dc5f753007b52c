using game.gacha;

namespace form;

/// <summary>The choice between one draw and ten draws of a kind. select_ is the chosen button; prizes_ has what can be won.</summary>
[Menu(SubForm.TYPE_GACHA_COUNT_SELECT, SoftLeft = AppData.SOFT_NAKAMI, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class GachaCountSelect(int kind = 0) : GachaMenu(kind)
{
    private const int TicketDrawHeight = 18, ChancesHeight = 38;

    private const int FrameTop = 81, FrameHeight = 144, FrameRim = 6;

    /// <summary>How many columns and rows of possible prizes are shown for draws of jobs, gear, buildings, items and friends.</summary>
    private static readonly (int Columns, int Rows)[] samples_ = [(6, 3), (7, 3), (2, 2), (4, 3), (3, 3)];
    private static readonly int[] ticketBox_ = [Graphics.GetColorOfRGB(255, 191, 113), Graphics.GetColorOfRGB(242, 133, 0)];

    protected override void OnInit() => prizes_ = [.. GetPrizesOf((GachaType)kind_).OrderByDescending(prize => prize.DataType)
        .ThenByDescending(prize => prize.Rank)];

    public static string GetGahcaCountSelectTitle(GachaType gachaType) => gachaType switch
    {
        GachaType.Job => LT("職業紹介"),
        GachaType.Equip => LT("装備紹介"),
        GachaType.MapChip => LT("施設紹介"),
        GachaType.Item => LT("アイテム紹介"),
        GachaType.Friend => LT(system.GameNetwork.IsServerNamed ? "フレンドボーナス" : "The Fifth Pot"),
        _ => "",
    };

    /// <summary>The focus frame begins at the button for a single draw.</summary>
    public override long FirstTouch => TouchComponent.GetKey(GameView.ID_DLGSEL, GameView.VALUE_SELECT);

    protected override void OnUpdate()
    {
        // On a keyboard the select key only shows the frame that marks a button. The draw is paid for when the marked button is pressed.
        if (!canvas_.CheckPhysicalKey() && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) PayForDraw(select_ == 1 ? 10 : 1);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_NAKAMI)) Push(CreateGachaPrizeList((GachaType)kind_));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) Push(CreateJobRecruitChanceList());
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>Tickets pay for single draws. Nothing is taken while there's nothing to be won.</summary>
    private void PayForDraw(int count)
    {
        if (!GachaSystem.CanLot(kind_)) return;
        int currency = GachaSystem.DataTypeToGachaCurrency(kind_), tickets = Math.Min(apdat_.GetGachaTicketsNum(kind_), (int)GachaSystem.LotCount.Ten);
        if (count == 1 && tickets > 0) AskForTickets(tickets);
        else if (currency == AppData.CURRENCY_TICKET) apdat_.ExecNotEnoughEvent(currency);
        else AskToPay(GachaSystem.GetCoinCost(kind_, count), () => apdat_.Push(CreateGacha(kind_, count)));
    }

    /// <summary>Asks whether to use tickets. "Back" is chosen first, so that whoever still presses on through the last prize uses none.</summary>
    private void AskForTickets(int most)
    {
        MessageDialog question = null!;
        string text = $"<pic=ticket{kind_}><br>" + LT(most > 1 ? "How many tickets?" : "アイテムを<br>使用しますか?");
        question = MakeDialog(DIALOG_ITEM_USE, text, "使う\t戻る", defaultSelect: 1, method: answer =>
        {
            if (answer == 0 && apdat_.UseGachaTicket(kind_, question.chosenAmount_)) apdat_.Push(CreateGacha(kind_, question.chosenAmount_));
        });
        (question.mostTickets_, question.chosenAmount_, question.asksAmount_) = (most, 1, most > 1);
        Push(question);
    }

    protected override void OnDraw(Graphics g)
    {
        var type = (GachaType)kind_;
        int left = (winW_ - GACHA_TYPE_SELECT_BOX_WIDTH) / 2;
        DrawWindow(g, "");
        world_.GetSystem<StatusRenderSystem>().Draw(g, (winW_ - 128) / 2, 0);
        g.DrawString2(GetGahcaCountSelectTitle(type) + "  " + LT("所持 <0>", $"<pic=ticket{kind_}> {apdat_.GetGachaTicketsNum(kind_)}"), winW_ / 2, 59,
            Graphics.ANCHOR_CENTER, Lib.WHITE);
        DrawPrizeFrame(g, left);
        if (prizes_.Length > 0) DrawPrizeSample(g, left);
        if (HasRankS(type, prizes_)) DrawGachaRankSFukidashi(g, left - 8, FrameBottom - 42);
        g.PushFont(10);
        g.SetColor(Lib.WHITE);
        g.DrawTextBold(GachaSystem.GetGachaExplainText(kind_), left + 2, FrameBottom - 3, 193, Lib.BLACK, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
        g.PopFont();
        int[] counts = GachaSystem.DataTypeToGachaLotCount(kind_)!;
        for (int i = 0; i < counts.Length; i++)
            DrawGachaExecButton(g, 120 + 94 * i - counts.Length * 92 / 2, FrameBottom + 3, LT("<0>回", counts[i]), kind_, counts[i], i);
        if (type == GachaType.Job) DrawChancesButton(g);
    }

    /// <summary>The lower edge of the frame around the possible prizes. In a low window it's higher, so that the buttons find room below it.</summary>
    private int FrameBottom => GetGameHeight() >= 320 ? FrameTop + FrameHeight : 210;

    private void DrawPrizeFrame(Graphics g, int left)
    {
        int height = FrameBottom - FrameTop;
        g.PushClip(left, FrameTop, GACHA_TYPE_SELECT_BOX_WIDTH, height - FrameRim);
        apdat_.resCom.DrawSeb(g, left, FrameTop, ResCom.PrizeFrame);
        g.PopClip();
        g.PushClip(left, FrameBottom - FrameRim, GACHA_TYPE_SELECT_BOX_WIDTH, FrameRim);
        apdat_.resCom.DrawSeb(g, left, FrameBottom - FrameHeight, ResCom.PrizeFrame);
        g.PopClip();
    }

    /// <summary>Shows possible prizes in rows and columns. If there are too few to fill these, they are repeated.</summary>
    private void DrawPrizeSample(Graphics g, int left)
    {
        (int columns, int rows) = samples_[kind_];
        g.PushClip(left + 1, FrameTop + 1, GACHA_TYPE_SELECT_BOX_WIDTH - 2, FrameBottom - FrameTop - 3);
        g.PushRenderMode(Graphics.OP_REPL, 160, 255);
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                int cell = row * columns + column;
                (int x, int y) = (GachaType)kind_ switch
                {
                    GachaType.Job => (43 + 22 * column, 123 + 37 * row),
                    GachaType.Equip => (35 + 22 * column, 109 + 37 * row),
                    GachaType.MapChip => (57 + 87 * column, 137 + 67 * row),
                    GachaType.Item => (48 + 35 * column, 108 + 37 * row),
                    _ => (50 + 50 * column, 112 + 37 * row),
                };
                DrawGachaTypeSelectPrize(g, prizes_[cell % prizes_.Length], left + x, y, cell);
            }
        g.PopRenderMode();
        g.PopClip();
    }

    /// <summary>The button that opens the list of jobs from which the player can already call somebody.</summary>
    private void DrawChancesButton(Graphics g)
    {
        int y = GetGameHeight() - ChancesHeight;
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, 60, y, ResCom.ButtonBottom, 0, GameView.VALUE_KEY | KEY_BIT_USER1, TopLeft);
        g.PushFont(10);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("所持数を確認"), 120, y + 16, Lib.BLACK, Centre);
        g.PopFont();
    }

    public void DrawGachaExecButton(Graphics g, int x, int y, string text, int gachaType, int count, int index)
    {
        apdat_.resCom.DrawTouchButton(g, GameView.ID_DLGSEL, x, y, ResCom.LotteryButton, 0, GameView.VALUE_SELECT | index, TopLeft,
            option: TouchOption.Create());
        TextLayout.Draw(g, text, x, y, 90, 30, AppData.ColorBrown, 2, anchor: Centre);
        bool takesTickets = GachaSystem.DataTypeToGachaCurrency(gachaType) == AppData.CURRENCY_TICKET;
        if (!takesTickets && count == 1 && apdat_.GetGachaTicketsNum(gachaType) > 0)
        {
            Lib.FillBox(g, x + 5, y + 27, 80, TicketDrawHeight, ticketBox_);
            apdat_.resCom.DrawSeb(g, x + 7, y + 31, ResCom.MaterialIcons, FirstTicket + gachaType);
            apdat_.resCom.DrawNum(g, 1, x + 25, y + 32, ResCom.DigitsMedium, TopLeft);
            g.PushFont(10);
            g.SetColor(Lib.WHITE);
            g.DrawText(LT("で<0>回ひく", 1), x + 37, y + 36, 46, Graphics.ANCHOR_MIDDLE);
            g.PopFont();
            return;
        }
        apdat_.DrawNumImageWithHeader(g, takesTickets ? ResCom.MaterialIcons : ResCom.CoinSmall,
            takesTickets ? FirstTicket + gachaType : loopCounter_, GachaSystem.GetCoinCost(gachaType, count), AppData.RSRES_COM,
            ResCom.DigitsMedium, x + 45, y + 32, anchor: Graphics.ANCHOR_CENTER);
    }
}
