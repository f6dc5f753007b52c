namespace form;

/// <summary>Somebody new, before the player takes them in: a recruit for a town, or a child that has grown up.</summary>
[Menu(SubForm.TYPE_NEW_RESIDENT, Window = AppData.WINDOW_BASE)]
public sealed class NewResident(Entity newcomer, Entity? town, int origin) : SubForm
{
    private static readonly int ownedFill_ = Graphics.GetColorOfRGB(207, 99, 27);

    private readonly Entity newcomer_ = newcomer;
    private readonly Entity? town_ = town;
    /// <summary>How many people of the realm have the same job.</summary>
    private int colleagues_;
    /// <summary>One of NEW_RESIDENT_MODE_….</summary>
    private readonly int origin_ = origin;

    private bool isNamed_;

    private bool IsChildArrival => origin_ == NEW_RESIDENT_MODE_CHILD;

    public override bool IsAsking => !IsChildArrival;

    /// <summary>
    /// The focus frame begins at the button that names the newcomer, so that pressing on doesn't take them in by mistake. Once the player has given
    /// a name, it begins at the button that takes them in.
    /// </summary>
    public override long FirstTouch => IsChildArrival ? base.FirstTouch
        : TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | (isNamed_ ? KEY_BIT_USER2 : KEY_BIT_USER1));

    protected override void OnInit()
    {
        if (IsChildArrival) return;
        foreach (Entity resident in RealmSystem.GetResidents(world_, includeFriend: false))
            if (resident.human.jobId == newcomer_.human.jobId) colleagues_++;
    }

    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1))
        {
            string before = LT(newcomer_.human.name);
            ShowResidentNameInputPanel(newcomer_, () =>
            {
                // A name that is the same as before tells that the player has only pressed on through the panel.
                isNamed_ |= newcomer_.human.name != before;
                view_.RestartFocus();
            });
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2) && !IsChildArrival) Hire(newcomer_);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU))
        {
            if (IsChildArrival) apdat_.Save();
            Pop();
        }
    }

    private void Hire(Entity candidate)
    {
        if (candidate.human.job.recruitChancesNum < 1) apdat_.ExecEvent(AppData.EVENT_NO_RECRUIT_CHANCE);
        else if (TownSystem.Hire(world_, town_!, candidate.Clone(world_, isDraft: false)))
        {
            apdat_.PlaySe(SeClick);
            Pop(0);
        }
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("新しい仲間"), WINDOW_FLAG_CLOSE);
        apdat_.resCom.DrawSeb(g, Latin() ? 10 : 12, 31, ResCom.TownFlag);
        DrawCardHead(g, newcomer_);
        g.FillRect(11, 47, 213, 142, cardFrame_);
        DrawResidentCard(g, newcomer_, isNew: true);
        DrawKeyButton(g, LT("名前を変える"), 17, 190, Canvas.KEY_USER1);
        if (IsChildArrival)
        {
            DrawKeyButton(g, LT("閉じる"), 121, 190, Canvas.KEY_USER3);
            return;
        }
        DrawButton2(g, (colleagues_ > 0 ? "<po=rm>" : "") + "<bo=fefefe>" + LT("採用!") + "</bo>", 121, 190, Canvas.KEY_USER2, bold: false);
        if (colleagues_ == 0) return;
        g.FillRect(124, 194, 40, 15, ownedFill_);
        g.PushFont(SmallFont);
        g.DrawString2(LT("So far"), 125, 202, LeftMiddle, Lib.WHITE);
        g.PopFont();
        DrawDigits(g, colleagues_, 163, 197, ResCom.DigitsMedium);
    }
}
