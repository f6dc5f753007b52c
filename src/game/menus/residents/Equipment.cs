/*
 * Shows one resident's gear, a row for each slot, above a table of parameters, and lets the player
 * change a piece, put on the best of everything or leaf to another resident. Rows are positions in
 * EQUIP_SLOTS, and that array turns a row into the slot that the gear data uses. Whenever the
 * resident or their gear changes, SetEquipmentNum has to count the spare pieces again, since the
 * rows draw the stored counts. Each row is also a touch area with a marker; OnUpdate looks for the
 * marked one, and the table then shows that piece alone.
 */
namespace form;

/// <summary>What a resident wears. select_ is the chosen slot, such as that for the weapon.</summary>
[Menu(SubForm.TYPE_EQUIPMENT, SoftLeft = AppData.SOFT_OMAKASE, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class Equipment(Entity? resident, List<Entity> residents) : PersonMenu(resident, residents)
{
    private static readonly int equipLabel_ = Graphics.GetColorOfRGB(230, 213, 108);
    // The parameters in the table, in rows of three, four and five.
    private static readonly int[][] equipParams_ =
    [
        [Param.HP, Param.MP, Param.Energy],
        [Param.Attack, Param.Defense, Param.Agility, Param.Luck],
        [Param.Intelligence, Param.Dexterity, Param.Gathering, Param.Movement, Param.Love],
    ];

    /// <summary>The row that's marked: the table shows what its piece gives.</summary>
    private int markedRow_ = -1;
    /// <summary>For each slot, how many other pieces could be worn in it.</summary>
    private int[] otherPieces_ = [];

    protected override void OnInit()
    {
        EquipmentRefreshResidentList(true);
        // Counting reads resident_, so it comes after the list of residents has been refreshed.
        SetEquipmentNum();
    }

    /// <summary>
    /// The result has the order of EQUIP_SLOTS and is read by row, not by slot. Spare pieces of the
    /// kind that's worn don't count, so a number means that there's something different to choose.
    /// </summary>
    private void SetEquipmentNum() =>
        otherPieces_ = Array.ConvertAll(EQUIP_SLOTS,
        slot => GetEnableEquipList(slot, resident_!.equip.dataIds[slot], resident_.human.gender, inCurrentEquip: false).Count);

    /// <summary>The pieces for a slot that are in stock and that the resident can wear.</summary>
    /// <param name="gender">Has no effect: the resident's own counts.</param>
    /// <param name="inCurrentEquip">Whether further pieces of the kind that's worn are among them. The worn piece itself isn't in stock.</param>
    public List<EquipData> GetEnableEquipList(int compType, int currentEquipId, int gender, bool inCurrentEquip) =>
    [
        .. AISystem.FindGear(resident_!, compType).Where(equip => inCurrentEquip || equip.id != currentEquipId),
    ];

    /// <param name="slot">Has no effect: each piece fits into one slot only.</param>
    public static void ChangeEquipment(Entity resident, int slot, int dataId) => AISystem.PutOn(resident, Data.equipData[dataId]);

    /// <summary>Puts on the best of everything.</summary>
    public void RandomChoiceEquipment()
    {
        // False means that nothing was changed, so that branch neither counts again nor reserves a
        // save.
        if (!AISystem.PutOnBest(resident_!))
        {
            apdat_.Push(MakeDialog(LT("There's nothing better to wear.")));
            return;
        }
        SetEquipmentNum();
        apdat_.Push(MakeDialog(LT("装備を変更しました")));
        apdat_.PlaySe(ChosenSe);
        apdat_.ReserveAutoSave();
    }

    /// <summary>
    /// VALUE_SELECT without further bits is the value of row 0, so the focus begins at the first
    /// slot.
    /// </summary>
    public override long FirstTouch => TouchComponent.GetKey(GameView.ID_LIST, GameView.VALUE_SELECT);

    protected override void OnUpdate()
    {
        // Wraps to 0 just before int.MaxValue, so the counter can't turn negative and upset the
        // remainder that DrawEquipParams takes.
        frame_ = (frame_ + 1) % int.MaxValue;
        int marked = FindMarkedRow();
        // A new count starts whenever the mark moves. After it leaves the rows, the table
        // therefore begins with a full 30 updates of the resident's own values.
        if (marked != markedRow_) (markedRow_, frame_) = (marked, 0);
        if (LeafThroughByArrows()) SetEquipmentNum();
        // select_ is passed as a row; ChooseEquipment looks up the slot for it.
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) ChooseEquipment(select_);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) apdat_.Push(CreateSkillSlot(resident_!, residents_));
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_OMAKASE)) RandomChoiceEquipment();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private static int FindMarkedRow()
    {
        // Looks for the same values that DrawEquipRow registers, VALUE_SELECT combined with the
        // row.
        for (int row = 0; row < EQUIP_SLOTS.Length; row++)
            if (GameView.CheckMarker(GameView.ID_LIST, GameView.VALUE_SELECT | row)) return row;
        // No row is marked, and the table takes turns instead.
        return -1;
    }

    private void ChooseEquipment(int row)
    {
        // The callback runs later, when the box closes. The locals tie it to the resident and slot
        // for which the box was opened, whatever resident_ is by then.
        Entity human = resident_!;
        int slot = EQUIP_SLOTS[row];
        apdat_.Push(CreateItemBox(ITEM_BOX_TAB_EQUIP, ITEM_BOX_MODE_EQUIP, human, slot, townSwitch: true), result =>
        {
            // -1 means that no piece was chosen, so nothing is changed or saved. Any other result
            // is used as an index into Data.equipData.
            if (result == -1) return;
            ChangeEquipment(human, slot, result);
            SetEquipmentNum();
            apdat_.Push(CreateMessageBox(LT("<0> <1>を\n装備しました。", [LT(EQUIP_SLOT_NAMES[row]), Data.equipData[result].name]), ChosenSe));
            apdat_.ReserveAutoSave();
        });
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        Entity human = resident_!;
        DrawWindow(g, LT("装備する <0>/<1>", [page_ + 1, pagesNum_]), WINDOW_FLAG_CLOSE);
        DrawLeafArrows(g, 140);
        DrawNamePlate(g, human);
        Lib.FillBox2(g, 11, 47, 213, 105, cardFrame_, Lib.WHITE);
        apdat_.resCom.DrawSeb(g, 13, 49, ResCom.EquipmentFrame);
        for (int i = 0; i < EQUIP_SLOTS.Length; i++) DrawEquipRow(g, i, 54 + 20 * i, human);
        apdat_.resCom.DrawSeb(g, 3, 151, ResCom.ParameterFrame);
        DrawEquipParams(g, human);
        DrawSmallFigure(g, human);
        DrawButton2(g, LT("技を変更"), 83, 195, Canvas.KEY_USER1, seb: ResCom.ButtonSmall);
        DrawFightersButtonOnScreen(g);
    }

    /// <summary>
    /// SetEquipmentNum goes along as a callback, so that the counts can follow when a touch brings
    /// up another resident.
    /// </summary>
    protected override bool OnTouch(TouchEvent e) => OnFightersTouch(e, SetEquipmentNum);

    private void DrawEquipRow(Graphics g, int row, int y, Entity human)
    {
        EquipData equip = Data.equipData[human.equip.dataIds[EQUIP_SLOTS[row]]];
        // The small number appears only if there's another kind of piece to put on.
        if (otherPieces_[row] > 0) apdat_.DrawNumberCircleMini(g, 13, y + 6, otherPieces_[row]);
        g.SetColor(AppData.ColorBlue);
        g.DrawText(LT(EQUIP_SLOT_NAMES[row]), 21, y, 56, TopLeft);
        DrawEquipIcon(g, 69, y + 6, equip, Centre);
        DrawAttributeIcon(g, 76, y - 3, equip.attribute, TopRight, 50);
        g.PushFont(8);
        // An empty slot still points to a row of equipData, one with FLAG_EMPTY. It has a name to
        // draw, but gets no level and is never called weak.
        bool isEmpty = equip.Check(EquipData.FLAG_EMPTY);
        bool isWeak = !isEmpty && human.human.job.GetAffinity(human, equip) == JobGroupData.EQUIPMENT_AFFINITY_WEAK;
        string level = isEmpty ? "" : LT("Lv<0>", equip.level), weak = isWeak ? LT("苦手") : "";
        g.DrawString2(weak, 167, y - 3, TopRight, AppData.ColorRed);
        // The level moves down by 4 if the note on weakness stands above it.
        g.DrawString2(level, 167, isWeak ? y + 6 : y + 2, TopRight, Lib.BLACK);
        // Leaves the name what the wider of the two labels doesn't take: a label 20 wide leaves
        // 66, and one of 9 or less gives the full 77. Measured before PopFont, because the labels
        // are drawn in the small font.
        int room = Math.Min(77, 86 - Math.Max(g.StringWidth(level), g.StringWidth(weak)));
        g.PopFont();
        g.SetColor(Lib.BLACK);
        g.DrawText(equip.name, 79, y, room, TopLeft);
        int[] paramIds = EquipData.CATEGORY_PARAM_IDS[equip.category];
        // Icons keep the place of their parameter in the category's list, so one whose value is 0
        // leaves a gap: the third stands at 185 even if the second is missing.
        for (int i = 0; i < paramIds.Length; i++)
            if (EquipData.GetParamValue(human, equip, paramIds[i], equip.level) != 0) DrawParameterIcon(g, 171 + 7 * i, y + 2, paramIds[i], scale: 50);
        GameView.AddTouch(g, GameView.ID_LIST, 77, y - 3, 92, 20, GameView.VALUE_SELECT | row, TouchOption.Create(TouchOption.FLAG_MARKER));
    }

    /// <summary>What the marked piece gives; else the resident's own values and what all pieces add, in turn.</summary>
    private void DrawEquipParams(Graphics g, Entity human)
    {
        // Without a mark, updates 0 to 29 of each 60 show the resident's own values and 30 to 59
        // the sum of the gear. A marked row keeps the table on that piece.
        bool isOwn = markedRow_ == -1 && frame_ % 60 < 30;
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        g.DrawText(LT(isOwn ? "所有" : "装備"), 145, 154, 82, TopRight);
        for (int r = 0; r < equipParams_.Length; r++)
            for (int c = 0; c < equipParams_[r].Length; c++)
            {
                int id = equipParams_[r][c], y = 154 + 14 * r;
                g.DrawString2(LT(Param.OmitNames[id]), 9 + 45 * c, y, TopLeft, equipLabel_);
                if (isOwn)
                {
                    // Parameters with a maximum show it in place of the current value, so a
                    // wounded resident with 12 of 80 HP reads 80.
                    int own = Param.Get(human, id) is { hasMaxValue: true } ? Param.GetMaxValue(human, id) : Param.GetValue(human, id);
                    g.DrawString2(own.ToString(), 48 + 45 * c, y, TopRight, AppData.ColorLightSilver);
                    continue;
                }
                int bonus = 0;
                // Adds up all slots if none is marked, else only the marked one. With pieces that
                // give 5 and -2 the sum is 3; with the second marked it's -2.
                for (int i = 0; i < EQUIP_SLOTS.Length; i++)
                    if ((markedRow_ == -1 || markedRow_ == i) && human.equip.GetEquipData(EQUIP_SLOTS[i]) is { } equip && !equip.Check(EquipData.FLAG_EMPTY))
                        bonus += EquipData.GetParamValue(human, equip, id, equip.level);
                // The format has parts for positive, negative and zero: 3 becomes "+3", -2 stays
                // "-2" and 0 is a plain "0". The colour follows the same three cases.
                g.DrawString2(bonus.ToString("+#;-#;0"), 48 + 45 * c, y, TopRight,
                    bonus > 0 ? AppData.ColorWhite : bonus < 0 ? AppData.ColorRed : AppData.ColorGray);
            }
        g.PopFont();
    }
}
