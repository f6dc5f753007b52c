/*
 * Shows one resident's card, and lets the player leaf through several residents or confirm an
 * action on the one shown. OnInit settles the list, the resident and the page number, and ShowPage
 * later changes the last two together, so that page_ stays the index of resident_ in residents_.
 * OnUpdate handles the skill list first, then leafing, the four buttons and the soft keys. OnDraw
 * reads that state, with profileCtrl_ and shownValues_, to pick the title, the values and whether
 * a note or the skills fill the lower part.
 */
using model.resident;

namespace form;

/// <summary>All about one resident.</summary>
[Menu(SubForm.TYPE_RESIDENT_PROFILE, SoftLeft = AppData.SOFT_SWITCH, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed partial class ResidentProfile(Entity? resident, int ctrl, int itemid, int amount, Entity? town, List<Entity> residents,
    Child? child) : SubForm
{
    /// <summary>
    /// The modes count from 0 so that shownValues_ can step through them with a remainder. END is
    /// their number, not a mode, and MARRIAGE is also the divisor that leaves marriage out, so it
    /// has to stay the last mode.
    /// </summary>
    public const int RESIDENT_PROFILE_PARAM_MODE_VALUE = 0, RESIDENT_PROFILE_PARAM_MODE_EXP = 1, RESIDENT_PROFILE_PARAM_MODE_MARRIAGE = 2,
        RESIDENT_PROFILE_PARAM_MODE_END = 3;

    /// <summary>
    /// Indexed directly by profileCtrl_, so the entries must keep the order of the RESIDENT_CTRL_…
    /// values. With eleven entries, a value above 10 that asks for a note would throw.
    /// </summary>
    public static readonly string[] RESIDENT_CTRL_TEXTS =
    [
        "", "", "", "", "",
        Define.INHERIT_EXPLAIN,
        Define.INHERIT_MASTER_EXPLAIN,
        Define.RELOCATION_EXPLAIN,
        Define.RELOCATOR_DETAIL_EXPLAIN,
        Define.RELOCATION_EXPLAIN,
        Define.ASSIGN_HUMAN_GEN2_TO_TOWN_EXPLAIN,
    ];

    private static readonly int noteBorder_ = Graphics.GetColorOfRGB(229, 229, 229), noteFill_ = Graphics.GetColorOfRGB(251, 251, 251);

    /// <summary>
    /// May be null until OnInit picks the first of the list; updating and drawing rely on that and
    /// use it without a check.
    /// </summary>
    private Entity? resident_ = resident;
    private readonly Entity? town_ = town;
    private List<Entity> residents_ = residents;
    private readonly Child? child_ = child;

    /// <summary>For what the card is shown, one of RESIDENT_CTRL_…: to look at it, or to confirm something.</summary>
    internal readonly int profileCtrl_ = ctrl;
    private readonly int usedItemId_ = itemid, usedItemAmount_ = amount;
    /// <summary>One of RESIDENT_PROFILE_PARAM_MODE_….</summary>
    private int shownValues_;

    private bool isFriend => resident_!.hasOwnerPlayer;

    /// <summary>Whether the card explains what the player is about to confirm, such as a move to another town, in place of skills and equipment.</summary>
    private bool HasNote => profileCtrl_ >= RESIDENT_CTRL_INHERIT;

    /// <summary>
    /// Whether the player has chosen this resident to get an item or to be the helper. The focus frame then begins at the button that agrees to it, not
    /// at the skills.
    /// </summary>
    private bool IsGiving => profileCtrl_ is RESIDENT_CTRL_ITEM_SELECT or RESIDENT_CTRL_FRIEND_DECIDE;

    public override long FirstTouch => IsGiving ? TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | KEY_BIT_USER4) : base.FirstTouch;

    public override bool ShowsChoice(int id) => !IsGiving && base.ShowsChoice(id);

    protected override void OnInit()
    {
        // A given list is filtered into a new one, so the caller's list is not changed; an empty
        // one is replaced by the residents of the world without friends. If no resident was
        // passed, at least one must remain, since the next line takes index 0.
        residents_ = residents_.Count > 0 ? residents_.FindAll(e => !e.hasOwnerPlayer) : [.. RealmSystem.GetResidents(world_, includeFriend: false)];
        resident_ ??= residents_[0];
        // Somebody who lives in no town, such as a master who teaches in the hall, is shown alone.
        if (!residents_.Contains(resident_)) residents_ = [resident_];
        page_ = residents_.IndexOf(resident_);
        pagesNum_ = residents_.Count;
        ResidentProfileRefreshSkillScrollList();
    }

    public void ResidentProfileRefreshSkillScrollList()
    {
        if (!resident_!.hasSkill) return;
        int count = resident_.skill.maxSlotNum;
        ShowList(ResidentProfile_DrawSkillSlotScrollListBox, count, width: 63, height: 11, area: 36, lines: 3, lineSpace: 1).SetScrollBarOffset(1)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH);
    }

    protected override void OnUpdate()
    {
        // From the last skill, the down key leads on to the buttons below the list.
        bool isAtEnd = scrollList_ is { } skills && select_ >= skills.elementsNum - 1;
        // While giving, the list gets true only in a frame when the mouse wheel turns. Otherwise
        // the down key at the last skill goes to GoBelowList first, and the list is updated only
        // if that returns false, so one press does not do both.
        if (IsGiving) scrollList_?.Update(KInput.GetMouseWheel() != 0);
        else if (!isAtEnd || !canvas_.CheckKeyRepeat(Canvas.KEY_DOWN) || !view_.GoBelowList()) scrollList_?.Update(true);
        if (profileCtrl_ <= RESIDENT_CTRL_APPLAY && !isFriend && pagesNum_ > 0)
        {
            // ShowPage takes the remainder, so the pages form a ring: of 5, right from page 4
            // gives 5 % 5 = 0, and left from page 0 gives 0 + 5 - 1 = 4. Adding pagesNum_ keeps
            // the index from becoming negative.
            if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) ShowPage(page_ + 1);
            else if (canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) ShowPage(page_ + pagesNum_ - 1);
        }
        // Array.Find gives 0 when none of the four was pressed, and the first in this order when
        // several were. If PressProfileButton returns true, the soft keys are not looked at in
        // this frame.
        int key = Array.Find([Canvas.KEY_USER1, Canvas.KEY_USER2, Canvas.KEY_USER3, Canvas.KEY_USER4], canvas_.CheckKeyPulse);
        if (key != 0 && PressProfileButton(key)) return;
        if (apdat_.IsPushSoftLabel(AppData.SOFT_SWITCH))
            shownValues_ = (shownValues_ + 1) % (apdat_.CheckSaveFlag((int)AppData.GameFlag.FriendlyRateMoreThan1) ? RESIDENT_PROFILE_PARAM_MODE_END
                : RESIDENT_PROFILE_PARAM_MODE_MARRIAGE);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void ShowPage(int page)
    {
        page_ = page % pagesNum_;
        resident_ = residents_[page_];
        // Has to come after resident_ is changed, since the number of slots is read from it.
        ResidentProfileRefreshSkillScrollList();
        scrollList_?.ResetScroll();
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        Entity human = resident_!;
        bool leafs = !HasNote && !isFriend;
        string title = profileCtrl_ switch
        {
            RESIDENT_CTRL_ITEM_SELECT => LT("<0>使用", Data.itemData[usedItemId_].name),
            RESIDENT_CTRL_FRIEND_DECIDE => LT("登録キャラ選択"),
            _ => LT("プロフィール"),
        };
        if (profileCtrl_ < RESIDENT_CTRL_RELOCATOR_DETAIL && !isFriend) title += $" {page_ + 1}/{pagesNum_}";
        DrawWindow(g, title, WINDOW_FLAG_CLOSE);
        if (leafs)
        {
            int width = Latin() ? 162 : 140;
            DrawArrowLR(g, 14, width, 20, Graphics.ANCHOR_TOP, KEY_BIT_LEFT, KEY_BIT_RIGHT);
            // The gamepad's buttons are shown between the arrows and the heading.
            int aside = width / 2 - 17;
            // The buttons are left out when the heading would reach them: with a width of 140,
            // aside is 53, and the title has to be narrower than 2 * (53 - 9) = 88.
            if (IsOnTop && g.StringWidth(title) < 2 * (aside - 9))
                foreach (bool isOn in (ReadOnlySpan<bool>)[false, true]) ButtonKeys.DrawTabButton(g, isOn, winW_ / 2 + (isOn ? aside : -aside), 14);
        }
        if (human is { hasResident: true, resident.town: { isDestroyed: false } town }) DrawTownIcon(g, town.town.id, Latin() ? 10 : 12, 30, TopLeft);
        DrawCardHead(g, human);
        g.FillRect(11, 47, 213, HasNote ? 114 : 148, cardFrame_);
        DrawResidentBox(g, human, 12, 48, !isFriend,
            profileCtrl_ == RESIDENT_CTRL_FRIEND_DECIDE && apdat_.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID] == human.id);
        (ParameterDisplayOption status, ParameterDisplayOption rest) = shownValues_ switch
        {
            RESIDENT_PROFILE_PARAM_MODE_EXP => (ParameterDisplayOption.Exp, ParameterDisplayOption.Exp),
            RESIDENT_PROFILE_PARAM_MODE_MARRIAGE =>
                (ParameterDisplayOption.Partner, MarriageSystem.IsMarried(human) ? ParameterDisplayOption.Children : ParameterDisplayOption.Friendship),
            _ => (FullStatus, FullParams),
        };
        DrawResidentStatusBox(g, human, 76, 48, status);
        DrawResidentParamBox(g, human, 12, 96, rest);
        if (HasNote) DrawProfileNote(g);
        else DrawProfileSkills(g, human);
        foreach (ProfileButton button in GetProfileButtons())
            DrawButton2(g, LT(button.Text), button.X, button.Y, button.Key, seb: button.Y == 195 ? ResCom.ButtonSmall : ResCom.ButtonStandard);
    }

    protected override void OnFinish() => AppData.DeleteNew(Data.jobData);

    private void DrawProfileNote(Graphics g)
    {
        string note = RESIDENT_CTRL_TEXTS[profileCtrl_];
        g.PushFont(10);
        Lib.FillBox2(g, 12, 159, 212, 25, noteBorder_, noteFill_);
        TextLayout.Draw(g, profileCtrl_ == RESIDENT_CTRL_INHERIT ? LT(note, [Define.INHERIT_EXP_BONUS_VALUE, Define.INHERIT_JOB_BONUS_VALUE]) : LT(note),
            14, 162, 206, 19, Lib.BLACK, 2, anchor: Centre);
        g.PopFont();
    }

    private void DrawProfileSkills(Graphics g, Entity human)
    {
        g.PushFont(10);
        g.FillRect(12, 157, 211, 37, captionBox_);
        g.DrawString2(LT("技"), 16, 159, TopLeft, AppData.ColorBlue);
        if (human.hasSkill)
        {
            g.DrawString2($"{human.skill.usingSlotNum}/{human.skill.maxSlotNum}", 16, 172, TopLeft, Lib.BLACK);
            DrawScrollList(g, 43, 158);
        }
        g.DrawString2(LT("装備"), 121, 159, TopLeft, AppData.ColorBlue);
        DrawEquipSlotMini(g, 118, 171, human);
        g.PopFont();
    }

    /// <summary>
    /// Reads resident_ at the time of drawing, so after a change of page the rows show the new
    /// resident's skills.
    /// </summary>
    private void ResidentProfile_DrawSkillSlotScrollListBox(Graphics g, int index, int x, int y)
    {
        g.PushFont(10);
        g.DrawString2(GetSkillName(resident_!, index), x, y, TopLeft, Lib.BLACK);
        g.PopFont();
    }
}
