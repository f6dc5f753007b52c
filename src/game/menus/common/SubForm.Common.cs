namespace form;

// How other classes ask or tell the player something, and let menus wait.
public abstract partial class SubForm
{
    public const int DIALOG_NORMAL = 0, DIALOG_GET_COIN = 1, DIALOG_STAMINA_RECOVER = 2, DIALOG_ITEM_USE = 3, DIALOG_GACHA_ANNOUNCE = 4,
        DIALOG_COIN_NOT_ENOUGH = 5, DIALOG_FORCE_VERSION_UP = 6, DIALOG_BUY_NUM_SELECT = 7, DIALOG_END = 8;

    public const int DLGID_EXIT = 99, DLGID_EXPLORE_CANCEL = 98, DLGID_RESIDENT_DISMISS = 97, DLGID_RESEARCH_SKIP = 96;

    /// <summary>The buttons "No" and "Yes" of a question. The result is <see cref="Yes"/> if the player agrees.</summary>
    public const string ButtonHaiIIe = "いいえ\tはい";
    public const int Yes = 1;
    public const int DialogBoxWidth = 214, DialogBoxHeight = 75, DialogButtonW = 94, DialogButtonH = 24;

    protected const int LargeCost = 1000;

    /// <summary>A mark by which the caller knows the dialog again.</summary>
    public int dialogId_ = -1;

    public static MessageDialog MakeDialog(string text, string buttons = "了解", int defaultSelect = 0, string title = "メッセージ", object? arg = null,
        DialogResultMethod? method = null, int softLabelLeft = -1, Action? onSoftLabelLeft = null, int rightButtonFontSize = 12,
        int rightButtonPaddingW = 10) =>
        MakeDialog(DIALOG_NORMAL, text, buttons, defaultSelect, title, arg, method, softLabelLeft, onSoftLabelLeft: onSoftLabelLeft,
        rightButtonFontSize: rightButtonFontSize, rightButtonPaddingW: rightButtonPaddingW);

    /// <param name="buttons">Parted by tabs.</param>
    public static MessageDialog MakeDialog(int type, string text, string buttons = "了解", int defaultSelect = 0, string title = "メッセージ", object? arg = null,
        DialogResultMethod? method = null, int softLabelLeft = -1, Action? onSoftLabelLeft = null, int rightButtonFontSize = 12,
        int rightButtonPaddingW = 10) =>
        new(type, StringUtil.Split(LT(buttons), "\t"), arg, method, softLabelLeft, onSoftLabelLeft, rightButtonFontSize, rightButtonPaddingW)
        {
            text_ = text,
            select_ = defaultSelect,
            title_ = title,
        };

    /// <summary>
    /// Asks whether to collect the stamina that lies in the facilities, or to fill up all stamina with a tonic. Without a tonic, filling up costs glints.
    /// </summary>
    public static SubForm MakeStaminaRecoverDialog(string text, int cost)
    {
        ItemData? tonic = Array.Find(Data.itemData, item => item is
        {
            stock: > 0, bonusCategory: ItemData.BONUS_CATEGORY_COMMAND, bonusType: ItemData.BONUS_TYPE_CMD_RCV_ENERGY
        });
        string buttons = tonic == null ? LT("回収する\t<pic=money><0>", cost) : LT("回収する") + "\t" + tonic.name;
        return MakeDialog(DIALOG_STAMINA_RECOVER, LT(text), buttons, method: result =>
        {
            var apdat = AppData.GetInstance();
            if (result == 0) Worlds.Instance.Main.GetSystem<StaminaSystem>().CollectStaminaFromAllFacilities();
            else if (result == Yes && tonic != null)
            {
                if (apdat.ExecuteItem(Worlds.Instance.Main, tonic.id).Succeeded) apdat.PlaySe(SeClick);
            }
            else if (result == Yes && apdat.PayCoin(cost))
            {
                apdat.AddStamina(apdat.GetMaxStamina());
                apdat.PlaySe(SeClick);
            }
        });
    }

    /// <summary>Offers to pay glints so that a waiting time ends at once. The last seconds cost nothing. Before it takes a large sum, it asks twice.</summary>
    public static SubForm MakeTimeShorteningDialog(string text, int cost, Func<long> getRemainingTimeSeconds, Action execute, bool isReconfirmation = false) =>
        MakeDialog(text, LT("いいえ") + "\t" + GetCoinLabel(cost), method: result =>
        {
            var apdat = AppData.GetInstance();
            if (result != Yes) return;
            if (getRemainingTimeSeconds() <= Define.MIN_TIME_SHORTENING_SECOND)
            {
                AppData.formMan.Push(MakeDialog(LT("ダイヤを消費しませんでした")));
                execute();
            }
            else if (cost >= LargeCost && !isReconfirmation)
                AppData.formMan.Push(MakeTimeShorteningDialog(LT("時間短縮にダイヤ<0>個<br>消費しますか？", cost), cost, getRemainingTimeSeconds, execute,
                    isReconfirmation: true));
            else if (apdat.PayCoin(cost)) execute();
        });

    /// <summary>
    /// Asks before it takes glints, with "No" chosen, so that nobody spends any by pressing on. Without enough of them it doesn't ask, but says so.
    /// </summary>
    /// <param name="paid">Gives what has been paid for.</param>
    public static void AskToPay(string question, int glints, Action paid)
    {
        var apdat = AppData.GetInstance();
        if (!apdat.CheckCoin(glints)) apdat.ExecNotEnoughEvent(AppData.CURRENCY_COIN);
        else
            apdat.Push(MakeDialog(question, LT("いいえ") + "\t" + GetCoinLabel(glints), method: result =>
            {
                if (result == Yes && apdat.PayCoin(glints)) paid();
            }));
    }

    /// <inheritdoc cref="AskToPay(string, int, Action)"/>
    public static void AskToPay(int glints, Action paid) => AskToPay(LT("ダイヤ<0>個<br>消費しますか？", glints), glints, paid);

    /// <inheritdoc cref="AskToPay(string, int, Action)"/>
    public static void AskToBuy(string name, int glints, Action paid) =>
        AskToPay(LT("<0><1>個で<br><2>を購入します", [AppData.MEDAL_NAME, glints, name]), glints, paid);

    /// <summary>Asks before things are given in exchange for another one, as they don't come back.</summary>
    /// <param name="price">What is given, with its count.</param>
    protected static void AskToSwap(string price, string gain, Action agreed) =>
        AppData.GetInstance().Push(MakeDialog(LT("Give <0><br>for <1>?", [price, gain]), ButtonHaiIIe, method: result =>
        {
            if (result == Yes) agreed();
        }));

    /// <summary>The label of a button that costs glints: the price at its left, "use" at its right.</summary>
    public static string GetCoinLabel(int cost) =>
        "<po=lm><pic=money>" + Lib.NumOnButton(cost) + "&<po=rm><bo=fefefe>" + LT("使用") + "</bo>";

    public void DialogTextRender(Graphics g, int x, int y) =>
        TextLayout.Draw(g, text_, x + 2, y + 1, DialogBoxWidth - 4, DialogBoxHeight - 2, dialogText_, 6, anchor: Centre);

    /// <summary>
    /// A belt of paper fades in across the screen. What's drawn up to <see cref="EndBelt"/> lies on it. A touch anywhere presses the select key.
    /// </summary>
    protected void BeginBelt(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, 240, 64);
        PushFade(g, Graph.Easing(0, 255, 5, loopCounter_, 80));
        apdat_.resCom.DrawSebAcross(g, 0, 0, ResCom.MessageBand);
    }

    protected void EndBelt(Graphics g)
    {
        g.PopRenderMode();
        AddScreenTouch(g);
    }

    /// <param name="se">The sound that is played when the box has arrived; −1 for none.</param>
    public static SubForm CreateMessageBox(string text, int se) => new MessageBox(se) { text_ = text };

    public static SubForm CreateMessageBelt(Action<Graphics, int, int> drawContent) => CreateMessageBelt((g, x, y, _) => drawContent(g, x, y));

    /// <param name="drawContent">Draws the content. Its last argument tells for how many updates the belt has been open.</param>
    public static SubForm CreateMessageBelt(Action<Graphics, int, int, int> drawContent) => new MessageBelt(drawContent);

    /// <param name="paidCostMethod">Called, with true, only when everything has been paid.</param>
    public static SubForm CreatePayCost(PaidCostMethod paidCostMethod, Cost[] costs) => new PayCost(paidCostMethod, PayCost.Sum(costs));

    /// <summary>Makes the menus below it wait for some updates.</summary>
    public static SubForm CreateWait(int wait) => new Waiting { wait_ = wait };

    /// <summary>Brings a place of the map to the middle of the screen.</summary>
    public static SubForm CreateCameraMove(int cursorTargetX, int cursorTargetY, CameraMovedMethod? cameraMovedMethod, int frameLength) =>
        new CameraMove(cursorTargetX, cursorTargetY, frameLength, cameraMovedMethod);
}
