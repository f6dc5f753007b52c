/*
 * Shows a full-screen welcome for one newcomer over a drawn meadow. OnInit settles the heading,
 * the message and the greeting once, from the newcomer, the town and the way they arrived. OnDraw
 * only lays these texts out around the animated figure, with loopCounter_ timing its turns and the
 * moment its balloon appears. OnUpdate moves the paper storm on and waits for the select key,
 * which saves and closes the scene.
 */
namespace form;

/// <summary>A town welcomes somebody.</summary>
[Menu(SubForm.TYPE_EVENT_NEW_RESIDENT, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class EventNewResident(Entity newcomer, int origin) : SubForm
{
    private const int GreetingFrame = 20;

    private static readonly string[] greetings_ =
    [
        "I brought my own spoon.", "Is that town hall always this blue?", "I can start tomorrow. Or now!", "Nobody told me there'd be sheep.",
        "Where do I put my hat?", "I heard there's soup.",
    ];

    private readonly Entity newcomer_ = newcomer;
    private string message_ = "";
    private string heading_ = "";
    private string greeting_ = "";
    /// <summary>One of EVENT_NEW_RESIDENT_MODE_….</summary>
    private readonly int origin_ = origin;

    protected override void OnInit()
    {
        Entity newcomer = newcomer_;
        EventMessageData message = Data.eventMessageData[EventMessageData.ID_NEW_RESIDENT];
        string town = newcomer.resident.town?.town.shownName ?? "", job = newcomer.human.jobName, name = newcomer.human.name;
        // The newcomer is left out of the count and added back as 1, so the number is right
        // whether or not GetResidents already lists them: with two others of the same job it's 3.
        int number = 1 + TownSystem.GetResidents(world_, newcomer.resident.town, inFrined: false)
            .Count(e => e != newcomer && e.human.jobId == newcomer.human.jobId);
        // An owner player takes precedence over origin_. For everybody else origin_ changes only
        // the heading; the message is the same either way.
        if (newcomer.hasOwnerPlayer) (heading_, message_) = (LT("フレンドがしばらく<br>滞在してくれるようです!"), LT("<0>さん<br><1>", [name, job]));
        else (heading_, message_) = (origin_ == EVENT_NEW_RESIDENT_MODE_RELOCATION ? LT("<0>に<br>引越ししてきました", town) : LT(message.title, town),
        LT(message.text, [number, job, name]));
        // The greetings take turns, so that nobody says what the last one said.
        greeting_ = LT(greetings_[RealmSystem.CountResidnets(world_, includeFriend: false) % greetings_.Length]);
        InitPaperStorm(null);
        apdat_.PlaySe(NewsSe);
    }

    protected override void OnUpdate()
    {
        UpdatePaperStorm(false);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        SaveAndPop();
    }

    protected override void OnDraw(Graphics g)
    {
        // OnDraw divides by turn, so it's kept at 1 or more. The figure plays one whole cycle
        // facing right, then one facing down: with 30 frames, 0 to 29 and 30 to 59.
        int width = GetGameWidth(), height = GetGameHeight(), left = (width - 196) / 2,
            turn = Math.Max(apdat_.resChara.seb[ResChara.Celebrate].GetMaxFrame(), 1);
        g.PushOrigin(0, 0, concat: false);
        DrawMeadow(g);
        DrawHuman(g, newcomer_, width / 2, height - 75, 0, ResChara.Celebrate, loopCounter_ / turn % 2 == 0 ? Direction.RIGHT : Direction.DOWN,
            loopCounter_, scale: 300);
        DrawPaperStorm(g, origin: false);
        DrawSparkle(g);
        if (loopCounter_ > GreetingFrame)
            FukidashiSystem.DrawFukidashi(g, width / 2, height - 178 + Bob, greeting_, Lib.BLACK, 9);
        apdat_.resCom.DrawSeb(g, (width - 208) / 2, 9, ResCom.TitlePlate);
        TextLayout.Draw(g, heading_, (width - 200) / 2, 10, 200, 28, Lib.WHITE, 2, anchor: Centre);
        DrawNoteBox(g, left, height - 50, 196, 42);
        TextLayout.Draw(g, message_, left, height - 50, 196, 42, Lib.BLACK, 5, anchor: Centre);
        DrawNextMarker(g, left + 186, height - 16);
        g.PopOrigin();
        AddScreenTouch(g);
    }
}
