namespace form;

// A town welcomes somebody.
public sealed partial class SubForm
{
    public const int EVENT_NEW_RESIDENT_MODE_NORMAL = 0, EVENT_NEW_RESIDENT_MODE_RELOCATION = 1;

    private static readonly MenuMode eventNewResident_ = new(TYPE_EVENT_NEW_RESIDENT)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Init = form => form.InitEventNewResident(),
        Update = form => form.UpdateEventNewResident(),
        Draw = (form, g) => form.DrawEventNewResident(g),
    };

    private static readonly int welcomeBorder_ = Graphics.GetColorOfRGB(255, 202, 173),
        welcomeFill_ = Graphics.GetColorOfRGB(76, 54, 33);

    public static SubForm CreateEventNewResident(Entity resident, int mode) => new(TYPE_EVENT_NEW_RESIDENT) { entity1_ = resident, mode_ = mode };

    private void InitEventNewResident()
    {
        Entity newcomer = entity1_!;
        EventMessageData message = Data.eventMessageData[EventMessageData.ID_NEW_RESIDENT];
        string town = newcomer.resident.town?.town.name ?? "", job = newcomer.human.job.name, name = newcomer.human.name;
        int number = 1 + TownSystem.GetResidents(world_, newcomer.resident.town, false).Count(e => e != newcomer && e.human.jobId == newcomer.human.jobId);
        if (newcomer.hasOwnerPlayer) (title_, text_) = (LT("フレンドがしばらく<br>滞在してくれるようです!"), LT("<0>さん<br><1>", [name, job]));
        else (title_, text_) = (mode_ == EVENT_NEW_RESIDENT_MODE_RELOCATION ? LT("<0>に<br>引越ししてきました", town) : LT(message.title, town), LT(message.text, [number, job, name]));
        InitPaperStorm(new Rect(0, 0, GetGameWidth(), GetGameHeight()));
        apdat_.PlayJingle(Sounds.JingleHappy);
    }

    private void UpdateEventNewResident()
    {
        UpdatePaperStorm(false);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        apdat_.ReserveAutoSave();
        Pop();
    }

    private void DrawEventNewResident(Graphics g)
    {
        int width = GetGameWidth(), height = GetGameHeight(), left = (width - 196) / 2, turn = Math.Max(apdat_.resChara.seb[ResChara.Celebrate].GetMaxFrame(), 1);
        g.PushOrigin(0, 0, false);
        DrawMeadow(g);
        DrawHuman(g, entity1_, width / 2, height - 75, 0, ResChara.Celebrate, loopCounter_ / turn % 2 == 0 ? AppData.DIR_RIGHT : AppData.DIR_DOWN, loopCounter_, 300);
        DrawPaperStorm(g, false);
        DrawSparkle(g);
        DrawWelcomeText(g, title_, left, 9);
        DrawWelcomeText(g, text_, left, height - 60);
        g.PopOrigin();
        AddScreenTouch(g);
    }

    private static void DrawWelcomeText(Graphics g, string text, int x, int y)
    {
        Lib.FillBox2(g, x, y, 196, 50, welcomeBorder_, welcomeFill_);
        g.PushFont(10);
        TextLayout.Draw(g, text, x, y, 196, 50, Lib.WHITE, 7, Centre, false);
        g.PopFont();
    }
}
