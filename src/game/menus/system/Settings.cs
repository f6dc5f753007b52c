/*
 * Shows the rows of settings_ on two pages and changes the value of the chosen one. The values
 * aren't kept here: they are read with GetTouchValue whenever they are needed and written with
 * SetTouchValue, by the number in Control. A row's index in settings_ is what select_, the page
 * and the touch values are built on. Each touch carries its row or its control in its value, and
 * MarkedRow turns the focused one back into a row for the highlight and the help text.
 */
namespace form;

/// <summary>The player's settings, on two pages. Each takes effect at once; leaving the screen saves them.</summary>
[Menu(SubForm.TYPE_CONFIG, Offset = 12, IsQuiet = true)]
public sealed class Settings : SubForm
{
    /// <summary>
    /// PageCount has to fit the table: 12 settings at 8 to a page need 2 pages, and a 17th would
    /// need a third.
    /// </summary>
    private const int RowsPerPage = 8, RowStep = 22, PageCount = 2, Left = 10, Right = 212, FirstRow = 34;

    private const int NoControl = 0;

    /// <param name="Control">Where the game keeps the value; <see cref="NoControl"/> for a screen of its own.</param>
    /// <param name="Help">Shown while the row is chosen.</param>
    /// <param name="Options">None for a volume.</param>
    private sealed record Setting(string Name, int Control, int Count, string Help, params string[] Options)
    {
        /// <summary>For a row without a value: opens the screen that belongs to it.</summary>
        public Action? Open { get; init; }

        /// <summary>For a row that opens a screen: what its button says.</summary>
        public Func<string>? GetChoice { get; init; }
    }

    private const int ButtonRoom = 6, ButtonSize = 30, LabelHeight = 14;

    /// <summary>
    /// A value is the index of its option, so in a row with options Count equals their number. The
    /// volumes have 6 steps, 0 to 5. The first 8 rows make up the first page.
    /// </summary>
    private static readonly Setting[] settings_ =
    [
        new("画面", GameView.VALUE_QUALITY, 2, "Perf. leaves out stored goods, for a slow computer", "描画優先", "速度優先"),
        new("人", GameView.VALUE_DRAW_FUKIDASHI_HUMAN, 2, "What people say in the street", "ﾌｷﾀﾞｼON", "ﾌｷﾀﾞｼOFF"),
        new("夜演出", GameView.VALUE_DRAW_NIGHT, 2, "Evenings and nights grow dark", "ON", "OFF"),
        new("描画", GameView.VALUE_DRAW, 2, "Low draws what stands still less often", "高め", "低め"),
        new("ｵｰﾄｾｰﾌﾞ", GameView.VALUE_AUTO_SAVE, 2, "How often the game saves by itself", "多め", "少なめ"),
        new("ｽｸﾘｰﾝ", GameView.VALUE_SCREEN, 2, "F11 does the same", "ﾌﾙ", "ﾉｰﾏﾙ"),
        new("ズーム", GameView.VALUE_ZOOM_OUT, 2, "How far away the map can be seen", "ON", "OFF"),
        new("Stories", GameView.VALUE_EVENT_CUT, 2, "Skip spares you what people tell by themselves", "Show", "Skip"),
        new("BGM", GameView.VALUE_BGM_VOLUME, 6, "How loud the music plays"),
        new("効果音", GameView.VALUE_SE_VOLUME, 6, "How loud everything else is"),
        new("Language", NoControl, 1, "What the game speaks from its next start on", "") { Open = system.form.LanguageForm.OpenForNextStart,
        GetChoice = Language.GetNextTitle },
        new("キーボード", NoControl, 1, "Which key does what", "Choose keys") { Open = lumet.tarn.form.ControllerForm.OpenKeyboardConfig },
    ];

    private static readonly int chosen_ = Graphics.GetColorOfRGB(250, 184, 72);

    /// <summary>The focus frame begins at the option that is set in the chosen row, so that the select key changes nothing at first.</summary>
    public override long FirstTouch => settings_[select_] switch
    {
        { Control: NoControl } => TouchComponent.GetKey(GameView.ID_DLGSEL, GameView.VALUE_SELECT | select_),
        { Options.Length: 0 } => TouchComponent.GetKey(GameView.ID_KEYDOWN, GameView.VALUE_SELECT | select_),
        var setting => TouchComponent.GetKey(GameView.ID_KEYDOWN, Tv(setting.Control, GetTouchValue(setting.Control, 0))),
    };

    protected override void OnUpdate()
    {
        // Runs from 0 to 39 for the moving arrows that DrawOptions draws.
        frame_ = (frame_ + 1) % 40;
        int count = settings_.Length;
        // Both ends join: up from row 0 gives (0 + 12 - 1) % 12 = 11, and down from row 11 gives
        // 0.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) SelectSetting((select_ + count - 1) % count);
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) SelectSetting((select_ + 1) % count);
        // Read after the up and down keys, so the other keys of this update already act on the
        // newly chosen row.
        Setting setting = settings_[select_];
        if (setting.Control == NoControl)
        {
            if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) setting.Open?.Invoke();
        }
        else ChangeSetting(setting);
        // With two pages, both keys lead to the other page and choose its first row: from page 0
        // to (0 + 1) % 2 * 8 = 8, from page 1 to row 0.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_USER1) || canvas_.CheckKeyRepeat(Canvas.KEY_USER2)) SelectSetting((page_ + 1) % PageCount * RowsPerPage);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU))
        {
            apdat_.SaveSettings();
            Pop();
        }
    }

    private void ChangeSetting(Setting setting)
    {
        // Going left adds Count - 1 instead of taking 1 away, which avoids a negative remainder. A
        // volume of 3 becomes (3 + 5) % 6 = 2, and 0 goes round to 5. If both keys report, right
        // wins.
        int value = GetTouchValue(setting.Control, 0),
            step = canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) ? 1 : canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) ? setting.Count - 1 : 0;
        if (step != 0) SetTouchValue(setting.Control, (value + step) % setting.Count);
    }

    /// <summary>
    /// Sets the row and its page together, since OnDraw shows only the rows of page_. Row 9 gives
    /// page 1.
    /// </summary>
    private void SelectSetting(int index)
    {
        select_ = index;
        page_ = index / RowsPerPage;
    }

    /// <summary>The row with the focus frame; without that frame, the chosen row.</summary>
    private int MarkedRow
    {
        get
        {
            // While another form lies on top, the focus isn't taken from the view, so the chosen
            // row stays marked.
            if (!IsOnTop) return select_;
            // The upper 16 bits of the key's value tell its kind, the lower 16 a number within it.
            // With the kind VALUE_SELECT, that number is the row itself.
            int framed = (int)view_.FocusKey, kind = framed & ~0xFFFF;
            if (kind == GameView.VALUE_SELECT) return framed & 0xFFFF;
            // Any other kind is looked up as a control, which can match only if the control's own
            // lower 16 bits are zero. Zero is ruled out, because it would find the first row
            // without a control.
            return Array.FindIndex(settings_, setting => setting.Control == kind && kind != NoControl) is >= 0 and var row ? row : select_;
        }
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("設定"), WINDOW_FLAG_CLOSE);
        DrawArrowLR(g, 14, 84, 18, Graphics.ANCHOR_TOP, KEY_BIT_USER1, KEY_BIT_USER2, 2);
        if (IsOnTop)
        {
            ButtonKeys.DrawTabButton(g, isOn: false, winW_ / 2 - 59, 14);
            ButtonKeys.DrawTabButton(g, isOn: true, winW_ / 2 + 59, 14);
        }
        if (IsOnTop) DrawAssistPopup(g, loopCounter_, LT(settings_[MarkedRow].Help));
        // On the second page the rows lie at 34, 56, 84 and 112. The room added for a button stays
        // in y, so it moves the rows after it too.
        int y = FirstRow;
        for (int i = page_ * RowsPerPage; i < Math.Min(settings_.Length, (page_ + 1) * RowsPerPage); i++, y += RowStep)
        {
            // A button is taller than the choices of other rows, so a row with a button begins further down.
            if (settings_[i].Control == NoControl) y += ButtonRoom;
            DrawConfigListRender(g, i, Left + 10, y);
        }
    }

    private void DrawConfigListRender(Graphics g, int i, int x, int y)
    {
        Setting setting = settings_[i];
        // The mark is narrower in Japanese when the row has options, and 56 wide otherwise, as for
        // volumes and buttons.
        if (MarkedRow == i) g.FillRect(x - 1, y - 1, Jp() && setting.Options.Length > 0 ? 38 : 56, 14, chosen_);
        g.SetColor(eventText_);
        g.DrawText(LT(setting.Name), x, y, 54, TopLeft);
        if (setting.Control == NoControl)
        {
            // Such a row returns before the label's touch is added; its button carries the row
            // number instead.
            DrawScreenSetting(g, i, y);
            return;
        }
        AddLabelTouch(g, -120, x + 30, x - 1, 56, y, GameView.VALUE_SELECT | i, TouchOption.Create());
        if (setting.Options.Length == 0) DrawVolume(g, i, y);
        else DrawOptions(g, i, y);
    }

    private void DrawScreenSetting(Graphics g, int index, int y)
    {
        // GetChoice is asked at each drawing, so the button follows a changed choice. A row
        // without it needs at least one option for the label.
        string label = settings_[index].GetChoice?.Invoke() ?? LT(settings_[index].Options[0]);
        DrawButton2(g, label, (Left + Right) / 2, y - 5, key: -1, anchorX: Graphics.ANCHOR_CENTER, seb: ResCom.ButtonStandard,
            id: GameView.ID_DLGSEL, value: GameView.VALUE_SELECT | index);
    }

    private void DrawVolume(Graphics g, int index, int y)
    {
        // The track is 212 - 10 - 140 = 62 wide, from 110 to 172, between minus at 75 to 105 and
        // plus at 177 to 207.
        int control = settings_[index].Control, row = GameView.VALUE_SELECT | index, width = Right - Left - 140;
        g.DrawString(GetTouchValue(control, 0), Left + 63, y, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP);
        GameView.AddTouch(g, GameView.ID_MINUS, Left + 65, y - 6, ButtonSize, RowStep, row,
            Extend(TouchOption.Create().Margin(25, 0, 0, 0), GameView.VALUE_KEY | KEY_BIT_LEFT));
        GameView.AddTouch(g, GameView.ID_PLUS, Right - 35, y - 6, ButtonSize, RowStep, row,
            Extend(TouchOption.Create().Margin(0, 210, 0, 0), GameView.VALUE_KEY | KEY_BIT_RIGHT));
        // Here the value is the control and the row is the extra value, while minus and plus carry
        // the row and a key bit. The drag area gets the origin added, unlike the touch's own
        // position.
        GameView.AddTouch(g, GameView.ID_TRACKBAR, Left + 100, y - 6, width, RowStep, control,
            Extend(TouchOption.Drag(Left + g.GetOriginX() + 100, g.GetOriginY(), width, 0, 6, 0, TouchOption.FLAG_MAX_PRIORITY), row));
    }

    /// <summary>A touch counts anywhere from start to end. The focus frame only lies around the label that's drawn.</summary>
    private static void AddLabelTouch(Graphics g, int start, int end, int x, int width, int y, int value, TouchOption option) =>
        GameView.AddTouch(g, GameView.ID_KEYDOWN, x, y - 1, width, LabelHeight, value,
            option.Margin(x - start, end - x - width, 5, RowStep - 5 - LabelHeight));

    /// <summary>
    /// Replaces the extra values with this single one and returns the option, so it can be used
    /// inside a call. A second Extend would drop the first value.
    /// </summary>
    private static TouchOption Extend(TouchOption option, int value)
    {
        option.extendValues = [value];
        return option;
    }

    private void DrawOptions(Graphics g, int index, int y)
    {
        Setting setting = settings_[index];
        int value = GetTouchValue(setting.Control, 0), count = setting.Options.Length, labelWidth = count == 3 ? 30 : 54;
        for (int i = 0; i < count; i++)
        {
            int[] cell = apdat_.GetEvenlyDivisionArea(Left + 75, Right - 15, 2, i, Math.Max(count, 2));
            // Centres the label in its cell: half of 54 is 27, and with three options the added 12
            // leaves 15, half of 30. A cell from 85 to 141 puts a wide label at 86.
            int x0 = cell[0], x1 = cell[1], left = x0 + (count == 3 ? 12 : 0) + (x1 - x0) / 2 - 27;
            if (value == i) g.FillRect(left, y - 1, labelWidth, 14, chosen_);
            g.SetColor(eventText_);
            g.DrawText(LT(setting.Options[i]), left, y, labelWidth, Graphics.ANCHOR_CENTER);
            (int x, int width) = i == 0 ? (Left + 40, x1 - Left - 38) : (x0 - 2, i == count - 1 ? 240 : x1 - x0 + 4);
            // The first option's touch runs from 50 to x1 + 2, so it takes in the room left of its
            // cell. A middle one reaches 2 beyond its cell on both sides, and the last is 240
            // wide.
            AddLabelTouch(g, x, x + width, left, labelWidth, y, Tv(setting.Control, i), Extend(TouchOption.Create(), GameView.VALUE_SELECT | index));
        }
        // Gives 0 to 3, so both arrows move outwards by 3 in steps of ten updates and then jump
        // back.
        int move = frame_ / 10;
        apdat_.resCom.DrawSebEx(g, Left + 71 - move, y, ResCom.SettingsArrows, 0, layer: 0);
        apdat_.resCom.DrawSebEx(g, Right - 13 + move, y, ResCom.SettingsArrows, 0, layer: 1);
    }
}
