using System.Text.RegularExpressions;

namespace form;

/// <summary>
/// Asks or tells something, with buttons. The callback gets the button's number, or −1 for going back; result_ keeps it. Buttons are counted from the
/// left; where something is used, bought or sold, from the right.
/// </summary>
[Menu(SubForm.TYPE_DIALOG, Offset = 13, Window = AppData.WINDOW_DIALOG)]
public sealed partial class MessageDialog(int kind, string[] buttons, object? arg, SubForm.DialogResultMethod? method, int softLabelLeft,
Action? onSoftLabelLeft,
    int rightButtonFontSize, int rightButtonPaddingW) : SubForm
{
    private const int ButtonStep = 116, PanelTop = 30;
    /// <summary>The least distance between the mouse and the answers: a resting hand shakes, and buttons also take presses beside them.</summary>
    private const int HandRoom = 20;

    /// <summary>One of DIALOG_….</summary>
    private readonly int kind_ = kind;
    internal readonly string[] selectButtons_ = buttons;
    /// <summary>The table row of the goods or the item that the question is about.</summary>
    internal BaseData? good_;
    internal bool asksAmount_;
    internal int chosenAmount_;
    /// <summary>How many tickets can be used. For items, the player's stock counts instead.</summary>
    internal int mostTickets_;
    /// <summary>Whether things are sold, not bought: then the chosen amount is the number of pennies that they bring.</summary>
    internal bool isSale_;
    private readonly object? arg_ = arg;

    [GeneratedRegex(@"<pic=money>\s*([0-9]+)")]
    private static partial Regex CoinLabel { get; }

    public int fontSize_;
    public readonly int softLabelLeft_ = softLabelLeft, rightButtonFontSize_ = rightButtonFontSize, rightButtonPaddingW_ = rightButtonPaddingW;
    private bool touchAnywhere_;
    private (int X, int Y)? hand_;
    public readonly DialogResultMethod? OnDialogResult = method;
    public readonly Action? OnSoftLabelLeft = onSoftLabelLeft;

    public override bool IsAsking => selectButtons_.Length > 1;

    protected override void OnInit()
    {
        if (fontSize_ == 0) fontSize_ = 12;
        touchAnywhere_ = selectButtons_.Length == 1 && selectButtons_[0] == LT("了解");
        if (softLabelLeft_ != -1) SetSoftLabel(softLabelLeft_, AppData.SOFT_MODORU);
    }

    protected override void OnUpdate()
    {
        // The mouse's place is noted only now, as the dialog may have waited below another one that was clicked away.
        if (frame_ == 0) hand_ = GameView.Hand;
        frame_ = (frame_ + 1) % int.MaxValue;
        int count = Math.Max(selectButtons_.Length, 1);
        if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) select_ = (select_ + 1) % count;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) select_ = (select_ + count - 1) % count;
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            Answer(select_);
            // The answer opens a shop over this dialog, which stays below it.
            if (kind_ == DIALOG_COIN_NOT_ENOUGH) return;
            Pop();
            return;
        }
        else if (softLabelLeft_ != -1 && apdat_.IsPushSoftLabel(softLabelLeft_)) OnSoftLabelLeft?.Invoke();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU))
        {
            Answer(-1);
            Pop();
            return;
        }
        if (kind_ == DIALOG_FORCE_VERSION_UP && canvas_.CheckKeyPulse(Canvas.KEY_USER5)) Push(CreateWeb(Deployment.UpdateHelpPage));
        if (kind_ == DIALOG_ITEM_USE) UpdateCount(good_ is ItemData item ? item.stock : mostTickets_);
        else if (kind_ == DIALOG_BUY_NUM_SELECT)
            UpdateCount(isSale_ ? apdat_.GetMostToSell(Towns.currentTown, good_!) : apdat_.GetMostToBuy(Towns.currentTown, good_));
    }

    /// <summary>
    /// How far a question stands lower than usual, or higher, so that its answers don't come up under the mouse that has opened it and may click
    /// again.
    /// </summary>
    /// <param name="box">The height of the whole question.</param>
    /// <param name="top">How far below its upper edge the answers begin.</param>
    private int GetWayForHand(int box, int top, int height)
    {
        if (!IsAsking || hand_ is not var (x, y) || Math.Abs(x - GetGameWidth() / 2) > AreaSize / 2) return 0;
        int down = y + HandRoom - (GetGameHeight() - box) / 2 - top, up = height + 2 * HandRoom - down;
        return down <= 0 || up <= 0 ? 0 : down < up ? down : -up;
    }

    private void Answer(int result)
    {
        result_ = result;
        OnDialogResult?.Invoke(result);
    }

    /// <summary>After the largest count comes 1 again.</summary>
    private void UpdateCount(int max)
    {
        bool up = asksAmount_ && canvas_.CheckKeyRepeat(Canvas.KEY_UP), down = asksAmount_ && canvas_.CheckKeyRepeat(Canvas.KEY_DOWN);
        if (canvas_.CheckKeyRepeat(Canvas.KEY_USER2) || up) chosenAmount_ = chosenAmount_ + 1 > max ? 1 : chosenAmount_ + 1;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_USER1) || down) chosenAmount_ = chosenAmount_ - 1 < 1 ? Math.Max(max, 1) : chosenAmount_ - 1;
    }

    protected override void OnDraw(Graphics g)
    {
        if (kind_ is DIALOG_NORMAL or DIALOG_GET_COIN or DIALOG_STAMINA_RECOVER or DIALOG_FORCE_VERSION_UP)
        {
            y_ = GetWayForHand(winH_, ButtonY, DialogButtonH);
            DrawWindow(g, LT(title_), WINDOW_FLAG_CLOSE);
            Lib.FillBox2(g, DialogBoxX, DialogBoxY, DialogBoxWidth, DialogBoxHeight, dialogBorder_, dialogBox_);
        }
        g.PushFont(fontSize_);
        switch (kind_)
        {
            case DIALOG_GET_COIN:
                DrawGottenCoins(g, DialogBoxX, DialogBoxY);
                DrawDialogButtons(g);
                break;
            case DIALOG_STAMINA_RECOVER:
                apdat_.resEffect.DrawSebEx(g, DialogBoxX + 108, DialogBoxY + 8, ResEffect.StaminaDrop, 1, anchor: Graphics.ANCHOR_CENTER);
                DialogTextRender(g, DialogBoxX, DialogBoxY + 16);
                DrawDialogButtons(g);
                break;
            case DIALOG_ITEM_USE:
                DrawItemPanel(g, text_);
                DrawPanelButtons(g);
                break;
            case DIALOG_BUY_NUM_SELECT:
                DrawBuyPanel(g);
                DrawPanelButtons(g);
                break;
            case DIALOG_GACHA_ANNOUNCE:
                DrawGachaPanel(g);
                break;
            case DIALOG_COIN_NOT_ENOUGH:
                DrawCoinPanel(g);
                break;
            default:
                DialogTextRender(g, DialogBoxX, DialogBoxY);
                DrawDialogButtons(g);
                break;
        }
        g.PopFont();
        if (kind_ == DIALOG_FORCE_VERSION_UP && Deployment.UpdateHelpPage != "") DrawUpdateHelp(g);
    }

    private void DrawUpdateHelp(Graphics g)
    {
        g.PushOrigin(0, 0, concat: false);
        DrawButton2(g, LT("「更新できない場合」"), (GetGameWidth() - 120) / 2, GetGameHeight() - 40, Canvas.KEY_USER5, Lib.WHITE,
            seb: ResCom.ButtonBottom, fontSize: 10, bold: false);
        g.PopOrigin();
    }

    private void DrawGottenCoins(Graphics g, int x, int y)
    {
        apdat_.resCom.DrawSeb(g, x + 107, y + 24, ResCom.CoinHeap);
        apdat_.DrawChara(g, x + 15, y + 66, ResCom2.GuideJump, frame_, ResCom2.Images.GuideTownsman);
        apdat_.DrawChara(g, x + 199, y + 66, ResCom2.GuideJump, frame_, ResCom2.Images.GuideAssistant);
        g.DrawString2(LT("コイン <0>枚 手に入れた！", 5), x + 107, y + 50, Graphics.ANCHOR_CENTER, dialogText_);
    }

    /// <summary>A row of buttons; touching one chooses it and presses the select key.</summary>
    private void DrawDialogButtons(Graphics g)
    {
        int x = (AppData.WINDOW_SIZES[AppData.WINDOW_DIALOG][0] - selectButtons_.Length * ButtonStep + 18) / 2;
        for (int i = 0; i < selectButtons_.Length; i++, x += ButtonStep)
        {
            string label = selectButtons_[i];
            int size = i == 1 ? rightButtonFontSize_ : 12, padding = i == 1 ? rightButtonPaddingW_ : 10, value = GameView.VALUE_SELECT | i;
            if (CoinLabel.Match(label) is { Success: true } coins)
                DrawButton2WithCoin(g, int.Parse(coins.Groups[1].Value), label.Remove(coins.Index, coins.Length), x, ButtonY, key: -1, 0,
                    enabled: true, id: GameView.ID_DLGSEL, value: value, fontSize: size, paddingWidth: padding);
            else
                // A button that spends a ticket has no margin: a touch beside it isn't meant for it.
                DrawButton2(g, label, x, ButtonY, key: -1, fontSize: size, bold: !label.Contains('<'), id: GameView.ID_DLGSEL, value: value,
                    paddingWidth: padding, option: label.StartsWith("<pic=ticket") ? TouchOption.Create().Margin(0) : null);
        }
        if (touchAnywhere_) AddScreenTouch(g);
    }

    /// <summary>A button with an amount of glints; without a text the amount stands in its middle.</summary>
    public void DrawButton2WithCoin(Graphics g, int coin, string text, int x, int y, int key, int fontColor, bool enabled, int id, int value, int fontSize,
        int paddingWidth)
    {
        DrawButton2(g, text, x, y, key, fontColor, enabled, Graphics.ANCHOR_RIGHT, fontSize: fontSize, id: id, value: value, paddingWidth: paddingWidth);
        short[] rect = apdat_.resCom.seb[ResCom.ButtonStandard].GetBoundingRect(0);
        (int cx, int cy, int anchor) = text == "" ? (x + rect[2] / 2, y + rect[3] / 2, Centre) : (x + 6, y + 7, TopLeft);
        apdat_.DrawNumImageWithHeader(g, ResCom.CoinSmall, loopCounter_, coin, AppData.RSRES_COM, ResCom.DigitsMedium, cx, cy, anchor: anchor);
    }

    // Dialogs with a panel of their own

    private void PushPanel(Graphics g, int width, int height, int left, int way = 0)
    {
        if (apdat_.SetOffsetPosCenter(g, width, height, way) is [var x, < PanelTop]) g.PushOrigin(left == -1 ? x : left, PanelTop, concat: false);
    }

    private void DrawItemPanel(Graphics g, string text)
    {
        PushPanel(g, 192, 120, left: -1, GetWayForHand(120, 69, 49));
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.ItemUsePanel);
        TextLayout.Draw(g, text, 6, 6, 180, 48, Lib.BLACK, 6, anchor: Centre);
    }

    private void DrawBuyPanel(Graphics g)
    {
        DrawItemPanel(g, "");
        string question = !isSale_ ? LT("いくつ購入しますか?")
            : LT("Sell <0> x <1>?", [((IName)good_!).name, chosenAmount_ * ((ICopperCoinExchange)good_).copperCoinExchangeRateNum]);
        TextLayout.Draw(g, question, 6, 15, 180, 24, Lib.BLACK, 6, anchor: Graphics.ANCHOR_CENTER);
        g.DrawString2("<pic=" + Param.PicKeys[Param.CopperCoin] + ">", DialogBoxX + 62, DialogBoxY - 3);
        apdat_.DrawNumImage(g, LT("x<0>", isSale_ ? chosenAmount_ : AppData.GetTownPrice(good_, chosenAmount_)), ResCom.DigitsStandard, DialogBoxX + 80,
            DialogBoxY + 1, TopLeft, sign: true);
    }

    /// <summary>The first answer, which does something, stands on the right: in all questions the way back is on the left.</summary>
    private void DrawPanelButtons(Graphics g)
    {
        if (selectButtons_.Length != 2) return;
        for (int i = 0; i < 2; i++)
        {
            int a = 169 - 96 * i;
            bool counts = i == 0 && asksAmount_;
            TextLayout.Draw(g, selectButtons_[i], a - 69, counts ? 76 : 68, 90, 49, Lib.WHITE, 6, anchor: Centre);
            GameView.AddTouch(g, GameView.ID_DLGSEL, a - 69, 69, 90, 49, GameView.VALUE_SELECT | i);
            if (!counts) continue;
            apdat_.DrawNumImage(g, chosenAmount_, ResCom.DigitsMedium, a - 23, 78, Graphics.ANCHOR_CENTER, sign: true);
            DrawArrow(g, a - 49, 83, 0, touch: true, KEY_BIT_USER1, TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(20, 10, 29, 0));
            DrawArrow(g, a, 83, 1, touch: true, KEY_BIT_USER2, TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(23, 7, 29, 0));
        }
    }

    private void DrawGachaPanel(Graphics g)
    {
        PushPanel(g, 234, 160, 8);
        apdat_.resCom2.DrawSeb(g, 0, 0, ResCom2.DialogPanel);
        apdat_.resCom.DrawSeb(g, 7, 5, ResCom.NoResidentsHeadline);
        g.DrawString2(LT("メッセージ"), 117, 16, Centre, Lib.WHITE);
        string? shop = arg_ is data.JobData ? data.MapChipData.FirstDataCategoryOf(data.MapChipData.CATEGORY_JOB)?.name : null;
        TextLayout.Draw(g, shop != null ? LT("For new residents you need<br><co=2050d0>new jobs</co>. The <0> has some.", shop)
            : LT("あたらしい住民を追加するには<br>貿易で<co=20f0f0>職業を入手</co>しましょう。"), 14, 31, 208, 58, Lib.BLACK, 6, anchor: Centre);
        DrawPanelButton(g, LT("リスト"), 0, Graphics.ANCHOR_CENTER);
        if (shop != null)
        {
            DrawPanelButton(g, LT("Jobs"), 1, Graphics.ANCHOR_CENTER);
            return;
        }
        int x = DrawPanelButton(g, LT("貿易"), 1, Graphics.ANCHOR_RIGHT);
        apdat_.resCom.DrawSeb(g, x + 10, 127, ResCom.TradeIcon);
    }

    private void DrawCoinPanel(Graphics g)
    {
        PushPanel(g, 234, 160, 8);
        apdat_.resCom2.DrawSeb(g, 0, 0, ResCom2.DialogPanel);
        apdat_.resCom.DrawSeb(g, 7, 5, ResCom.NoResidentsHeadline);
        g.DrawString2(LT("<pic=money>が足りません"), 117, 16, Centre, Lib.WHITE);
        apdat_.resCom.DrawScaledSeb(g, 100, 60, ResCom.CoinSmall, loopCounter_, 300);
        for (int i = 0; i < selectButtons_.Length; i++) DrawPanelButton(g, selectButtons_[i], i, Graphics.ANCHOR_CENTER, selectButtons_.Length);
    }

    private static int DrawPanelButton(Graphics g, string text, int index, int anchor, int count = 2)
    {
        int x = (AppData.WINDOW_SIZES[AppData.WINDOW_DIALOG][0] - count * ButtonStep + 18) / 2 + index * ButtonStep;
        DrawButton2(g, text, x, 128, key: -1, anchorX: anchor, id: GameView.ID_DLGSEL, value: GameView.VALUE_SELECT | index);
        return x;
    }
}
